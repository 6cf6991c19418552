using System.Numerics;

namespace Client;

/// <summary>The tip panels beside what they explain, one of each kind. They are no windows and wait for nothing.</summary>
public sealed partial class TipsManager : BaseManager<TipsManager>
{
    readonly TipSlot<ItemTips> m_itemTips = new("Tips/ItemTips", ui => ui.popWndLayer);
    readonly TipSlot<FlexibleEventTips> m_EventTips = new("Tips/FlexibleEventTips", ui => ui.popWndLayer);
    readonly TipSlot<RestrainTips> m_TrainTips = new("Tips/RestrainTips", ui => ui.tipsLayer);
    readonly TipSlot<SpecialTips> m_specialTips = new("Tips/SpecialTips", ui => ui.tipsLayer);
    readonly TipSlot<GoldTips> m_GoldTips = new("Role/GoldTips", ui => ui.tipsLayer);
    readonly TipSlot<AmuletSkillTips> m_amuletTips = new("Tips/AmuletSkillTips", ui => ui.tipsLayer);
    readonly TipSlot<AchieveTips> m_achieveTips = new("Tips/AchieveTips", ui => ui.popWndLayer);
    readonly TipSlot<RoleUpLevelTips> m_roleupTips = new("Tips/RoleUpLevelTips", ui => ui.popWndLayer);
    readonly TipSlot<RobotTips> m_robotTips = new("Tips/RobotTips", ui => ui.tipsLayer);
    readonly TipSlot<UnusualItenTips> m_unusualItemTips = new("Tips/UnusualItenTips", ui => ui.tipsLayer);
    readonly TipSlot<UnusualStateTips> m_unusualTips = new("Tips/UnusualStateTips", ui => ui.tipsLayer);
    readonly TipSlot<RobotConTips> m_robotconTips = new("Tips/RobotConTips", ui => ui.popWndLayer);
    readonly TipSlot<CircuitTips> m_circuitTips = new("Tips/CircuitTips", ui => ui.tipsLayer);
    readonly TipSlot<AttrTips> m_AttrTips = new("HeroInfo/AttrTips", ui => ui.tipsLayer);
    readonly TipSlot<SallyInfomationTips> m_sallyinfoTip = new("Tips/SallyInfomationTips", ui => ui.tipsLayer);
    readonly TipSlot<SkillInfoBaseTips> m_skillbaseTip = new("Tips/SkillInfoBaseTips", ui => ui.tipsLayer);

