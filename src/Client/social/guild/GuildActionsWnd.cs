/*
 * Builds a window of action buttons in two columns. Each opening destroys the old buttons and
 * calls the subclass's AddActions, which calls Add for each button; count places them and sets the
 * container's height.
 */
namespace Client;

public abstract partial class GuildActionsWnd : BaseWnd
{
    const int ColumnWidth = 280, RowHeight = 67, ListWidth = 300, ListRowHeight = 70;

    [Node] UILabel PostLb;
    [Node("ContentNode/Node")] QorGridList m_ListNode;
    [Node("ContentNode/Cell")] Node template;

    int count;

    protected abstract int StartX { get; }

    protected string Headline { set => PostLb.Text = value; }

    protected abstract void AddActions();

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_CONTRAL_STR", GuildManager.HostSprite).Child("bgnode/Sprite").Active = false;

    protected override void init() => m_ListNode.init();

    protected override void initWnd()
    {
        foreach (var old in m_ListNode.Node.Children.ToArray()) old.Destroy();
        count = 0;
        AddActions();
        // Rounds up to full rows: 5 buttons give (5 + 1) / 2 = 3.
        m_ListNode.setContainerSize(ListWidth, ListRowHeight * ((count + 1) / 2));
    }

    protected void Add(string caption, Action action)
    {
        // The fourth button (count 3) goes to column 1, row 1, at y = -107.
        var button = template.Clone(m_ListNode.Node);
        (button.Active, button.LocalPosition) = (true, new(StartX + count % 2 * ColumnWidth, -40 - count / 2 * RowHeight, 0));
        button.Child("Label").Get<UILabel>()!.Text = Text(caption);
        button.OnClick(action);
        count++;
    }
}
