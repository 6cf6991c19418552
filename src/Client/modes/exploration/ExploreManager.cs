using static Client.ExploreDefine;
using BattleType = Client.BattleManager.BattleType;

namespace Client;

/// <summary>Exploration: how the player stands in it, the level that is under way, and what happens there.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    const int NoTarget = -1, Exploration = 1, Adventure = 2;

    readonly ExplorePacket m_packet;
    readonly ExploreData m_data = new();

    /// <summary>The level under way; none outside of one.</summary>
    public ExploreEnterSectionData? m_sectiondata { get; private set; }

    /// <summary>Finds that are shown as soon as there is room for them, and whether there is.</summary>
    ExploreStuffActionWndData? m_newstuffdata;
    bool m_needdelaynewstuff;

    /// <summary>The player has left the level. What was asked for before that may be answered only now, and concerns nobody.</summary>
    bool isLeft;

    /// <summary>What awaits the team once the map has shown its move.</summary>
    ExploreEnterSiteData? m_sitedata;
    ExploreUpdateCurSuitData? m_updatecursuitdata;

    /// <summary>A chapter's reward, shown when the level has been left.</summary>
    explore_recv_pass_rewards_success_s2c? m_passrewarddata;
    readonly List<battle_location> m_lastBattleLocations = [];

    /// <summary>Where the player wants to go when no level is in progress any more.</summary>
    int m_lastchapterLevelId = NoTarget, m_lastopenexploretype = Exploration;

    /// <summary>The level under way had been passed before.</summary>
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

    /// <summary>The map, while it is open.</summary>
    static IFloorMap? m_entersectionwnd => PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_ENTERSECTION_WND) as IFloorMap;

    static void Open(string wndName, params object?[] list) => PopWindowManager.Instance.OpenOrTell(wndName, list);
}

/// <summary>The map of a floor, which shows how the team moves.</summary>
public interface IFloorMap
{
    bool GetIsMoving();
}
