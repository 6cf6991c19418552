namespace Client;

/// <summary>Other players.</summary>
public sealed class RoleManager : BaseManager<RoleManager>
{
    /// <summary>Asks for a player's profile. No window shows one yet, and the player is told so.</summary>
    public void send_inspect_role_base_generic_c2s(long roleId)
    {
        NetWorkManager.Instance.SendMsg(new inspect_role_base_generic_c2s(roleId), true, true);
        FlyWordManager.Instance.showNotOpen();
    }
}
