using System.Globalization;
using System.Reflection;
using System.Text;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Reports;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Perfolizer.Horology;

namespace Bench;

static class Program
{
    const string Usage = """
        Without options: runs all comparisons quickly, and prints a table of ratios.
        --only WORD         runs only the benchmarks whose class name contains WORD; "FirstHour" plays the game for five minutes and measures its memory
        --turns N           runs each benchmark N times
        --save FILE         also saves the table to a file; without --only, this includes FirstHour
        --full ...          passes all other options to BenchmarkDotNet
        battles             runs random battles, and prints a line of JSON for each; --seed N, --count M
        stages              simulates the battles of all levels and modes, --count M times each; --road leaves out the modes
        beginner            simulates the first chapter for a player who does not connect beads; --count M
        teams               simulates the same battles with ten different teams; --count M
        """;

    static readonly string[] simulations = ["battles", "stages", "beginner", "teams"], settings = ["--only", "--turns", "--save", "--seed", "--count"];

    const string Heading = """
        # Performance

        Each line compares the game with the strongest peer in the same run. A ratio under 1 means that the game is faster. To measure again, run `dotnet run -c Release --project bench -- --save docs/performance.md`. To add a line, write a class with `[Comparison]` in `bench/`. Frames are drawn without a graphics card.

        | work | peer | ratio | aim | time | allocated |
        |---|---|---|---|---|---|

        """;

    static int turns = 4;

    static int Main(string[] options)
    {
        if (options is ["--full", .. var rest])
        {
            BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(rest);
            return 0;
        }
        if (!AreValid(options))
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var count = Number(options, "--count", 1000);
        switch (options.FirstOrDefault())
        {
            case "battles": return Battles.Run(Number(options, "--seed", 1), count);
            case "stages": return BalanceSimulation.Run(count, options.Contains("--road"));
            case "beginner": return BalanceSimulation.RunBeginner(count);
            case "teams": return BalanceSimulation.RunTeams(count);
        }
        var only = Option(options, "--only") ?? "";
        turns = Number(options, "--turns", turns);
        var faults = 0;
        var table = new StringBuilder(Heading);
        foreach (var type in typeof(Program).Assembly.GetTypes().Where(type => type.Name.Contains(only)).OrderBy(type => type.Name))
        {
            if (type.GetCustomAttribute<ComparisonAttribute>() is not { } comparison) continue;
            if (comparison.NeedsDisplay && Renderer.NativeWindow.ConnectToDisplay() is { } missing)
                Console.Error.WriteLine($"{type.Name} is left out: {missing}");
            else table.AppendLine(RunComparison(type, comparison, ref faults));
        }
        if (nameof(FrameTimeMeasurement).Contains(only) && Renderer.NativeWindow.ConnectToDisplay() is null)
            foreach (var line in FrameTimeMeasurement.Lines()) table.AppendLine(line);

        // FirstHour takes longer than all other benchmarks. It only runs if the command line names it, or if the results of all benchmarks are saved.
        if (Renderer.NativeWindow.ConnectToDisplay() is null && (nameof(FirstHour) == only || only.Length == 0 && Option(options, "--save") is not null))
            table.AppendLine(FirstHour.Line());

        Console.Write(table);
        if (Option(options, "--save") is { } file) File.WriteAllText(file, table + NotesIn(file));
        return faults == 0 ? 0 : 1;
    }

    /// <summary>
    /// Runs one benchmark and returns its row of the results table. If the benchmark fails, the row contains the error, and the other benchmarks
    /// still run.
    /// </summary>
    static string RunComparison(Type type, ComparisonAttribute comparison, ref int faults)
    {
        try
        {
            return Measure(type, comparison);
        }
        catch (Exception e)
        {
            faults++;
            Console.Error.WriteLine($"{type.Name}: {e.Message}");
            return $"| {comparison.Work} | {comparison.Peer} | failed | - | - | - |";
        }
    }

    /// <summary>Returns the notes below the table of results. They are written by hand, so they must be kept when a new table is saved.</summary>
    static string NotesIn(string file)
    {
        var text = File.Exists(file) ? File.ReadAllText(file) : "";
        var start = text.IndexOf("\n## ", StringComparison.Ordinal);
        return start < 0 ? "" : text[start..];
    }

    /// <summary>Whether each word on the command line is a known option or an option's value.</summary>
    static bool AreValid(string[] options)
    {
        for (var i = 0; i < options.Length; i++)
        {
            if (i == 0 && simulations.Contains(options[i]) || options[i] == "--road") continue;
            if (!settings.Contains(options[i]) || ++i == options.Length) return false;
        }
        return true;
    }

    static int Number(string[] options, string name, int usual) => Option(options, name) is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : usual;

    static string? Option(string[] options, string name)
    {
        var at = Array.IndexOf(options, name);
        return at >= 0 && at + 1 < options.Length ? options[at + 1] : null;
    }

    static string Measure(Type type, ComparisonAttribute comparison)
    {
        // Alternates between our code and the library with which our code is compared, so that other work on the machine does not slow down only one
        // of them. The results contain the fastest round of each.
        var log = new AccumulationLogger();
        var reports = Enumerable.Range(0, turns).SelectMany(_ => BenchmarkRunner.Run(type, QuickConfig(log)).Reports).ToList();
        var ours = FastestReport(reports.Where(report => !report.BenchmarkCase.Descriptor.Baseline)) ?? throw new InvalidOperationException($"did not run: {FindException(log.GetLog())}");
        var peer = FastestReport(reports.Where(report => report.BenchmarkCase.Descriptor.Baseline));

        var ratio = peer is null ? "-" : Text("{0:0.00}", Time(ours) / Time(peer));
        var aim = comparison.Aim > 0 ? Text("{0:0.0#}", comparison.Aim) : "-";
        var allocated = peer is null ? AllocationText(ours) : $"{AllocationText(ours)} (peer {AllocationText(peer)})";
        return $"| {comparison.Work} | {comparison.Peer} | {ratio} | {aim} | {Text("{0:0.0} µs", Time(ours) / 1000)} | {allocated} |";
    }

    /// <summary>Returns the exception that made a benchmark fail. The benchmark library's own message only says that something failed.</summary>
    static string FindException(string log) =>
        log.Split('\n').Where(static line => line.Contains("Exception", StringComparison.Ordinal)).OrderByDescending(static line => line.Contains("--->", StringComparison.Ordinal))
            .FirstOrDefault()?.Trim() ?? "the log contains no exception";

    static BenchmarkReport? FastestReport(IEnumerable<BenchmarkReport> reports) => reports.Where(report => report.ResultStatistics is not null).MinBy(Time);

    static double Time(BenchmarkReport report) => report.ResultStatistics!.Min;

    static string AllocationText(BenchmarkReport report) =>
        Text("{0:0.0} KB", (report.GcStats.GetBytesAllocatedPerOperation(report.BenchmarkCase) ?? 0) / 1024.0);

    static string Text(string format, double value) => string.Format(CultureInfo.InvariantCulture, format, value);

    /// <summary>Runs benchmarks in this process, with rounds so short that each benchmark takes only a second or two.</summary>
    static IConfig QuickConfig(ILogger log)
    {
        var job = Job.Default.WithToolchain(new InProcessEmitToolchain(logOutput: true)).WithIterationTime(TimeInterval.FromMilliseconds(40)).WithWarmupCount(3).WithIterationCount(6);
        return ManualConfig.CreateEmpty().AddJob(job).AddDiagnoser(MemoryDiagnoser.Default).AddLogger(log).WithOptions(ConfigOptions.DisableOptimizationsValidator);
    }
}
