namespace Client;

/// <summary>The player's account in the settings, and the end of a role.</summary>
public sealed partial class AccountManager : BaseManager<AccountManager>
{
    readonly AccountPacket m_packet;

    /// <summary>What waits until the servers have noted that the role goes.</summary>
    Action? afterFarewell;

    public AccountManager()
    {
        m_packet = new AccountPacket(this);
        // The player's id comes with the news of the settings, which have no other listener yet.
        NetWorkManager.Instance.AddHandler(new role_attr_init_s2c().msgid, msg => SettingManager.Instance.recv_role_attr_init_s2c((role_attr_init_s2c)msg));
        regist<AccountInfoWnd>(WndNameDefine.ACCOUNTINFO_WND);
        regist<AccountLogoutWnd>(WndNameDefine.ACCOUNT_LOGOUT_WND);
    }

    /// <summary>The role is gone.</summary>
    public void recv_role_delete_suc_s2c(role_delete_suc_s2c msg) => GameStart.Instance.restartGame(false);

    /// <summary>Has the role deleted, and goes on once the servers know.</summary>
    public void SayFarewell(Action next)
    {
        afterFarewell = next;
        send_role_delete_c2s();
    }

    /// <summary>The role will be deleted; the player may still change their mind.</summary>
    public void recv_role_deleting_s2c(role_deleting_s2c msg)
    {
        if (afterFarewell is { } next)
        {
            afterFarewell = null;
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
