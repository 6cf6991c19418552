/*
 * Fills a help window from the explain_proto row whose ID is the topic. OnArguments finds the row,
 * init prepares the template cell and the scrolling grid, and initWnd lays out the text with the
 * image cells below it. initWnd relies on the grid and the start position that init stores.
 * SetFrame supplies the surrounding frame with the title and the close button.
 */
namespace Client;

/// <summary>Explains a feature with a text and with captioned images.</summary>
[Template("MessageBox/ExplainWnd")]
public sealed partial class ExplainWnd : BaseWnd
{
    const int Gap = 20;
    /// <summary>
    /// The distance between cell rows in AddCell. RowStep only serves to calculate the height of
    /// the scrolling content.
    /// </summary>
    const int RowHeight = 110;
    const int RowStep = 120;
    const int ColumnWidth = 490;
    const int ContentWidth = 633;

    [Argument] int topic;
    [Node("shownode")] Node m_shownode;
    [Node("shownode/contentview/content")] Node m_contentWd;
    [Node("shownode/contentview/content/info/explainnode")] Node m_explainnode;
    [Node("shownode/contentview/content/info/explainnode/explainLb")] UILabel m_explainLb;
    [Node("shownode/contentview/content/info/iconshownode")] Node m_iconshownode;
    [Node("shownode/contentview/content/info/iconshownode/iconshowpos/ExplainShowCell")] Node m_iconshowCellGo;

    readonly List<Node> m_iconshowcells = [];
    Node? m_BaseWndBagMiddleNode;
    UILabel? m_titleLb;
    QorGridList m_grid = null!;
    explain_protoItem? m_protodata;
    Vector3 m_origioniconshowpos;

    public override void SetFrame(Template Go)
    {
        m_BaseWndBagMiddleNode = Go.Create(Node);
        m_titleLb = m_BaseWndBagMiddleNode.Child("shownode/titlenode/titleLb").Get<UILabel>();
        m_closeBtn = m_BaseWndBagMiddleNode.Child("shownode/closeBtn");
    }

    protected override void OnArguments() => m_protodata = explain_proto.Instance.FindById(topic);

    protected override void init()
    {
        // This cell is only the pattern for AddCell, which clones it and activates the clones.
        m_iconshowCellGo.Active = false;
        // Kept because initWnd moves the node, and each layout must start from the same place.
        m_origioniconshowpos = m_iconshownode.LocalPosition;
        initGrid();
    }

    void initGrid()
    {
        m_grid = m_contentWd.Add<QorGridList>();
        m_grid.changePageDis = 50;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.init();
    }

    protected override void initFixLb() => m_titleLb?.Text = Text("EXPLAIN_TITLE_STR");

    protected override void initWnd()
    {
        m_explainLb.Text = Text(m_protodata?.des ?? "");
        var textHeight = Math.Abs(m_explainLb.Node.LocalPosition.Y) + m_explainLb.Height;
        // Removes the cells of an earlier layout, which would otherwise remain under the new ones.
        foreach (var cell in m_iconshowcells) cell.Destroy();
        m_iconshowcells.Clear();
        var icons = m_protodata?.icon_show ?? [];
        m_iconshownode.Active = icons.Count > 0;
        if (icons.Count > 0)
        {
            var below = m_explainnode.LocalPosition.Y - textHeight - Gap;
            // Y decreases downwards, so Min picks the lower place. With a start at -200, a long
            // text with below = -330 moves the images down, while -130 leaves them at -200.
            m_iconshownode.LocalPosition = m_origioniconshowpos with { Y = Math.Min(m_origioniconshowpos.Y, below), Z = 0 };
        }
        var columns = m_protodata?.col == 2 ? 2 : 1;
        for (var i = 0; i < icons.Count; i++) AddCell(i, columns, icons[i]);
        // Rounds up: 5 images in 2 columns give (5 + 1) / 2 = 3 rows, and no images give 0.
        var rows = (icons.Count + columns - 1) / columns;
        m_grid.setContainerSize(ContentWidth, (int)(textHeight + rows * RowStep + 100));
    }

    void AddCell(int index, int columns, StringList entry)
    {
        var cell = m_iconshowCellGo.Clone();
        cell.Active = true;
        // In two columns, index 3 is placed at x = 1 * 490 + 10 = 500 and y = -110 * 1 = -110.
        cell.LocalPosition = columns == 1
            ? new Vector3(0, -RowHeight * index, 0)
            : new Vector3(index % columns * ColumnWidth + 10, -RowHeight * (index / columns), 0);
        // Each entry must hold at least two strings: the sprite name, then the text key of the
        // caption.
        cell.Child("iconsp").Get<UISprite>()!.SpriteName = entry.list[0];
        cell.Child("explainLb").Get<UILabel>()!.Text = Text(entry.list[1]);
        m_iconshowcells.Add(cell);
    }
}
