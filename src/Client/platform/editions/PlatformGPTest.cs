namespace Client;

/// <summary>The edition for tests of the Google Play version. Each device has a guest account.</summary>
public sealed class PlatformGPTest : OwnAccountEdition
{
    const string Guest = "guest";

    public override PlatformChannelType ChannelType => PlatformChannelType.GooglePlayTest;

    public static PlatformGPTest addToScene(Node go) => go.GetOrAdd<PlatformGPTest>();

    public override void login(Action<bool> loginComplete)
    {
        base.login(loginComplete);
        // If the saved account has a name, uses it instead of a guest account. Either the player has chosen it in the account window, or it was saved
        // by an edition without guest accounts.
        if (LoginData.Instance.getCurAccountData() is { HasName: true } && LogInWithLastAccount())
        {
            Finish(true);
            return;
        }
        mPlatformAccount = UtilsGame.MD5Encrypt(SystemInfo.DeviceId);
        ChannelService.ExchangeAccount(mPlatformAccount, Guest, account =>
        {
            if (account is null) Finish(false);
            else loginFininsh(account);
        });
    }

    void loginFininsh(string account)
    {
        mAccount = account;
        mDisplayName = account;
        mIsNew = true;
        mIsAnonymous = false;
        Sign(account);
        Finish(true);
    }

    void Finish(bool isLoggedIn)
    {
        var finished = mLoginComplete;
        mLoginComplete = null;
        if (Global.isSessionOpen) finished?.Invoke(isLoggedIn);
    }
}
