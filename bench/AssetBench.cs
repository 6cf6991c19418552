using System.IO.Compression;
using System.Text.Json;
using Client;

namespace Bench;

[Comparison("open a bundle and read its 1,000 assets", "ZipArchive, stored", aim: 0.5)]
public class BundleBench
{
    static readonly string folder = BenchData.Folder("bundles");
    static readonly string bundle = Path.Combine(folder, "bundle");
    static readonly string archive = Path.Combine(folder, "archive");
    static readonly (string Name, byte[] Bytes)[] assets = [.. Enumerable.Range(0, 1000).Select(i => ($"Prefabs/UI/Wnd{i}.prefab", new byte[2000]))];

    [GlobalSetup]
    public void Write()
    {
        using (var file = File.Create(bundle)) AssetBundle.Write(file, assets);
        File.Delete(archive);
        using var packed = ZipFile.Open(archive, ZipArchiveMode.Create);
        foreach (var (name, bytes) in assets)
        {
            using var entry = packed.CreateEntry(name, CompressionLevel.NoCompression).Open();
            entry.Write(bytes);
        }
    }

    [Benchmark]
    public int Ours()
    {
        using var open = AssetBundle.Open(bundle);
        return assets.Sum(asset => open.Read(asset.Name)!.Length);
    }

    [Benchmark(Baseline = true)]
    public int Peer()
    {
        using var open = ZipFile.OpenRead(archive);
        return assets.Sum(asset => Read(open.GetEntry(asset.Name)!));
    }

    static int Read(ZipArchiveEntry entry)
    {
        var bytes = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(bytes);
        return bytes.Length;
    }
}

[Comparison("load the registry of 12,000 assets", "JsonNode, the same text", aim: 1)]
public class RegistryBench
{
    static readonly string text = JsonSerializer.Serialize(new
    {
        bundle = Enumerable.Range(0, 300).Select(i => new { f = $"ui/{i}.bundle", d = i == 0 ? [] : new[] { "ui/0.bundle" } }),
        resource = Enumerable.Range(0, 12_000).Select(i => new { p = $"Prefabs/UI/Folder/Wnd{i}.prefab", b = $"ui/{i % 300}.bundle" }),
    });

    [Benchmark]
    public int Ours()
    {
        var registry = new ResourceManager();
        registry.initMetaOfResourceJson(text);
        return registry.Paths.Count;
    }

    [Benchmark(Baseline = true)]
    public int Peer() =>
        System.Text.Json.Nodes.JsonNode.Parse(text)!["resource"]!.AsArray().ToDictionary(entry => (string)entry!["p"]!, entry => (string)entry!["b"]!).Count;
}
