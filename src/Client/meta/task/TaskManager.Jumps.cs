using static Shared.BuildingDefine;
using static Shared.TASK_JUMPTYPE;

namespace Client;

// Opens the place in the game where a task can be done or an item can be found.
public sealed partial class TaskManager
{
    /// <summary>Opens the destination of a task or an item. Returns whether the calling window should close.</summary>
    /// <param name="list">Arguments for the window that opens, such as an achievement or a hero.</param>
    public bool openOtherWnd(int jumpid, object?[] list)
    {
        if (jumpid == 0) return false;
        if (BattleManager.Instance.IsInbattleScene)
        {
            Notify("JUMP_ERROR_IN_BATTLE_SCENE_STR");
            return false;
        }
        if (quest_goto_proto.Instance.FindById(jumpid) is not { } row) return false;
        var kind = (TASK_JUMPTYPE)row.type;
        // If the destination is in the player's own town, returns there first and opens the destination afterwards.
        if (kind is BUILDING or NIGHT_WATCH or TREAT_CONTRAL or TREAT_LEVELUP or BUILDING_CREATE or JUMP_OBSTAN && !BuildingCityManager.Instance.IsAtHome)
        {
            WorldManager.Instance.addSceneChangedFunc(_ => openOtherWnd(jumpid, list), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
            // Clears the history of open windows. Otherwise, the window from which the player started would open again in the town and cover the
            // building.
            PopWindowManager.Instance.ClearWindowHistory();
            WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
            return true;
        }
        if (kind == JUMP_OBSTAN && FindObstacle(row.parame) is null)
        {
            var isLeft = BuildingManager.Instance.GetAllBuildings().Exists(static building => building.GetIsObstacleBuilding());
            Notify(isLeft ? "BUILDING_MAINBASE_UNENOUGH_TIP" : "TASK_SUC_STR");
            return false;
        }
        if (IsRefused(kind)) return false;
        if (kind >= TREAT_CONTRAL) GoToWorldDestination(kind, row.parame);
        else GoToWindow(kind, row.parame, list);
        return kind is not (RECRUIT or NOW_EXPLORE or EXPLORE_ALL or LEVELUP_DETIAL or TREAT_DETIAL or BUILD_DETAIL);
    }

    public bool IsCanJump(int jumpid)
    {
        if (quest_goto_proto.Instance.FindById(jumpid) is not { } row) return false;
        var (first, second) = (row.parame.ElementAtOrDefault(0), row.parame.ElementAtOrDefault(1));
        return (TASK_JUMPTYPE)row.type switch
        {
            PVP => IsOpen(FunctionOpenDefine.FUNC_MIRROR),
            GROUPCHANGE => IsOpen(FunctionOpenDefine.FUNC_GROUP_CHALLENGE),
            MALL => MallManager.Instance.testIsopen(first),
            AMULET => HasAmulet,
            EXPENDITION => IsOpen(FunctionOpenDefine.FUNC_EXPEDITION),
            EXPLORE_GROUP => row.parame is [.., var last] && ExploreManager.Instance.GetLevelIsOpen(last),
            EXPLORE_SECTION => ExploreManager.Instance.GetChapterUnLockStatu(first, second) == 1,
            ADVENTURE or ADVENTURE_ENTERN => IsOpen(FunctionOpenDefine.FUNC_ADVENTURE),
            JUMP_FOODSHOW => WorkingBuilding(BuildingType.SNACKBAR) is not null,
            EXPLORE_DIFFICULTY => ExploreManager.Instance.GetDifficultyUnLockStatu(first) == 1,
            _ => true,
        };
    }

    internal string DestinationName(int destinationId) =>
        quest_goto_proto.Instance.FindById(destinationId) is { } row ? getJumpDes(row.type, row.parame.Count > 0 ? row.parame : null) : "";

    public string getJumpDes(int type, List<int>? desid)
    {
        var (first, second) = (desid?.ElementAtOrDefault(0) ?? 0, desid?.ElementAtOrDefault(1) ?? 0);
        return (TASK_JUMPTYPE)type switch
        {
            MALL => MallManager.Instance.getMallTabStr(first),
            TREAT_CONTRAL => Text(building_proto.Instance.FindById(first)?.namekey),
            EXPLORE_GROUP => Line(ExploreManager.Instance.GetLevelShowStr(first)),
            EXPLORE_ALL => Line(),
            EXPLORE_SECTION => $"{Text(explore_chapter_proto.Instance.FindById(first)?.title_key)}({Text($"EXPLORE_DIFFICULTY_NAME_{second}")})",
            ADVENTURE_ENTERN => Text(instance_explore_proto.Instance.FindById(first)?.name),
            EXPLORE_DIFFICULTY => Line(Text(explore_difficulty_proto.Instance.FindById(first)?.name)),
            _ => desid is [var id, ..] ? Line(id) : Line(),
        };

        string Line(params object?[] parameters) => Text(jump_proto.Instance.FindById(type)?.itemdes, parameters);
    }

    /// <summary>
    /// Takes the player to the next step that makes a building usable: placing or repairing the building, confirming its finished construction, or
    /// speeding up the work on it.
    /// </summary>
    public void DoJumpWhenHadNoFuncBuilding(int buildingtype)
    {
        if (BuildingManager.Instance.GetCanUseBuilding(buildingtype) is not { } building) BuildingCityManager.Instance.CheckAndDoGoEditor();
        else if (building.GetIsNeedRestore() && !building.GetIsCountTime()) Open(WndNameDefine.BUILDING_RESTORE_WND, building);
        else if (building.GetIsCanSentAcceptance())
            BuildingCityManager.Instance.SetFocusToBuilding(building, false, false, static () => GuideManager.Instance.End(GuideStepEnd.Done));
        else BuildingManager.Instance.OpenSpeedUpWnd(building);
    }

    /// <summary>Whether a destination is not available yet. If so, a tip gives the reason.</summary>
    static bool IsRefused(TASK_JUMPTYPE kind)
    {
        switch (kind)
        {
            case PVP when IsLocked(FunctionOpenDefine.FUNC_MIRROR): NotifyError("PVPNOTOPEN_STR"); return true;
            case GROUPCHANGE: return IsLocked(FunctionOpenDefine.FUNC_GROUP_CHALLENGE);
            case EXPENDITION: return IsLocked(FunctionOpenDefine.FUNC_EXPEDITION);
            case SALLY_TASK: return IsLocked(FunctionOpenDefine.FUNC_SALLY);
            case ADVENTURE or ADVENTURE_ENTERN: return IsLocked(FunctionOpenDefine.FUNC_ADVENTURE);
            case ENCHANCE when WorkingBuilding(BuildingType.FACTORY) is null: Notify("JUMP_OPENBUILD_STR"); return true;
            case FAVOR_WND when HeroListManager.Instance.getAllHeroDataInBag().Count == 0: NotifyError("NOTFAVORHERO_TIPS"); return true;
            case AMULET when !HasAmulet: NotifyError("AMULATE_COUNTISZERO_STR"); return true;
            case JUMP_FOODSHOW when WorkingBuilding(BuildingType.SNACKBAR) is null: NotifyError("FOODSHOW_ISNOTOPEN_STR"); return true;
            default: return false;
        }

        static bool IsLocked(int function) => !FunctionOpenManager.Instance.checkandFlyTip(function, false);
    }

    static bool HasAmulet => ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.AMULET).Count > 0;

