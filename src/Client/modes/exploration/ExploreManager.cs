using static Shared.ExploreDefine;

namespace Client;

/// <summary>Exploration: the player's progress, the level in progress and its events.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    const int NoTarget = -1, Exploration = 1, Adventure = 2;

    readonly ExploreData m_data = new();

    public ExploreEnterSectionData? m_sectiondata { get; private set; }

    /// <summary>
    /// m_newstuffdata is an offer that has not been shown yet: found items, of which the player can choose one. If m_needdelaynewstuff is true, new
    /// offers are stored there instead of being shown.
    /// </summary>
    ExploreStuffActionWndData? m_newstuffdata;
    bool m_needdelaynewstuff;

    /// <summary>Whether the player has left the level. If so, late responses to earlier requests are ignored.</summary>
    bool hasLeftLevel;

    /// <summary>
    /// The first field is the event at the team's new site. The event waits until the map has shown the team's move. The second field is this move,
    /// which waits until no window covers the map.
    /// </summary>
    ExploreEnterSiteData? m_sitedata;
    ExploreUpdateCurSuitData? m_updatecursuitdata;

    /// <summary>The reward for completing a chapter. It is only shown after the player has left the level.</summary>
    explore_recv_pass_rewards_success_s2c? m_passrewarddata;
    List<battle_location> m_lastBattleLocations = [];

    /// <summary>The level to open after the player has left the current one.</summary>
    int m_lastchapterLevelId = NoTarget;
    /// <summary>Whether to open the chapters (1) or the towers (2) after the player has left the current level.</summary>
    int m_lastopenexploretype = Exploration;

    /// <summary>Whether the player had won the level before this attempt.</summary>
    bool m_lastchapterLevelHadPass;
    EXPLORE_ENHANCE_TYPE m_level_type;

    public ExploreManager()
    {
        regist<ExploreChapterWnd>(WndNameDefine.EXPLORE_CAHPTER_WND);
        regist<ExploreLevelInfoWnd>(WndNameDefine.EXPLORE_LEVELINFO_WND);
        regist<ExplorePrepareWnd>(WndNameDefine.EXPLORE_PREPARE_WND);
        regist<ExploreLuckStarInfoWnd>(WndNameDefine.EXPLORE_LUCKSTARINFO_WND);
        regist<ExploreSweepWnd>(WndNameDefine.EXPLORE_SWEEP_WND);
        regist<ChallengeEntranceWnd>(WndNameDefine.CHALLENGE_ENTRANCE_WND);
        regist<ExploreEnterSectionWnd>(WndNameDefine.EXPLORE_ENTERSECTION_WND);
        regist<ExploreTeamInfoWnd>(WndNameDefine.EXPLORE_TEAMINFO_WND);
        regist<ExploreCollectInfoWnd>(WndNameDefine.EXPLORE_COLLECTINFO_WND);
        regist<ExploreCampInfoWnd>(WndNameDefine.EXPLORE_CAMPINFO_WND);
        regist<ExploreStarMallWnd>(WndNameDefine.EXPLORE_STARMALL_WND);
        regist<ExploreStuffActionWnd>(WndNameDefine.EXPLORE_STUFFACTION_WND, static (window, _) => window.SetIsAddToOtherWnd(m_entersectionwnd is not null, WndNameDefine.EXPLORE_ENTERSECTION_WND),
            static ui => m_entersectionwnd?.GetOtherParentGo() ?? ui.wndLayer);
        regist<ExploreFavorWnd>(WndNameDefine.EXPLORE_FAVOR_WND);
        regist<ExploreTrophyWnd>(WndNameDefine.EXPLORE_TROPHY_WND);
        regist<ExploreFinWnd>(WndNameDefine.EXPLORE_FIN_WND);
        BattleManager.Instance.SetMode(BattleType.EXPLORE, new ExploreBattle(this));
        BattleManager.Instance.SetMode(BattleType.MAIN_QUEST, new QuestBattle(this));
    }

    static ExploreEnterSectionWnd? m_entersectionwnd =>
        PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_ENTERSECTION_WND) as ExploreEnterSectionWnd;

    public bool GetIsPrepareChooseHeroProto(int protoId) =>
        (PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_PREPARE_WND) as ExplorePrepareWnd)?.GetIsChooseHeroProtoId(protoId) == true;

    static void Open(string wndName, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(wndName, list);
}
