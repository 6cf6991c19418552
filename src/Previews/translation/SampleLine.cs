using Engine;

namespace StandIn;

/// <summary>Opens the menu of a chat message by clicking the message.</summary>
public sealed class SampleLine : IWindowSetup
{
    readonly SampleFriends talk = new();

    public bool CanOpen(string window) => window == WndNameDefine.TRANSLATE_TIPS;

    public void Prepare(Role role) => talk.Prepare(role);

    public void Open(StandInHost host, string window, string arguments) => PopWindowManager.Instance.open(WndNameDefine.SOCIAL_WND);

    public bool Advance(string window, string arguments)
    {
        var windows = PopWindowManager.Instance;
        if (!windows.isOpen(window) && windows.IsFullyOpen(WndNameDefine.SOCIAL_WND)
            && windows.getWndByname(WndNameDefine.SOCIAL_WND)!.Node.GetAll<NewChatCell>().LastOrDefault(static cell => cell.GetData() is ChatVo { isSelf: false, issystem: false }) is { } line)
            new Hand(World.Current).Click(line.Node.Child("RoleNode/msgbgsp/msgbgcontentsp"));
        return windows.isOpen(window);
    }
}
