using BattleType = Client.BattleManager.BattleType;

namespace Client;

/// <summary>
/// What sets the battles of a kind apart, for rules and screen alike: nobody else asks which kind it is. They know no manager, since
/// servers fight by them, too; what a mode decides at the moment is said by its <see cref="BattleMode"/>.
/// </summary>
public sealed record BattleRules
{
    static readonly BattleRules usual = new();

    static readonly Dictionary<BattleType, BattleRules> kinds = new()
    {
        [BattleType.EXPLORE] = new() { HasEntrances = true, OffersAnotherTry = true },
        [BattleType.MAIN_WILD] = new() { HeroesComeFromBehind = true },
        [BattleType.INSTANCE_EXPLORE] = new() { Lessons = AdventureLessons },
        [BattleType.ADVENTURE_ASSIST] = new() { Lessons = AdventureLessons, HasHopes = true, TakesTry = true },
        [BattleType.LIMIT_ADVENTURE] = new() { TakesTry = true, Lessons = static level => limit_explore_level_proto.Instance.FindById(level)?.teamskills },
        [BattleType.MIRROR] = new() { IsDuel = true, IsForHonour = true, TakesTry = true },
        [BattleType.TEST_MIRROR] = new() { IsDuel = true },
        [BattleType.EXPEDITION] = new() { FoesStayHurt = true },
        [BattleType.ZOMBIEBOSS] = new() { FoesStayHurt = true, TakesTry = true, Rounds = BattleDefine.MAX_BATTLE_ZOMBIE_ROUND },
        [BattleType.FLEXIBLE] = new() { HasSurroundings = true },
        [BattleType.GUILD_MYSTRAY] = new() { CanRestart = false, TakesTry = true },
        [BattleType.GUIDE_FIGHT] = new() { IsDemonstration = true },
        [BattleType.PLOAT] = new() { IsStory = true },
        [BattleType.TESTBATTLE] = new() { IsTrial = true },
    };

    public static BattleRules Of(BattleType type) => kinds.GetValueOrDefault(type, usual);

    static List<int>? AdventureLessons(int level) => instance_explore_level_proto.Instance.FindById(level)?.teamskills;

    /// <summary>Against heroes of another player: both sides act in turns, and nobody takes wounds home.</summary>
    public bool IsDuel { get; init; }
    /// <summary>A duel that counts, for ranks and for what heroes are asked to do; others are for practice.</summary>
    public bool IsForHonour { get; init; }
    /// <summary>The most that it takes.</summary>
    public int Rounds { get; init; } = BattleDefine.MAX_BATTLE_ROUND;
    /// <summary>What a team can learn between the waves of a level; none where it learns nothing.</summary>
    public Func<int, List<int>?>? Lessons { get; init; }
    /// <summary>The player may begin it anew while it runs.</summary>
    public bool CanRestart { get; init; } = true;
    /// <summary>Only so many may be begun: whoever leaves one has had it, and is told before.</summary>
    public bool TakesTry { get; init; }
    /// <summary>He is asked whether to try again when he has lost.</summary>
    public bool OffersAnotherTry { get; init; }
    /// <summary>A lent hero hopes for something and keeps count of it.</summary>
    public bool HasHopes { get; init; }
    public bool FoesStayHurt { get; init; }
    /// <summary>The level changes what happens in the battle, and a sign says how.</summary>
    public bool HasSurroundings { get; init; }
    /// <summary>Talks, and a leader who presents himself. Talks are heard until the place has been won.</summary>
    public bool HasEntrances { get; init; }
    public bool HeroesComeFromBehind { get; init; }
    /// <summary>The story's beginning: it cannot be left, and the servers only hear that it is over.</summary>
    public bool IsStory { get; init; }
    /// <summary>It plays by itself and ends without a result.</summary>
    public bool IsDemonstration { get; init; }
    /// <summary>Skills are tried out: break-throughs are free, and all is seen from close by.</summary>
    public bool IsTrial { get; init; }
}
