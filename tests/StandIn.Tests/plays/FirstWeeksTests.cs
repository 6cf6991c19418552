using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>Simulates a player's first weeks by moving the clock from visit to visit. docs/balance.md describes the intended progress.</summary>
public sealed class FirstWeeksTests : RoleFixture
{
    const int Noon = 12, HoursInDay = 24, MaxDaysPerStage = 7;

    /// <summary>
    /// The story may pause for this long until the player reaches a higher level. This is one day, plus the time that the visits take.
    /// </summary>
    const int MaxWaitHours = 25;

    /// <summary>
    /// The number of levels by which players may exceed the plan's maximum, since players who get strong heroes at the tavern advance faster.
    /// </summary>
    const int LuckyLevels = 3;

    /// <summary>
    /// The level that players should reach after a number of days. They may be slightly below it, and players who play a lot may be further above it.
    /// </summary>
    static readonly (int Day, int Level)[] plan = [(1, 13), (7, 28), (30, 49)];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public FirstWeeksTests() => Global.isSessionOpen = false;

    /// <param name="luck">The seed of all random results.</param>
    /// <param name="visits">The hours of the day (0 to 23) at which the player visits. The first day begins at noon.</param>
    /// <param name="runs">The number of levels played in each visit. The player spends the remaining stamina on sweeps, which give the rewards of a
    /// won level without playing it.</param>
    [Theory(Explicit = true)]
    [InlineData("keen", 1, new[] { 8, 13, 21 }, 6, 7)]
    [InlineData("calm", 1, new[] { 8, 19 }, 3, 30)]
    [InlineData("other", 2, new[] { 8, 19 }, 3, 30)]
    [InlineData("third", 3, new[] { 8, 19 }, 3, 30)]
    public async Task Players_progress_as_planned(string name, int luck, int[] visits, int runs, int days)
    {
        GameRandom.SetSeed(luck);
        Servers.Host.Server.Run(static game => game.ShareTables());
        Player.SkipsNetwork = true;
        var keen = new PlayerBot(Player, Servers, runs);
        List<string> table = ["| day | level | team | levels passed | runs | lost | sweeps | heroes | Lamphouse | daily tasks | weekly tasks | story tasks | story stage | achievements | chests | fair | heroes' wishes fulfilled | missed | gold | stamina |", "|" + string.Concat(Enumerable.Repeat("---|", 20))];
        var levels = new SortedDictionary<int, int>();
        var (stages, worth) = (new List<int>(), new List<string>());
        var (waits, waitsSince) = (new List<(int Stage, double Hours)>(), (DateTime?)null);
        List<string> story = ["", "| day | hour | level | stage | unfinished tasks |", "|---|---|---|---|---|"];
        await keen.PlayVisit();
        for (var day = 1; day <= days; day++)
        {
            foreach (var hour in visits.Where(hour => day > 1 || hour > Noon))
            {
                Servers.Clock.Ahead += TimeSpan.FromHours((hour - WithRole(static role => role.Game.Date.Hour) + HoursInDay) % HoursInDay);
                var before = keen.ActionCount;
                await keen.PlayVisit();
                Assert.True(keen.ActionCount > before, $"on day {day}, at {hour}, there is nothing to do");
                var (now, left) = (WithRole(static role => role.Game.Date), WithRole(DescribeUnfinished));
                waitsSince = WithRole(IsStoryWaiting) ? waitsSince ?? now : null;
                waits.Add((WithRole(static role => role.State<Story>().Stage), waitsSince is { } since ? (now - since).TotalHours : 0));
                story.Add($"| {day} | {hour} | {WithRole(static role => role[RoleKey.Level])} | {waits[^1].Stage} | {left} |");
            }
            levels.Add(day, (int)WithRole(static role => role[RoleKey.Level]));
            stages.Add(WithRole(static role => role.State<Story>().Stage));
            table.Add(ReportRow(keen, day));
            if (Array.Exists(plan, step => step.Day == day))
                worth.AddRange(["", $"After {day} days:", "", "| from | experience | essence | worth |", "|---|---|---|---|", .. keen.GainRows()]);
        }
        await File.WriteAllLinesAsync(Path.Combine(SourceTree.Top, "artifacts", $"weeks-{name}.md"), [.. table, .. story, .. worth], TestContext.Current.CancellationToken);
        foreach (var (day, level) in plan.Where(step => step.Day <= days)) Assert.InRange(levels[day], level * 9 / 10 - 2, level * 5 / 4 + LuckyLevels);
        // The story may stay at one stage for some days, because of a boss or a building, but not for longer.
        Assert.InRange(stages.Where(static stage => stage > 0).CountBy(static stage => stage).Max(static stage => stage.Value), 1, MaxDaysPerStage);
        Assert.All(waits, static wait => Assert.InRange(wait.Hours, 0, MaxWaitHours));
        // At most a quarter of the player's attempts to complete a level may fail, even with bad luck.
        Assert.InRange(keen.Losses, 0, keen.Runs / 4);
    }

    static IEnumerable<TaskRecord> UnfinishedTasks(Role role) => role.State<Story>().Tasks.Where(task => task.Value < role.Task(task.Id).maxval);

    static string DescribeUnfinished(Role role) =>
        string.Join("; ", UnfinishedTasks(role).Select(task => $"{role.Game.Text(role.Task(task.Id).word_description, "en")} {task.Value}"));

    /// <summary>Whether the player only needs a higher level to continue the story.</summary>
    static bool IsStoryWaiting(Role role) => UnfinishedTasks(role).Any() && UnfinishedTasks(role).All(task => role.Task(task.Id) is { desType: (int)PlayerAction.PassedLevel, param: [var level] }
        && role.Game.Table<explore_section_proto>().FindById(level) is { } section
        && role.Game.Table<explore_chapter_proto>().FindById(section.own_chapter)!.open_level[section.difficulty - 1] > role[RoleKey.Level]);

    string ReportRow(PlayerBot keen, int day) => WithRole(role =>
    {
        long[] numbers =
        [
            day, role[RoleKey.Level], (long)keen.TeamLevel, role.Journey.PassCounts.Count, keen.Runs, keen.Losses, keen.Sweeps, role.Company.Heroes.Count, role.TownLevel,
            Claimed(TASK_TYPE.DAY_TASK), Claimed(TASK_TYPE.WEEK_TASK), Claimed(TASK_TYPE.STAGE), role.State<Story>().Stage, Claimed(TASK_TYPE.ACHIEVEMENT),
            keen.Chests, Claimed(TASK_TYPE.ACTIVITY), keen.FulfilledWishes, keen.UnfulfilledWishes, role.Count(ResourceTypeDefine.GOLD), role[RoleKey.Stamina],
        ];
        return $"| {string.Join(" | ", numbers)} |";

        int Claimed(TASK_TYPE type) => keen.Claimed.GetValueOrDefault(type);
    });
}
