namespace Client;

/// <summary>The preparation of a battle. The player lines up heroes, chooses an amulet and challenges the enemy.</summary>
public partial class BattlePrepareWnd : BaseWnd
{
    /// <summary>
    /// The number of positions that are always shown. Also the maximum number of heroes, unless the stage's row in the table defines another one.
    /// </summary>
    const int DefaultSlotCount = 4;

    [Argument] BattlePrepareWndData m_data;
    [Asset(PathManager.BATTLE_PREPARE_CELL_PATH)] Template m_prepareCellGo;
    [Asset(PathManager.BATTLE_ENEMY_CELL_PATH)] Template m_enemyCellGo;
    [Asset(PathManager.BASE_HERO_HPCELL_PATH)] Template m_herohpcellGo;
    [Asset(PathManager.BASE_HERO_CHOOSE_WITH_STATE_CELL_PATH)] Template m_herochoosecellGo;
    [Asset(PathManager.BASE_HERO_HALFSTATE_PATH)] Template m_herohalfstatecellGo;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template m_herohalfcellGo;
    [Asset(PathManager.BASE_HEROSELET_PATH)] Template m_herohphalfcellGo;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template m_dropmenuGo;
    [Node("top")] Node m_topform;
    [Node("lefttop/choosehero/choosestrLb")] UILabel m_chooseherostrLb;
    [Node("lefttop/choosehero/choosecondition")] Node m_chooseconditionform;
    [Node("lefttop/choosehero/choosecondition/currentcondition")] Node m_currentcondionform;
    [Node("lefttop/choosehero/chooseview/content")] QorGridList m_pregrid;
    [Node("infonode/difficulty")] Node m_monsterdifficultyform;
    [Node("infonode/difficulty/difflcultyLb")] UILabel m_monsterdifflcultyLb;
    [Node("infonode/difficulty/monstersp")] UISprite m_monsterSp;
    [Node("infonode/advice")] Node advice;
    [Node("infonode/advice/adviceLb")] UILabel adviceLb;
    [Node("infonode/advice/{helpSp,helpLb}")] Node[] markLegend;
    [Node("infonode/healthLb")] UILabel healthLb;
    [Node("infonode/chooseedview/content")] QorGridList m_herogrid;
    [Node("infonode/dragpanel")] Node m_dragform;

    HeroPool pool = null!;
    battle_outpost_protoItem? m_protodata;

    /// <summary>
    /// The maximum number of heroes in the line-up. During an exploration, it cannot be higher than the number of heroes who take part in the
    /// exploration.
    /// </summary>
    int MaxHeroes => Math.Min(m_protodata?.maxnum ?? DefaultSlotCount, m_data.GetIsShowMoodBattle() ? m_data.GetAllHeroDatas().Count : int.MaxValue);

    protected override void OnArguments()
    {
        m_protodata = battle_outpost_proto.Instance.FindById(m_data.p_outpost_id);
        m_amulet_itemid = LastAmulet;
    }

    /// <summary>0 if the player no longer has the amulet of the last battle.</summary>
    static long LastAmulet => AmuletManager.Instance.GetLastAmuletId() is var amulet && ItemManager.Instance.getItemData(amulet) is null ? 0 : amulet;

    protected override void init() => AddTitleBar(m_topform, help: ExplainDefine.ExplainType.BATTLE_PREPARE);

    protected override void initWithOutLoad()
    {
        m_baseWndTitle!.setTitle(Text(m_data.Mode.Title));
        m_baseWndTitle.setResType(ResourceTypeDefine.GOLD, m_data.Mode.Resource);
        ShowChallengeLabel();
        _initAmulet();
        _initFightValue();
        _updateTreatmentVisible();
        ShowCost();
    }

    protected override void onInitLoadCompleted()
    {
        pool = new HeroPool(m_pregrid, m_herochoosecellGo, m_dropmenuGo, DropMenuType.BATTLEPREPARE, m_currentcondionform, InitHeroCell);
        CellList.Make(m_herogrid, m_prepareCellGo, InitSlot);
        // Switches off the clipping of the list of heroes. The list never scrolls, and cards that fly into it must be visible outside its area.
        m_herogrid.Node.Parent!.Get<UIPanel>()!.ClipRegion = default;
    }

