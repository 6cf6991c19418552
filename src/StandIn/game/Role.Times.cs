namespace StandIn;

// Data that a feature stores for a limited time.
public sealed partial class Role
{
    /// <summary>Like <see cref="State{T}"/>, but new on each day.</summary>
    public T Today<T>() where T : class, new() => Since<T>("day", game.Today);
    public T Week<T>() where T : class, new() => Since<T>("week", game.Week);
    public T Month<T>() where T : class, new() => Since<T>("month", game.Month);

    /// <summary>Like <see cref="State{T}"/>, but new for each run of a season. The data of a run stays available until the next run.</summary>
    public T During<T>(Season season) where T : class, new()
    {
        const int kept = 2;
        var recalled = game.Recalled is { } past && past.Season == season ? past.Number : (int?)null;
        var number = recalled ?? season.Latest(game);
        var times = game.Store.Get<Times<T>>($"roles/{id}/{SavedName<T>.Value}.season").States;
        if (times.TryGetValue(number, out var state)) return state;
        state = new T();
        if (recalled is not null) return state;
        times[number] = state;
        // The previous run may not have ended yet for a player who is away.
        if (times.Count > kept) times.Remove(times.Keys.First(key => key != number));
        return state;
    }

    /// <summary>Runs an action as if an earlier run of a season were still the current one.</summary>
    internal void Recall(Season season, int number, Action work)
    {
        game.Recalled = (season, number);
        try
        {
            work();
        }
        finally
        {
            game.Recalled = null;
        }
    }

    /// <summary>Sends unclaimed rewards by mail. Call this before deleting data with rewards.</summary>
    public void Settle(UnclaimedRewards owed)
    {
        rw[] left = [.. RewardLists.Together(owed.Things).Where(static thing => thing.count > 0)];
        if (left.Length > 0) Write(owed.Letter, left);
    }

    /// <summary>The number of the role's days, from 1 on the day of its creation.</summary>
    public int DaysHere => State<RoleRecord>() is var record ? Game.Today - Game.DayOf(record.Created, record.CreatedIn.GetValueOrDefault()) + 1 : 0;

    T Since<T>(string period, int number) where T : class, new()
    {
        var kept = game.Store.GetOrReset<Period<T>>($"roles/{id}/{SavedName<T>.Value}.{period}");
        if (!Game.IsOver(kept.Number, number)) return kept.State;
        var last = kept.State;
        (kept.Number, kept.State) = (number, new T());
        if (last is IUnclaimedRewards prizes) Settle(prizes.Unclaimed(this));
        return kept.State;
    }
}

/// <summary>Data for a single day, week or month.</summary>
public sealed class Period<T> where T : class, new()
{
    public int Number;
    public T State = new();
}

/// <summary>Data for single runs of a season, by the number of the run.</summary>
public sealed class Times<T> where T : class, new()
{
    public SortedDictionary<int, T> States = [];
}
