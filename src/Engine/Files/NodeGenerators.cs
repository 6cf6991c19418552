using System.Globalization;

namespace Engine;

/// <summary>The named arguments of a generator call in a node file.</summary>
public sealed class GenArgs(IReadOnlyDictionary<string, string> values)
{
    public IReadOnlyDictionary<string, string> Values { get; } = values;

    public string Text(string name, string fallback = "") => Values.GetValueOrDefault(name, fallback);

    public float Number(string name, float fallback = 0)
    {
        if (!Values.TryGetValue(name, out var text)) return fallback;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)) return value;
        throw new FormatException($"{name}={text} is not a number");
    }

    public int Whole(string name, int fallback = 0) => (int)Number(name, fallback);
}

/// <summary>
/// Functions that create the content of a node, such as a figure, a building or an effect. Node files call them by name, with <c>gen name
/// key=value</c>.
/// </summary>
public static class NodeGenerators
{
    static readonly Dictionary<string, Action<Node, GenArgs>> byName = [];

    static NodeGenerators() => ShapeGenerators.Register(Register);

    public static void Register(string name, Action<Node, GenArgs> generate)
    {
        lock (byName) byName[name] = generate;
    }

    public static IReadOnlyCollection<string> Names
    {
        get { lock (byName) return [.. byName.Keys]; }
    }

    public static Action<Node, GenArgs>? Find(string name)
    {
        lock (byName) return byName.GetValueOrDefault(name);
    }
}
