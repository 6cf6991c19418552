using System.Globalization;
using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Simulates three months with all features by moving the clock from visit to visit. docs/balance.md describes the intended progress. Each number of
/// visits per day has its own derived class, since only tests of different classes run at the same time.
/// </summary>
public abstract class ThreeMonthsTests : RoleFixture
{
    const int Noon = 12, Week = 7, Fortnight = 14, Month = 30, Months = 3;

    /// <summary>The smallest and the largest share of the player's whole income that a single mode should bring.</summary>
    const double Min = 0.001, Max = 0.45;

    /// <summary>Each week must bring the player something new. New things of these types are not enough.</summary>
    static readonly string[] minorNews = ["achievement", "event"];

    /// <summary>The limit for each mode's currency at the end. A higher amount would mean that there is nothing left to buy with it.</summary>
    const int MaxCurrency = 1000;

    /// <summary>The maximum stock of the town's materials, in days of income.</summary>
    const int MaxDaysInStore = 14;

    static readonly int[] materials = [ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA, ResourceTypeDefine.ESSENCE, ResourceTypeDefine.ENERGY, ResourceTypeDefine.ELECTOR];
    static readonly int[] currencies = [ResourceTypeDefine.GUILD_SCORE, ResourceTypeDefine.HONOR, ResourceTypeDefine.FRIEND_POINT, ResourceTypeDefine.GROUP_POINT,
        ResourceTypeDefine.DROP_TYPE_COIN, ResourceTypeDefine.EXPEDITION_SCORE];

    /// <summary>
    /// Sources of income that only exist for some days, or pay only once. The test leaves out these sources when it compares the income from the game
    /// modes.
    /// </summary>
    static readonly string[] temporarySources = ["the story", "the fair", "offers", "the post", "achievements"];

    readonly List<string> table = ["| day | level | team | levels passed | runs | lost | sweeps | Lamphouse | story | floors | journeys | outposts | duels | errands | gold | stamina | new |", "|" + string.Concat(Enumerable.Repeat("---|", 17))];
    readonly List<string> gainRows = [];
    readonly List<string> weekRows = ["", "| week | new | copper | resin | glass | essence | Sparks | Power |", "|---|---|---|---|---|---|---|---|"];
    readonly List<double[]> daysInStore = [];
    long[] previousIncome = new long[materials.Length];
    readonly List<string[]> newsPerDay = [];
    readonly List<int> levels = [];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    protected ThreeMonthsTests() => Global.isSessionOpen = false;

