using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Bench;

/// <summary>
/// Measures how much memory the program uses while it plays the first hour of a new player, with a window and the graphics quality "Medium". Takes
/// about five minutes.
/// </summary>
static class FirstHour
{
    const int Megabyte = 1 << 20, MediumQuality = 2;

    const string LockFile = "running";

    static readonly string[] roads = ["new-player", "first-hour"];

    static string Top => Path.Combine(AppContext.BaseDirectory, "../../../..");

    public static string Line()
    {
        var folder = Directory.CreateTempSubdirectory("hour").FullName;
        try
        {
            // The game only opens a folder with files if it has its lock file.
            FolderLock.Acquire(folder + "/data", LockFile, TimeSpan.Zero).Dispose();
            File.WriteAllText(folder + "/data/preferences.json", $$"""{ "{{Client.GamePerformance.QUALITYSAVE}}": {{MediumQuality}} }""");
            var (max, last) = (0L, 0L);
            foreach (var road in roads) PlayRoad(road, folder, ref max, out last);
            return string.Create(CultureInfo.InvariantCulture,
                $"| memory after a new player's first hour, with a window on Medium | - | - | 700 MB | - | {last / Megabyte} MB (at most {max / Megabyte} MB) |");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    static void PlayRoad(string road, string folder, ref long max, out long last)
    {
        last = 0;
        string[] options = ["--data", folder + "/data", "--play", Path.Combine(Top, "tests/StandIn.Tests/plays/roads", road + ".road"), "--shot", folder + "/shots"];
        using var run = Process.Start(new ProcessStartInfo(Path.Combine(Top, "artifacts/bin/App/release/tinholm"), options) { RedirectStandardOutput = true })!;
        // Reads the game's output and ignores it. Otherwise, the pipe would fill up and block the game.
        run.BeginOutputReadLine();
        while (!run.WaitForExit(Clock.FramesPerSecond))
        {
            run.Refresh();
            // Ignores a sudden drop in memory: the game is exiting and has already freed its memory.
            if (run.HasExited || run.WorkingSet64 < last / 2) continue;
            last = run.WorkingSet64;
            max = Math.Max(max, last);
        }
        if (run.ExitCode != 0) throw new InvalidOperationException($"{road}.road failed: the game exited with code {run.ExitCode}");
    }
}
