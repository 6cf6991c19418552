using Client;

namespace StandIn.Tests;

/// <summary>
/// Whatever a captain has under way, and whatever happens to him meanwhile: he has no less than from the one and the other alone, and the servers refuse
/// nothing that a window offers. Run with "--long". A new feature adds a line to <see cref="Venture"/>, a new event one to <see cref="Accident"/>.
/// </summary>
public sealed class PairsTests
{
    /// <summary>What is over by then, or ends with it.</summary>
    static readonly Dictionary<string, string[]> rightly = new()
    {
        ["a new building"] = ["the town pulled down"],
        ["a watch"] = ["the guild left", "thrown out of the guild", "the guild dissolved"],
        ["a fight before the wall"] = ["a new day", "a week", "a month", "the friend deleted"],
        ["a fight before a friend's wall"] = ["a new day", "a week", "a month", "the friend deleted"],
        ["an application"] = ["the guild dissolved", "the friend deleted"],
        ["a raid"] = ["an hour", "a new day", "a week", "a month", "the friend deleted"],
    };

    static readonly Venture nothing = new(static _ => Task.CompletedTask, static _ => Task.CompletedTask);

    /// <summary>Each takes a while, and many ventures are compared with the same.</summary>
    static readonly Dictionary<(string, double), Outcome> alone = [];

    /// <summary>Servers fight without a client's session.</summary>
    public PairsTests() => Global.isSessionOpen = false;

    public static TheoryData<string> Ventures => [.. Venture.All.Keys];

    /// <param name="IsRefused">The second thing could not begin.</param>
    sealed record Outcome(SortedDictionary<string, long> Worth, string[] Faults, bool IsRefused);

    [Theory(Explicit = true)]
    [MemberData(nameof(Ventures))]
    public async Task Nothing_is_lost_between_two_things(string name)
    {
        var venture = Venture.All[name];
        List<string> faults = [];
        var calm = await Play(venture, null);
        var gain = Difference(calm.Worth, (await Alone("", venture.Hours)).Worth);
        faults.AddRange(calm.Faults);
        foreach (var (what, accident) in Accident.All)
        {
            var (both, without) = (await Play(venture, accident), await Alone(what, venture.Hours));
            faults.AddRange(both.Faults.Except(without.Faults).Select(fault => $"{what}: {fault}"));
            if (rightly.GetValueOrDefault(name, []).Contains(what)) continue;
            Compare(faults, what, Difference(both.Worth, without.Worth), gain, venture.IsLucky, accident.Unlike);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Also the same once more, from another window. What is refused because of the first has cost nothing.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Ventures))]
    public async Task Two_things_at_once_bring_what_each_brings(string name)
    {
        var first = Venture.All[name];
        List<string> faults = [];
        foreach (var (what, second) in Venture.All.SkipWhile(other => other.Key != name))
        {
            // A new fight takes the place of one that is still open.
            if (first.LeavesTown && second.LeavesTown || first.LeavesGuild || second.LeavesGuild) continue;
            var hours = Math.Max(first.Hours, second.Hours);
            var (both, without) = (await Play(first with { Hours = hours }, null, second), (await Alone("", hours)).Worth);
            faults.AddRange(both.Faults.Select(fault => $"{what}: {fault}"));
            var gains = Difference((await Calm(name, hours)).Worth, without);
            if (!both.IsRefused && what != name) gains = Difference(gains, Difference(without, (await Calm(what, hours)).Worth));
            Compare(faults, what, Difference(both.Worth, without), gains, first.IsLucky || second.IsLucky);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <param name="isLucky">Chance finds other things at another time, but not nothing.</param>
    static void Compare(List<string> faults, string what, SortedDictionary<string, long> gained, SortedDictionary<string, long> due, bool isLucky, params string[] apart)
    {
        if (isLucky && gained.Values.Any(static more => more > 0)) return;
        var missing = Difference(gained, due).Where(each => each.Value < 0 && !apart.Any(each.Key.StartsWith)).ToArray();
        if (missing.Length > 0) faults.Add($"{what}: {string.Join(", ", missing.Select(static each => $"{each.Key} {each.Value}"))}");
    }

    static async Task<Outcome> Calm(string name, double hours)
    {
        if (!alone.TryGetValue((name, hours), out var known)) known = alone[(name, hours)] = await Play(Venture.All[name] with { Hours = hours }, null);
        return known;
    }

    static async Task<Outcome> Alone(string what, double hours)
    {
        if (!alone.TryGetValue((what, hours), out var known)) known = alone[(what, hours)] = await Play(nothing with { Hours = hours }, Accident.All.GetValueOrDefault(what));
        return known;
    }

    static async Task<Outcome> Play(Venture venture, Accident? accident, Venture? second = null)
    {
        const double moment = 0.01;
        await using var home = await Household.Found();
        await venture.Begin(home);
        if (accident is not null) await accident.Happen(home);
        var refused = home.Refused.Count;
        if (second is not null) await second.Begin(home);
        var isRefused = home.Refused.Count > refused;
        home.Refused.RemoveRange(refused, home.Refused.Count - refused);
        await home.Pass(venture.Hours + moment);
        Luck.Repeat(1);
        await venture.End(home);
        if (second is not null && !isRefused) await second.End(home);
        if (accident?.Mend is { } mend)
        {
            home.Refused.Clear();
            await mend(home);
            await venture.End(home);
        }
        await home.Return();
        return new(home.Worth(), [.. home.Refused, .. home.Servers.Lines.Where(static line => line.Contains("FAILED", StringComparison.Ordinal))], isRefused);
    }

    static SortedDictionary<string, long> Difference(SortedDictionary<string, long> one, SortedDictionary<string, long> other) =>
        new(one.Keys.Union(other.Keys).ToDictionary(static key => key, key => one.GetValueOrDefault(key) - other.GetValueOrDefault(key)));
}
