namespace StandIn;

/// <summary>
/// Works on passwords, which takes long by intention: one at a time. The latest to come is next, since he waits still: programs can send as many
/// as they like before him. Whoever guesses wrong rests the account for whose password he looks, and no other.
/// </summary>
/// <param name="atOnce">Accounts that can be made one after the other. Each one more comes a little later than the one before.</param>
sealed class PasswordHashQueue(int atOnce = 200)
{
    const string NewAccounts = "";

    static readonly TimeSpan afterGuess = TimeSpan.FromSeconds(1);

    /// <summary>Clients wait for fifteen seconds.</summary>
    static readonly TimeSpan betweenAccounts = TimeSpan.FromSeconds(8);

    readonly Lock gate = new();
    /// <summary>The latest is the last.</summary>
    readonly List<(string Account, TaskCompletionSource Turn)> waiting = [];
    readonly HashSet<string> resting = [];
    bool isTaken;
    int made;

    public Task<PasswordDigest> DigestOfNew(string password) => Do(NewAccounts, () => PasswordDigest.Of(password), _ => ++made > atOnce ? betweenAccounts : default);

    public Task<PasswordDigest> Digest(string account, string password) => Do(account, () => PasswordDigest.Of(password), static _ => default);

    public Task<bool> Fits(string account, PasswordDigest kept, string password) => Do(account, () => kept.Fits(password), static fits => fits ? default : afterGuess);

    async Task<T> Do<T>(string account, Func<T> work, Func<T, TimeSpan> restAfter)
    {
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Change(() => waiting.Add((account, turn)));
        await turn.Task;
        var rest = TimeSpan.Zero;
        try
        {
            var result = await Task.Run(work);
            rest = restAfter(result);
            return result;
        }
        finally
        {
            Change(() =>
            {
                isTaken = false;
                if (rest > TimeSpan.Zero) resting.Add(account);
            });
            if (rest > TimeSpan.Zero) _ = Task.Delay(rest).ContinueWith(_ => Change(() => resting.Remove(account)), TaskScheduler.Default);
        }
    }

    void Change(Action change)
    {
        lock (gate)
        {
            change();
            if (isTaken || waiting.FindLastIndex(one => !resting.Contains(one.Account)) is not (>= 0 and var next)) return;
            isTaken = true;
            waiting[next].Turn.SetResult();
            waiting.RemoveAt(next);
        }
    }
}
