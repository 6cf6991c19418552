using Engine;

namespace StandIn;

/// <summary>Finds the button that a player would tap next, on the way from the town to the next exploration level and within that level.</summary>
public static class ExplorationBot
{
    static PopWindowManager Windows => PopWindowManager.Instance;
    static ExploreManager Road => ExploreManager.Instance;

    public static bool IsInCity => !BattleManager.Instance.IsInbattleScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true };

    /// <summary>Whether a window is visible, and not covered by a full-screen window. The tutorial's overlay does not count.</summary>
    public static bool IsSeen(string window) => window != GUIDE_WND_NAME && Windows.IsFullyOpen(window) && Windows.getWndByname(window)!.Node.ActiveInHierarchy;

    static Node? At(string window, string name) => IsSeen(window) ? Windows.getWndByname(window)!.Node.FindDeep(name) : null;

    static bool IsOnlyVisibleWindow(string window) => !Windows.Names.Any(name => name != window && IsSeen(name));

    /// <summary>Returns the button to tap next. Null while something is loading, or if the player can tap anywhere to continue.</summary>
    public static Node? Next()
    {
        if (LoadingManager.Instance.ActiveTypes.Any()) return null;
        return DialogManager.Instance.CommonDialog?.Node.FindDeep("BtnOK") ?? AtBeginning() ?? InTalk() ?? AtSite() ?? ToLevel() ?? OnMap() ?? OnRoad() ?? AtTraining() ?? BackToTown();
    }

    /// <summary>Skips the prologue and chooses a graphics quality. The button that skips the prologue only appears after a tap.</summary>
    static Node? AtBeginning() =>
        At(START_SCENARIO_WND, "jumpBtn") is { ActiveInHierarchy: true } skip ? skip : At(START_SCENARIO_WND, "clickbg") ?? At(PERFORMANCESETTING_WND, "PerformanceCell2")?.FindDeep("bgsp");

    /// <summary>
    /// Returns the button to tap in a conversation: the first answer if the player has to choose one, or else the area that continues the
    /// conversation.
    /// </summary>
    static Node? InTalk() => At(SCENARIO_OPTION_WND, "optionPos")?.GetAll<ScenarioOptionCell>().FirstOrDefault()?.Node.Child("bg") ?? At(SCENARIOTALK_WND_NAME, "collider");

    static Node? AtSite() =>
        At(EXPLORE_CAMPINFO_WND, "searchBtn") ?? At(EXPLORE_COLLECTINFO_WND, "boxnode") ?? At(EXPLORE_STARMALL_WND, "closebgsp")
        ?? At(EXPLORE_STUFFACTION_WND, "actionpos")?.GetAll<ExploreStuffActionCell>().FirstOrDefault()?.GetGuideArea().Node
        ?? At(EXPLORE_FAVOR_WND, "optionnode")?.GetAll<ExploreFavorOptionCell>().FirstOrDefault(static option => option.Node.ActiveInHierarchy)?.Node
        ?? At(MINIGAME_WND, "CloseBtn")
        ?? At(BATTLE_RETRY_WND, "QuitBtn") ?? At(BATTLE_PREPARE_WND, "challengeBtn");

    static Node? ToLevel()
    {
        if ((At(COMMON_BOX_REWARD_WND_NAME, "getBtn") ?? At(QUICKCURE_WND, "BuyBtn")) is { } first) return first;
        if (IsSeen(EXPLORE_PREPARE_WND) && Windows.getWndByname(EXPLORE_PREPARE_WND) is ExplorePrepareWnd team)
            return NextOf(team)?.Node.FindDeep("choosebtn") ?? Cure(team) ?? team.Node.FindDeep("challengeBtn");
        return At(EXPLORE_LEVELINFO_WND, "challengeBtn");
    }

    static Node? Cure(ExplorePrepareWnd team) => team.Node.FindDeep("treatmentBtn") is { ActiveInHierarchy: true } button ? button : null;

    /// <summary>Returns a hero who can still join the team, or null if the team is full.</summary>
    static BaseHeroWithStateChooseCell? NextOf(ExplorePrepareWnd team) =>
        team.OnGetIsLocked(team.GetHadChooseHeroNums() + 1) ? null
        : team.Node.GetAll<BaseHeroWithStateChooseCell>()
            .FirstOrDefault(cell => cell.GetData() is BattleheroStatusVo hero && !team.GetIsChooseHeroProtoId(hero.p_herodata!.getValueInt32(AttrKeyDefine.ATTR_PROTOID)));

    static Node? OnMap()
    {
        if (!IsOnlyVisibleWindow(EXPLORE_ENTERSECTION_WND) || Windows.getWndByname(EXPLORE_ENTERSECTION_WND) is not ExploreEnterSectionWnd map) return null;
        if (map.GetIsMoving() || Road.m_sectiondata is not { } section || section.GetCurrentIsEndSite()) return null;
        return section.p_floor_data.p_sites.Find(site => section.GetConnectCurSitAndUnVisite(site.p_site)) is { } next ? map.GetGuideArea(next.p_site)?.Node : null;
    }

    /// <summary>Returns an unclaimed reward on the map. If there is none, returns the first unlocked level that the player has not passed.</summary>
    static Node? OnRoad()
    {
        if (!IsOnlyVisibleWindow(EXPLORE_CAHPTER_WND) || Road.GetIsExploreScene()) return null;
        if (Windows.getWndByname(EXPLORE_CAHPTER_WND) is not ExploreChapterWnd road) return IsInCity ? UICenterManager.Instance.p_mainWnd!.Node.FindDeep("explore") : null;
        if (Road.GetChapterPassRewardStatu(road.GetCurChapterId(), 1) == (int)ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET)
            return road.Node.FindDeep("itempos")!.GetAll<HitBox>().FirstOrDefault(static box => box.Enabled)?.Node;
        var level = explore_section_proto.Instance._table.Where(static row => IdOf(row) is var id && Road.GetLevelIsOpen(id) && !Road.GetLevelIsPass(id)).MinBy(IdOf);
        return level?.own_chapter == road.GetCurChapterId()
            ? road.Node.GetAll<ExploreLevelCell>().FirstOrDefault(cell => cell.GetData().Equals(IdOf(level)))?.Node.Child("bgsp")
            : road.Node.GetAll<ExploreChapterCell>().FirstOrDefault(cell => cell.GetData().Equals(level?.own_chapter))?.Node.FindDeep("iconsp");
    }

    /// <summary>Trains the first three heroes to about the same level, while there is enough essence.</summary>
    static Node? AtTraining()
    {
        const int Team = 3;
        if (At(HEROLEVELUP_WND, "ClickBtn") is not { } button) return null;
        var weakest = Windows.getWndByname(HEROLEVELUP_WND)!.Node.GetAll<BaseHeroChooseCell>().OrderBy(static cell => HeroOf(cell).getValueInt64(AttrKeyDefine.ATTR_ID)).Take(Team)
            .MinBy(static cell => HeroOf(cell).getValueInt32(AttrKeyDefine.ATTR_LEVEL));
        if (weakest is null || HeroLevels.Of(HeroOf(weakest)) is var levels && (!levels.CanLevel || levels.Missing > MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_ESSENCE)))
            return null;
        return weakest.p_ItemIsSelect?.Invoke(HeroOf(weakest)) == false ? weakest.Node.Child("heropos") : button;
    }

    static BaseData HeroOf(BaseHeroChooseCell cell) => (BaseData)cell.GetData()!;

    /// <summary>
    /// Returns the button that closes the current window if this window does not belong to the exploration. A tutorial lesson may have left such a
    /// window open.
    /// </summary>
    static Node? BackToTown() =>
        !Road.GetIsExploreScene() && Windows.Names.LastOrDefault(IsSeen) is { } page && !page.StartsWith("Explore", StringComparison.Ordinal) ? At(page, "closebgsp") ?? At(page, "closeBtn") : null;

    static int IdOf(explore_section_protoItem row) => row.Number;
}
