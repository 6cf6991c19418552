namespace StandIn;

// What a feature keeps of the role for some time only.
public sealed partial class Role
{
    /// <summary>Like <see cref="State{T}"/>, but fresh on each new day, Monday or month.</summary>
    public T Today<T>() where T : class, new() => Since<T>("day", game.Today);
    public T Week<T>() where T : class, new() => Since<T>("week", game.Week);
    public T Month<T>() where T : class, new() => Since<T>("month", game.Month);

    /// <summary>Like <see cref="State{T}"/> for a season: fresh each time that it begins, and still there when it is over.</summary>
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
        // The last time may not have ended for a player who is away.
        if (times.Count > kept) times.Remove(times.Keys.First(key => key != number));
        return state;
    }

    /// <summary>Does something as if an earlier time of the season still ran.</summary>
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

    /// <summary>Sends what the role has earned and not claimed. Whoever clears anything with prizes does this first.</summary>
    public void Settle(UnclaimedRewards owed)
    {
        rw[] left = [.. RewardLists.Together(owed.Things).Where(static thing => thing.count > 0)];
        if (left.Length > 0) Write(owed.Letter, left);
    }

    /// <summary>Which day of the role it is, from 1 on the one on which it was made.</summary>
    public int DaysHere => State<RoleRecord>() is var record ? Game.Today - Game.DayOf(record.Created, record.CreatedIn ?? Game.Zone) + 1 : 0;

    T Since<T>(string period, int number) where T : class, new()
    {
        var kept = game.Store.GetSpare<Period<T>>($"roles/{id}/{SavedName<T>.Value}.{period}");
        if (!Game.IsOver(kept.Number, number)) return kept.State;
        var last = kept.State;
        (kept.Number, kept.State) = (number, new T());
        if (last is IUnclaimedRewards prizes) Settle(prizes.Unclaimed(this));
        return kept.State;
    }
}

/// <summary>What counts in one day, week or month only.</summary>
public sealed class Period<T> where T : class, new()
{
    public int Number;
    public T State = new();
}

/// <summary>What counts in one time of a season only, by its number.</summary>
public sealed class Times<T> where T : class, new()
{
    public SortedDictionary<int, T> States = [];
}
