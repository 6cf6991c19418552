using Client;

namespace StandIn.Tests;

/// <summary>
/// Compares how much a player gains from an activity with and without an interruption. Each simulation takes a while, so frequently needed results
/// are cached.
/// </summary>
public abstract class PairsFixture
{
    /// <summary>For each activity, the events that may reduce the player's gains, for example because the event ends the activity.</summary>
    private protected static readonly Dictionary<string, string[]> expectedLosses = new()
    {
        ["a new building"] = ["buildings demolished"],
        ["a watch"] = ["the guild left", "thrown out of the guild", "the guild dissolved"],
        ["a fight against the boss at the wall"] = ["a new day", "a week", "a month", "the friend deleted"],
        ["a fight against the boss at a friend's wall"] = ["a new day", "a week", "a month", "the friend deleted"],
        ["an application"] = ["the guild dissolved", "the friend deleted"],
        // In the next two entries, the same activity is started a second time. This digs up the seeds that were just sown, or costs the price for new
        // skills again.
        ["a field"] = ["a field"],
        ["new amulet skills"] = ["new amulet skills"],
        ["a raid"] = ["an hour", "a new day", "a week", "a month", "the friend deleted"],
    };

    static readonly OngoingActivity noActivity = new(static _ => Task.CompletedTask, static _ => Task.CompletedTask);

    static readonly Dictionary<(string, double), Outcome> baselines = [];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    protected PairsFixture() => Global.isSessionOpen = false;

    public static TheoryData<string> Activities => [.. OngoingActivity.All.Keys];

    /// <param name="IsRefused">Whether the second activity could not begin.</param>
    private protected sealed record Outcome(SortedDictionary<string, long> Valuables, string[] Errors, bool IsRefused);

    /// <param name="isLucky">Whether the rewards are random. In this case, any gain is enough.</param>
    private protected static void Compare(List<string> faults, string what, SortedDictionary<string, long> gained, SortedDictionary<string, long> due, bool isLucky, params string[] apart)
    {
        if (isLucky && gained.Values.Any(static more => more > 0)) return;
        var missing = Difference(gained, due).Where(each => each.Value < 0 && !apart.Any(each.Key.StartsWith)).ToArray();
        if (missing.Length > 0) faults.Add($"{what}: {string.Join(", ", missing.Select(static each => $"{each.Key} {each.Value}"))}");
    }

    private protected static async Task<Outcome> UninterruptedOutcome(string name, double hours)
    {
        if (!baselines.TryGetValue((name, hours), out var known))
            known = baselines[(name, hours)] = await Play(OngoingActivity.All[name] with { Hours = hours }, null);
        return known;
    }

    private protected static async Task<Outcome> BaselineOf(string what, double hours)
    {
        if (!baselines.TryGetValue((what, hours), out var known))
            known = baselines[(what, hours)] = await Play(noActivity with { Hours = hours }, Interruption.All.GetValueOrDefault(what));
        return known;
    }

    private protected static async Task<Outcome> Play(OngoingActivity venture, Interruption? accident, OngoingActivity? second = null)
    {
        const double moment = 0.01;
        await using var home = await TestWorld.Create();
        await venture.Begin(home);
        if (accident is not null) await accident.Trigger(home);
        var refused = home.RefusedRequests.Count;
        if (second is not null) await Try(second, home);
        var isRefused = home.RefusedRequests.Count > refused;
        home.RefusedRequests.RemoveRange(refused, home.RefusedRequests.Count - refused);
        await home.AdvanceHours(venture.Hours + moment);
        GameRandom.SetSeed(1);
        // If the second activity has taken the player out of town, ends the second activity before the first one. The first activity can only be
        // ended in the town.
        OngoingActivity[] open = second is null || isRefused ? [venture] : second.LeavesTown ? [second, venture] : [venture, second];
        foreach (var each in open) await each.End(home);
        if (accident?.RemoveObstacle is { } mend)
        {
            home.RefusedRequests.Clear();
            await mend(home);
            await venture.End(home);
        }
        await home.LogInAgain();
        return new(home.Valuables(), [.. home.RefusedRequests, .. home.Servers.Lines.Where(static line => line.Contains("FAILED", StringComparison.Ordinal))], isRefused);
    }

    /// <summary>
    /// Starts the second activity. Some activities are prepared directly on the server, which throws a Refusal if the first activity prevents this.
    /// </summary>
    static async Task Try(OngoingActivity second, TestWorld home)
    {
        try
        {
            await second.Begin(home);
        }
        catch (Refusal e)
        {
            home.RefusedRequests.Add(e.Message);
        }
    }

    private protected static SortedDictionary<string, long> Difference(SortedDictionary<string, long> one, SortedDictionary<string, long> other) =>
        new(one.Keys.Union(other.Keys).ToDictionary(static key => key, key => one.GetValueOrDefault(key) - other.GetValueOrDefault(key)));
}
