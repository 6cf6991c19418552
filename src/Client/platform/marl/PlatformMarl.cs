using System.Text.Json.Nodes;

namespace Client;

/// <summary>The Marl edition. Players log in with Twitter, with Facebook or as this device's guest, and pay in yen.</summary>
public sealed partial class PlatformMarl : KitEdition
{
    public const string PREF_SAVE_MARL_LOGIN_TYPE = "marl_device_logintype";
    public const string PREF_SAVE_MARL_GUEST_ACCOUNT = "marl_device_acctount";
    public const string LOGIN_TYPE_FACEBOOK = "facebook";
    public const string LOGIN_TYPE_TWITTER = "twitter";
    public const string LOGIN_TYPE_GUEST = "guest";

    const int Twitter = 1, Facebook = 2;

    /// <summary>
    /// The answers that the SDK may still send, by login method. The SDK can answer a request twice, even minutes later, and does not say which
    /// method an answer is for. With the wrong method, the player would get a new, empty game account. Therefore, the game only accepts an account
    /// that the SDK has named often enough in a row. For example, if two answers for the other method may still come, the SDK must name the account
    /// three times.
    /// </summary>
    readonly List<object>[] mPendingAnswers = [[], [], []];
    string mLastAccount = "";
    int mLastAccountCount;

    public override PlatformChannelType ChannelType => PlatformChannelType.Marl;

    public static PlatformMarl addToScene(Node go) => go.GetOrAdd<PlatformMarl>();

    protected override void onCreated() => MarlSDK.init();

    public override void login(Action<bool> loginComplete)
    {
        base.login(loginComplete);
        switch (CanChooseLoginMethod ? "" : Preferences.GetString(PREF_SAVE_MARL_LOGIN_TYPE))
        {
            case (LOGIN_TYPE_FACEBOOK or LOGIN_TYPE_TWITTER) and var type: LogIn(type, MarlSDK.autologin); break;
            default: AskForLoginMethod(); break;
        }
    }

    public override void logout()
    {
        Preferences.Store(PREF_SAVE_MARL_LOGIN_TYPE, null);
        Leave(MarlSDK.logout);
    }

    /// <summary>Logs out, so that players who have chosen the wrong login method can choose again.</summary>
    public override void showAccoutInfo() => logout();

    /// <summary>Receives messages from the phone's native code.</summary>
    public void BrigeDelegate(string msg) => Queue(() => Read(msg, answer =>
    {
        switch (Field(answer, "action"))
        {
            case "login": onLogin(answer); break;
            case "purchase" or "repurchase": onPurchase(answer); break;
            case "showlogin": AskForLoginMethod(); break;
            case "logout": OnLoggedOut(); break;
        }
    }));

    // Called by the buttons of the window in which the player chooses how to log in.
    public void onBtn1() => ShowWaitingAndLogIn(LOGIN_TYPE_TWITTER);
    public void onBtn2() => ShowWaitingAndLogIn(LOGIN_TYPE_FACEBOOK);

    public void onBtn3()
    {
        mLoginType = LOGIN_TYPE_GUEST;
        ShowWaiting();
        loginWithPlatformAccount(GuestAccount());
    }

    void AskForLoginMethod() => AskForLoginMethod(WndNameDefine.LOGIN_Marl);

    /// <summary>The SDK's number for the login method that the player has chosen.</summary>
    int LoginMethod => mLoginType == LOGIN_TYPE_TWITTER ? Twitter : Facebook;

    void ShowWaitingAndLogIn(string type)
    {
        ShowWaiting();
        LogIn(type, MarlSDK.login);
    }

    void LogIn(string type, Action<int> call)
    {
        if (type != mLoginType) mLastAccount = "";
        mLoginType = type;
        var (expected, question) = (mPendingAnswers[LoginMethod], new object());
        expected.AddRange([question, question]);
        DelayCall(KitRequest.LateAnswerSeconds, () => expected.RemoveAll(each => each == question));
        AskForLogin(() => call(LoginMethod), onLoginFailed);
    }

    /// <summary>Returns this device's guest account. Creates it on the first call.</summary>
    static string GuestAccount()
    {
        if (Preferences.GetString(PREF_SAVE_MARL_GUEST_ACCOUNT) is { Length: > 0 } account) return account;
        account = UtilsGame.MD5Encrypt(SystemInfo.DeviceId + SystemInfo.GraphicsName + SystemInfo.DeviceName);
        Preferences.Store(PREF_SAVE_MARL_GUEST_ACCOUNT, account);
        return account;
    }