    /// <summary>In the order in which the back key closes them. The event's tip waits for its own answer.</summary>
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
        regist<ExplainWnd>(WndNameDefine.EXPLAIN_WND, (window, templates) => window.setBgGo(templates[1]));
        regist<ResDetailWnd>(WndNameDefine.RES_DETAIL_WND);
        regist<EnterGameQueueWnd>(WndNameDefine.ENTERGAMEQUEUEWND, layer: ui => ui.tipsLayer);
        initTemplates();
    }

    /// <summary>For scripts to fill.</summary>
    void initTemplates() { }

    public bool GetIsHadTip() => closable.Any(static entry => entry.Tip.IsOpen);

    /// <summary>Closes the first one.</summary>
    public void HideCurTip() => closable.FirstOrDefault(static entry => entry.Tip.IsOpen).Close?.Invoke();

    /// <summary>The session ends: templates go back with their panels.</summary>
    public void CloseAll()
    {
        m_achievelist.Clear();
        foreach (var (_, close) in closable) close();
        DirectCloseFlexibleEventTip();
    }

    // Items

    /// <param name="ShowUse">Offers to use the item even if it is not usable by itself.</param>
    /// <param name="useHandle">Gets the item and the number that the player chose.</param>
    public void DirectOpenItemTip(ItemVo itemVo, Vector3 tagpos, int CellX, int CellY, bool ShowUse, Action<ItemVo, int>? useHandle, int maxcount) =>
        m_itemTips.Open(panel =>
        {
            (panel.m_showuse, panel.p_useHandle) = (ShowUse, useHandle);
            panel.setData([itemVo, maxcount]);
            Place(panel, tagpos, CellX, CellY, 0);
            GuideManager.Instance.execuitNextGuide(true);
        });

    public void DirectCloseItemTip() => m_itemTips.Close();

    /// <summary>For the tutorial, which points at its buttons.</summary>
    public ItemTips? GetItemTips() => m_itemTips.Panel;

    public void DirecOpenGoldTips(Vector3 position) => m_GoldTips.Refill(panel => panel.setData([position]));

    public void DirectCloseGoldTips() => m_GoldTips.Close();

    // Skills and states

    public void DirectOpenSpecialTips(BaseSkillData skill, int protoid, Vector3 tagpos, bool showlevel, int posx, int posy) =>
        m_specialTips.Open(panel =>
        {
            panel.setData([skill, protoid, showlevel]);
            Place(panel, tagpos, 50, 50, posy);
        });

    public void DirectCloseSpecialTips() => m_specialTips.Close();

    public void DirectOpenAmuletSkillTips(BaseSkillData skill, int maxlevel, Vector3 tagpos, int index, bool showlevel, int posx, int posy) =>
        m_amuletTips.Open(panel =>
        {
            panel.setData([skill, maxlevel, index]);
            Place(panel, tagpos, 50, 50, posy);
        });

    public void DirectCloseAmuletSkillTips() => m_amuletTips.Close();

    public void DirectOpenSkillInfoTips(int skillId, Vector3 tagpos, int posx, int posy) => m_skillbaseTip.Refill(panel =>
    {
        panel.SetData(skillId);
        Place(panel, tagpos, posx, posy, 0);
    });

    public void DirectCloseSkillBaseInfoTips()
    {
        if (m_skillbaseTip.Close()) EventCenterManager.Instance.disPatch(EventCenterType.CLOSE_SKILLBASEINFO_TIP);
    }

    public void DirectOpenUnusualItemTips(BaseSkillData skilldata, Vector3 tagpos, int posx, int posy) => m_unusualItemTips.Open(panel =>
    {
        panel.setData(skilldata);
        Place(panel, tagpos, 10, 10, posy);
    });

    public void DirectCloseUnusualItemTips() => m_unusualItemTips.Close();

    /// <summary>The list stands at the same height wherever the player touched.</summary>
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

    public void DirectOpenRobotTips(int protoid, Vector3 tagpos, int posx, int posy) => m_robotTips.Open(panel =>
    {
        panel.setData([protoid]);
        Place(panel, tagpos, 60, 60, posy);
    });

    public void DirectCloseRobotTips() => m_robotTips.Close();

    public void DirectOpenRobotConTips(ItemVo data, Vector3 tagpos, bool showdec, int posx, int posy) =>
        m_robotconTips.Open(panel => panel.SetData(data, showdec));

    public void DirectCloseRobotConTips() => m_robotconTips.Close();

    /// <summary>The panel asks for its place once its circuit is there.</summary>
    public void DirectOpenCircuitTips(ItemVo circuit, ItemVo? robotadata, CirCuitBtnType type, int index, Vector3 tagpos, bool clickarea, int posx, int posy) =>
        m_circuitTips.Open(panel =>
        {
            panel.setCircuitType(type);
            panel.setBgClick(clickarea);
            panel.setData([circuit, robotadata, index, () => Place(panel, tagpos, 90, 90, posy)]);
        });

    public void DirectCloseCircuitTips() => m_circuitTips.Close();

    // Missions and events

    public void DirectOpenSallyInfoTips(SallyInfoVo sallyinfo, Vector3 tagpos, int posx, int posy) => m_sallyinfoTip.Refill(panel =>
    {
        panel.setData(sallyinfo);
        Place(panel, tagpos, 50, 50, posy);
    });

    public void DirectCloseSallyInfoTips() => m_sallyinfoTip.Close();

    public void DirecOpenFlexibleEventTip(int eventid, Action? normalaction) => m_EventTips.Open(panel => panel.setData(eventid, normalaction));

    public void DirectCloseFlexibleEventTip() => m_EventTips.Close();

    // The player's progress

    public void DirecOpenRoleUplevelTips(int lastlevel, int newlevel) => m_roleupTips.Refill(panel => panel.setData([lastlevel, newlevel]));

    public void DirectCloseRoleUplevelTips() => m_roleupTips.Close();
}
