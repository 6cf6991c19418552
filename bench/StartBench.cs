using System.Diagnostics;

namespace Bench;

/// <summary>The whole program, from its call to the loading screen, and out again. It draws where there is a display.</summary>
[Comparison("the program's start to the loading screen")]
public class StartBench
{
    /// <summary>The loading screen stands from the fourth frame on, when the opening film is over.</summary>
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
