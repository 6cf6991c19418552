using static Shared.ExploreDefine;

namespace Client;

/// <summary>Lets the player choose a team: available heroes on the left, the team in the middle, the price on the right.</summary>
public sealed partial class ExplorePrepareWnd : BaseWnd
{
    [Argument] ExplorePrepareWndData m_data;
    [Asset(PathManager.BASE_HERO_HPCELL_PATH)] Template heroCell;
    [Asset(PathManager.BASE_HERO_CHOOSE_WITH_STATE_CELL_PATH)] Template chooseCell;
    [Asset(PathManager.BASE_HERO_SELECTSHOW_PATH)] Template slotCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Asset(PathManager.BASE_HEROSELET_PATH)] Template lifeCell;
    [Node("top")] Node m_topform;
    [Node("lefttop/choosehero/choosecondition/currentcondition")] Node m_currentcondionform;
    [Node("lefttop/choosehero/chooseview/content")] QorGridList m_pregrid;
    [Node("infonode/chooseedview/content")] QorGridList m_herogrid;
    [Node("infonode/toppanel")] Node m_toppanel;
    [Node("infonode/toppanel/leftrowBtn")] Node m_leftrowBtn;
    [Node("infonode/toppanel/rightrowBtn")] Node m_rightrowBtn;
    [Node("rightbottom/chooseinfo/member/memberLb")] UILabel m_memberLb;
    [Node("rightbottom/chooseinfo/star/checkBtn")] Node m_starBtn;
    [Node("rightbottom/chooseinfo/star/checkBtn/btnLb")] UILabel m_starLb;

    explore_section_protoItem m_protodata = null!;
    HeroPool pool = null!;
    TeamSlots team = null!;

    IReadOnlyList<BattleheroStatusVo> m_hadchoosedheros => team.Chosen;

    public static string GetSortStr(SortType sorttype) => HeroSortMenu.GetSortStr(sorttype);

    public static SortType GetSortTypeByIndex(int index) => HeroSortMenu.TypeAt(index);

    public static int GetIndexBySortType(SortType sorttype) => (int)HeroSortMenu.TypeAt((int)sorttype);

    protected override void OnArguments() =>
        m_protodata = explore_section_proto.Instance.FindById(m_data.p_section) ?? throw new InvalidDataException($"There is no level {m_data.p_section}");

    protected override void init()
    {
        AddTitleBar(m_topform, "EXPLORE_PREPARE_TITLE_STR", ExplainDefine.ExplainType.ExplorePrepare).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
    }

    protected override void initWithOutLoad() => m_costLb.Show(ResourceTypeDefine.PHYSICAL, m_protodata.phy_cost);

    protected override void onInitLoadCompleted()
    {
        pool = new HeroPool(m_pregrid, chooseCell, sortMenu, DropMenuType.EXPLORE_PREPARE, m_currentcondionform, cell =>
        {
            (cell.p_choosecallFunc, cell.p_getIsChooseFunc) = (OnChooseCell, GetIsChooseHero);
            cell.SetHeroCellGo(heroCell, BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExplorePrepare, HeroCellOpenType.FAVOR_TASK_EXPLORE);
        });
        var arrows = m_toppanel.Add<QorGridRow>();
        arrows.InitRow(m_leftrowBtn, m_rightrowBtn);
        team = new TeamSlots(m_herogrid, slotCell, lifeCell, heroCard, arrows, cell =>
        {
            cell.p_getIsLocked = OnGetIsLocked;
            cell.GetUnlockText = UnlockTextOf;
            cell.p_choosecallFunc = OnChooseHeroCell;
            cell.p_longpresscallFunc = OnLongPressHeroCell;
        });
    }

    protected override void initWnd()
    {
        pool.Begin(m_data.p_allheros);
        team.Begin(Math.Max(EXPLORE_MIN_PREPARE_NUM, m_protodata.maxjoin_num));
        OnTeamChanged();
        foreach (var cell in pool.Cells) cell.UpdateChooseState();
        foreach (var hero in ExploreManager.Instance.GetRecordHeroIds((byte)m_protodata.maxjoin_num).Select(m_data.GetHeroData).OfType<BattleheroStatusVo>())
            OnChooseHeroData(hero, auto: true);
    }

    protected override object? Subject => m_data.p_section;

    public int GetHadChooseHeroNums() => m_hadchoosedheros.Count;
    public bool GetIsChooseHeroProtoId(int protoId) => m_hadchoosedheros.Any(hero => ProtoOf(hero) == protoId);
    public bool GetIsChooseHero(BattleheroStatusVo hero) => m_hadchoosedheros.Contains(hero);
    public bool OnGetIsLocked(int index) => m_protodata.maxjoin_num < index;

    string UnlockTextOf(int position) => ExploreManager.SlotUnlockText(position, m_protodata);

    /// <summary>
    /// The widget that the tutorial points at: the given hero or, if that hero is already in the team, a different one. If the team is full, the
    /// start button.
    /// </summary>
    public UIWidget? GetGuildArea(int protoId)
    {
        // Returns null while the team's cells do not exist yet.
        if (team is null) return null;
        if (m_hadchoosedheros.Count >= m_protodata.maxjoin_num) return m_challengeBtn.Get<UIWidget>();
        var hero = m_data.p_allheros.Find(hero => ProtoOf(hero) == protoId);
        if (hero is not null && GetIsChooseHero(hero)) hero = m_data.p_allheros.Find(other => !GetIsChooseHeroProtoId(ProtoOf(other)));
        return hero is null ? null : pool.ScrollTo(hero)?.GetGuildArea();
    }

    static int ProtoOf(BattleheroStatusVo hero) => hero.p_herodata?.getValueInt32(ATTR_PROTOID) ?? 0;

    void OnChooseCell(BaseHeroWithStateChooseCell cell) => OnChooseHeroData((BattleheroStatusVo)cell.GetData()!, auto: false);

    void OnChooseHeroCell(BaseHeroSelectShowCellData slot)
    {
        if (slot.p_herodata is { } hero) OnChooseHeroData(hero, auto: false);
        else Notify("EXPLORE_CHOOSE_NO_HERO_TIP");
    }

    void OnLongPressHeroCell(BaseHeroSelectShowCellData slot)
    {
        if (slot.GetHeroData() is { } hero) HeroInfoManager.ShowOwnHero(hero);
    }

    /// <param name="auto">Whether the game chooses the hero automatically. If so, no message is shown if the hero cannot join.</param>
    void OnChooseHeroData(BattleheroStatusVo hero, bool auto)
    {
        if (GetIsChooseHero(hero)) team.Remove(hero);
        else if (RejectionKey(hero) is { } reason)
        {
            if (!auto) Notify(reason);
            return;
        }
        else team.Add(hero, auto);
        pool.CellOf(hero.p_heroid)?.UpdateChooseState();
        OnTeamChanged();
    }

    string? RejectionKey(BattleheroStatusVo hero) =>
        GetIsChooseHeroProtoId(ProtoOf(hero)) ? "EXPLORE_PREPARE_CANNOT_CHOOSE_SAMEPROTO"
        : m_hadchoosedheros.Count >= m_protodata.maxjoin_num ? "EXPLORE_PREPARE_CHOOSE_OVER"
        : null;

    void OnTeamChanged()
    {
        m_memberLb.Text = Text("COMMON_FENHAO_STR", m_hadchoosedheros.Count, m_protodata.maxjoin_num);
        m_starLb.Text = Text("EXPLORE_PREPARE_LUCK_STAR_STR", m_hadchoosedheros.Count(static hero => hero.p_mood == (int)HERO_MOOD_STATU.LUCK));
        m_effectform.Active = m_hadchoosedheros.Count == m_protodata.maxjoin_num;
        UpdateTreatment();
        WarnIfTooWeak();
    }
}
