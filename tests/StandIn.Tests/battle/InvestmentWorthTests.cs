using System.Globalization;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Measures how much specialities and an amulet help a team against bosses of its own level and in dangerous fights. The results are in
/// docs/balance.md.
/// </summary>
public sealed class InvestmentWorthTests : ModeFixture
{
    const int BossOutpost = 99, LanternAmulet = 12_001, PreviousGroups = 1, IdsPerKind = 1000;

    /// <summary>
    /// Some levels of the story, with the number of specialities and the amulet that players usually have when they reach them. The heroes have the
    /// same level as the enemies.
    /// </summary>
    static readonly (int Road, int Choices, int AmuletLevel, byte AmuletGrade)[] times = [(5005, 2, 10, 1), (7005, 3, 18, 1), (17005, 5, 32, 3), (27005, 7, 44, 4)];

    [Fact(Explicit = true)]
    public async Task Specialities_and_amulet_help_without_deciding_the_fight()
    {
        Begin();
        List<string> table = ["| level | no help: boss; danger | specialities | new amulet | usual specialities and amulet |", "|---|---|---|---|---|"];
        foreach (var time in times) table.Add(WithRole(role => MeasureInvestments(role, time)));
        await File.WriteAllLinesAsync(Path.Combine(SourceTree.Top, "artifacts", "investments.md"), table, TestContext.Current.CancellationToken);
    }

    static string MeasureInvestments(Role role, (int Road, int Choices, int AmuletLevel, byte AmuletGrade) time)
    {
        var row = role.Game.Table<battle_outpost_proto>().FindById(time.Road * 100 + BossOutpost)!;
        var level = Stage.WavesOf(row)[0][0] % IdsPerKind;
        var heroes = role.Company.Heroes.TakeLast(Team.Length).ToArray();
        role.Company.Heroes.RemoveAll(hero => !heroes.Contains(hero));
        role.Give(LanternAmulet, 1);
        var amulet = role.Bag.Items.Last(static item => item.Proto == LanternAmulet);
        return $"| {level} | {Look(0, 0, 0)} | {Look(time.Choices, 0, 0)} | {Look(0, 1, 0)} | {Look(time.Choices, time.AmuletLevel, time.AmuletGrade)} |";

        string Look(int choices, int amuletLevel, byte grade)
        {
            foreach (var hero in heroes)
            {
                var kinds = role.HeroRow(hero.Proto).specialids;
                (hero.Level, hero.BreakThroughs) = (level, new[] { 20, 30, 40, 50, 65 }.Count(limit => level > limit));
                hero.Specialities = new(Enumerable.Range(0, choices).CountBy(choice => kinds[choice % kinds.Count]).ToDictionary());
            }
            amulet.Level = amuletLevel;
            amulet.Grade = grade;
            role.Bag.LastAmulet = amuletLevel > 0 ? amulet.Id : 0;
            return string.Create(CultureInfo.InvariantCulture, $"{RobotWorthTests.MeasureFights(role, heroes, row, EnemyScaling.AmuletOf(role))}; {EnemyScaling.For(role, PreviousGroups) % IdsPerKind}");
        }
    }
}
