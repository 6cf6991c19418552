namespace Shared;

/// <summary>
/// The rules for a type of battle. Code checks these properties instead of comparing types of battles. The rules do not depend on managers, since the
/// server uses the rules, too. Decisions that a game mode makes at run time belong in its <see cref="BattleMode"/>.
/// </summary>
public sealed record BattleRules
{
    static readonly BattleRules defaultRules = new();

    static readonly Dictionary<BattleType, BattleRules> rulesByType = new()
    {
        [BattleType.EXPLORE] = new() { HasIntroduction = true, OffersRetry = true },
        [BattleType.MAIN_WILD] = new() { HeroesEnterFromBehind = true },
        [BattleType.INSTANCE_EXPLORE] = new() { TeamSkillsOfLevel = AdventureTeamSkills },
        [BattleType.ADVENTURE_ASSIST] = new() { TeamSkillsOfLevel = AdventureTeamSkills, HasHelperGoals = true, HasLimitedAttempts = true },
        [BattleType.LIMIT_ADVENTURE] = new() { HasLimitedAttempts = true, TeamSkillsOfLevel = static level => limit_explore_level_proto.Instance.FindById(level)?.teamskills },
        [BattleType.MIRROR] = new() { IsDuel = true, IsRanked = true, HasLimitedAttempts = true },
        [BattleType.TEST_MIRROR] = new() { IsDuel = true },
        [BattleType.EXPEDITION] = new() { EnemiesStayWounded = true },
        [BattleType.ZOMBIEBOSS] = new() { EnemiesStayWounded = true, HasLimitedAttempts = true, Rounds = BattleDefine.MAX_BATTLE_ZOMBIE_ROUND },
        [BattleType.FLEXIBLE] = new() { HasEnvironmentEffect = true },
        [BattleType.GUILD_MYSTRAY] = new() { CanRestart = false, HasLimitedAttempts = true },
        [BattleType.GUIDE_FIGHT] = new() { IsDemonstration = true },
        [BattleType.PLOAT] = new() { IsStory = true },
        [BattleType.TESTBATTLE] = new() { IsTrial = true },
    };

    /// <summary>The results of a battle in messages.</summary>
    public const int Won = 1, Lost = 2;

    public static BattleRules Of(BattleType type) => rulesByType.GetValueOrDefault(type, defaultRules);

    public static List<int> TeamSkillsOf(BattleType type, int level) => Of(type).TeamSkillsOfLevel?.Invoke(level) ?? [];

    static List<int>? AdventureTeamSkills(int level) => instance_explore_level_proto.Instance.FindById(level)?.teamskills;

    /// <summary>Whether this is a battle against another player's heroes. Both sides take turns, and the heroes are not wounded afterwards.</summary>
    public bool IsDuel { get; init; }
    /// <summary>Whether a duel affects the player's rank and the progress of the heroes' tasks. False for practice duels.</summary>
    public bool IsRanked { get; init; }
    public int Rounds { get; init; } = BattleDefine.MAX_BATTLE_ROUND;
    /// <summary>
    /// Returns the skills that the team can learn between the waves, for a given level. Null if this type of battle has no such skills.
    /// </summary>
    public Func<int, List<int>?>? TeamSkillsOfLevel { get; init; }
    public bool CanRestart { get; init; } = true;
    /// <summary>Whether the player has a limited number of attempts. Leaving the battle uses up an attempt, so the player is warned.</summary>
    public bool HasLimitedAttempts { get; init; }
    public bool OffersRetry { get; init; }
    public bool HasHelperGoals { get; init; }
    public bool EnemiesStayWounded { get; init; }
    /// <summary>Whether the level itself has an effect on the battle. The screen then shows a description of this effect.</summary>
    public bool HasEnvironmentEffect { get; init; }
    /// <summary>Whether the battle starts with dialogues and the introduction of a boss. Dialogues are skipped after the first victory.</summary>
    public bool HasIntroduction { get; init; }
    public bool HeroesEnterFromBehind { get; init; }
    /// <summary>
    /// Whether this is the battle of the prologue. The player cannot leave it, and the server is only told that it has ended, not how.
    /// </summary>
    public bool IsStory { get; init; }
    /// <summary>Whether the battle plays automatically and ends without a result.</summary>
    public bool IsDemonstration { get; init; }
    /// <summary>
    /// Whether this is a battle for trying out skills. Breakthroughs (attacks by the whole team) are possible without earning points first, and all
    /// skills are shown as close-ups.
    /// </summary>
    public bool IsTrial { get; init; }
}
