using System.Diagnostics;
using System.IO.Compression;
using Client;

namespace Bench;

/// <summary>Measures how long it takes to unpack an archive of the game's content and to check the hash of each file.</summary>
[Comparison("unpack and verify 200 MB in 5,000 files", "unzip, then sha256sum", aim: 1.3), WarmupCount(1), IterationCount(2)]
public class UnpackBench
{
    const int Files = 5000, FileSize = 40_000;

    static readonly string folder = BenchData.Folder("unpack");
    static readonly string archive = Path.Combine(folder, "archive.zip");
    static readonly FileJsonParser list = new() { smallVersion = "1" };

    [GlobalSetup]
    public void Write()
    {
        Directory.CreateDirectory(folder);
        File.Delete(archive);
        using var packed = ZipFile.Open(archive, ZipArchiveMode.Create);
        var random = new Random(1);
        var bytes = new byte[FileSize];
        for (var i = 0; i < Files; i++)
        {
            // Fills half of each file with noise and leaves the rest at zero, so that the file compresses to about half its size.
            random.NextBytes(bytes.AsSpan(0, FileSize / 2));
            var path = $"ui/{i % 50}/{i}.bundle";
            using (var entry = packed.CreateEntry(path).Open()) entry.Write(bytes);
            list.fileInfoDict[path] = new VersionFile { version = FileUtils.Digest(new MemoryStream(bytes)), spaceSize = FileSize };
        }
    }

    [Benchmark]
    public bool Ours()
    {
        var unpacker = new ZipHelper();
        unpacker.init(StagedContent.Folder, archive, list);
        while (!unpacker.DecompressLoop()) Thread.Sleep(1);
        unpacker.uninit();
        return StagedContent.Commit(list) && list.fileInfoDict.Count == Files ? true : throw new InvalidOperationException("files are missing");
    }

    [Benchmark(Baseline = true)]
    public int Peer()
    {
        var target = Path.Combine(folder, "peer");
        using var shell = Process.Start("/bin/sh", ["-c", $"unzip -qo {archive} -d {target} && cd {target} && find . -type f | xargs sha256sum > ../sums"]);
        shell.WaitForExit();
        return shell.ExitCode == 0 ? 0 : throw new InvalidOperationException("unzip or sha256sum is missing");
    }

    [GlobalCleanup]
    public void Clean()
    {
        Directory.Delete(folder, recursive: true);
        FileUtils.deleteDirectory(FileUtils.getSaveFilePath());
    }
}
