using System.Globalization;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>Measures how much robots with chips help a team against bosses of the team's level. Writes the results to artifacts/robots.md.</summary>
public sealed class RobotWorthTests : ModeFixture
{
    const int Fights = 60, BossOutpost = 99;

    /// <summary>
    /// Some levels of the story, with the robots and chips that players usually have when they reach them. The heroes have the same level as the
    /// enemies.
    /// </summary>
    static readonly (int Road, int Stars, int Level, int Chips, int LevelOfChips)[] times = [(4005, 2, 4, 1, 1), (7005, 4, 10, 3, 3), (17005, 5, 18, 4, 7)];

    static readonly int[] robots = [14001, 14003, 14005, 14007, 14010];

    [Fact(Explicit = true)]
    public async Task Robots_help_a_team_without_deciding_the_fight()
    {
        Begin();
        List<string> table = ["| hero level | strength from robots | boss without robots: won, rounds, health | with robots |", "|---|---|---|---|"];
        foreach (var time in times)
        {
            var row = WithRole(role => role.Game.Table<battle_outpost_proto>().FindById(time.Road * 100 + BossOutpost)!);
            var level = Stage.WavesOf(row)[0][0] % 1000;
            var heroes = WithRole(static role => role.Company.Heroes.TakeLast(Team.Length).ToArray());
            foreach (var hero in heroes)
                (hero.Level, hero.BreakThroughs, hero.RobotSlots) = (level, new[] { 20, 30, 40, 50, 65 }.Count(limit => level > limit), [0, 0]);
            var (bare, force) = (WithRole(role => MeasureFights(role, heroes, row)), WithRole(role => heroes.Sum(hero => HeroAttributes.ForceOf(role, hero))));
            WithRole(role =>
            {
                role.Bag.Items.Clear();
                foreach (var (i, hero) in heroes.Index()) hero.RobotSlots = [Robot(role, i + 1, time.Stars, time.Level, time.Chips, time.LevelOfChips), 0];
            });
            var (helped, more) = (WithRole(role => MeasureFights(role, heroes, row)), WithRole(role => heroes.Sum(hero => HeroAttributes.ForceOf(role, hero))) / (double)force - 1);
            table.Add(string.Create(CultureInfo.InvariantCulture, $"| {level} | +{100 * more:0.0} % | {bare} | {helped} |"));
        }
        await File.WriteAllLinesAsync(Path.Combine(SourceTree.Top, "artifacts", "robots.md"), table, TestContext.Current.CancellationToken);
    }

    static int Robot(Role role, int slot, int stars, int level, int chips, int levelOfChips)
    {
        var robot = new BagItem { Proto = robots[stars - 1], Count = 1 };
        ItemRandomizer.AddRandomProperties(role, robot);
        robot.Id = slot;
        robot.Slot = slot;
        robot.Level = level;
        // Every second level raises one of the robot's three attributes, each in turn.
        robot.Effects = new(new[] { 1, 2, 3 }.ToDictionary(static effect => effect, effect => 1 + (level / 2 + effect - 1) / 3));
        for (var chipSlot = 1; chipSlot <= Math.Min(chips, robot.Circuits.Count); chipSlot++)
            robot.Chips[chipSlot] = new Chip { Proto = 13000 + robot.Circuits[chipSlot - 1] * 100 + chipSlot, Level = levelOfChips, Ports = [new ChipPort(1, 3), new ChipPort(1, 1)] };
        role.Bag.Items.Add(robot);
        return slot;
    }

    /// <returns>The percentage of victories, the average number of rounds, and the percentage of the team's health that is left on average.</returns>
    internal static string MeasureFights(Role role, Hero[] heroes, Proto.battle_outpost_protoItem row, BagItem? amulet = null)
    {
        var (won, rounds, left) = (0, 0, 0.0);
        for (var i = 0; i < Fights; i++)
        {
            Combatant[] team = [.. heroes.Select(hero => Combatant.Of(role, hero))];
            foreach (var hero in team) hero.Id = Combatant.IdOfCopy(role.Id, hero.Id);
            var outcome = new BattleSimulator(role.Game)
                .Fight(new Stage { Type = (int)BattleType.INSTANCE_EXPLORE, InstanceId = 1, Outpost = row.Number, Waves = Stage.WavesOf(row) }, team, amulet);
            if (outcome.IsWon) won++;
            rounds += outcome.rounds;
            left += team.Sum(hero => (double)outcome.Left[hero.Id]) / team.Sum(static hero => hero.Health());
        }
        return string.Create(CultureInfo.InvariantCulture, $"{100 * won / Fights} %, {(double)rounds / Fights:0.0}, {100 * left / Fights:0} %");
    }
}
