namespace Client;

/// <summary>Shows the details of a hero's robot. The arrows switch to the previous or next hero, and to that hero's robot.</summary>
public sealed partial class HeroDollInfoWnd : BaseWnd
{
    [Asset(PathManager.ROLE_DOLLCON_PATH)] Template dollPanel;
    [Asset(PathManager.HEROINFO_PANEL_PATH)] Template heroPanel;
    [Node("mainPanel/WndBg/BaseWndTitle")] Node titlePlace;
    [Node("mainPanel/LeftNode/{1,2}")] Node[] m_gearBtns;
    [Node("mainPanel/TipsNode")] Node m_tipsNode;
    [Node("mainPanel/arrowBtnCon/leftArrowBtn")] Node m_leftArrowBtn;
    [Node("mainPanel/arrowBtnCon/rightArrowBtn")] Node m_rightArrowBtn;

    RecordSubscriptions recordSubscriptions = null!;
    OpenHeroInfotype m_opentype;
    List<BaseData> m_basedataList = [];
    int m_crtShowIndex, m_itemindex;
    BaseData m_data = null!;
    HeroGear m_gear = null!;
    kvobject[] m_item1attrs = [], m_item2attrs = [];
    GearPlace[] m_gearPlaces = [];
    HeroInfoPanel m_heroinfoPanel = null!;
    RoleDollCon? m_dollcon;

    bool IsOtherPlayer => m_opentype == OpenHeroInfotype.OtherPlayer;

    /// <summary>When this window closes, it passes the index of the last shown hero to the window that opened it.</summary>
    public override void CloseWnd(bool formclickcloseBtn) => PopWindowManager.Instance.hide(MyWndname, true, [m_crtShowIndex]);

    protected override void onCreated() => recordSubscriptions = ListenToRecord((ATTR_SELF_EQUIP_SLOT_1, EquipChange), (ATTR_SELF_EQUIP_SLOT_2, EquipChange));

    /// <param name="list">The type, the heroes, the index of the current one, whether models are shown, and the robot slot. For another player's
    /// hero, the attributes of both robots follow.</param>
    protected override void InitData(object?[] list)
    {
        m_opentype = (OpenHeroInfotype)Number(list[0]);
        m_basedataList = [.. (IEnumerable<BaseData>)list[1]!];
        m_crtShowIndex = Number(list[2]);
        m_itemindex = m_opentype == OpenHeroInfotype.Proto ? 0 : Number(list[4]);
        (m_item1attrs, m_item2attrs) = IsOtherPlayer ? ((kvobject[])list[5]!, (kvobject[])list[6]!) : ([], []);
        ReconsData();
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "MainUI_BUILDING_BREAKDOWN_STR", ExplainDefine.ExplainType.ROBOT).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_gearPlaces = [.. m_gearBtns.Select(node => node.Add<GearPlace>())];
    }

    protected override void onInitLoadCompleted() => m_heroinfoPanel = heroPanel.Create(Node).Add<HeroInfoPanel>();

    protected override void registEvent()
    {
        m_leftArrowBtn.OnClick(() => Browse(-1));
        m_rightArrowBtn.OnClick(() => Browse(1));
        foreach (var (i, button) in m_gearBtns.Index()) button.OnClick(() => ChooseDollCon(i + 1, click: true));
        Subscribe(Event.ITEM_EQUIP, () =>
        {
            initequipdata();
            updateUI();
        });
        Subscribe(Event.HERO_STATECHANEG, id =>
        {
            if (id == m_data.getValueInt64(ATTR_ID) && Node.ActiveInHierarchy) HeroListManager.Instance.flyLastChangedAttrs(id, -150, 100, 0);
        });
    }

    protected override void initWnd() => updateUI();

    static int Number(object? argument) => Convert.ToInt32(argument, CultureInfo.InvariantCulture);

    void Browse(int step)
    {
        m_crtShowIndex += step;
        ReconsData();
        updateUI();
    }

    void ReconsData()
    {
        m_data = m_basedataList[m_crtShowIndex];
        // The second slot may be selected because the previous hero had one. If this hero's second slot is still locked, selects the first slot.
        if (m_opentype == OpenHeroInfotype.Normal && !HeroInfoManager.Instance.isopenTwoEquip(m_data)) m_itemindex = HeroGear.First;
        recordSubscriptions.SwitchTo(m_opentype == OpenHeroInfotype.Normal ? m_data : null);
        initequipdata();
    }

    /// <summary>Loads the robots in the hero's slots. If only the slot that is not selected contains a robot, selects that slot.</summary>
    void initequipdata()
    {
        m_gear = IsOtherPlayer ? HeroGear.Of(m_item1attrs, m_item2attrs) : HeroGear.Of(m_data);
        const int both = HeroGear.First + HeroGear.Second;
        if (!IsOtherPlayer && m_itemindex != 0 && m_gear[m_itemindex] is null && m_gear[both - m_itemindex] is not null) m_itemindex = both - m_itemindex;
    }

    void updateUI()
    {
        m_gearBtns[1].Active = HeroInfoManager.Instance.isopenTwoEquip(m_data);
        m_heroinfoPanel.SetData(m_data);
        ChooseDollCon(m_itemindex, click: false);
        UpdateDollNode();
    }

    void ChooseDollCon(int index, bool click)
    {
        m_itemindex = index == HeroGear.First ? HeroGear.First : HeroGear.Second;
        for (var i = 0; i < m_gearPlaces.Length; i++) m_gearPlaces[i].SetChosen(i + 1 == m_itemindex);
        var isEmpty = m_gear[m_itemindex] is null;
        m_tipsNode.Active = !isEmpty || !IsOtherPlayer;
        if (m_tipsNode.Active) ShowRobot();
        if (isEmpty && click && !IsOtherPlayer) RobotManage.Instance.ChooseRobotFor(m_data, m_itemindex);
    }

    void ShowRobot()
    {
        m_dollcon ??= dollPanel.Create(m_tipsNode).Add<RoleDollCon>();
        m_dollcon.setOpenType(IsOtherPlayer ? OpenDollType.OtherPlayer : OpenDollType.MyEquipLevelUp);
        m_dollcon.setherodata(m_data, m_itemindex);
        if (IsOtherPlayer) m_dollcon.SetData(m_gear.AttributesOf(m_itemindex));
        else if (m_gear[m_itemindex] is { } robot) m_dollcon.SetData(robot);
        else m_dollcon.SetEmpty();
    }

    void UpdateDollNode()
    {
        (m_leftArrowBtn.Active, m_rightArrowBtn.Active) = (m_crtShowIndex > 0, m_crtShowIndex < m_basedataList.Count - 1);
        for (var i = 0; i < m_gearPlaces.Length; i++) m_gearPlaces[i].Show(m_gear[i + 1], m_data);
    }

    /// <summary>Selects the slot whose robot has changed, and shows its new content.</summary>
    void EquipChange(int key, object? old, object? now, object?[] args)
    {
        if (m_heroinfoPanel is null) return;
        m_gear = HeroGear.Of(m_data);
        m_itemindex = key == ATTR_SELF_EQUIP_SLOT_2 ? HeroGear.Second : HeroGear.First;
        if (m_tipsNode.Active) ShowRobot();
        UpdateDollNode();
    }
}
