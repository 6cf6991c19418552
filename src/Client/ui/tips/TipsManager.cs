namespace Client;

/// <summary>Opens and closes the tip panels, of which there is at most one of each kind. Tips are not windows and do not wait in a queue.</summary>
public sealed partial class TipsManager : BaseManager<TipsManager>
{
    readonly TipSlot<RestrainTips> m_TrainTips = new("Tips/RestrainTips", ui => ui.tipsLayer);
    readonly TipSlot<AttrTips> m_AttrTips = new("HeroInfo/AttrTips", ui => ui.tipsLayer);

    /// <summary>
    /// The tips that the back key closes, in this order. The tip of the flexible event is excluded, because the player has to answer it.
    /// </summary>
    readonly (ITipSlot Tip, Action Close)[] closable;

    public TipsManager()
    {
        closable =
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

    /// <summary>Does nothing. Scripts may replace it.</summary>
    void initTemplates() { }

    public bool GetIsHadTip() => closable.Any(static entry => entry.Tip.IsOpen);

    /// <summary>Whether the tip about a new level is open or loading. Tutorials should not cover it.</summary>
    public bool IsLevelTipOpen => m_roleupTips.IsOpen || m_roleupTips.IsComing;

    /// <summary>Closes the first open tip.</summary>
    public void HideCurTip()
    {
        OnLevelsRead();
        closable.FirstOrDefault(static entry => entry.Tip.IsOpen).Close?.Invoke();
    }

    /// <summary>Closes all tips at the end of the session, which also releases their templates.</summary>
    public void CloseAll()
    {
        m_achievelist.Clear();
        foreach (var (_, close) in closable) close();
        DirectCloseFlexibleEventTip();
    }

    public void DirecOpenTrendTips() => m_TrainTips.Open(static panel => panel.SetData(0));

    public void DirectCloseTrendTips() => m_TrainTips.Close();

    public void DirectOpenAttrTips(int breaktime) => m_AttrTips.Refill(panel => panel.setData([breaktime]));

    public void DirectCloseAttrTips() => m_AttrTips.Close();
}