    static void GoToWindow(TASK_JUMPTYPE kind, List<int> parame, object?[] list)
    {
        switch (kind)
        {
            case RECRUIT: Open(WndNameDefine.BAR_UI_WND); break;
            case NOW_EXPLORE: ExploreManager.Instance.OnJumpGotoExplore(0); break;
            case LEVELUP_DETIAL when WorkingBuilding(BuildingType.TRAINING) is null: Notify("JUMP_OPENTRAIN_STR"); break;
            case LEVELUP_DETIAL when list is [BaseData hero, ..]:
                HeroListManager.Instance.RunIfAtHome(hero, () => Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK, hero));
                break;
            case LEVELUP_DETIAL: Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK); break;
            case TREAT_DETIAL: OpenBuildingWindow(BuildingType.TREATMENT, WndNameDefine.CUREROOM_WND, "JUMP_OPENTREAT_STR"); break;
            case BUILD_DETAIL: OpenBuildingWindow(BuildingType.FACTORY, WndNameDefine.BUILDLIST_WND, "JUMP_OPENBUILD_STR"); break;
            case ENCHANCE: BuildManager.Instance.OpenBuildBagWnd(); break;
            case TALK: Open(WndNameDefine.SOCIAL_WND); break;
            case BUILDING: BuildingCityManager.Instance.CheckAndDoGoEditor(); break;
            case ACHIEVEMENT: Open(WndNameDefine.ACHIEVE_WND, list); break;
            case PVP: MirrorManager.Instance.OpenMirrorListWnd(); break;
            case GROUPCHANGE: GroupChallengeManager.Instance.OnGoEnterGroupChallenge(false, 0); break;
            case HEROINFO: Open(WndNameDefine.HEROLIST_WND); break;
            case CIRCUITITEM: Open(WndNameDefine.ITEM_WND, ItemTabType.Circuit); break;
            // Opens the tab for gifts. Tasks that lead to this window ask the player to give gifts.
            case FAVOR_WND: Open(WndNameDefine.FAVOR_WND, list.Length == 0 ? [] : [list[0], true, FavorWnd.Gifts]); break;
            case MALL: Open(WndNameDefine.MALL_WND, OPENMALLTYPE.MALL, parame.ElementAtOrDefault(0)); break;
            case AMULET: ItemManager.Instance.openAmuletInfo(); break;
            case EXPENDITION: ExpeditionManager.Instance.OnGoEnterExpedition(false, 0); break;
            case SKINWND when (list.FirstOrDefault() ?? HeroListManager.Instance.getAllHeroData().FirstOrDefault()) is { } hero: Open(WndNameDefine.HEROMATION_WND, hero, 1); break;
            case TASK_JUMPTYPE.ACTIVITY:
                PopWindowManager.Instance.SuspendAllWindows();
                Open(WndNameDefine.ACTIVITY_ENTRY_WND);
                break;
            case Robot: Open(WndNameDefine.ITEM_WND, ItemTabType.Robot); break;
            case MASCOT: BoardGirlManager.Instance.GoToMascot(); break;
            case NIGHT_WATCH:
                // From its window, the player goes to a group in the town, which other windows would cover.
                PopWindowManager.Instance.hideAll();
                Open(WndNameDefine.ZOMBIE_TIDE_WND);
                break;
        }
    }

    void GoToWorldDestination(TASK_JUMPTYPE kind, List<int> parame)
    {
        var (first, second) = (parame.ElementAtOrDefault(0), parame.ElementAtOrDefault(1));
        switch (kind)
        {
            case TREAT_CONTRAL: GoToBuilding(first); break;
            case TREAT_LEVELUP when first == 0: OpenNextUpgrade(); break;
            case TREAT_LEVELUP when WorkingBuilding((BuildingType)first) is { } building && !building.GetIsUpGrading(): Open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, building); break;
            case BUILDING_CREATE when WorkingBuilding((BuildingType)first) is not null: break;
            case TREAT_LEVELUP or BUILDING_CREATE: DoJumpWhenHadNoFuncBuilding(first); break;
            case EXPLORE_GROUP: GoToLevel(parame); break;
            case EXPLORE_ALL: ExploreManager.Instance.OnJumpGotoExplore(0); break;
            case EXPLORE_SECTION: ExploreManager.Instance.OnJumpGotoExploreChapterId(first, second); break;
            case SALLY_TASK: SallyManager.Instance.OpenSallyWnd(); break;
            case ADVENTURE: ExploreManager.Instance.OnGotoChallenge(2, 0); break;
            case ADVENTURE_ENTERN: AdventureManager.Instance.OpenAdventure(first); break;
            case STAGETASK_INFO when first != 0: Open(WndNameDefine.STAGETASK_WND, first); break;
            case STAGETASK_INFO: openStageTask(); break;
            case JUMP_OBSTAN when FindObstacle(parame) is { } obstacle:
                BuildingCityManager.Instance.SetFocusToBuilding(obstacle, true, false, null);
                break;
            case JUMP_FOODSHOW: Open(WndNameDefine.COMMON_SHOP_WND, MallType.FoodShop); break;
            case EXPLORE_DIFFICULTY: ExploreManager.Instance.OnJumpGotoExploreDifficulty(first); break;
        }
    }

    /// <summary>Returns the obstacle whose ID is the first parameter. If no ID is given, returns the next obstacle to clear.</summary>
    static BuildingVo? FindObstacle(List<int> parame) =>
        parame.FirstOrDefault() is not 0 and var id ? BuildingManager.Instance.GetBuildingVo(id) : BuildingCityManager.Instance.NextObstacle;

    /// <summary>
    /// Opens the window for the next building upgrade that costs Power: the main building's upgrade if possible, or else the cheapest one. If no
    /// building can be upgraded, opens the town editor, where the player may be able to add a building.
    /// </summary>
    static void OpenNextUpgrade()
    {
        var idle = BuildingManager.Instance.GetAllBuildings()
            .Where(static building => building.p_level > 0 && !building.GetIsCountTime() && building.GetCanLevelUpWithMainBaseLevel() && PowerFor(building) > 0);
        if (idle.OrderBy(static building => building.p_type != (int)BuildingType.MAIN_BASE).ThenBy(PowerFor).FirstOrDefault() is { } next)
            Open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, next);
        else BuildingCityManager.Instance.CheckAndDoGoEditor();
    }

    static int PowerFor(BuildingVo building) =>
        BuildingManager.Instance.GetBuildingLevelUpCostRes(building.p_type, building.p_level).Find(static price => price.list[0] == ResourceTypeDefine.ELECTOR)?.list[1] ?? 0;

    static void GoToBuilding(int type)
    {
        PopWindowManager.Instance.hideAll();
        if (BuildingManager.Instance.GetCanUseBuilding(type) is { } building) BuildingCityManager.Instance.SetFocusToBuilding(building, true, false, null);
        else BuildingCityManager.Instance.CheckAndDoGoEditor();
    }

    /// <summary>
    /// Returns the player level that unlocks a destination. 0 if the destination is unlocked, or if its lock does not depend on the level.
    /// </summary>
    public int UnlockLevelOf(int jumpid) => quest_goto_proto.Instance.FindById(jumpid) is { type: (int)EXPLORE_GROUP } row ? RequiredLevelOf(row.parame) : 0;

    static int RequiredLevelOf(List<int> levels) => levels.Count > 0 && !levels.Exists(ExploreManager.Instance.GetLevelIsOpen)
        && explore_section_proto.Instance.FindById(levels[0]) is { } row ? ExploreManager.Instance.UnlockLevel(row.own_chapter, row.difficulty) : 0;

    /// <summary>
    /// Opens the first unlocked level in the list. If all of them are locked, opens the last unlocked level of the same difficulty. If the list is
    /// empty, opens the player's current level.
    /// </summary>
    static void GoToLevel(List<int> levels)
    {
        var explore = ExploreManager.Instance;
        if (levels.Find(explore.GetLevelIsOpen) is not 0 and var level) explore.OnJumpGotoExplore(level);
        else if (levels.Count == 0) explore.OnJumpGotoExplore(0);
        else
        {
            if (RequiredLevelOf(levels) is > 0 and var needed)
                FlyWordManager.Instance.showSystemTips($"{Text("ACTIVELEVEL_STR", needed)}\n{explore.LevelUpHint()}");
            explore.OnJumpGotoExploreDifficulty(explore_section_proto.Instance.FindById(levels[0])?.difficulty ?? 1);
        }
    }

    static void OpenBuildingWindow(BuildingType type, string window, string complaint)
    {
        if (WorkingBuilding(type) is { } building) Open(window, building.p_id);
        else NotifyError(complaint);
    }

    static BuildingVo? WorkingBuilding(BuildingType type) => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)type);

    static bool IsOpen(int function) => FunctionOpenManager.Instance.getFuncIsopen(function);

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(window, list);
}
