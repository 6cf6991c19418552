namespace Engine;

/// <summary>Paths that name several nodes: <c>{a,b}</c> lists names, <c>{1..5}</c> counts.</summary>
public static class NodePaths
{
    /// <summary>Every path that the braces stand for, the first brace counting slowest.</summary>
    public static List<string> Expand(string path)
    {
        var open = path.IndexOf('{');
        if (open < 0) return [path];
        var close = path.IndexOf('}', open);
        if (close < 0) throw new FormatException($"\"{path}\" opens a brace and does not close it");
        var ends = Expand(path[(close + 1)..]);
        return [.. Choices(path[(open + 1)..close]).SelectMany(_ => ends, (choice, end) => path[..open] + choice + end)];
    }

    static IEnumerable<string> Choices(string inside)
    {
        if (inside.Split("..") is [var from, var to] && int.TryParse(from, out var first) && int.TryParse(to, out var last) && first <= last)
            return Enumerable.Range(first, last - first + 1).Select(n => n.ToString());
        if (inside.Contains("..")) throw new FormatException($"{{{inside}}} counts from the lower to the higher number");
        return inside.Split(',', StringSplitOptions.TrimEntries);
    }
}
