/*
 * Keeps one hero of a list selected and passes it to the model panel, the robot slots, the favor
 * button and the open tab. InitData reads the arguments and ReconsData turns the index into
 * m_data, which the other methods read. Every change of hero goes through Browse, which selects,
 * redraws the window and then fills the tab. InitData needs the subscriptions from onCreated, and
 * initWnd needs the tabs from init and the panel from onInitLoadCompleted. The handlers for hero
 * events only act on the player's own heroes.
 */
namespace Client;

/// <summary>
/// Shows the details of a hero. Arrows lead to the other heroes of the list. The player's own heroes can also be trained and equipped.
/// </summary>
public sealed partial class HeroInfoWnd : BaseWnd
{
    /// <summary>
    /// Indexes of the tabs, in the order of m_tabBtns and of the HEROINFO_TAB texts.
    /// </summary>
    const int ATTR = 0, SKILL = 1;

    [Asset(PathManager.HEROINFO_PANEL_PATH)] Template heroPanel;
    [Node("mainPanel/WndBg/BaseWndTitle")] Node titlePlace;
    [Node("mainPanel/BottomNode")] Node m_bottomNode;
    [Node("mainPanel/BottomNode/arrowBtnCon")] Node m_arrowBtnCon;
    [Node("mainPanel/BottomNode/arrowBtnCon/leftArrowBtn")] Node m_leftArrowBtn;
    [Node("mainPanel/BottomNode/arrowBtnCon/rightArrowBtn")] Node m_rightArrowBtn;
    [Node("mainPanel/BottomNode/3DBtn")] Node m_modelBtn;
    [Node("mainPanel/BottomNode/InfoBtn")] Node m_infoBtn;
    [Node("mainPanel/RightNode")] Node m_rightNode;
    [Node("mainPanel/RightNode/Node1")] Node m_attrNode;
    [Node("mainPanel/RightNode/Node2")] Node m_skillNode;
    [Node("mainPanel/RightNode/Tab")] Node m_tabNode;
    [Node("mainPanel/RightNode/Tab/bg")] UISprite m_tabMark;
    [Node("mainPanel/RightNode/Tab/{0,1}")] Node[] m_tabBtns;
    [Node("mainPanel/RightNode/Tab/{0,1}/btnLb")] UILabel[] m_tabLbs;

    RecordSubscriptions recordSubscriptions = null!;
    OpenHeroInfotype m_opentype;
    List<BaseData> m_basedataList = [];
    /// <summary>
    /// The position of m_data in m_basedataList. Whoever changes the index or the list must bring
    /// the other fields in line, as ReconsData and heronumchange do.
    /// </summary>
    int m_crtShowIndex;
    BaseData m_data = null!;
    /// <summary>
    /// Only filled for another player's hero. For other types it is empty.
    /// </summary>
    magic_skill[] m_skills = [];
    bool m_isModel = true;
    int m_currentTab;
    WoxIconTab m_tab = null!;
    HeroInfoPanel m_heroinfoPanel = null!;
    /// <summary>
    /// Both panels are null until their tab is first chosen and its template has loaded.
    /// </summary>
    RoleAttrCon? m_attrcon;
    RoleSkillCon? m_skillcon;

    long HeroId => m_data.getValueInt64(ATTR_ID);

    bool IsOwn => m_opentype == OpenHeroInfotype.Normal;

    protected override void onCreated() => recordSubscriptions = ListenToRecord((ATTR_SELF_EQUIP_SLOT_1, EquipChange), (ATTR_SELF_EQUIP_SLOT_2, EquipChange));

