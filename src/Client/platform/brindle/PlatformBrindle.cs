using System.Text.Json.Nodes;
using static Client.AccountInfoDefine;

namespace Client;

/// <summary>The Brindle edition: five ways to log in, prices in won, and the publisher's own pages.</summary>
public sealed partial class PlatformBrindle : KitEdition
{
    public enum BrindleLoginType { GUEST = 0, GOOGLE = 1, FACEBOOK = 2, NAVER = 3, APPLE = 4 }

    /// <summary>
    /// Warns guests that they will lose their account if they delete the game without linking the account first. The text is not translated, since
    /// the edition is only available in one country.
    /// </summary>
    const string GuestNotice = "연동되지 않은 계정은 어플리케이션 삭제 시\n계정정보가 저장되지 않습니다. ";

    /// <summary>
    /// The achievements for reaching certain player levels. The keys are the levels, and the values are the achievements' IDs in the app store.
    /// </summary>
    static readonly Lazy<Dictionary<string, string>> achievements = new(() => TokenList.Read("achievements.tokens"));

    int curChargeid;

    public PlatformBrindle()
    {
        const string noAnswerKey = "Login_server_error";
        linkRequest = new KitRequest(this, noAnswerKey);
        unlinkRequest = new KitRequest(this, noAnswerKey);
        deletionRequest = new KitRequest(this, noAnswerKey);
    }

    public override PlatformChannelType ChannelType => PlatformChannelType.Brindle;

    public static PlatformBrindle addToScene(Node go) => go.GetOrAdd<PlatformBrindle>();

    public override void login(Action<bool> loginComplete)
    {
        base.login(loginComplete);
        if (CanChooseLoginMethod) AskForLoginMethod();
        else AskForLogin(BrindleSDK.autologin, OnLoginTimeout);
    }

    /// <summary>Called by the buttons of the window in which the player chooses how to log in.</summary>
    public void login_with_type(BrindleLoginType type)
    {
        LoggerHelper.Info($"BrindleSDK.login {type}");
        if (type != BrindleLoginType.GUEST) LogIn(type);
        else DialogManager.Instance.showDialog(GuestNotice, _ => LogIn(type), null);
    }

    public override void logout() => DialogManager.Instance.showDialog(Text("Common_notice_text_0005"), _ => Leave(BrindleSDK.logout), null);

    /// <summary>Logs out, so that players who have chosen the wrong login method can choose again.</summary>
    public override void showAccoutInfo() => Leave(BrindleSDK.logout);

