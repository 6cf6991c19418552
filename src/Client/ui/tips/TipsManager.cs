using System.Numerics;

namespace Client;

/// <summary>Opens and closes the tip panels, of which there is at most one of each kind. Tips are not windows and do not wait in a queue.</summary>
public sealed partial class TipsManager : BaseManager<TipsManager>
{
    readonly TipSlot<RestrainTips> m_TrainTips = new("Tips/RestrainTips", ui => ui.tipsLayer);
    readonly TipSlot<UnusualItenTips> m_unusualItemTips = new("Tips/UnusualItenTips", ui => ui.tipsLayer);
    readonly TipSlot<UnusualStateTips> m_unusualTips = new("Tips/UnusualStateTips", ui => ui.tipsLayer);
    readonly TipSlot<AttrTips> m_AttrTips = new("HeroInfo/AttrTips", ui => ui.tipsLayer);
    readonly TipSlot<SkillInfoBaseTips> m_skillbaseTip = new("Tips/SkillInfoBaseTips", ui => ui.tipsLayer);

    /// <summary>
    /// In the order in which the back key closes them. The tip of the flexible event is not included, because the player has to answer it.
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
        regist<EnterGameQueueWnd>(WndNameDefine.ENTERGAMEQUEUEWND, layer: ui => ui.tipsLayer);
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

    // Skills and states

    public void DirectOpenSkillInfoTips(int skillId, Vector3 tagpos, int posx, int posy) => m_skillbaseTip.Refill(panel =>
    {
        panel.SetData(skillId);
        Place(panel, tagpos, posx, posy, 0);
    });

    public void DirectCloseSkillBaseInfoTips()
    {
        if (m_skillbaseTip.Close()) Event.CLOSE_SKILLBASEINFO_TIP.Publish();
    }

    public void DirectOpenUnusualItemTips(BaseSkillData skilldata, Vector3 tagpos, int posx, int posy) => m_unusualItemTips.Open(panel =>
    {
        panel.setData(skilldata);
        Place(panel, tagpos, 10, 10, posy);
    });

    public void DirectCloseUnusualItemTips() => m_unusualItemTips.Close();

    /// <summary>The vertical position of the list, wherever the player touched.</summary>
    const float NormalUNusualY = 200;

    public void DirectOpenUnusualStateTips(List<BaseSkillData> skilllist, Vector3 tagpos, int posx, int posy) => m_unusualTips.Refill(panel =>
    {
        panel.setData(skilllist);
        Place(panel, tagpos, 60, 60, posy);
        var ground = panel.GetTouchArea();
        ground.LocalPosition = new Vector3(ground.LocalPosition.X, NormalUNusualY, 0);
    });

    public void DirectCloseUnusualStateTips() => m_unusualTips.Close();

    // Heroes and robots

    public void DirecOpenTrendTips() => m_TrainTips.Open(static panel => panel.SetData(0));

    public void DirectCloseTrendTips() => m_TrainTips.Close();

    public void DirectOpenAttrTips(int breaktime) => m_AttrTips.Refill(panel => panel.setData([breaktime]));

    public void DirectCloseAttrTips() => m_AttrTips.Close();
}
