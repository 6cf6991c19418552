namespace Shared;

/// <summary>The game mode that a battle belongs to, as numbered by the servers.</summary>
[PartOf("BattleManager")]
public enum BattleType
{
    NULL = -2,
    EXPLORE = 1,
    MAIN_WILD = 2,
    MAIN_QUEST = 3,
    ZOMBIE_TIDE = 4,
    INSTANCE_EXPLORE = 5,
    /// <summary>
    /// A ranked arena battle against another player's heroes. <see cref="TEST_MIRROR"/> is the same for practice, without an effect on the rank.
    /// </summary>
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
    /// <summary>The prologue battle.</summary>
    PLOAT = 253,
    TEST_REPLAY = 254,
    TESTBATTLE = 255,
}
