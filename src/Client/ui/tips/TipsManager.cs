namespace Client;

/// <summary>
/// Opens and closes tips. Only one tip of each type can be open. Tips are not windows, so they open immediately and do not wait for other windows.
/// </summary>
public sealed partial class TipsManager : BaseManager<TipsManager>
{
    readonly TipSlot<RestrainTips> m_TrainTips = new("Tips/RestrainTips", ui => ui.tipsLayer);
    readonly TipSlot<AttrTips> m_AttrTips = new("HeroInfo/AttrTips", ui => ui.tipsLayer);

    /// <summary>
    /// The tips that the back key closes, in this order. <see cref="FlexibleEventTips"/> is missing, because the player has to tap it to start a
    /// dialogue.
    /// </summary>
    readonly (ITipSlot Tip, Action Close)[] closableTips;

    public TipsManager()
    {
        closableTips =
        [
            (m_roleupTips, DirectCloseRoleUplevelTips), (m_itemTips, DirectCloseItemTip), (m_specialTips, DirectCloseSpecialTips),
            (m_TrainTips, DirectCloseTrendTips), (m_amuletTips, DirectCloseAmuletSkillTips), (m_circuitTips, DirectCloseCircuitTips),
            (m_robotTips, DirectCloseRobotTips), (m_robotconTips, DirectCloseRobotConTips), (m_unusualTips, DirectCloseUnusualStateTips),
            (m_unusualItemTips, DirectCloseUnusualItemTips), (m_achieveTips, DirectCloseAchieveTip), (m_sallyinfoTip, DirectCloseSallyInfoTips),
            (m_skillbaseTip, DirectCloseSkillBaseInfoTips), (m_GoldTips, DirectCloseGoldTips), (m_AttrTips, DirectCloseAttrTips),
        ];
        regist<ExplainWnd>(WndNameDefine.EXPLAIN_WND);
        initTemplates();
    }

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    void initTemplates() { }

    public bool GetIsHadTip() => closableTips.Any(static entry => entry.Tip.IsOpen);

    /// <summary>Whether the message about the player's new level is open or loading. Tutorials must not cover it.</summary>
    public bool IsLevelTipOpen => m_roleupTips.IsOpen || m_roleupTips.IsBeingLoaded;

    /// <summary>Closes a single tip. If several are open, closes the one that comes first in <see cref="closableTips"/>.</summary>
    public void HideCurTip()
    {
        OnLevelsRead();
        closableTips.FirstOrDefault(static entry => entry.Tip.IsOpen).Close?.Invoke();
    }

    /// <summary>Closes all tips at the end of the session, which also releases their templates.</summary>
    public void CloseAll()
    {
        m_achievelist.Clear();
        foreach (var (_, close) in closableTips) close();
        DirectCloseFlexibleEventTip();
    }

    public void DirecOpenTrendTips() => m_TrainTips.Open(static panel => panel.SetData(0));

    public void DirectCloseTrendTips() => m_TrainTips.Close();

    public void DirectOpenAttrTips(int breaktime) => m_AttrTips.OpenOrUpdate(panel => panel.setData([breaktime]));

    public void DirectCloseAttrTips() => m_AttrTips.Close();

    void Place(ITipPanel panel, Vector3 tagpos, float cellX, float cellY, float posydis)
    {
        var ground = panel.GetTouchArea();
        // The calculation below only works if the panel is at its original position. If the tip was already open, the panel has been moved before.
        ground.LocalPosition = Vector3.Zero;
        panel.setBgFlip(doArrowLimitInScreen(ground, tagpos, panel.getWidth(), panel.getHeight(), cellX, cellY, 0, posydis));
    }

    /// <summary>Places a node next to a touched object. The node's pivot must be its upper left corner.</summary>
    /// <param name="tagpos">The world position of the object.</param>
    /// <param name="cellX">The horizontal distance from the object.</param>
    /// <param name="posydis">The distance from the screen's upper edge if the node fits neither below nor above the object.</param>
    /// <returns>How to flip the background, so that its corner points at the object.</returns>
    public SpriteMirror doArrowLimitInScreen(Node tips, Vector3 tagpos, float tipsWidth, float tipsHeight, float cellX, float cellY, float posxdis, float posydis)
    {
        var (right, top) = (UIScreen.Instance.getScreenW() / 2, UIScreen.Instance.getScreenH() / 2);
        var touched = tips.ToLocal(tagpos);
        var isLeft = touched.X + tipsWidth + cellX > right;
        var isBelow = Math.Abs(touched.Y - tipsHeight - cellY) <= top;
        var x = isLeft ? touched.X - tipsWidth - cellX : touched.X + cellX;
        var y = isBelow ? touched.Y - cellY : touched.Y + tipsHeight + cellY;
        if (!isBelow && Math.Abs(y) > top) y -= Math.Abs(y) - top + posydis;
        tips.LocalPosition = new Vector3(x, y, 0);
        return (isLeft ? SpriteMirror.Horizontal : 0) | (isBelow ? SpriteMirror.Vertical : 0);
    }

    /// <summary>Places a node next to another one, but keeps it inside the screen. Assumes that the node is 400 units wide.</summary>
    [ForScripts] public void doLimitInScreen(Node tips, Node target, float distance, float distancex, int height)
    {
        const int half = 200, inside = 250;
        var (right, top) = (UIScreen.Instance.getScreenW() / 2, UIScreen.Instance.getScreenH() / 2);
        var position = tips.Parent?.ToLocal(target.Position) ?? target.Position;
        if (height != 0 && position.Y - height < -top) position.Y = height - top;
        if (position.X + half > right) position.X = right - inside;
        else if (position.X - half < -right) position.X = inside - right;
        tips.LocalPosition = position + new Vector3(distancex, distance, 0);
    }
}
