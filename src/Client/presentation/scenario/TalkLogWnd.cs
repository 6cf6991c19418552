using static Client.QorGridList.ScrollDirection;

namespace Client;

/// <summary>The log of a dialogue, with the latest line at the bottom.</summary>
public sealed partial class TalkLogWnd : BaseWnd
{
    const int offset = 40, gridwidth = 900, ViewHeight = 700, RowHeight = 50;
    const float position_x = 60, FirstY = -17;

    [Argument] List<TalkVo>? talkContent;
    [Node("TalkCell")] Node m_TalkCell;
    [Node("Content/Node")] Node m_Note;
    [Node("CloseBtn")] Node m_ownCloseBtn;

    readonly List<Node> entries = [];
    QorGridList m_grid = null!;

    protected override void init()
    {
        m_closeBtn = m_ownCloseBtn;
        m_TalkCell.Active = false;
        m_grid = m_Note.Add(new QorGridList { direction = VERTICAL, cellH = RowHeight });
        m_grid.init();
        m_grid.setContainerSize(gridwidth, ViewHeight);
    }

    protected override void initWnd()
    {
        foreach (var entry in entries) entry.Destroy();
        entries.Clear();
        var height = 0;
        foreach (var line in talkContent ?? []) height += Add(line, FirstY - height);
        if (talkContent is not null) m_grid.setContainerSize(gridwidth, height);
        m_grid.DirectSetPage(height / RowHeight);
    }

    int Add(TalkVo line, float y)
    {
        var entry = m_TalkCell.Clone(m_Note);
        entry.Active = true;
        entry.LocalPosition = new(position_x, y, 0);
        entries.Add(entry);
        var (name, words) = (entry.Child("NameLb").Get<UILabel>()!, entry.Child("ContentLb").Get<UILabel>()!);
        (name.Text, words.Text) = (line.name, line.descreption);
        entry.Child("faceSp").Get<UISprite>()!.SpriteName = line.Face;
        return name.Height + words.Height + offset;
    }
}
