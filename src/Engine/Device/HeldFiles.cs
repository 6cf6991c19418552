using System.Diagnostics;

namespace Engine;

/// <summary>
/// Programs that look for viruses or make copies hold each new file for a moment, in which it can neither be moved nor replaced; so do shares that somebody
/// else reads. Waiting is all it takes.
/// </summary>
public static class HeldFiles
{
    static readonly TimeSpan longest = TimeSpan.FromSeconds(3), pause = TimeSpan.FromMilliseconds(20);

    /// <summary>Does what may be done again, until it succeeds or has failed for too long.</summary>
    public static void Await(Action work)
    {
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(pause))
        {
            try
            {
                work();
                return;
            }
            catch (Exception e) when (MayPass(e) && waited.Elapsed < longest)
            {
            }
        }
    }

    /// <summary>Gives a new file its name. Whoever looks finds the old content or the new one.</summary>
    /// <param name="former">Where the old content stays, if anywhere.</param>
    public static void Replace(string from, string to, string? former) => Await(() =>
    {
        if (File.Exists(to)) File.Replace(from, to, former);
        else File.Move(from, to, overwrite: true);
    });

    /// <summary>Errors of a kind of their own say what is wrong, and stay.</summary>
    static bool MayPass(Exception e) => e is UnauthorizedAccessException || e.GetType() == typeof(IOException);
}
