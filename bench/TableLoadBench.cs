using System.Reflection;
using System.Text;
using System.Text.Json;
using Client;

namespace Bench;

[Comparison("all 278 tables loaded, 30 MB of text", "a plain pass of Utf8JsonReader", aim: 1.5)]
public class TableLoadBench
{
    static readonly (string Path, TextAsset Text)[] texts = GeneratedTables.Write(30 << 20);

    public TableLoadBench()
    {
        GameLanguageInternal.Instance.forceSetLan(ELanguage.EN);
        GameInterface.sceneAssetMgr = new MemoryAssets(texts);
    }

    [Benchmark]
    public int Ours()
    {
        var tables = new GameProtoManager();
        tables.initAllTables(() => { }, null);
        return tables.isInitComplete() ? Global.m_managerList!.RemoveAll(manager => manager == tables) : throw new InvalidOperationException("the tables did not load");
    }

    [Benchmark(Baseline = true)]
    public int Peer()
    {
        var tokens = 0;
        foreach (var (_, text) in texts)
            for (var reader = new Utf8JsonReader(text.Bytes); reader.Read();) tokens++;
        return tokens;
    }
}

sealed class MemoryAssets((string Path, TextAsset Text)[] texts) : IAssetLoaderManager
{
    readonly Dictionary<string, TextAsset> assets = texts.ToDictionary(text => text.Path, text => text.Text);

    public bool hasResource(string path) => assets.ContainsKey(path);
    public object? getResourceDirectly(string path) => assets.GetValueOrDefault(path);
    public void getResourceInterface(string path, Action<object?> loaded) => loaded(getResourceDirectly(path));
    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => loaded(Array.ConvertAll(paths, getResourceDirectly));
    public void release(string path) { }
    public void release(object? asset) { }
}

/// <summary>Generates the contents of all table files, with many rows that resemble the real ones.</summary>
static class GeneratedTables
{
    public static (string, TextAsset)[] Write(int size)
    {
        var random = new Random(1);
        return [.. TablesConfig.tableNames.Select(name => ($"GameData/{name}.bytes", new TextAsset(name, Table(name, size / TablesConfig.tableNames.Length, random))))];
    }

    static byte[] Table(string name, int size, Random random)
    {
        var fields = typeof(TablesConfig).Assembly.GetType($"Proto.{name}Item")!.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly);
        var text = new StringBuilder("{");
        for (var id = 1001; text.Length < size; id++)
            text.Append($"{(id > 1001 ? "," : "")}\n\"{id}\": {{").AppendJoin(", ", fields.Select(field => $"\"{field.Name}\": {Value(field.FieldType, random)}")).Append('}');
        return Encoding.UTF8.GetBytes(text.Append("\n}").ToString());
    }

    static string Value(Type type, Random random)
    {
        if (type == typeof(string)) return $"\"{(random.Next(3) == 0 ? "" : $"FEATURE_TEXT_{random.Next(9999)}_STR")}\"";
        if (type.IsPrimitive) return $"{random.Next(1 << random.Next(1, 20))}";
        var element = type.GetGenericArguments()[0];
        var inner = element == typeof(IntegerList) ? typeof(List<int>) : element == typeof(StringList) ? typeof(List<string>) : element;
        return $"[{string.Join(", ", Enumerable.Range(0, random.Next(4)).Select(_ => Value(inner, random)))}]";
    }
}
