/*
 * Runs logins and payments of the Google Play edition through LuviaSDK. Creation starts Init,
 * which repeats until the SDK is ready; only then are the login callbacks registered and logins
 * allowed. A login answer is checked, its credentials are stored, and the login is completed. A
 * payment first gets an order ID from the charge server and then goes to the SDK. The SDK's
 * callbacks pass through Queue before they change the game's state.
 */
namespace Client;

/// <summary>The Google Play edition, whose publisher handles accounts and payments.</summary>
public sealed class PlatformGP : KitEdition
{
    const float InitRetryDelay = 1;

    /// <summary>Whether the SDK is initialized and the game's callbacks for logins are registered.</summary>
    bool mIsInit;

    public override PlatformChannelType ChannelType => PlatformChannelType.GooglePlay;

    public static PlatformGP addToScene(Node go) => go.GetOrAdd<PlatformGP>();

    protected override void onCreated() => Init();

    public override void login(Action<bool> loginComplete)
    {
        if (!mIsInit)
        {
            // Refuses before base.login and AskForLogin run, so no login request is started while
            // the SDK cannot answer it.
            loginComplete(false);
            return;
        }
        base.login(loginComplete);
        AskForLogin(LuviaSDK.login, FailLogin);
    }

    public override void switchAccount() => showAccoutInfo();

    public override void showAccoutInfo() => LuviaSDK.showUserCenter();

    public override void OnLoginRejected() => RenewSignature();

    public override void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args)
    {
        // The order comes first because the SDK's payment needs its ID. The charge ID and the
        // account are escaped, since they could contain characters that would break the query.
        var url = payurl() + $"?roleid={RoleId}&product_id={Uri.EscapeDataString(chargeid)}&serverid={Uri.EscapeDataString(ServerId)}"
            + $"&account={Uri.EscapeDataString(LoginData.Instance.getCurAccount() ?? "")}";
        ChannelService.Ask(url, reply =>
        {
            // Without an order ID, the purchase ends as failed and the SDK's payment is not
            // opened.
            if (reply?["orderid"]?.ToString() is { } order) Pay(chargeid, order, result);
            else result(false, "");
        }, () => result(false, ""));
    }

    /// <summary>Returns true if the game must ask the player whether to leave, because the SDK does not.</summary>
    public override bool exitgame_hook() => !LuviaSDK.exitHook(isConfirmed =>
    {
        // A cancelled exit needs no action, because the game simply goes on.
        if (isConfirmed) Queue(() => GameStart.Instance.exit(true));
    });

    public override void entrygame(bool isFirst)
    {
        LuviaSDK.setUserInfo($"{RoleId}", ServerId, RoleName, $"{RoleLevel}");
        ElvaChatManager.init();
    }

    /// <summary>
    /// Removes a slash at the end of the setting, so that addresses with and without it give the
    /// same path.
    /// </summary>
    static string payurl() => Setting(AppConfig.CONFIG_OF_CHARGE_SERVER).TrimEnd('/') + "/api/luvia/order/getid";

    void Pay(string chargeid, string order, Action<bool, string> result) =>
        Purchase.Ask(() => LuviaSDK.pay(chargeid, order, () => Queue(() => Purchase.End(true)), errno => Queue(() =>
        {
            LoggerHelper.Info($"Pay errno = {errno}");
            Purchase.End(false);
        })), result);

    void Init()
    {
        try
        {
            LuviaSDK.init(isReady => Queue(() => sdkInitListener(isReady)));
        }
        catch (JavaException e)
        {
            LoggerHelper.Error(e.Message);
            // Tries again after a second, without a limit, since players cannot log in until this
            // succeeds.
            DelayCall(InitRetryDelay, Init);
        }
    }

    void sdkInitListener(bool isReady)
    {
        if (!isReady)
        {
            DelayCall(InitRetryDelay, Init);
            return;
        }
        // Registers the callbacks before mIsInit allows logins; in the other order, an answer
        // could find no receiver. If the registration throws, mIsInit stays false.
        LuviaSDK.setUserListerner(user => Queue(() => userLoginSuccess(user)), _ => Queue(FailLogin), user => Queue(() => userBind(user)), () => Queue(Restart));
        mIsInit = true;
    }

    void userLoginSuccess(LuviaUser user)
    {
        if (!HasCredentials(user))
        {
            FailLogin();
            return;
        }
        StoreCredentials(user);
        CompleteLogin(user.Account);
    }

    static bool HasCredentials(LuviaUser user)
    {
        if (user.Account.Length > 0 && user.Token.Length > 0) return true;
        LoggerHelper.Error("the publisher's SDK returned no account");
        return false;
    }

    void userBind(LuviaUser user)
    {
        // Keeps the current account and signature if the answer is incomplete.
        if (!HasCredentials(user)) return;
        StoreCredentials(user);
        // Must compare before mAccount is overwritten. With no account yet, or the same one, the
        // result is false; a change from "A" to "B" gives true and leads to a restart.
        var isOther = mAccount is not null && mAccount != user.Account;
        mAccount = user.Account;
        // The new signature is only valid for the new account. If the player was logged in with another account, the game must restart.
        if (isOther) Restart();
        else if (Global.isSessionOpen) LoginManager.Instance.updateAccountName(DisplayName);
    }

    void StoreCredentials(LuviaUser user)
    {
        mLoginSign = user.Token;
        mIsNew = user.New;
        mIsAnonymous = user.Anonymous;
        mDisplayName = user.DisplayName;
        mLoginTime = $"{TimeUtils.GetTime()}";
    }
}
