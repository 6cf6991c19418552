namespace Client;

/// <summary>
/// An edition in which players log in with accounts of the game's own service. They choose an account in one of the game's own windows.
/// </summary>
public abstract class OwnAccountEdition : PlatformBase
{
    /// <summary>The account that was in use before the player chose another one.</summary>
    string? mLastAccount;
    bool mSwitchAccountWait;

    protected override void onCreated() => mLoginType = "guest";

    public override void login(Action<bool> loginComplete)
    {
        // Resets the flag, which is still set if the game was restarted while the player was choosing an account.
        mSwitchAccountWait = false;
        base.login(loginComplete);
    }

    public override void showAccoutInfo()
    {
        (mLastAccount, mSwitchAccountWait) = (LoginData.Instance.getCurAccount(), true);
        AskForAccount();
    }

    public override void switchAccount() => showAccoutInfo();

    public override void loginFinish()
    {
        if (mSwitchAccountWait)
        {
            mSwitchAccountWait = false;
            if (LoginData.Instance.getCurAccount() != mLastAccount) GameStart.Instance.restartGame(false);
            // Logs in again even if the player has chosen the same account name, because this name may belong to a new account now.
            else LogInWithLastAccount();
            return;
        }
        if (mLoginComplete is not { } finished) return;
        mLoginComplete = null;
        var isKnown = LogInWithLastAccount();
        finished(isKnown);
        if (isKnown) LoginManager.Instance.updateAccountName(DisplayName);
    }

    /// <summary>Logs in with the account that was used last. Returns false if there is none.</summary>
    protected bool LogInWithLastAccount()
    {
        if (LoginData.Instance.getCurAccountData() is not { } record) return false;
        mAccount = record.account;
        mDisplayName = record.account;
        mIsNew = mIsAnonymous = false;
        Sign(record.uid);
        return true;
    }

    protected static void AskForAccount() => PopWindowManager.Instance.open(WndNameDefine.LOGINRegist);
}
