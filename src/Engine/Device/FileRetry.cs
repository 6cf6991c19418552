using System.Diagnostics;

namespace Engine;

/// <summary>
/// Retries file operations. Virus scanners and backup programs lock each new file for a moment, and so do other users of a network share.
/// </summary>
public static class FileRetry
{
    static readonly TimeSpan longest = TimeSpan.FromSeconds(3), pause = TimeSpan.FromMilliseconds(20);

    /// <summary>Repeats an operation until it succeeds or the time is up.</summary>
    public static void Run(Action work)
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

    /// <summary>Moves a finished file to its final path in one step: readers see the old content or the new, never a mixture.</summary>
    /// <param name="previous">Where to keep the replaced file, if anywhere.</param>
    public static void Replace(string from, string to, string? previous) => Run(() =>
    {
        if (File.Exists(to)) File.Replace(from, to, previous);
        else File.Move(from, to, overwrite: true);
    });

    /// <summary>Subclasses of IOException name a definite fault, such as a missing file. Waiting would not help.</summary>
    static bool MayPass(Exception e) => e is UnauthorizedAccessException || e.GetType() == typeof(IOException);
}