    /// <param name="list">Usually, the window's type, a list of heroes, and the index of the hero to show. For another player's hero, the window's
    /// type, the hero, the attributes of both of the hero's robots, and the skills.</param>
    protected override void InitData(object?[] list)
    {
        m_opentype = (OpenHeroInfotype)Number(list[0]);
        var isOther = m_opentype == OpenHeroInfotype.OtherPlayer;
        // A single hero becomes a list of one, so the code for browsing needs no special case. A
        // list is copied, so later changes to the caller's list do not shift the index.
        m_basedataList = list[1] is BaseData hero ? [hero] : [.. (IEnumerable<BaseData>)list[1]!];
        // For another player's hero, the third argument holds robot attributes and not an index.
        m_crtShowIndex = isOther ? 0 : Number(list.ElementAtOrDefault(2));
        (m_item1attrs, m_item2attrs, m_skills) = isOther ? ((kvobject[])list[2]!, (kvobject[])list[3]!, (magic_skill[])list[4]!) : ([], [], []);
        m_isModel = HeroInfoManager.Instance.getIsModel();
        // Must come last, because initequipdata reads the type and the robot attributes that are
        // set above.
        ReconsData();
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "HEROINFO_TITLE_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        initTab();
        MakeGearPlaces();
    }

    protected override void initTweenTrans()
    {
        setRightNode(m_rightNode);
        setBottomNode(m_bottomNode);
    }

    protected override void onInitLoadCompleted() => m_heroinfoPanel = heroPanel.Create(Node).Add<HeroInfoPanel>();

