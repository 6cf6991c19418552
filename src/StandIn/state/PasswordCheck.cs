using System.Collections.Concurrent;

namespace StandIn;

/// <summary>
/// Checks passwords, one at a time for each account. The response to a wrong password is delayed by a second, so that guessing takes too long.
/// </summary>
sealed class PasswordCheck
{
    static readonly TimeSpan wrongPasswordDelay = TimeSpan.FromSeconds(1);

    readonly ConcurrentDictionary<string, SemaphoreSlim> accountLocks = [];

    public async Task<bool> Matches(string account, PasswordDigest kept, string password)
    {
        var turn = accountLocks.GetOrAdd(account, static _ => new SemaphoreSlim(1));
        await turn.WaitAsync();
        try
        {
            var fits = await Task.Run(() => kept.Matches(password));
            if (!fits) await Task.Delay(wrongPasswordDelay);
            return fits;
        }
        finally
        {
            turn.Release();
        }
    }
}
