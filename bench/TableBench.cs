using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bench;

[Comparison("first typed row of a 4 MB table", "System.Text.Json, generated", aim: 0.5)]
public class FirstRowBench
{
    [Benchmark]
    public creature_protoItem? Ours() => Creatures.Load().Find("5000");

    [Benchmark(Baseline = true)]
    public creature_protoItem Peer() => Creatures.LoadPeer()["5000"];
}

[Comparison("all typed rows of a 4 MB table", "System.Text.Json, generated", aim: 1)]
public class AllRowsBench
{
    [Benchmark]
    public int Ours() => Creatures.Load()._table.Count;

    [Benchmark(Baseline = true)]
    public int Peer() => Creatures.LoadPeer().Count;
}

/// <summary>
/// A sample table of texts, numbers and lists. The game's own reader and the library with which it is compared both read it into the same row class.
/// </summary>
static class Creatures
{
    const int Rows = 10_500;

    static readonly byte[] text = Encoding.UTF8.GetBytes(Write());

    public static creature_proto Load()
    {
        var table = new creature_proto();
        table.LoadFromJson(text);
        return table;
    }

    public static Dictionary<string, creature_protoItem> LoadPeer() =>
        JsonSerializer.Deserialize(text, PeerTables.Default.DictionaryStringcreature_protoItem)!;

    static string Write()
    {
        var random = new Random(1);
        var rows = Enumerable.Range(1, Rows).Select(id => $"\"{id}\": {Row(random)}");
        return new StringBuilder("{\n").AppendJoin(",\n", rows).Append("\n}").ToString();
    }

    static string Row(Random random)
    {
        int Number(int below) => random.Next(below);
        string List(int below) => $"[{string.Join(", ", Enumerable.Range(0, Number(5)).Select(_ => Number(below)))}]";
        return $$"""
            {"namekey": "CREATURE_NAME_{{Number(9999)}}_STR", "modelid": {{Number(900)}}, "type": {{Number(4)}}, "pre_boss_bgm": "", "boss_bgm": "boss_{{Number(9)}}", "level": {{Number(99)}}, "star": {{Number(6)}}, "attrtype": {{Number(4)}}, "trend": {{Number(4)}}, "power": {{Number(99999)}}, "defence": {{Number(99999)}}, "hit": {{Number(1000)}}, "dodge": {{Number(1000)}}, "critical": {{Number(1000)}}, "decritical": {{Number(1000)}}, "speed": {{Number(1000)}}, "hpmax": {{Number(int.MaxValue)}}, "skills": {{List(99999)}}, "passiveskills": {{List(99999)}}, "ai_level": {{Number(4)}}, "drops": {{List(9999)}}, "unusual_rate": {{Number(1000)}}, "unusual_range": {{List(30)}}}
            """;
    }
}

[JsonSourceGenerationOptions(IncludeFields = true)]
[JsonSerializable(typeof(Dictionary<string, creature_protoItem>))]
sealed partial class PeerTables : JsonSerializerContext;
