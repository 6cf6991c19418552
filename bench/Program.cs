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

/// <summary>
/// Without options: every comparison, quickly, as a table of ratios. "--save FILE" writes the table there too.
/// "--only WORD" takes the classes whose name holds the word. "--full ..." hands over to BenchmarkDotNet.
/// </summary>
static class Program
{
    const string Heading = """
        # Performance

        Time as a share of the peer's in the same run; under 1 is faster. `dotnet run -c Release --project bench -- --save docs/performance.md` measures again.

        | work | peer | ratio | aim | time | allocated |
        |---|---|---|---|---|---|

        """;

    static int Main(string[] options)
    {
        if (options is ["--full", .. var rest])
        {
            BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(rest);
            return 0;
        }
        var only = Option(options, "--only") ?? "";
        var table = new StringBuilder(Heading);
        foreach (var type in typeof(Program).Assembly.GetTypes().Where(type => type.Name.Contains(only)).OrderBy(type => type.Name))
            if (type.GetCustomAttribute<ComparisonAttribute>() is { } comparison) table.AppendLine(Measure(type, comparison));

        Console.Write(table);
        if (Option(options, "--save") is { } file) File.WriteAllText(file, table.ToString());
        return 0;
    }

    static string? Option(string[] options, string name)
    {
        var at = Array.IndexOf(options, name);
        return at >= 0 && at + 1 < options.Length ? options[at + 1] : null;
    }

    static string Measure(Type type, ComparisonAttribute comparison)
    {
        var reports = BenchmarkRunner.Run(type, Quick()).Reports;
        var ours = reports.Single(report => !report.BenchmarkCase.Descriptor.Baseline);
        var peer = reports.SingleOrDefault(report => report.BenchmarkCase.Descriptor.Baseline);
        if (ours.ResultStatistics is not { } time) throw new InvalidOperationException($"{type.Name} did not run");

        var ratio = peer?.ResultStatistics is { } other ? Text("{0:0.00}", time.Min / other.Min) : "-";
        var aim = comparison.Aim > 0 ? Text("{0:0.0#}", comparison.Aim) : "-";
        return $"| {comparison.Work} | {comparison.Peer} | {ratio} | {aim} | {Text("{0:0.0} µs", time.Min / 1000)} | {Allocated(ours)}{(peer is null ? "" : $" (peer {Allocated(peer)})")} |";
    }

    static string Allocated(BenchmarkReport report) => Text("{0:0.0} KB", (report.GcStats.GetBytesAllocatedPerOperation(report.BenchmarkCase) ?? 0) / 1024.0);

    static string Text(string format, double value) => string.Format(CultureInfo.InvariantCulture, format, value);

    /// <summary>Inside this process, in many short rounds: the quickest one counts, which other work on the machine disturbs least.</summary>
    static IConfig Quick()
    {
        var job = Job.Default.WithToolchain(new InProcessEmitToolchain(logOutput: false)).WithIterationTime(TimeInterval.FromMilliseconds(50)).WithWarmupCount(10).WithIterationCount(30);
        return ManualConfig.CreateEmpty().AddJob(job).AddDiagnoser(MemoryDiagnoser.Default).AddLogger(NullLogger.Instance).WithOptions(ConfigOptions.DisableOptimizationsValidator);
    }
}