    void onLogin(JsonObject answer)
    {
        // Ignores the answer if the player has logged in as a guest in the meantime.
        if (mLoginType == LOGIN_TYPE_GUEST) return;
        var (own, other) = (mPendingAnswers[LoginMethod], mPendingAnswers[Twitter + Facebook - LoginMethod]);
        if (other.Count == 0 && own.Count > 0) own.RemoveAt(0);
        if (Field(answer, "ret") != "1")
        {
            onLoginFailed();
            return;
        }
        var account = Name(answer, "account");
        mLastAccountCount = account == mLastAccount ? mLastAccountCount + 1 : 1;
        mLastAccount = account;
        if (mLastAccountCount > other.Count) loginWithPlatformAccount(account);
        else LogIn(mLoginType, MarlSDK.autologin);
    }

    /// <summary>Gets the game account that belongs to the publisher's account, and logs in with it.</summary>
    void loginWithPlatformAccount(string account)
    {
        Login.OnAnswered();
        mPlatformAccount = account;
        var type = mLoginType;
        ChannelService.ExchangeAccount(account, type, uid =>
        {
            // Ignores the result if the player has chosen another login method in the meantime.
            if (type != mLoginType) return;
            if (uid is null) onLoginFailed();
            else onLoginSuccess(uid);
        });
    }

    void onLoginSuccess(string account)
    {
        HideWaiting();
        if (Global.isSessionOpen) PopWindowManager.Instance.hide(WndNameDefine.LOGIN_Marl, false);
        Preferences.Store(PREF_SAVE_MARL_LOGIN_TYPE, mLoginType);
        Sign(account);
        CompleteLogin(account);
    }

    void onLoginFailed()
    {
        Tip(Text("USER_EXIT_ERRNO_10014"));
        HideWaiting();
        FailLogin();
    }

    // Progress events, customer service and terms of use

    const int TutorialEndLevel = 1;

    public override void levelup(int lastlevel, int newLevel)
    {
        if (lastlevel <= TutorialEndLevel && newLevel > TutorialEndLevel) MarlSDK.track_event("af_tutorial_completion", "");
    }

    public override bool HasCustomerService => true;

    public override void showCS() => PopWindowManager.Instance.open(WndNameDefine.CUSTOMERSERVER_WND,
        [Enum.GetValues<CustomerType>().Select(type => new CustomerData(type, $"CUSTOMSERVER_TYPE_STR_{(int)type}")).ToList()]);

    public override void showFourm() =>
        PopWindowManager.Instance.open(WndNameDefine.TERMINFO_WND, [Text("SETTING_SERVICE_STR"), Text("SERVERTERMINFO_INFO_STR")]);

    public override void showPrivacy() => PopWindowManager.Instance.open(WndNameDefine.TERMTABINFO_WND,
        ["SETTING_PROVISION_STR", new[] { "SETTING_SERVICE_STR", "SETTING_PRIVACY_STR" }, new[] { "SERVERTERMINFO_INFO_STR", "PERVATETERMINFO_INFO_STR" }]);

    /// <summary>Writes an email to customer service, and passes the email to the SDK for sending.</summary>
    public override void SubmitCustomerServer(int type, DateTime? time, string des)
    {
        var when = time is { } moment ? ServerDataTimeManager.Instance.formatTime("MM/dd HH:mm", TimeUtils.getUnixTimeInt(moment)) : "";
        var body = type switch
        {
            1 => Text("CUSTOM_INFO_STR_1", when),
            2 or 4 or 5 => Text($"CUSTOM_INFO_STR_{type}"),
            3 => Text("CUSTOM_INFO_STR_3", des, when),
            _ => "",
        };
        var device = Text("CUSTOM_PHONE_STR", VersionManagerV2.Instance.GetCurLocalVersion(), $"{SettingManager.Instance.getUserId()}", RoleName, $"{ServerId}",
            SystemInfo.DeviceName, "Android", Environment.OSVersion.VersionString);
        if (!MarlSDK.sendMail(Text($"CUSTOMSERVER_MALLTYPE_STR_{type}"), $"{body}\r\n{device}")) Tip(Text("FUNCTION_IS_NOT_OPEN"));
    }
}