    protected override void registEvent()
    {
        // The arrows need no range check. setclickarea hides them at the ends of the list, and
        // ReconsData limits the index.
        m_leftArrowBtn.OnClick(() => Browse(m_crtShowIndex - 1));
        m_rightArrowBtn.OnClick(() => Browse(m_crtShowIndex + 1));
        m_modelBtn.OnClick(OnClickModel);
        m_infoBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.HEROMATION_WND, [m_data]));
        RegisterGear();
        RegisterTraining();
        Subscribe(Event.HERO_NUMCHANGE, heronumchange);
        Subscribe(Event.HERO_STATECHANEG, AttrChange);
        Subscribe(Event.HERO_DELETE, HeroDeleteHandle);
    }

    protected override void initWnd()
    {
        setChooseTab(ATTR);
        updateUI();
        ShowTraining(false);
    }

    /// <summary>
    /// Null gives 0, so a window that is opened without an index starts with the first hero.
    /// </summary>
    static int Number(object? argument) => Convert.ToInt32(argument, CultureInfo.InvariantCulture);

    void ReconsData()
    {
        // In a list of three, index 5 becomes 2 and -1 becomes 0. The list must not be empty,
        // because Math.Clamp throws if the upper limit is below the lower one.
        m_crtShowIndex = Math.Clamp(m_crtShowIndex, 0, m_basedataList.Count - 1);
        m_data = m_basedataList[m_crtShowIndex];
        // Moves the slot subscriptions to the new hero, so that EquipChange reacts to the hero on
        // screen and not to the one shown before.
        recordSubscriptions.SwitchTo(m_data);
        // Reports a hero marked as new when it is shown. Heroes with ID 0 are left out.
        if (HeroId != 0 && m_data.getValueInt32(ATTR_IS_NEW) == 1) HeroListManager.Instance.send_hero_check_new_hero_c2s(HeroId);
        initequipdata();
    }

    /// <summary>
    /// Redraws everything but the open tab, which SetTabData fills. ReconsData must have run
    /// before, because m_data and m_gear are read here.
    /// </summary>
    void updateUI()
    {
        setShowType();
        m_heroinfoPanel.setInfoData(m_isModel, m_opentype, needshowAction: true);
        m_heroinfoPanel.SetData(m_data);
        m_arrowBtnCon.Active = m_basedataList.Count > 1;
        setclickarea();
        UpdateDollNode();
        updateFavor();
    }

    void setShowType()
    {
        m_infoBtn.Active = IsOwn;
        m_favorBtn.Active = IsOwn;
        m_trainBtn.Active = IsOwn;
        ShowGearPlaces();
    }

    /// <summary>
    /// With three heroes, index 0 shows only the right arrow, 1 shows both, and 2 shows only the
    /// left one. A single hero has none.
    /// </summary>
    void setclickarea() => (m_leftArrowBtn.Active, m_rightArrowBtn.Active) = (m_crtShowIndex > 0, m_crtShowIndex < m_basedataList.Count - 1);

    void Browse(int index)
    {
        m_crtShowIndex = index;
        ReconsData();
        updateUI();
        SetTabData();
    }

    void initTab()
    {
        m_tab = m_tabNode.Add<WoxIconTab>();
        m_tab.InitIconTab(m_tabMark);
        for (var i = 0; i < m_tabBtns.Length; i++)
        {
            m_tabLbs[i].Text = Text($"HEROINFO_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(m_tabBtns[i]) { p_titleLb = m_tabLbs[i] }));
        }
        m_tab.OnTabChange += index =>
        {
            if (index != m_currentTab) setChooseTab(index);
        };
    }

    void setChooseTab(int index)
    {
        // Set before OnSetSelected, so that if this call raises OnTabChange, the handler finds the
        // same index and does not call this method again.
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        (m_attrNode.Active, m_skillNode.Active) = (index == ATTR, index == SKILL);
        // The first visit to a tab loads its panel, and LoadPanel fills it afterwards. On later
        // visits the panel exists and is filled at once, with the hero that is current by then.
        if (index == ATTR && m_attrcon is null) LoadPanel("HeroInfo/AttrCon", m_attrNode, node => m_attrcon = node.Add<RoleAttrCon>());
        else if (index == SKILL && m_skillcon is null) LoadPanel("HeroInfo/SkillCon", m_skillNode, node => m_skillcon = node.Add<RoleSkillCon>());
        else SetTabData();
    }

    void LoadPanel(string path, Node parent, Action<Node> add) => LoadResource([PathManager.Instance.getUITemplatePath(path)], (loaded, _) =>
    {
        // Two quick taps load the panel twice, but it must only be created once.
        if (parent.Children.Count == 0) add(((Template)loaded[0]!).Create(parent));
        // The player may have changed the hero or the tab during loading. SetTabData reads the
        // current state, so it shows the right hero and leaves the panel of a hidden tab alone.
        SetTabData();
    });

    /// <summary>
    /// Fills only the open tab, and only if its panel exists. The other tab catches up when
    /// setChooseTab selects it.
    /// </summary>
    void SetTabData()
    {
        if (m_currentTab == ATTR && m_attrcon is not null)
        {
            m_attrcon.setHeroOpenType(m_opentype);
            m_attrcon.SetData(m_data);
        }
        if (m_currentTab == SKILL && m_skillcon is not null)
        {
            m_skillcon.setHeroOpenType(m_opentype, m_skills);
            m_skillcon.SetData(m_data);
        }
    }

    /// <summary>Switches between model and portrait. The choice is saved and applies to all heroes.</summary>
    void OnClickModel()
    {
        m_isModel = !m_isModel;
        m_heroinfoPanel.UpdateModel(m_isModel);
        HeroInfoManager.Instance.saveIsMode(m_isModel);
    }

    void AttrChange(long heroid)
    {
        if (!IsOwn) return;
        // Shows how the hero's attributes have changed. If another window covers this one, that window shows the changes instead.
        if (heroid == HeroId && Node.ActiveInHierarchy) HeroListManager.Instance.flyLastChangedAttrs(heroid, -150, 100, 0);
        // A breakthrough can unlock the second robot slot, so the buttons are checked again.
        setShowType();
        updateFavor();
    }

    /// <summary>Called when the player gets or loses heroes. Updates the list, and keeps the current hero selected.</summary>
    void heronumchange()
    {
        // Only the window for own heroes follows the player's collection. Other types keep the
        // list they were opened with.
        if (!IsOwn) return;
        m_basedataList = HeroListManager.Instance.getAllHeroData();
        // m_data stays the same, only its position is looked up again by ID. If a hero before it
        // is gone, index 2 becomes 1, and the arrows must be updated to match.
        m_crtShowIndex = m_basedataList.FindIndex(hero => hero.getValueInt64(ATTR_ID) == HeroId);
        m_arrowBtnCon.Active = m_basedataList.Count > 1;
        setclickarea();
    }

    void HeroDeleteHandle(long[] heroids)
    {
        // The shown hero no longer exists, so there is nothing left to display. If other heroes
        // are deleted, the window stays open.
        if (IsOwn && heroids.Contains(HeroId)) CloseWnd(false);
    }
}
