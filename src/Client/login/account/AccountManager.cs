namespace Client;

public sealed partial class AccountManager : BaseManager<AccountManager>
{
    Action? afterDeletionRequest;

    public AccountManager()
    {
        // Passes the message with the player's ID to SettingManager, which stores the ID.
        NetWorkManager.Instance.AddHandler(new role_attr_init_s2c().msgid, msg => SettingManager.Instance.recv_role_attr_init_s2c((role_attr_init_s2c)msg));
        regist<AccountInfoWnd>(WndNameDefine.ACCOUNTINFO_WND);
        regist<AccountLogoutWnd>(WndNameDefine.ACCOUNT_LOGOUT_WND);
    }

    public void recv_role_delete_suc_s2c(role_delete_suc_s2c msg) => GameStart.Instance.restartGame(false);

    /// <summary>Requests the deletion of the role. Calls the action once the servers have registered the request.</summary>
    public void RequestDeletion(Action next)
    {
        afterDeletionRequest = next;
        send_role_delete_c2s();
    }

    /// <summary>
    /// The servers will delete the role, but only after some time. Runs the action that was passed to <see cref="RequestDeletion"/>. If there is
    /// none, asks the player whether to cancel the deletion.
    /// </summary>
    public void recv_role_deleting_s2c(role_deleting_s2c msg)
    {
        if (afterDeletionRequest is { } next)
        {
            afterDeletionRequest = null;
            next();
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("ACCOUNT_UNDO_LOGOUT_TIP_STR"),
            btnLeftFunc = _ => Global.accoutMgr.send_role_undo_delete_c2s(msg.roleid),
        });
    }
}

public static class AccountInfoDefine
{
    public enum AccountLinkType { NULL = 0, GOOGLE = 1, FACKBOOK = 2, NAVER = 3, TWITTER = 4, APPLE = 5 }
}
