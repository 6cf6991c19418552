namespace StandIn;

/// <summary>Works on passwords, which takes long by intention: one at a time, and whoever guesses wrong waits, as do all who guess beside him.</summary>
sealed class PasswordDesk
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(1);

    readonly SemaphoreSlim turn = new(1);

    public Task<PasswordDigest> Digest(string password) => Do(() => PasswordDigest.Of(password));

    public Task<bool> Fits(PasswordDigest kept, string password) => Do(() =>
    {
        if (kept.Fits(password)) return true;
        Thread.Sleep(pause);
        return false;
    });

    async Task<T> Do<T>(Func<T> work)
    {
        await turn.WaitAsync();
        try
        {
            return await Task.Run(work);
        }
        finally
        {
            turn.Release();
        }
    }
}
