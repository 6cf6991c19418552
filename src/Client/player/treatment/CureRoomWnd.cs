namespace Client;

/// <summary>All rooms of the infirmary, and the price for healing all heroes immediately.</summary>
public sealed partial class CureRoomWnd : BaseWnd
{
    [Argument] int m_roomid;
    [Asset("BaseHero/BaseHeroSelectCell")] Template lifeCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("Content/CureCell")] Node m_CureCell;
    [Node("Content/Contenview/Node")] Node m_gridNode;
    [Node("BottomNode/NeedRes/Label")] PriceLabel m_needresLb;
    [Node("BottomNode/NeedRes/freeLb")] UILabel freeLb;
    [Node("BottomNode/QuickBtn")] UISprite m_allcureBtn;

    QorGridList m_grid = null!;
    List<TreatVo> m_data = [];
    List<BaseData> m_patients = [];

    /// <summary>If no hero needs treatment, a task of this type is completed when the player opens this window.</summary>
    const int TreatHeroesTaskType = 11;

    static TreatManager Infirmary => TreatManager.Instance;

    /// <summary>Returns a room, so that the tutorial can point at it.</summary>
    /// <param name="index">The position of the room in the list (counted from 1).</param>
    public UIWidget? GetGuideArea(int index) => CellAt(index)?.GetGuideArea();

    /// <summary>Returns the button that speeds up a room's treatment, so that the tutorial can point at it.</summary>
    public UIWidget? GetSpeedUpGuideArea(int index) => CellAt(index)?.GetSpeedUpGuideArea();

    protected override void init()
    {
        AddTitleBar(titlePlace, "TREAT_CURE_TITLE_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_CureCell.Active = false;
    }

    protected override void onInitLoadCompleted()
    {
        m_grid = m_gridNode.Add<QorGridList>();
        m_grid.cellW = 210;
        m_grid.cellH = 360;
        m_grid.m_startX = 116;
        m_grid.m_startY = -213;
        m_grid.direction = QorGridList.ScrollDirection.HORIZONTAL;
        m_grid.totaladd = false;
        m_grid.cellTemplateObj = m_CureCell;
        m_grid.InitWith<CureCell>(cell =>
        {
            cell.SetHeroGo(lifeCell, heroCard);
            cell.p_getPatient = room => m_patients.ElementAtOrDefault(m_data.Where(static each => each.p_heroid == 0).ToList().IndexOf(room));
        });
    }

    protected override void registEvent()
    {
        m_allcureBtn.Node.OnClick(OncliskAllCure);
        Subscribe(Event.TREAT_BUILDING_CHANGE, id =>
        {
            const int all = 0;
            if (id == all) updateUI();
        });
        EverySecond(UpdateNeedRes);
    }

    protected override void initWnd()
    {
        RefreshOnChange(updateUI, Event.TREAT_QUICKSUC, Event.CURE_ALLHERO_SUC, Event.CURE_HERO_FINISH, Event.UPDATE_FREETIME);
        if (Infirmary.HaveNeedtreatHero() || !TaskManager.Instance.getAllStageTask().Exists(static task => task is { p_desType: TreatHeroesTaskType, p_state: TASK_STATE.UNFINISH }))
            return;
        if (Infirmary.Patients.Count > 0)
        {
            Infirmary.ShowNoPatients();
            return;
        }
        Infirmary.send_cure_hero_list_c2s(m_roomid, []);
        Notify("TREAT_ALL_WELL_STR");
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    CureCell? CellAt(int index) => m_grid?.GetCellByIndex(index - 1) as CureCell;

    /// <summary>Updates the list. The unlocked rooms come first, then the locked ones.</summary>
    void updateUI()
    {
        m_data = Infirmary.getDataByRoomId(m_roomid);
        while (m_data.Count < Infirmary.getMaxCureNum()) m_data.Add(new TreatVo(m_roomid, m_data.Count));
        m_patients = Infirmary.Patients;
        m_grid.SetData([.. m_data]);
        UpdateNeedRes();
    }

    /// <summary>Shows the price for healing all heroes immediately. Free treatment time has already been subtracted.</summary>
    void UpdateNeedRes()
    {
        var hurt = Infirmary.getAllNeedTreatHero();
        m_needresLb.Show(ResourceTypeDefine.GOLD, Infirmary.PriceOf(Infirmary.getAllNeedCureTime(m_roomid, hurt)));
        UIUtils.SetEnabledColor(m_allcureBtn, Infirmary.HeroNeedTreat(hurt));
        freeLb.Node.Active = Infirmary.getFreeTime() > 0;
        freeLb.Text = Text("TREAT_FREELEFT_STR", ServerDataTimeManager.Instance.getDateTimeStr(Infirmary.getFreeTime()));
    }

    void OncliskAllCure()
    {
        Action cure = () => Infirmary.send_cure_all_c2s(m_roomid);
        var hurt = Infirmary.getAllNeedTreatHero();
        if (!Infirmary.HeroNeedTreat(hurt)) Infirmary.ShowNoPatients();
        // Heals without confirmation if less than a second of treatment is left.
        else if (Infirmary.getAllNeedCureTime(m_roomid, hurt) < 1) cure();
        else PopWindowManager.Instance.open(WndNameDefine.QUICKCURE_WND, [hurt, cure]);
    }
}
