/*
 * Packs the requested resource types into the leading nodes and hides the rest. Each setResType
 * call replaces all cells, so a cell from getResType must not be kept across calls.
 */
namespace Client;

/// <summary>A row of counters for up to four resources.</summary>
[Template("Base/BaseWndTitleNode", "RightNode/content/buyform/BuyTitleTwo")]
public sealed partial class TopTitle : WoxComponent
{
    [Node("firstnode")] Node firstnode;
    [Node("secondnode")] Node secondnode;
    [Node("thirdnode")] Node thirdnode;
    [Node("fourthnode")] Node fourthnode;

    readonly List<TopTitleCell> m_cellList = [];

    public int Count => m_cellList.Count;

    public void setResType(int resonetype, int restwotype, int resthreetype, int resfourtype, bool isneedchangescale, int edgeAdd)
    {
        if (isneedchangescale) UIUtils.ChangeUIAdjustByHeight(Node);
        // Zero means no resource: 3, 0, 5, 0 becomes 3, 5, which fills the first two nodes.
        int[] shown = [.. new[] { resonetype, restwotype, resthreetype, resfourtype }.Where(static type => type != 0)];
        // The nodes stay, so old cells must go before new ones are added to them.
        foreach (var old in m_cellList) old.Destroy();
        m_cellList.Clear();
        foreach (var (i, node) in new[] { firstnode, secondnode, thirdnode, fourthnode }.Index())
        {
            node.Active = i < shown.Length;
            if (!node.Active) continue;
            var cell = node.Add<TopTitleCell>();
            cell.setResType(shown[i], true, false, false);
            m_cellList.Add(cell);
        }
    }

    /// <summary>
    /// Returns null if the type is not shown.
    /// </summary>
    public TopTitleCell? getResType(int type) => m_cellList.Find(cell => cell.ResType == type);
}
