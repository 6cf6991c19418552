namespace Client;

/// <summary>Opens a player's profile card when the server has sent its data.</summary>
public sealed partial class RoleManager : BaseManager<RoleManager>
{
    public RoleManager()
    {
        regist<RoleInfoWnd>(WndNameDefine.ROLE_INFO_WND);
    }

    public void recv_inspect_role_base_s2c(inspect_role_base_s2c msg)
    {
        if (MainCharManager.Instance.getIsSelf(msg.d_role.roleid)) return;
        PopWindowManager.Instance.open(WndNameDefine.ROLE_INFO_WND, [new RoleData(msg.d_role, msg.fightforce, msg.guildname, msg.signature, msg.be_liked_times)]);
    }
}
