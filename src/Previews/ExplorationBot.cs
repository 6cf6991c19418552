using Engine;

namespace StandIn;

/// <summary>Finds the button that a player would tap next, on the way from the town to the next exploration level and within that level.</summary>
public static class ExplorationBot
{
    static PopWindowManager Windows => PopWindowManager.Instance;
    static ExploreManager Explorer => ExploreManager.Instance;

    public static bool IsInCity => !BattleManager.Instance.IsInbattleScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true };

    /// <summary>Whether a window is visible, and not covered by a full-screen window. The tutorial's overlay does not count.</summary>
    public static bool IsVisible(string window) =>
        window != GUIDE_WND_NAME && Windows.IsFullyOpen(window) && Windows.getWndByname(window)!.Node.ActiveInHierarchy;

    static Node? FindIn(string window, string name) => IsVisible(window) ? Windows.getWndByname(window)!.Node.FindDescendant(name) : null;

    static bool IsOnlyVisibleWindow(string window) => !Windows.Names.Any(name => name != window && IsVisible(name));

    /// <summary>Returns the button to tap next. Null while something is loading, or if the player can tap anywhere to continue.</summary>
    public static Node? Next()
    {
        if (LoadingManager.Instance.ActiveTypes.Any()) return null;
        return DialogManager.Instance.CommonDialog?.Node.FindDescendant("BtnOK") ?? FindPrologueButton() ?? FindDialogueButton()
            ?? FindSiteButton() ?? FindPreparationButton() ?? FindNextSite() ?? FindRewardOrLevel() ?? FindTrainingButton() ?? FindCloseButton();
    }

    /// <summary>
    /// Returns the next button to press in order to skip the prologue and choose a graphics quality. The button that skips the prologue only appears
    /// after a tap.
    /// </summary>
    static Node? FindPrologueButton() =>
        FindIn(START_SCENARIO_WND, "jumpBtn") is { ActiveInHierarchy: true } skip ? skip : FindIn(START_SCENARIO_WND, "clickbg")
            ?? FindIn(PERFORMANCESETTING_WND, "PerformanceCell2")?.FindDescendant("bgsp");

    /// <summary>
    /// Returns the button to tap in a conversation: the first answer if the player has to choose one, or else the area that continues the
    /// conversation.
    /// </summary>
    static Node? FindDialogueButton() =>
        FindIn(SCENARIO_OPTION_WND, "optionPos")?.GetAll<ScenarioOptionCell>().FirstOrDefault()?.Node.Child("bg") ?? FindIn(SCENARIOTALK_WND_NAME, "collider");

    static Node? FindSiteButton() =>
        FindIn(EXPLORE_CAMPINFO_WND, "searchBtn") ?? FindIn(EXPLORE_COLLECTINFO_WND, "boxnode") ?? FindIn(EXPLORE_STARMALL_WND, "closebgsp")
        ?? FindIn(EXPLORE_STUFFACTION_WND, "actionpos")?.GetAll<ExploreStuffActionCell>().FirstOrDefault()?.GetGuideArea().Node
        ?? FindIn(EXPLORE_FAVOR_WND, "optionnode")?.GetAll<ExploreFavorOptionCell>().FirstOrDefault(static option => option.Node.ActiveInHierarchy)?.Node
        ?? FindIn(MINIGAME_WND, "CloseBtn")
        ?? FindIn(BATTLE_RETRY_WND, "QuitBtn") ?? FindIn(BATTLE_PREPARE_WND, "challengeBtn");

    static Node? FindPreparationButton()
    {
        if ((FindIn(COMMON_BOX_REWARD_WND_NAME, "getBtn") ?? FindIn(QUICKCURE_WND, "BuyBtn")) is { } first) return first;
        if (IsVisible(EXPLORE_PREPARE_WND) && Windows.getWndByname(EXPLORE_PREPARE_WND) is ExplorePrepareWnd team)
        {
            // The window opens before its parts have loaded.
            if (!team.GetIsBaseWndTriggerComplete()) return null;
            return FindAvailableHero(team)?.Node.FindDescendant("choosebtn") ?? Cure(team) ?? team.Node.FindDescendant("challengeBtn");
        }
        return FindIn(EXPLORE_LEVELINFO_WND, "challengeBtn");
    }

    static Node? Cure(ExplorePrepareWnd team) => team.Node.FindDescendant("treatmentBtn") is { ActiveInHierarchy: true } button ? button : null;

    /// <summary>Returns a hero who can still join the team, or null if the team is full.</summary>
    static BaseHeroWithStateChooseCell? FindAvailableHero(ExplorePrepareWnd team) =>
        team.OnGetIsLocked(team.GetHadChooseHeroNums() + 1) ? null
        : team.Node.GetAll<BaseHeroWithStateChooseCell>()
            .FirstOrDefault(cell => cell.GetData() is BattleheroStatusVo hero && !team.GetIsChooseHeroProtoId(hero.p_herodata!.getValueInt32(AttrKeyDefine.ATTR_PROTOID)));

    static Node? FindNextSite()
    {
        if (!IsOnlyVisibleWindow(EXPLORE_ENTERSECTION_WND) || Windows.getWndByname(EXPLORE_ENTERSECTION_WND) is not ExploreEnterSectionWnd map) return null;
        if (map.GetIsMoving() || Explorer.m_sectiondata is not { } section || section.GetCurrentIsEndSite()) return null;
        return section.p_floor_data.p_sites.Find(site => section.GetConnectCurSitAndUnVisite(site.p_site)) is { } next ? map.GetGuideArea(next.p_site)?.Node : null;
    }

    /// <summary>Returns an unclaimed reward on the map. If there is none, returns the first unlocked level that the player has not passed.</summary>
    static Node? FindRewardOrLevel()
    {
        if (!IsOnlyVisibleWindow(EXPLORE_CAHPTER_WND) || Explorer.GetIsExploreScene()) return null;
        if (Windows.getWndByname(EXPLORE_CAHPTER_WND) is not ExploreChapterWnd road)
            return IsInCity ? UICenterManager.Instance.p_mainWnd!.Node.FindDescendant("explore") : null;
        if (Explorer.GetChapterPassRewardStatu(road.GetCurChapterId(), 1) == (int)ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET)
            return road.Node.FindDescendant("itempos")!.GetAll<HitBox>().FirstOrDefault(static box => box.Enabled)?.Node;
        var level = explore_section_proto.Instance._table.Where(static row => IdOf(row) is var id && Explorer.GetLevelIsOpen(id) && !Explorer.GetLevelIsPass(id)).MinBy(IdOf);
        return level?.own_chapter == road.GetCurChapterId()
            ? road.Node.GetAll<ExploreLevelCell>().FirstOrDefault(cell => cell.GetData().Equals(IdOf(level)))?.Node.Child("bgsp")
            : road.Node.GetAll<ExploreChapterCell>().FirstOrDefault(cell => cell.GetData().Equals(level?.own_chapter))?.Node.FindDescendant("iconsp");
    }

    /// <summary>
    /// Returns the next button to press in order to train the weakest of the first three heroes. Null if there is not enough essence.
    /// </summary>
    static Node? FindTrainingButton()
    {
        const int Team = 3;
        if (FindIn(HEROLEVELUP_WND, "ClickBtn") is not { } button) return null;
        var weakest = Windows.getWndByname(HEROLEVELUP_WND)!.Node.GetAll<BaseHeroChooseCell>().OrderBy(static cell => HeroOf(cell).getValueInt64(AttrKeyDefine.ATTR_ID)).Take(Team)
            .MinBy(static cell => HeroOf(cell).getValueInt32(AttrKeyDefine.ATTR_LEVEL));
        if (weakest is null || HeroLevels.Of(HeroOf(weakest)) is var levels && (!levels.CanLevelUp || levels.Missing > MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_ESSENCE)))
            return null;
        return weakest.p_ItemIsSelect?.Invoke(HeroOf(weakest)) == false ? weakest.Node.Child("heropos") : button;
    }

    static BaseData HeroOf(BaseHeroChooseCell cell) => (BaseData)cell.GetData()!;

    /// <summary>
    /// Returns the button that closes the current window if this window does not belong to the exploration. A tutorial lesson may have left such a
    /// window open.
    /// </summary>
    static Node? FindCloseButton() =>
        !Explorer.GetIsExploreScene() && Windows.Names.LastOrDefault(IsVisible) is { } page
            && !page.StartsWith("Explore", StringComparison.Ordinal) ? FindIn(page, "closebgsp") ?? FindIn(page, "closeBtn") : null;

    static int IdOf(explore_section_protoItem row) => row.Number;
}
