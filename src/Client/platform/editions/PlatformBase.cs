namespace Client;

/// <summary>
/// The base class of the game's editions for different publishers. An edition provides the player's account and connects the game with the
/// publisher's services. The object survives restarts of the game.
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

    /// <summary>Called once when the login has ended. The argument is whether the login has succeeded.</summary>
    protected Action<bool>? mLoginComplete;

    public abstract PlatformChannelType ChannelType { get; }

    public virtual bool IsInit => true;

    /// <summary>The account's name. Null before the login.</summary>
    public string? Account => mAccount;

    /// <summary>The account's ID at the publisher.</summary>
    public string OriAccount => mPlatformAccount;

    /// <summary>The login method that the player has used, such as "guest". The game server needs it.</summary>
    public string LoginType => mLoginType;

    /// <summary>The signature that proves the login to the game server.</summary>
    public string LoginSign => mLoginSign;

    /// <summary>The time of the login in Unix seconds.</summary>
    public string LoginTime => mLoginTime;

    /// <summary>The account's name as the player knows it.</summary>
    public string DisplayName => mDisplayName;

    public bool IsNew => mIsNew;

    public bool IsAnonymous => mIsAnonymous;

    /// <summary>Logs the player in. The account, the time and the signature are set before the callback reports success.</summary>
    public virtual void login(Action<bool> loginComplete) => mLoginComplete = loginComplete;

    /// <summary>
    /// Makes the next login offer all login methods, if the edition has several. Called when the method that was used last does not work.
    /// </summary>
    public virtual void ResetLoginMethod() { }

    /// <summary>Called when the game's servers reject the login. By default, the player can choose another account.</summary>
    public virtual void OnLoginRejected() => showAccoutInfo();

    public virtual void switchAccount() { }

    public virtual void logout() => ShowNotOpen();

    /// <param name="result">Called once, with two arguments: whether the purchase has been paid for, and the publisher's message.</param>
    public virtual void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args) =>
        result(false, Text("FUNCTION_IS_NOT_OPEN"));

    /// <summary>Called after the purchased goods have been delivered.</summary>
    public virtual void pay_complete(int chargeid, recharge_protoItem good) { }

    /// <summary>Whether the game must handle the back key. False if the publisher's SDK asks the player whether to leave.</summary>
    public virtual bool exitgame_hook() => true;

    public virtual void entrygame(bool isFirst) { }

    public virtual void createrole() { }

    /// <summary>Called each time the server reports the player's level, even if the level has not risen.</summary>
    public virtual void levelup(int lastlevel, int newLevel) { }

    /// <summary>
    /// Called when the game's own login window has closed. Editions in which players log in with a publisher's account do not use this window.
    /// </summary>
    public virtual void loginFinish() { }

    public virtual void SubmitCustomerServer(int type, DateTime? time, string des) { }

    /// <summary>Shows the player's account, or lets the player choose another one.</summary>
    public virtual void showAccoutInfo() { }

    /// <summary>Returns the price in real money, formatted for the player. If the text is empty, the price from the table is shown.</summary>
    public virtual string getItemLocalPriceStr(recharge_protoItem proto) => "";

    public virtual void initCS() { }

    public virtual void doAcheive(int questprotoid) { }

    public virtual bool HasCustomerService => false;

    public virtual void showCS() => ShowNotOpen();

    public virtual void showFourm() => ShowNotOpen();

    public virtual void showPrivacy() => ShowNotOpen();

    public virtual void showFAQ() => ShowNotOpen();

    public virtual void SetApiPushOpenOrClose(bool isopen) { }

    /// <summary>Sets the time and the signature for a login with an account of the game's own service.</summary>
    protected void Sign(string uid)
    {
        mLoginTime = TimeUtils.GetTime().ToString(CultureInfo.InvariantCulture);
        mLoginSign = UtilsGame.MD5Encrypt(uid + mLoginTime + Setting(LoginPasswordSetting));
    }

    static void ShowNotOpen() => FlyWordManager.Instance.showNotOpen();
}
