namespace Client;

/// <summary>
/// Lets the player select the heroes who guard a building. All heroes are on the left, and the slots for guards are on the right. Nothing changes
/// until the player confirms the selection.
/// </summary>
public sealed partial class BuildingGarrisonWnd : BaseWnd
{
    /// <summary>The window always shows at least this many slots for guards. Some of them may be locked.</summary>
    const int MinSlots = 4;

    [Argument] BuildingVo building;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroTile;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("top")] Node top;
    [Node("lefttop/choosehero/choosecondition/currentcondition")] Node sortPlace;
    [Node("lefttop/choosehero/chooseview/content")] QorGridList m_pregrid;
    [Node("infonode/chooseedview/content")] QorGridList m_herogrid;
    [Node("infonode/toppanel")] Node toppanel;
    [Node("infonode/toppanel/leftrowBtn")] Node leftrowBtn;
    [Node("infonode/toppanel/rightrowBtn")] Node rightrowBtn;
    [Node("rightbottom/challengeBtn")] Node challengeBtn;

    readonly List<BaseData> m_hadchoosedheros = [];
    BuildingVo m_buildingVo => building.Current;
    WoxDropMenu m_dropmenu = null!;
    SortType m_currentsorttype;
    bool m_asce = true;

    protected override void init() => AddTitleBar(top, "BUILDING_GARRISON_TITLE").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = HeroSortMenu.Create(sortMenu, toppanel, sortPlace.Position, (type, _) =>
        {
            if (type == m_currentsorttype) return;
            m_currentsorttype = type;
            ShowHeroes();
        }, asce =>
        {
            m_asce = asce;
            ShowHeroes();
        });
        MakeHeroList();
        MakeSlots();
    }

    protected override void registEvent()
    {
        challengeBtn.OnClick(() => BuildingManager.Instance.send_building_garrison_c2s(m_buildingVo.p_id, [.. m_hadchoosedheros.Select(IdOf)]));
        Subscribe(() =>
        {
            foreach (var cell in m_pregrid.GetAllCells().OfType<BuildingGarrisonChooseCell>()) cell.UpdateChooseState();
        }, HeroUtil.StateEvents);
    }

    protected override void initWnd()
    {
        m_hadchoosedheros.Clear();
        m_hadchoosedheros.AddRange(m_buildingVo.p_garrison.Select(HeroListManager.Instance.getHeroDataById).OfType<BaseData>());
        var index = DropMenuManager.Instance.getDropIndex(DropMenuType.BUILDINGGARRISON);
        (m_currentsorttype, m_asce) = (HeroSortMenu.TypeAt(index), true);
        m_dropmenu.SetData(DropMenuType.BUILDINGGARRISON, index);
        var count = Math.Max(MinSlots, m_buildingVo.GetMaxGarrisonNum());
        m_herogrid.SetData([.. Enumerable.Range(0, count).Select(i => new HeroSlot(i + 1) { p_herodata = m_hadchoosedheros.ElementAtOrDefault(i) })]);
        ShowHeroes();
    }

    void MakeHeroList()
    {
        m_pregrid.OnCreateCell += node =>
        {
            if (node.Get<BuildingGarrisonChooseCell>() is not null) return;
            var cell = node.Add<BuildingGarrisonChooseCell>();
            cell.SetHeroCell(heroTile);
            cell.p_choosecallFunc = hero => OnChooseHeroData(hero, false);
            cell.p_getIsChooseFunc = m_hadchoosedheros.Contains;
            cell.p_getIsGrassionFunc = IsGuardHere;
        };
        m_pregrid.init();
    }

    void MakeSlots()
    {
        m_herogrid.OnCreateCell += node =>
        {
            if (node.Get<BuildingGarrisonSelectShowCell>() is not null) return;
            var cell = node.Add<BuildingGarrisonSelectShowCell>();
            cell.SetHeroHalfCellGo(heroCard);
            cell.p_choosecallFunc = slot =>
            {
                if (slot.p_herodata is { } hero) OnChooseHeroData(hero, false);
            };
            cell.p_getIsLocked = position => position > m_buildingVo.GetMaxGarrisonNum();
        };
        var row = toppanel.Add<QorGridRow>();
        row.InitRow(leftrowBtn, rightrowBtn);
        m_herogrid.init(gridrow: row);
    }

    void ShowHeroes()
    {
        var all = HeroListManager.Instance.getAllHeroData();
        HeroListManager.Instance.SortList(all, m_currentsorttype, m_asce);
        m_pregrid.SetData([.. all]);
    }

    /// <param name="isauto">Whether the player has already agreed that the hero leaves another building.</param>
    void OnChooseHeroData(BaseData hero, bool isauto)
    {
        if (m_hadchoosedheros.Contains(hero)) OnRemoveChooseHero(hero);
        else if (m_hadchoosedheros.Count >= m_buildingVo.GetMaxGarrisonNum())
        {
            if (!isauto) Notify("EXPLORE_PREPARE_CHOOSE_OVER");
        }
        else if (BuildingGarrisonChooseCell.IsAway(hero))
            HeroListManager.Instance.ClickHeroStateCell(hero, null, false, ExploreState: true, CureState: true, SallyState: true, RoomState: false);
        else if (!isauto && !IsGuardHere(hero) && BuildingManager.Instance.GetHeroIsGarrison(IdOf(hero)))
        {
            DialogManager.Instance.ShowCommonDialog(new DialogArgs
            {
                info = Text("BUILDING_CHANGE_GARRISON_TIP_STR"),
                btnLeftFunc = _ => OnChooseHeroData(hero, true),
            });
        }
        else OnAddChooseHero(hero);
    }

    void OnAddChooseHero(BaseData hero)
    {
        m_hadchoosedheros.Add(hero);
        ReplaceGuard(hero, null);
    }

    void OnRemoveChooseHero(BaseData hero)
    {
        m_hadchoosedheros.Remove(hero);
        ReplaceGuard(null, hero);
    }

    /// <summary>Replaces the guard in a slot. Does nothing if there is no such slot.</summary>
    /// <param name="hero">The new guard, or null to leave the slot empty.</param>
    /// <param name="last">The previous guard in the slot, or null for the first empty slot.</param>
    void ReplaceGuard(BaseData? hero, BaseData? last)
    {
        (m_pregrid.GetCellById(IdOf((hero ?? last)!)) as BuildingGarrisonChooseCell)?.UpdateChooseState();
        var slots = m_herogrid.getDatas().Cast<HeroSlot>().ToArray();
        if (Array.Find(slots, slot => slot.p_herodata == last) is not { } changed) return;
        changed.p_herodata = hero;
        (m_herogrid.GetCellById(changed.p_index) as BuildingGarrisonSelectShowCell)?.Draw();
        ScrollToFreeSlot(slots);
    }

    void ScrollToFreeSlot(HeroSlot[] slots)
    {
        if (slots.Length <= MinSlots) return;
        var free = Array.FindIndex(slots, slot => slot.p_herodata is null);
        m_herogrid.DirectToIndex(free switch { < 0 => m_herogrid.MaxPage, > 3 => free - 2, _ => 1 });
    }

    bool IsGuardHere(BaseData hero) => BuildingManager.Instance.GetHeroIsGarrisonBuilding(m_buildingVo, IdOf(hero));

    static long IdOf(BaseData hero) => hero.getValueInt64(ATTR_ID);
}
