namespace StandIn;

// Data that a feature stores for a limited time.
public sealed partial class Role
{
    /// <summary>
    /// Returns a feature's data for the current day. Unlike the data from <see cref="State{T}"/>, it is empty again at the start of each day.
    /// </summary>
    public T Today<T>() where T : class, new() => StateOfPeriod<T>("day", game.Today);
    public T Week<T>() where T : class, new() => StateOfPeriod<T>("week", game.Week);
    public T Month<T>() where T : class, new() => StateOfPeriod<T>("month", game.Month);

    /// <summary>Returns a feature's data for the latest run of an event, which may be over. The data is empty at the start of each run.</summary>
    public T During<T>(Season season) where T : class, new()
    {
        const int kept = 2;
        var recalled = game.PastEvent is { } past && past.Season == season ? past.Number : (int?)null;
        var number = recalled ?? season.Latest(game);
        var times = game.Store.Get<EventRuns<T>>($"roles/{id}/{SavedName<T>.Value}.season").DataByRun;
        if (times.TryGetValue(number, out var state)) return state;
        state = new T();
        if (recalled is not null) return state;
        times[number] = state;
        // Keeps the data of the last two runs. If the player was away, the rewards of the earlier run may not have been sent yet, so its data is
        // still needed.
        if (times.Count > kept) times.Remove(times.Keys.First(key => key != number));
        return state;
    }

    /// <summary>
    /// Runs an action. While the action runs, <see cref="During{T}"/> returns the data from an earlier occurrence of the event, not from the latest
    /// one.
    /// </summary>
    internal void WithPastEvent(Season season, int number, Action work)
    {
        game.PastEvent = (season, number);
        try
        {
            work();
        }
        finally
        {
            game.PastEvent = null;
        }
    }

    /// <summary>Sends unclaimed rewards by mail. Call this before deleting data with rewards.</summary>
    public void MailRewards(UnclaimedRewards owed)
    {
        rw[] left = [.. RewardLists.Together(owed.Rewards).Where(static thing => thing.count > 0)];
        if (left.Length > 0) Write(owed.Letter, left);
    }

    /// <summary>1 on the first day.</summary>
    public int DaysSinceCreation =>
        State<RoleRecord>() is var record ? Game.Today - Game.DayOf(record.CreationTime, record.CreationUtcOffset.GetValueOrDefault()) + 1 : 0;

    T StateOfPeriod<T>(string period, int number) where T : class, new()
    {
        var kept = game.Store.Get<Period<T>>($"roles/{id}/{SavedName<T>.Value}.{period}");
        if (!Game.IsOver(kept.Number, number)) return kept.State;
        var last = kept.State;
        (kept.Number, kept.State) = (number, new T());
        if (last is IUnclaimedRewards prizes) MailRewards(prizes.Unclaimed(this));
        return kept.State;
    }
}

/// <summary>Data for a single day, week or month.</summary>
public sealed class Period<T> where T : class, new()
{
    public int Number;
    public T State = new();
}

/// <summary>
/// A feature's data for a recurring event. Each occurrence of the event has its own entry, whose key is the number from <see cref="Season.Latest"/>.
/// </summary>
public sealed class EventRuns<T> where T : class, new()
{
    [JsonPropertyName("States")] public SortedDictionary<int, T> DataByRun = [];
}
