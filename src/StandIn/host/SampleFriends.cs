using Client;

namespace StandIn;

/// <summary>Other captains, for a look at their cards.</summary>
public sealed class SampleFriends : ITrial
{
    public bool Leads(string window) => window == WndNameDefine.ROLE_INFO_WND;

    public void Open(StandInHost host, string window, string arguments) => RoleManager.Instance.send_inspect_role_base_generic_c2s(Neighbours.IdOf(int.TryParse(arguments, out var number) ? number : 5));
}
