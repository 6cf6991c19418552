using static Client.ExploreDefine;

namespace Client;

/// <summary>Exploration: the player's progress, the level in progress and its events.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    const int NoTarget = -1, Exploration = 1, Adventure = 2;

    readonly ExplorePacket m_packet;
    readonly ExploreData m_data = new();

    /// <summary>The level in progress, or null.</summary>
    public ExploreEnterSectionData? m_sectiondata { get; private set; }

    /// <summary>The offered finds that wait to be shown, and whether to hold back further offers as well.</summary>
    ExploreStuffActionWndData? m_newstuffdata;
    bool m_needdelaynewstuff;

    /// <summary>Whether the player has left the level. Late responses to earlier requests are ignored then.</summary>
    bool isLeft;

    /// <summary>The event at the team's site and the team's last move, kept until the map has shown them.</summary>
    ExploreEnterSiteData? m_sitedata;
    ExploreUpdateCurSuitData? m_updatecursuitdata;

    /// <summary>A chapter's reward, held back until the player has left the level.</summary>
    explore_recv_pass_rewards_success_s2c? m_passrewarddata;
    readonly List<battle_location> m_lastBattleLocations = [];

    /// <summary>The level and the kind of exploration to open after the player has left the current level.</summary>
    int m_lastchapterLevelId = NoTarget, m_lastopenexploretype = Exploration;

    /// <summary>Whether the player had won the level before this attempt.</summary>
    bool m_lastchapterLevelHadPass;
    EXPLORE_ENHANCE_TYPE m_level_type;

    public ExploreManager()
    {
        m_packet = new ExplorePacket(this);
        RegisterMapWindows();
        RegisterChapterWindows();
        BattleManager.Instance.SetMode(BattleType.EXPLORE, new ExploreBattle(this));
        BattleManager.Instance.SetMode(BattleType.MAIN_QUEST, new QuestBattle(this));
    }

    /// <summary>The map window, if open.</summary>
    static IFloorMap? m_entersectionwnd => PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_ENTERSECTION_WND) as IFloorMap;

    static void Open(string wndName, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(wndName, list);
}

/// <summary>The map of a floor.</summary>
public interface IFloorMap
{
    bool GetIsMoving();
}
