namespace Client;

/// <summary>The battle session.</summary>
public sealed partial class BattleManager : BaseManager<BattleManager>
{
    /// <summary>Which mode a battle belongs to, as the servers number it.</summary>
    public enum BattleType
    {
        NULL = -2,
        EXPLORE = 1,
        MAIN_WILD = 2,
        MAIN_QUEST = 3,
        ZOMBIE_TIDE = 4,
        INSTANCE_EXPLORE = 5,
        /// <summary>Player against player, as is the next one.</summary>
        MIRROR = 6,
        TEST_MIRROR = 7,
        ADVENTURE_ASSIST = 8,
        GROUP_CHALLENGE = 9,
        GUILD_TERRITORY = 10,
        EXPEDITION = 11,
        ZOMBIEBOSS = 12,
        FLEXIBLE = 13,
        LIMIT_ADVENTURE = 14,
        GUILD_MYSTRAY = 15,
        GUIDE_FIGHT = 252,
        /// <summary>The battle that tells the story's beginning.</summary>
        PLOAT = 253,
        TEST_REPLAY = 254,
        TESTBATTLE = 255,
    }

    /// <summary>Any but the first plays recorded commands instead of taking new ones.</summary>
    public enum ReplayType { NULL = 0, SINGLE_REPLAY = 1, SERVER_CHALLENGE = 2, SERVER_REPLAY = 3 }

    public BattleManager() => RegisterWindows();

    public bool IsInbattleScene { get; set; }

    /// <summary>A battle is being fought, or has been halted in its midst.</summary>
    public bool IsInbattle { get; set; }

    public BattleType p_battleType { get; set; }

    /// <summary>The player is asked whether to leave the battle.</summary>
    public bool IsQuitAsked { get; private set; }

    public void OnQuitBattle() => IsQuitAsked = true;

    public const int UNFINISH = 0, FINISH = 1;
    public const int NORMAL = 1;

    /// <summary>How the battle was left.</summary>
    public (int Finish, int Way)? Left { get; private set; }

    public void onLeaveBattle(int finish, int way) => Left = (finish, way);

    /// <summary>How fast time runs in battles.</summary>
    public void setBattleScale(float scale) => Global.schedulerMgr.setGameScale(scale, isDefault: true);

    /// <summary>The battle that runs, as far as actions of creatures concern it.</summary>
    public IActionStage? ActionStage { get; set; }

    /// <summary>Another place is shown while the battle still runs.</summary>
    public void OnInterruptLeaveBattle() => IsInbattleScene = false;
}
