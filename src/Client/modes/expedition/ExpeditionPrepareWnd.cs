/*
 * Collects a team from the player's heroes and sends it off to start an expedition. Taps on the
 * pool, taps on a filled slot and QuickAdd all end in ToggleHero, which changes m_hadchoosedheros
 * and slots together; the two must stay in step, as one answers questions about the team and the
 * other is drawn. OnClickGo then checks the size of the team, and Send passes on the hero ids.
 * ExpeditionApplyCell draws one slot and reports taps back through its delegates.
 */
namespace Client;

/// <summary>Lets the player choose the heroes for the expedition.</summary>
public sealed partial class ExpeditionPrepareWnd : BaseWnd
{
    [Argument] int m_difficulty;
    [Asset(PathManager.BASE_HERO_HPCELL_PATH)] Template lifeCell;
    [Asset(PathManager.BASE_HERO_CHOOSE_WITH_STATE_CELL_PATH)] Template chooseCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("top")] Node top;
    [Node("lefttop/choosehero/choosecondition/currentcondition")] Node currentcondition;
    [Node("lefttop/choosehero/chooseview/content")] QorGridList m_pregrid;
    [Node("infonode/contentview/content")] QorGridList m_herogrid;
    [Node("rightbottom/chooseinfo/member/memberLb")] UILabel memberLb;
    [Node("rightbottom/chooseinfo/star/checkBtn")] Node checkBtn;
    [Node("rightbottom/chooseinfo/star/checkBtn/btnLb")] UILabel starLb;
    [Node("rightbottom/goBtn")] Node goBtn;
    [Node("rightbottom/quickaddBtn")] Node quickaddBtn;

    /// <summary>
    /// Kept in the order of choosing, which can differ from the slots. With A, B and C in slots 1
    /// to 3, removing A and adding D puts D in slot 1 but leaves this list as B, C, D, and Send
    /// uses the list.
    /// </summary>
    readonly List<BaseData> m_hadchoosedheros = [];
    ExpeditionApplyCellData[] slots = [];
    HeroPool pool = null!;
    int limit;

    static ExpeditionManager Expedition => ExpeditionManager.Instance;

    static int ProtoOf(BaseData hero) => hero.getValueInt32(ATTR_PROTOID);

    /// <summary>
    /// An unknown difficulty gives a limit of 0: the slots are then all locked, and ToggleHero
    /// refuses every hero.
    /// </summary>
    protected override void OnArguments() => limit = expedition_difficulty_proto.Instance.FindById(m_difficulty)?.limit ?? 0;

    protected override void init() => AddTitleBar(top, "EXPEDITION_APPLY_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.EXPEDITION_SCORE);

    protected override void onInitLoadCompleted()
    {
        pool = new HeroPool(m_pregrid, chooseCell, sortMenu, DropMenuType.EXPEDITION, currentcondition, cell =>
        {
            cell.p_choosecallFunc = tapped => ToggleHero(((BattleheroStatusVo)tapped.GetData()!).p_herodata!, isauto: false);
            cell.p_getIsChooseFunc = GetIsChooseHero;
            cell.p_isneedshowhpstate = false;
            cell.SetHeroCellGo(lifeCell, BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.Expedition, HeroCellOpenType.FAVOR_TASK_EXPLORE);
        });
        // The lock test reads limit at the moment a cell asks. With a limit of 5 and 8 slots,
        // positions 6 to 8 are locked.
        m_herogrid.InitWith<ExpeditionApplyCell>(cell =>
        {
            (cell.p_choosecallFunc, cell.p_getIsLockedFunc) = (OnTapSlot, position => position > limit);
            cell.SetHeroCellGo(chooseCell, lifeCell);
        });
    }

    protected override void initWnd()
    {
        // The list and the slots are reset before the cells are redrawn, because the pool's cells
        // get their answer from GetIsChooseHero. The loss of a hero leads here too, so the whole
        // choice starts afresh.
        m_hadchoosedheros.Clear();
        slots = [.. Enumerable.Range(1, Expedition.GetMaxLimit()).Select(static position => new ExpeditionApplyCellData(position))];
        pool.Begin(HeroListManager.Instance.getAllHeroData().ConvertAll(static hero => new BattleheroStatusVo(hero)));
        foreach (var cell in pool.Cells) cell.UpdateChooseState();
        m_herogrid.SetData([.. slots]);
        ShowTeam();
    }

    protected override void registEvent()
    {
        goBtn.OnClick(OnClickGo);
        quickaddBtn.OnClick(QuickAdd);
        checkBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPEDITION_LUCKSTARINFO_WND));
        // Updates the window when the player loses a hero, so that the hero disappears from the list and from the team.
        Subscribe(Event.HERO_DELETE, _ => initWnd());
        Subscribe(Event.EXPEDITION_DAY_CHANGE, UpdateLuck);
    }

    public bool GetIsChooseHeroProtoId(int protoId) => m_hadchoosedheros.Exists(hero => ProtoOf(hero) == protoId);

    public int GetHadChooseHeroNums() => m_hadchoosedheros.Count;

    public bool GetIsChooseHero(BattleheroStatusVo hero) => hero.p_herodata is { } data && m_hadchoosedheros.Contains(data);

    void OnTapSlot(ExpeditionApplyCellData slot)
    {
        if (slot.p_herodata is { } hero) ToggleHero(hero, isauto: false);
        else Notify("EXPLORE_CHOOSE_NO_HERO_TIP");
    }

    /// <param name="isauto">Whether the game chooses the hero automatically. If so, no messages are shown.</param>
    void ToggleHero(BaseData hero, bool isauto)
    {
        // Removal is tried first; otherwise a hero already in the team would be refused below as a
        // duplicate of itself.
        if (m_hadchoosedheros.Remove(hero)) SetHero(Array.Find(slots, slot => slot.p_herodata == hero)!, null);
        else if (GetIsChooseHeroProtoId(ProtoOf(hero)) || m_hadchoosedheros.Count >= limit)
        {
            if (!isauto) Notify(GetIsChooseHeroProtoId(ProtoOf(hero)) ? "EXPLORE_PREPARE_CANNOT_CHOOSE_SAMEPROTO" : "EXPLORE_PREPARE_CHOOSE_OVER");
            return;
        }
        else
        {
            m_hadchoosedheros.Add(hero);
            // A free slot exists because fewer heroes than limit are chosen, provided that
            // GetMaxLimit made at least limit slots. The first free one is also an unlocked one,
            // as the locked positions come last.
            SetHero(Array.Find(slots, static slot => slot.p_herodata is null)!, hero);
        }
        pool.CellOf(hero.getValueInt64(ATTR_ID))?.UpdateChooseState();
        ShowTeam();
    }

    void SetHero(ExpeditionApplyCellData slot, BaseData? hero)
    {
        // The slot keeps the hero even if the grid has no cell for it. Passing the same hero
        // again, as UpdateLuck does, just redraws the cell.
        slot.p_herodata = hero;
        (m_herogrid.GetCellById(slot.p_index) as ExpeditionApplyCell)?.SetData(slot);
    }

    void UpdateLuck()
    {
        foreach (var cell in pool.Cells) cell.UpdateHeroMood();
        foreach (var slot in slots) SetHero(slot, slot.p_herodata);
        ShowTeam();
    }

    void QuickAdd()
    {
        var heroes = HeroListManager.Instance.getAllHeroData();
        HeroListManager.Instance.SortList(heroes, SortType.ATTR_FIGHT, true);
        // Heroes in the team are left out, because ToggleHero would remove them. DistinctBy keeps
        // the first hero of each proto id in the sorted order, and ToArray fixes the candidates
        // before the loop changes the list that Where reads. Another hero of a proto id already in
        // the team is refused silently by ToggleHero.
        foreach (var hero in heroes.Where(hero => !m_hadchoosedheros.Contains(hero)).DistinctBy(ProtoOf).ToArray())
        {
            if (m_hadchoosedheros.Count >= limit) return;
            ToggleHero(hero, isauto: true);
        }
    }

    void ShowTeam()
    {
        memberLb.Text = Text("COMMON_FENHAO_STR", m_hadchoosedheros.Count, limit);
        starLb.Text = Text("EXPLORE_PREPARE_LUCK_STAR_STR", m_hadchoosedheros.Count(static hero => Expedition.GetLuckHeroProtoIds().Contains(ProtoOf(hero))));
    }

    void OnClickGo()
    {
        // With a limit of 5, an empty team gets a message, 1 to 4 heroes need a confirmation, and
        // 5 are sent at once.
        if (m_hadchoosedheros.Count == 0) Notify("EXPLORE_PREPARE_NO_CHOOSE_TIP");
        else if (m_hadchoosedheros.Count >= limit) Send();
        else DialogManager.Instance.showDialog(Text("EXPEDITION_APPLY_UNENOUGH_TIP_STR"), _ => Send());
    }

    void Send() => Expedition.send_expedition_apply_c2s((byte)m_difficulty, [.. m_hadchoosedheros.Select(static hero => hero.getValueInt64(ATTR_ID))]);
}

