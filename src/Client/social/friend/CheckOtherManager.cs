namespace Client;

/// <summary>Stores the profile that the player requested most recently. Only scripts use this profile.</summary>
public sealed class CheckOtherManager : BaseManager<CheckOtherManager>
{
    readonly CheckOtherPacket m_packet;
    inspect_role_base_s2c? m_otherData;

    public CheckOtherManager() => m_packet = new CheckOtherPacket(this);

    public void send_inspect_role_base_c2s(string name, int type) => CheckOtherPacket.send_inspect_role_base_c2s(name, type);
    public void send_inspect_role_base_generic_c2s(long roleid, int type) => CheckOtherPacket.send_inspect_role_base_generic_c2s(roleid, type);
    [ForScripts] public void send_inspect_role(long roleid, int type) => send_inspect_role_base_generic_c2s(roleid, type);

    public int getOtherIconId() => m_otherData?.d_role.icon ?? 0;
    public string getLordName() => m_otherData?.d_role.rolename ?? "";

    /// <summary>Always returns 0, but scripts can replace this method.</summary>
    [ForScripts] public long getRoleIdIdByfield(int field) => 0;

    public void recv_inspect_role_base_s2c(inspect_role_base_s2c msg) => m_otherData = msg;

    /// <summary>Empty, because <see cref="RoleManager"/> shows the reason.</summary>
    public void recv_inspect_error_s2c(inspect_error_s2c msg) { }
}

/// <summary>
/// Passes messages with the profiles of other players to <see cref="CheckOtherManager"/>, before <see cref="RoleManager"/> receives them.
/// </summary>
public sealed class CheckOtherPacket
{
    public CheckOtherPacket(CheckOtherManager manager)
    {
        NetWorkManager.Instance.AddHandler(inspect_role_base_s2c.MSG_ID, msg => manager.recv_inspect_role_base_s2c((inspect_role_base_s2c)msg), [inspect_role_base_c2s.MSG_ID]);
        NetWorkManager.Instance.AddHandler(inspect_error_s2c.MSG_ID, msg => manager.recv_inspect_error_s2c((inspect_error_s2c)msg), [inspect_role_base_c2s.MSG_ID]);
    }

    /// <param name="type">The reason for the request. Not sent to the server.</param>
    public static void send_inspect_role_base_c2s(string role_name, int type) =>
        NetWorkManager.Instance.SendMsg(new inspect_role_base_c2s(role_name), true, true);

    /// <inheritdoc cref="send_inspect_role_base_c2s"/>
    public static void send_inspect_role_base_generic_c2s(long roleid, int type) =>
        NetWorkManager.Instance.SendMsg(new inspect_role_base_generic_c2s(roleid), true, true);
}
