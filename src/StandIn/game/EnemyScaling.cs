namespace StandIn;

/// <summary>
/// Finds enemies that a good team can just beat. The result of a battle cannot be predicted from levels and strength. Therefore, the team fights
/// simulated battles, which are not saved.
/// </summary>
static class EnemyScaling
{
    const double TargetWinRate = 0.55;

    /// <summary>
    /// After a victory, the next enemies are this many levels higher than they would be after a defeat. The range shrinks from the first number to the
    /// second.
    /// </summary>
    const double FirstStepRange = 32, StepRange = 2;

    const int WarmUpFights = 16, MeasuredFights = 50;

    const int IdsPerKind = 1000;

    public static bool Is(Game game, int group) => StageOf(game, group).difficulty == ModeStages.DangerousStage;

    /// <summary>Returns a group of enemies for the role's team.</summary>
    /// <param name="turn">The number of groups that the role has had before. It determines the kind of the new group.</param>
    /// <returns>The group's row in zombie_tide_group_proto.</returns>
    public static int For(Role role, int turn)
    {
        var kinds = GroupsByKind(role.Game).OrderBy(static kind => kind.Key).ToArray();
        return MatchingGroup(role, [.. kinds[turn % kinds.Length].Order()]);
    }

    /// <summary>Replaces a group of enemies with a stronger one of the same kind if the player's team has become stronger.</summary>
    /// <returns>The new group, or the given group if it is still strong enough.</returns>
    public static int UpgradeGroup(Role role, int group) =>
        Math.Max(group, MatchingGroup(role, [.. GroupsByKind(role.Game).Single(kind => kind.Key == group / IdsPerKind).Order()]));

    static IEnumerable<IGrouping<int, int>> GroupsByKind(Game game) =>
        game.Table<zombie_tide_group_proto>()._table.Select(static row => row.Number).Where(row => Is(game, row)).GroupBy(static row => row / IdsPerKind);

    static int MatchingGroup(Role role, int[] levels) => levels[Match(role, UsualTeam(role), levels.Length, levels[0] % IdsPerKind, at => Of(role.Game, levels[at]))];

    /// <summary>Returns how many levels above the lowest one the enemies must be for the player's team to win 55% of the battles.</summary>
    /// <param name="count">The number of available levels.</param>
    /// <param name="lowest">The lowest level.</param>
    public static int Match(Role role, Combatant[] team, int count, int lowest, Func<int, Stage> stageAt)
    {
        var field = new BattleSimulator(role.Game);
        var amulet = AmuletOf(role);
        if (team.Length == 0) return 0;
        var at = team.Max(static hero => hero.Attributes[AttrKeyDefine.ATTR_LEVEL]) - lowest + 0.0;
        var sum = 0.0;
        for (var fight = 0; fight < WarmUpFights + MeasuredFights; fight++)
        {
            at = Math.Clamp(at, 0, count - 1);
            if (fight >= WarmUpFights) sum += at;
            var isWon = field.Fight(stageAt((int)Math.Round(at)), team, amulet).IsWon;
            at += Math.Max(FirstStepRange / (fight + 1), StepRange) * ((isWon ? 1 : 0) - TargetWinRate);
        }
        return (int)Math.Round(sum / MeasuredFights);
    }

    public static Stage Of(Game game, int group) => new()
    {
        Type = (int)BattleType.ZOMBIE_TIDE, InstanceId = Tide.SceneId, Outpost = WatchRows.StageOfGroup(group), Waves = Stage.WavesOf(StageOf(game, group)),
    };

    static battle_outpost_protoItem StageOf(Game game, int group) => game.Table<battle_outpost_proto>().FindById(WatchRows.StageOfGroup(group))!;

    /// <summary>Returns the amulet that the player took into the latest battle, or null.</summary>
    internal static BagItem? AmuletOf(Role role) => role.Bag.Items.Find(item => item.Id == role.Bag.LastAmulet);

    /// <summary>
    /// Returns unhurt copies of four heroes from the last exploration. If fewer than four of its heroes are available, chooses the strongest of all
    /// available heroes.
    /// </summary>
    /// <param name="heroes">The heroes to choose from. By default all of the player's heroes, even busy ones.</param>
    internal static Combatant[] UsualTeam(Role role, IEnumerable<Hero>? heroes = null)
    {
        var left = (heroes ?? role.Company.Heroes).Select(hero => Combatant.CopyOf(role, hero))
            .OrderByDescending(static hero => hero.Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]).DistinctBy(static hero => hero.Proto).ToList();
        if (left.FindAll(hero => role.State<TownThreats>().LastExplorers.Contains(hero.Id)) is { } explorers && explorers.Count >= DefaultTeam.Places.Length)
            left = explorers;
        var team = DefaultTeam.Of(left, DefaultTeam.Places, hero => role.HeroRow(hero.Proto).trend);
        foreach (var hero in team) hero.Id = Combatant.IdOfCopy(role.Id, hero.Id);
        return team;
    }
}