    /// <summary>Called if the window is still open when the player prepares a different battle.</summary>
    public override void reOpenWnd(object?[]? list)
    {
        base.reOpenWnd(list);
        initWithOutLoad();
    }

    protected override void initWnd()
    {
        ShowHeader();
        ClearLineUp();
        ShowHeroes();
        _initEnemyInfoUI();
        _AddAutoChooseHero();
        BeginCountdown();
    }

    void InitHeroCell(BaseHeroWithStateChooseCell cell)
    {
        (cell.p_isneedshowmood, cell.p_isneedshowhpstate) = (m_data.GetIsShowMoodBattle(), m_data.GetIsPveBattle());
        cell.p_choosecallFunc = OnChooseCell;
        cell.p_getIsChooseFunc = GetIsChooseHero;
        cell.p_getIsHelpfulFunc = IsHelpful;
        cell.SetHeroCellGo(m_herohpcellGo, m_data.Mode.HeroCell, GetFavorTaskType());
    }

    HeroCellOpenType GetFavorTaskType() =>
        m_data.GetIsShowMoodBattle() ? HeroCellOpenType.FAVOR_TASK_EXPLORE
        : m_data.GetIsPveBattle() ? HeroCellOpenType.FAVOR_TASK_CHALLENGE
        : HeroCellOpenType.FAVOR_TASK_HONOR;

    void InitSlot(Node node)
    {
        var cell = node.GetOrAdd<BattlePrepareCell>();
        cell.p_isneedshowHp = m_data.GetIsPveBattle();
        cell.p_isMirrirData = !m_data.GetIsNeedConsiderState();
        cell.p_isneedshowmood = m_data.GetIsShowMoodBattle();
        cell.p_choosecallFunc = OnChooseHeroCell;
        cell.p_draganddropcallFunc = OnDragAndDropCall;
        cell.p_getIsLocked = OnGetIsLocked;
        cell.UnlockTextOf = m_data.Mode.UnlockTextOf;
        cell.p_getHelpsFunc = IsHelpful;
        cell.SetHeroHalfCellGo(m_herohalfstatecellGo, m_herohphalfcellGo, m_herohalfcellGo, m_dragform);
    }

    /// <summary>Whether the hero fits the advice for a dangerous fight. Such heroes are marked.</summary>
    bool IsHelpful(BattleheroStatusVo hero) =>
        DangerousFights.Waits(m_data.p_outpost_id) && hero.p_herodata is { } data && DangerousFights.IsCounteredBy(data, m_data.p_outpost_id);

    void ShowHeader()
    {
        var isTold = m_data.Mode.ShowsDifficulty;
        var isDangerous = DangerousFights.Waits(m_data.p_outpost_id);
        m_chooseherostrLb.Node.Active = isTold;
        m_chooseconditionform.Active = !isTold && CanBeSorted;
        m_monsterdifficultyform.Active = isTold || isDangerous;
        (advice.Active, adviceLb.Text) = (isDangerous, DangerousFights.Advice(m_data.p_outpost_id));
        var isAnybodyMarked = m_data.GetAllHeroDatas().Exists(IsHelpful);
        foreach (var part in markLegend) part.Active = isAnybodyMarked;
        healthLb.Text = m_data.Mode.Health is { Length: > 0 } key ? Text(key) : "";
        if (!m_monsterdifficultyform.Active) return;
        m_monsterdifflcultyLb.Text = Text($"OUTPOST_TYPE_DIFFICULTY_{m_data.GetDifficultyType()}");
        UIUtils.SetOutPostMonsterSpByDifficulty(m_monsterSp, m_data.GetDifficultyType());
    }

    /// <summary>Whether the player can choose the order of the list of heroes.</summary>
    protected virtual bool CanBeSorted => true;

    protected virtual void ShowHeroes() => pool.Begin(m_data.GetAllHeroDatas());
}
