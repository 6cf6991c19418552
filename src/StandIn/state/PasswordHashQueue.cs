namespace StandIn;

/// <summary>
/// Hashes one password at a time, which is slow on purpose. The newest request goes first, since its client is certainly still waiting. Otherwise a
/// program could block players with thousands of requests. A wrong password delays only the next attempts for the same account.
/// </summary>
/// <param name="atOnce">The number of new accounts without a delay. After them there is a pause between new accounts.</param>
sealed class PasswordHashQueue(int atOnce = 200)
{
    const string NewAccounts = "";

    static readonly TimeSpan afterGuess = TimeSpan.FromSeconds(1);

    /// <summary>Less than the client's timeout of 15 seconds.</summary>
    static readonly TimeSpan betweenAccounts = TimeSpan.FromSeconds(8);

    readonly Lock gate = new();
    /// <summary>Newest last.</summary>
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