/// <summary>A slot of the expedition's team.</summary>
/// <param name="index">The number of the slot (counted from 1).</param>
public sealed class ExpeditionApplyCellData(int index)
{
    public int p_index { get; } = index;
    public BaseData? p_herodata { get; set; }

    public bool GetIsHadHeroData() => p_herodata is not null;
}

/// <summary>The cell for a slot of the expedition's team. A slot contains a hero, is free, or is locked at this difficulty.</summary>
[Template("Expedition/ExpeditionApplyCell")]
public sealed partial class ExpeditionApplyCell : NewQorBaseCell<ExpeditionApplyCellData>
{
    public Action<ExpeditionApplyCellData>? p_choosecallFunc;
    public Func<int, bool>? p_getIsLockedFunc;

    [Node("heropos")] Node heropos;
    [Node("emptynode")] Node emptynode;
    [Node("emptynode/locknode")] Node locknode;
    [Node] UILabel nameLb;

    BaseHeroWithStateChooseCell card = null!;

    public override object GetDataId() => m_data.p_index;

    public void SetHeroCellGo(Template chooseCell, Template lifeCell)
    {
        // Must run before a slot with a hero is drawn, since initCell hands the hero to this card.
        card = chooseCell.Create(heropos).Add<BaseHeroWithStateChooseCell>();
        (card.p_choosecallFunc, card.p_isneedshowhpstate) = (_ => p_choosecallFunc?.Invoke(m_data), false);
        card.SetHeroCellGo(lifeCell, BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.Expedition, HeroCellOpenType.FAVOR_TASK_EXPLORE);
    }

    protected override void initCell()
    {
        (heropos.Active, emptynode.Active) = (m_data.GetIsHadHeroData(), !m_data.GetIsHadHeroData());
        // locknode lies under emptynode, so the lock can be seen only while the slot has no hero.
        // Without p_getIsLockedFunc the slot counts as unlocked.
        locknode.Active = p_getIsLockedFunc?.Invoke(m_data.p_index) == true;
        nameLb.Node.Active = m_data.GetIsHadHeroData();
        if (m_data.p_herodata is not { } hero) return;
        card.SetData(new BattleheroStatusVo(hero));
        HeroUtil.setHeroName(nameLb, hero);
    }

    protected override void registEvent() => emptynode.OnClick(() => p_choosecallFunc?.Invoke(m_data));
}