    public override void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args)
    {
        LoggerHelper.Info($"BrindleSDK pay id:{chargeid} product_id{product_id}");
        Purchase.Ask(() =>
        {
            curChargeid = int.Parse(chargeid, CultureInfo.InvariantCulture);
            BrindleSDK.pay(product_id, ServerId, PurchaseInfo(chargeid));
        }, result);
    }

    public void consume(string productId, string orderId) => BrindleSDK.consume(productId, orderId);

    public override string getItemLocalPriceStr(recharge_protoItem? proto) => $"{getLocalPrice(proto)}원";

    public static int getLocalPrice(recharge_protoItem? proto) => proto?.price_ext is [_, var won, ..] ? won : 0;

    public override void levelup(int lastlevel, int newLevel)
    {
        BrindleSDK.tapjoy_track_event($"level{newLevel}");
        BrindleSDK.show_placement($"level{newLevel}");
        foreach (var (level, id) in achievements.Value)
            if (int.Parse(level) is var threshold && lastlevel < threshold && newLevel >= threshold) BrindleSDK.doAcheive(id);
    }

    public override bool HasCustomerService => true;

    public override void showCS() => ShowNotOpenUnless(BrindleSDK.showCS());
    public override void showFourm() => ShowNotOpenUnless(BrindleSDK.showForum());
    public override void SetApiPushOpenOrClose(bool isopen) => BrindleSDK.SetApiPushOpenOrClose(isopen);

    /// <summary>Receives messages from the phone's native code.</summary>
    public void BrigeDelegate(string msg) => Queue(() => Read(msg, answer =>
    {
        switch (Field(answer, "action"))
        {
            case "login": onLogin(answer); break;
            case "showlogin": AskForLoginMethod(); break;
            case "purchase": onPurchase(answer); break;
            case "linked": End(linkRequest, answer); break;
            case "dellinked": End(unlinkRequest, answer); break;
            case "delmember":
                if (End(deletionRequest, answer)) Restart();
                break;
            case "logout": OnLoggedOut(); break;
        }
    }));

    void LogIn(BrindleLoginType type)
    {
        ShowWaiting();
        AskForLogin(() => BrindleSDK.login((int)type), OnLoginTimeout);
    }

    void AskForLoginMethod() => AskForLoginMethod(WndNameDefine.LOGIN_ThirdParty);

    void onLogin(JsonObject answer)
    {
        HideWaiting();
        var (ret, id) = (Number(answer, "ret"), Field(answer, "id"));
        if (ret != 1)
        {
            ShowLoginError(id);
            return;
        }
        mPlatformAccount = Name(answer, "id");
        mLoginType = Field(answer, "type");
        mIsAnonymous = false;
        mDisplayName = "";
        var account = UtilsGame.MD5Encrypt(id);
        Sign(account);
        if (Global.isSessionOpen) PopWindowManager.Instance.hide(WndNameDefine.LOGIN_ThirdParty, false);
        CompleteLogin(account);
    }

    void OnLoginTimeout()
    {
        HideWaiting();
        ShowLoginError("");
    }

    void ShowLoginError(string reason)
    {
        Tip(Text("USER_EXIT_ERRNO_10014") + reason);
        FailLogin();
    }

    void onPurchase(JsonObject answer)
    {
        if (Number(answer, "ret") != 1)
        {
            LoggerHelper.Error($"onPurchase Ret Error id:{curChargeid}");
            Purchase.End(false, Field(answer, "data"));
            return;
        }
        if (!Purchase.IsOpen) return;
        LoggerHelper.Info($"onPurchase Ret Charge Success id:{curChargeid}");
        BrindleSDK.track_charge(curChargeid, getLocalPrice(ChargeManager.Instance.getChargeProto(curChargeid)));
        Purchase.End(true);
    }

    protected override void FailAll()
    {
        base.FailAll();
        linkRequest.Fail();
        unlinkRequest.Fail();
        deletionRequest.Fail();
    }

    // Links external accounts to the player's game account. The player can log in with any linked account.

    readonly KitRequest linkRequest, unlinkRequest, deletionRequest;

    /// <summary>Returns the external accounts that are linked. Empty if the SDK fails.</summary>
    public List<AccountLinkType> getLinked()
    {
        try
        {
            var text = BrindleSDK.getLinked().ToLowerInvariant();
            return [.. new[] { ("google", AccountLinkType.GOOGLE), ("facebook", AccountLinkType.FACKBOOK), ("naver", AccountLinkType.NAVER), ("apple", AccountLinkType.APPLE) }
                .Where(each => text.Contains(each.Item1)).Select(each => each.Item2)];
        }
        catch (JavaException e)
        {
            LoggerHelper.Error(e.Message);
            return [];
        }
    }

    public void createLinking(AccountLinkType type, Action<bool, string> callback) =>
        linkRequest.Ask(() => BrindleSDK.createLinking(accountlinktype2loginint(type)), callback);

    public void deleteLinking(AccountLinkType type, Action<bool, string> callback) =>
        unlinkRequest.Ask(() => BrindleSDK.deleteLinking(accountlinktype2loginint(type)), callback);

    public void deleteMember(Action<bool, string> callback) => deletionRequest.Ask(BrindleSDK.deleteMember, callback);

    static int accountlinktype2loginint(AccountLinkType type) => type switch
    {
        AccountLinkType.GOOGLE => (int)BrindleLoginType.GOOGLE,
        AccountLinkType.FACKBOOK => (int)BrindleLoginType.FACEBOOK,
        AccountLinkType.NAVER => (int)BrindleLoginType.NAVER,
        AccountLinkType.APPLE => (int)BrindleLoginType.APPLE,
        _ => (int)BrindleLoginType.GUEST,
    };

    static bool End(KitRequest request, JsonObject answer) => request.End(Number(answer, "ret") == 1, Field(answer, "data"));
}

/// <summary>
/// Reads a file with the names that a publisher's services use for events, achievements and the like. Each line contains such a name, followed by the
/// names or numbers that the game uses for the same thing.
/// </summary>
[NotForScripts]
static class TokenList
{
    public static Dictionary<string, string> Read(string file)
    {
        using var reader = new StreamReader(typeof(TokenList).Assembly.GetManifestResourceStream(file)!);
        var tokens = new Dictionary<string, string>();
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith('#') || line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var token, .. var names]) continue;
            foreach (var name in names) tokens.Add(name, token);
        }
        return tokens;
    }
}
