using System.Globalization;

namespace Client;

/// <summary>
/// A publisher's edition of the game: who the player is, and what the publisher is told and asked. The base is one without
/// a publisher. It outlives restarts; only the login reads what an edition knows of its account.
/// </summary>
public abstract class PlatformBase : WoxComponent
{
    const string LoginPasswordSetting = "LOGIN_PASSWORD";

    protected string? mAccount;
    protected string mLoginSign = "";
    protected string mLoginTime = "";
    protected bool mIsNew;
    protected bool mIsAnonymous;
    protected string mDisplayName = "";
    protected string mPlatformAccount = "";
    protected string mLoginType = "";

    /// <summary>Hears the end of the login, once.</summary>
    protected Action<bool>? mLoginComplete;

    public abstract PlatformChannelType ChannelType { get; }

    /// <summary>The edition has finished its own set-up.</summary>
    public virtual bool IsInit => true;

    /// <summary>The account's name, none before the login.</summary>
    public string? Account => mAccount;

    /// <summary>The account's id on the publisher's side.</summary>
    public string OriAccount => mPlatformAccount;

    /// <summary>What kind of login it was, for the game server.</summary>
    public string LoginType => mLoginType;

    /// <summary>Proves the login to the game server.</summary>
    public string LoginSign => mLoginSign;

    /// <summary>When it was, in Unix seconds.</summary>
    public string LoginTime => mLoginTime;

    /// <summary>The account's name as the player knows it.</summary>
    public string DisplayName => mDisplayName;

    public bool IsNew => mIsNew;

    public bool IsAnonymous => mIsAnonymous;

    /// <summary>Logs the player in. The account, its time and its sign stand before the callback hears of a success.</summary>
    public virtual void login(Action<bool> loginComplete) => mLoginComplete = loginComplete;

    /// <summary>The way in that was taken last leads nowhere: the next login offers the others, where the edition has some.</summary>
    public virtual void ChooseAgain() { }

    /// <summary>The game's servers do not take the login. Where the player chooses who he is, he does so anew.</summary>
    public virtual void Refused() => showAccoutInfo();

    public virtual void switchAccount() { }

    public virtual void logout() => ShowNotOpen();

    /// <param name="result">Hears once whether the purchase is paid, and what the publisher said.</param>
    public virtual void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args) =>
        result(false, Text("FUNCTION_IS_NOT_OPEN"));

    /// <summary>The goods have been handed out.</summary>
    public virtual void pay_complete(int chargeid, recharge_protoItem good) { }

    /// <summary>Whether the game is to handle the back key itself.</summary>
    public virtual bool exitgame_hook() => true;

    /// <summary>The role is in the game.</summary>
    public virtual void entrygame(bool isFirst) { }

    public virtual void createrole() { }

    /// <summary>The player's level has been told, higher or not.</summary>
    public virtual void levelup(int lastlevel, int newLevel) { }

    /// <summary>The player is done with the window of the game's own accounts.</summary>
    public virtual void loginFinish() { }

    /// <summary>A request to the customer service.</summary>
    public virtual void SubmitCustomerServer(int type, DateTime? time, string des) { }

    /// <summary>Lets players look at their account, or choose another one.</summary>
    public virtual void showAccoutInfo() { }

    /// <summary>The price in the shop's own currency; empty to show the one of the table.</summary>
    public virtual string getItemLocalPriceStr(recharge_protoItem proto) => "";

    public virtual void initCS() { }

    public virtual void doAcheive(int questprotoid) { }

    /// <summary>Somebody answers the players' questions.</summary>
    public virtual bool HasService => false;

    public virtual void showCS() => ShowNotOpen();

    public virtual void showFourm() => ShowNotOpen();

    public virtual void showPrivacy() => ShowNotOpen();

    public virtual void showFAQ() => ShowNotOpen();

    public virtual void SetApiPushOpenOrClose(bool isopen) { }

    /// <summary>Makes time and sign of a login with an account that the game's own service knows.</summary>
    protected void Sign(string uid)
    {
        mLoginTime = TimeUtils.GetTime().ToString(CultureInfo.InvariantCulture);
        mLoginSign = UtilsGame.MD5Encrypt(uid + mLoginTime + Setting(LoginPasswordSetting));
    }

    static void ShowNotOpen() => FlyWordManager.Instance.showNotOpen();
}
