namespace Client;

/// <summary>Tells on a button that the members have said something new.</summary>
public sealed class GroupTalkDot : WoxComponent
{
    public Node? Dot;

    protected override void onCreated()
    {
        base.onCreated();
        Subscribe(Event.CHAT_NEW, Show);
        Subscribe(Event.CHAT_OLD, Show);
    }

    void Show(ChatVo line)
    {
        if (line.type == ChatChannelType.TEAM) Dot?.Active = line.p_isnew;
    }
}
