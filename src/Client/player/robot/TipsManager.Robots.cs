/*
 * Opens and closes the tips for robots and chips. Each kind of tip has its own TipSlot, which
 * names the template and the UI layer, and Open hands the panel to a callback that fills it. The
 * click areas of both robot tips call the matching close method here.
 */
namespace Client;

public sealed partial class TipsManager
{
    readonly TipSlot<RobotTips> m_robotTips = new("Tips/RobotTips", ui => ui.tipsLayer);
    readonly TipSlot<RobotConTips> m_robotconTips = new("Tips/RobotConTips", ui => ui.popWndLayer);
    readonly TipSlot<CircuitTips> m_circuitTips = new("Tips/CircuitTips", ui => ui.tipsLayer);

    public void DirectOpenRobotTips(int protoid, Vector3 tagpos, int posx, int posy) => m_robotTips.Open(panel =>
    {
        panel.setData([protoid]);
        Place(panel, tagpos, 60, 60, posy);
    });

    public void DirectCloseRobotTips() => m_robotTips.Close();

    public void DirectOpenRobotConTips(ItemVo data, Vector3 tagpos, bool showdec, int posx, int posy) =>
        m_robotconTips.Open(panel => panel.SetData(data, showdec));

    public void DirectCloseRobotConTips() => m_robotconTips.Close();

    /// <summary>Opens the tip about a chip. Positions it only after its contents have loaded.</summary>
    public void DirectOpenCircuitTips(ItemVo circuit, ItemVo? robotadata, CirCuitBtnType type, int index, Vector3 tagpos, bool clickarea, int posx, int posy) =>
        m_circuitTips.Open(panel =>
        {
            panel.setCircuitType(type);
            panel.setBgClick(clickarea);
            panel.setData([circuit, robotadata, index, () => Place(panel, tagpos, 90, 90, posy)]);
        });

    internal bool IsShown(CircuitTips panel) => m_circuitTips.Panel == panel;

    /// <summary>
    /// Walks from the node up through its parents, so the tip's root node and everything below it
    /// count as inside. Returns false for null, or if no chip tip is open.
    /// </summary>
    internal bool IsInCircuitTip(Node? node)
    {
        for (; node is not null; node = node.Parent) if (node == m_circuitTips.Panel?.Node) return true;
        return false;
    }

    public void DirectCloseCircuitTips() => m_circuitTips.Close();
}
