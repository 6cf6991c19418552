namespace Client;

/// <summary>An edition whose players have accounts of the game's own service, and choose one in its window.</summary>
public abstract class OwnAccountEdition : PlatformBase
{
    /// <summary>The account that was in use before the player chose another one.</summary>
    string? mLastAccount;
    bool mSwitchAccountWait;

    protected override void onCreated() => mLoginType = "guest";

    public override void login(Action<bool> loginComplete)
    {
        // Resets the flag, since the game may have restarted while the player was choosing an account.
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
            // Logs in again even if the name is the same, since the player may have created a new account under the old name.
            else TakeCurrentAccount();
            return;
        }
        if (mLoginComplete is not { } finished) return;
        mLoginComplete = null;
        var isKnown = TakeCurrentAccount();
        finished(isKnown);
        if (isKnown) LoginManager.Instance.updateAccountName(DisplayName);
    }

    /// <summary>Logs in with the account that was used last. Returns false if there is none.</summary>
    protected bool TakeCurrentAccount()
    {
        if (LoginData.Instance.getCurAccountData() is not { } record) return false;
        (mAccount, mDisplayName, mIsNew, mIsAnonymous) = (record.account, record.account, false, false);
        Sign(record.uid);
        return true;
    }

    protected static void AskForAccount() => PopWindowManager.Instance.open(WndNameDefine.LOGINRegist);
}
