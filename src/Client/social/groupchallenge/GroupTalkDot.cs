namespace Client;

/// <summary>Tells on a button that the members have said something new.</summary>
public sealed class GroupTalkDot : WoxComponent
{
    public Node? Dot;

    protected override void onCreated()
    {
        base.onCreated();
        Listen(Event.CHAT_NEW, Show);
        Listen(Event.CHAT_OLD, Show);
    }

    void Show(ChatVo line)
    {
        if (line.type == ChatChannelType.TEAM) Dot?.Active = line.p_isnew;
    }
}
