/*
 * Expand splits a path at its first brace group, expands the group's choices and the rest of the
 * path by recursion, and joins each start with each ending. ReadChoices finds the matching brace
 * and the names in between, and Count turns a lone range into numbers.
 */
namespace Engine;

/// <summary>Expands paths that name several nodes: <c>{a,b}</c> lists names, <c>{1..5}</c> counts. Braces can be nested.</summary>
public static class NodePaths
{
    const int MaxNodes = 1000, MaxBraces = 50;

    /// <summary>
    /// Returns all paths that a pattern with braces describes. The last brace changes fastest: "{a,b}{1..2}" gives a1, a2, b1 and b2.
    /// </summary>
    public static List<string> Expand(string path)
    {
        var open = path.IndexOf('{');
        if (open < 0) return [path];
        // Checked before the recursion, so the limit also bounds how deep it can go.
        if (path.AsSpan().Count('{') > MaxBraces) throw new FormatException($"a path has {MaxBraces} braces at most");
        var (choices, close) = ReadChoices(path, open);
        var (starts, ends) = (choices.SelectMany(Expand).ToList(), Expand(path[(close + 1)..]));
        // For "x{a,b{1..2}}y", the starts a, b1 and b2 and the single ending y give 3 paths.
        if ((long)starts.Count * ends.Count > MaxNodes) throw new FormatException($"a path names {MaxNodes} nodes at most");
        return [.. starts.SelectMany(_ => ends, (start, end) => path[..open] + start + end)];
    }

    static (List<string> Names, int Close) ReadChoices(string path, int open)
    {
        var names = new List<string>();
        var depth = 0;
        var start = open + 1;
        for (var at = open; at < path.Length; at++)
        {
            if (path[at] == '{') depth++;
            if (path[at] == '}') depth--;
            // Only a comma at depth 1 or the group's own closing brace ends a name, so
            // "{a,b{c,d}}" yields "a" and "b{c,d}".
            if (depth > 1 || depth == 1 && path[at] != ',') continue;
            names.Add(path[start..at].Trim());
            start = at + 1;
            // A range counts only when it is alone in its braces: "{1..3,x}" gives the names
            // "1..3" and "x".
            if (depth == 0) return (names is [var only] ? Count(only) : names, at);
        }
        throw new FormatException($"\"{path}\" has no closing brace");
    }

    static List<string> Count(string range)
    {
        if (range.Split("..") is not [var from, var to]) return [range];
        // "3..5" gives 3, 4 and 5. The subtraction uses long because the span of two int values
        // can overflow int.
        if (int.TryParse(from, out var first) && int.TryParse(to, out var last) && first <= last && (long)last - first < MaxNodes)
            return [.. Enumerable.Range(first, last - first + 1).Select(n => n.ToString())];
        throw new FormatException($"{{{range}}} must start with the lower number and cover at most {MaxNodes} numbers");
    }
}
