using System.Diagnostics;
using Engine;

namespace Client.Tests.Update;

/// <summary>Kills the program in the middle of updates. Afterwards, its content must be completely old or completely new.</summary>
public sealed class CrashTests(ITestOutputHelper output) : IDisposable
{
    const int FileCount = 24;
    /// <summary>
    /// The number of frames after which each program ends by itself, in case the test is killed and cannot end it. No test run needs that many
    /// frames.
    /// </summary>
    const string MaxFrames = "20000000";

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;
    readonly Lock contentLock = new();

    [Theory]
    [InlineData(false, 32, 4)]
    [InlineData(true, 20, 4)]
    public void Killed_update_leaves_either_the_old_or_the_new_content(bool isPackage, int kills, int lanes) =>
        Assert.Equal(kills / lanes * lanes, Enumerable.Range(0, lanes).AsParallel().WithDegreeOfParallelism(lanes).Sum(lane => KillRepeatedly(lane, kills / lanes, isPackage)));

    public void Dispose()
    {
        App.Reset();
        FileUtils.Restore();
        Directory.Delete(folder, recursive: true);
    }

    /// <returns>The number of times that the program was killed.</returns>
    int KillRepeatedly(int lane, int rounds, bool isPackage)
    {
        var server = new ContentServer();
        using var listener = server.Listen(out var address);
        var package = MakePackage(Path.Combine(folder, $"{lane}-package"), address, isPackage);
        var random = new Random(lane);
        var (before, version, time) = ("", 10, 0.0);
        for (var round = 0; round <= rounds; round++)
        {
            // Package tests need a new folder in each round, since a package is only downloaded once per installation.
            var data = Path.Combine(folder, $"{lane}-{(isPackage ? round : 0)}");
            if (isPackage) before = "";
            var content = Enumerable.Range(0, isPackage ? 800 : FileCount).Where(i => (i + version) % 7 > 0)
                .Select(i => ($"ui/{i % 5}/{i}+", $"{(i % 3 == 0 ? version : 0)} {new string('x', i * 20)}")).ToArray();
            server.Publish(version.ToString(), content);
            server.PublishPackage("09", content);
            var after = string.Join(' ', content.Select(file => $"{file.Item1[..^1]}={file.Item2}").Order(StringComparer.Ordinal));
            var watch = Stopwatch.StartNew();
            using var program = Process.Start(new ProcessStartInfo(BuiltContent.Program, ["--headless", "--frames", MaxFrames, "--package", package, "--data", data]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            program.OutputDataReceived += (_, _) => { };
            program.BeginOutputReadLine();
            try
            {
                // The first run is not killed, so that it shows how long an update takes.
                if (round > 0) Thread.Sleep((int)(random.NextDouble() * time));
                else Assert.True(WaitFor(() => ListedVersion(data) == version.ToString(), program), program.HasExited ? program.StandardError.ReadToEnd() : "the update did not finish");
            }
            finally
            {
                program.Kill();
                program.WaitForExit();
            }
            if (round == 0) time = watch.Elapsed.TotalMilliseconds;
            var now = ReadNextContent(data);
            Assert.True(now == after || now == before, $"{version}: mixed content, {now.Length} long instead of {before.Length} or {after.Length}");
            output.WriteLine($"{lane} {round} {(now == after ? "new" : "old")}");
            if (now != after) continue;
            before = after;
            version++;
        }
        return rounds;
    }

    /// <summary>Waits until the condition is true or the program has exited. The timeout is long, since the machine may be busy.</summary>
    static bool WaitFor(Func<bool> isDone, Process program)
    {
        SpinWait.SpinUntil(() => isDone() || program.HasExited, TimeSpan.FromMinutes(4));
        return isDone();
    }

    /// <summary>Returns a list of the downloaded files that the program would use at its next start.</summary>
    string ReadNextContent(string data)
    {
        lock (contentLock)
        {
            App.DataFolder = data;
            FileUtils.Restore();
            Directory.CreateDirectory(FileUtils.getSaveFilePath());
            Assert.True(StagedContent.Recover());
            return UpdateFixture.DescribeFiles(FileUtils.getSaveFilePath());
        }
    }

    static string ListedVersion(string data)
    {
        var file = Path.Combine(data, "Data/files.json");
        if (!File.Exists(file)) return "";
        var list = new FileJsonParser();
        list.parseFile(File.ReadAllBytes(file));
        return list.smallVersion;
    }

    static string MakePackage(string package, string address, bool isPackage)
    {
        Directory.CreateDirectory(package);
        foreach (var file in Directory.GetFiles(BuiltContent.Package, "config*")) File.Copy(file, Path.Combine(package, Path.GetFileName(file)));
        File.Copy(Path.Combine(BuiltContent.Package, ContentFiles.StartBundle), Path.Combine(package, ContentFiles.StartBundle));
        File.AppendAllText(Path.Combine(package, "config.ini"),
            $"\n[SETTING]\nNEED_UPDATE=1;\nCONFIG_OF_COMPARE_VERSION_URL={address}/version;\nCONFIG_OF_DEFAULT_CDN_URL={address};\n" +
            $"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={address}/servers?;\nCONFIG_OF_NEED_PART_DOWNLOAD={(isPackage ? 1 : 0)};\n");
        File.WriteAllText(Path.Combine(package, "version.txt"), App.Version);
        File.WriteAllBytes(Path.Combine(package, "files.json"), ContentServer.ListOf("09").Write());
        return package;
    }
}
