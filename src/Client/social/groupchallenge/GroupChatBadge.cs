/*
 * Shows or hides a node as team chat lines arrive, following whether the latest line is new.
 */
namespace Client;

public sealed class GroupChatBadge : WoxComponent
{
    public Node? Dot;

    protected override void onCreated()
    {
        Subscribe(Event.CHAT_NEW, Show);
        Subscribe(Event.CHAT_OLD, Show);
    }

    void Show(ChatVo line)
    {
        if (line.type == ChatChannelType.TEAM) Dot?.Active = line.p_isnew;
    }
}
