using System.Diagnostics;

namespace Bench;

/// <summary>
/// Measures how long the program takes to show the loading screen. The program exits as soon as this screen is visible. Without a display, the
/// program runs without drawing anything.
/// </summary>
[Comparison("from the program's start to the loading screen")]
public class StartBench
{
    /// <summary>The program exits after this number of frames. By then, the loading screen is visible.</summary>
    const int Frames = 4;

    static readonly string program = Path.Combine(AppContext.BaseDirectory, "../../App/release/tinholm");

    readonly string data = Directory.CreateTempSubdirectory("start").FullName;

    [Benchmark]
    public int Ours()
    {
        var hasDisplay = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 };
        string[] options = ["--data", data, "--frames", $"{Frames}", .. hasDisplay ? Array.Empty<string>() : ["--headless"]];
        using var run = Process.Start(new ProcessStartInfo(program, options) { RedirectStandardError = true })!;
        run.WaitForExit();
        return run.ExitCode == 0 ? 0 : throw new InvalidOperationException(run.StandardError.ReadToEnd());
    }

    [GlobalCleanup]
    public void Clean() => Directory.Delete(data, recursive: true);
}