    /// <param name="visits">The hours of the day (0 to 23) at which the player visits. The first day begins at noon.</param>
    /// <param name="runs">The number of levels played in each visit. The player spends the remaining stamina on sweeps, which give the rewards of a
    /// won level without playing it.</param>
    /// <param name="plan">The lowest and the highest player level allowed after a number of days.</param>
    protected async Task Play(string name, int[] visits, int runs, params (int Day, int Least, int Most)[] plan)
    {
        WithRole(static role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
        });
        Player.SkipsNetwork = true;
        var keen = new PlayerBot(Player, Servers, runs);
        var (before, midnight) = (keen.Gains, WithRole(static role => role.Game.Date.Date));
        await keen.PlayVisit();
        for (var day = 1; day <= Months * Month; day++)
        {
            var previous = keen.ActionCount;
            foreach (var hour in visits.Where(hour => day > 1 || hour > Noon)) await PlayVisitAt(keen, midnight.AddDays(day - 1).AddHours(hour));
            Assert.True(keen.ActionCount > previous, $"on day {day} there is nothing to do");
            newsPerDay.Add(keen.TakeNews());
            levels.Add((int)WithRole(static role => role[RoleKey.Level]));
            table.Add(ReportRow(keen, day));
            if (day % Week == 0) AddWeek(keen, day / Week);
            if (day % Month == 0) AddGains(day, before, keen.Gains);
            if (day % Week == 0 || day % Month == 0)
                await File.WriteAllLinesAsync(Path.Combine(SourceTree.Top, "artifacts", $"months-{name}.md"), [.. table, .. weekRows, .. gainRows], TestContext.Current.CancellationToken);
            if (day % Month != 0) continue;
            if (day == Months * Month) CheckGains(before, keen.Gains);
            before = keen.Gains;
        }
        foreach (var (day, min, max) in plan) Assert.InRange(levels[day - 1], min, max);
        Assert.DoesNotContain(newsPerDay.Take(Fortnight), static day => day.Length == 0);
        Assert.All(newsPerDay.Chunk(Week), static week => Assert.NotEmpty(week.SelectMany(static day => day).Select(PlayerBot.KindOf).Except(minorNews)));
        Assert.All(daysInStore, static week => Assert.All(week, static days => Assert.InRange(days, 0, MaxDaysInStore)));
        // At most a quarter of the player's attempts to complete a level may fail.
        Assert.InRange(keen.Losses, 0, keen.Runs / 4);
        foreach (var mark in currencies) Assert.InRange(WithRole(role => role.Count(mark)), 0, MaxCurrency);
    }

    /// <summary>
    /// Moves the clock to the given time and lets the player visit the game. If this time has already passed during the previous visit, the next one
    /// starts immediately.
    /// </summary>
    Task PlayVisitAt(PlayerBot keen, DateTime time)
    {
        var wait = time - WithRole(static role => role.Game.Date);
        if (wait > TimeSpan.Zero) Servers.Clock.Ahead += wait;
        return keen.PlayVisit();
    }

    /// <summary>Checks that each mode brings enough to be worth playing, and that none brings so much that players cannot do without it.</summary>
    static void CheckGains(Dictionary<string, PlayerBot.Gain> before, Dictionary<string, PlayerBot.Gain> after)
    {
        var gains = after.Where(static gain => !temporarySources.Contains(gain.Key)).ToDictionary(static gain => gain.Key, gain => (gain.Value - before.GetValueOrDefault(gain.Key)).Gold);
        var all = gains.Values.Sum();
        Assert.All(gains, gain => Assert.InRange(gain.Value / all, Min, Max));
    }

    void AddGains(int day, Dictionary<string, PlayerBot.Gain> before, Dictionary<string, PlayerBot.Gain> after)
    {
        gainRows.AddRange(["", $"In the month until day {day}:", "", "| from | experience | essence | worth in gold |", "|---|---|---|---|"]);
        gainRows.AddRange(after.Select(gain => (gain.Key, Gain: gain.Value - before.GetValueOrDefault(gain.Key))).OrderByDescending(static gain => gain.Gain.Gold)
            .Select(static gain => string.Create(CultureInfo.InvariantCulture, $"| {gain.Key} | {gain.Gain.Experience} | {gain.Gain.Essence} | {gain.Gain.Gold:0} |")));
        gainRows.AddRange(["", WithRole(static role => string.Join(", ",
            Enumerable.Range(ResourceTypeDefine.GOLD, ResourceTypeDefine.LIMIT_SCORE_SCORE - 1).Select(resource => $"{resource}: {role.Count(resource)}")))]);
    }

    /// <summary>
    /// Adds a table row for one week: the number of new heroes, levels, events and so on, the materials in store, and how many days of income these
    /// materials are worth.
    /// </summary>
    void AddWeek(PlayerBot keen, int week)
    {
        var kinds = newsPerDay.TakeLast(Week).SelectMany(static day => day).CountBy(PlayerBot.KindOf).OrderBy(static kind => kind.Key, StringComparer.Ordinal)
            .Select(static kind => $"{kind.Key} {kind.Value}");
        long[] stocks = [.. materials.Select(material => WithRole(role => role.Count(material)))], came = [.. materials.Select(material => keen.Income.GetValueOrDefault(material))];
        // Calculates how many days of income the stock is equal to. Uses this week's income, or the average weekly income if that is higher.
        // Otherwise, a normal stock would look too large after a single poor week.
        daysInStore.Add([.. stocks.Select((stock, i) => (double)stock * Week / Math.Max(1, Math.Max(came[i] - previousIncome[i], came[i] / week)))]);
        previousIncome = came;
        weekRows.Add($"| {week} | {string.Join(", ", kinds)} | {string.Join(" | ", stocks.Zip(daysInStore[^1], static (stock, days) => string.Create(CultureInfo.InvariantCulture, $"{stock} ({days:0.0})")))} |");
    }

    string ReportRow(PlayerBot keen, int day) => WithRole(role =>
    {
        long[] numbers =
        [
            day, role[RoleKey.Level], (long)keen.TeamLevel, role.Journey.PassCounts.Count, keen.Runs, keen.Losses, keen.Sweeps, role.TownLevel, role.State<Story>().Stage,
            role.State<TowerRecord>().LastPassedFloors.Values.Sum(static floor => floor % 100), keen.FinishedExpeditions, keen.Outposts, keen.Duels, keen.Errands, role.Count(ResourceTypeDefine.GOLD),
            role[RoleKey.Stamina], newsPerDay[^1].Length,
        ];
        return $"| {string.Join(" | ", numbers)} |";
    });
}

public sealed class ThreeMonthsOnceTests : ThreeMonthsTests
{
    [Fact(Explicit = true)]
    public Task Three_months_with_one_visit_a_day() => Play("once", [20], 6, (7, 20, 32), (30, 36, 52), (90, 55, 80));
}

public sealed class ThreeMonthsThriceTests : ThreeMonthsTests
{
    [Fact(Explicit = true)]
    public Task Three_times_a_day() => Play("thrice", [8, 13, 21], 3, (7, 26, 35), (30, 45, 58), (90, 64, 90));
}

public sealed class ThreeMonthsOftenTests : ThreeMonthsTests
{
    [Fact(Explicit = true)]
    public Task Ten_times_a_day() => Play("often", [7, 8, 10, 12, 13, 15, 17, 19, 21, 23], 2, (7, 27, 38), (30, 42, 60), (90, 62, 90));
}
