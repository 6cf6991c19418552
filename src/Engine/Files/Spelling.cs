namespace Engine;

public static class Spelling
{
    /// <summary>
    /// Returns a hint for an error message: " Did you mean X?" if a known name is similar, or a list of the known names if there are only a few.
    /// Otherwise, returns an empty string.
    /// </summary>
    public static string Hint(string word, IEnumerable<string> known)
    {
        var names = known.Distinct().ToArray();
        var best = names.Select(n => (Name: n, Far: Distance(word.ToLowerInvariant(), n.ToLowerInvariant())))
            .Where(n => n.Far <= 1 + word.Length / 4)
            .OrderBy(n => n.Far).ThenBy(n => n.Name, StringComparer.Ordinal)
            .Select(n => n.Name).FirstOrDefault();
        if (best is not null) return $" Did you mean {best}?";
        if (names.Length is 0 or > 30) return "";
        return $" Known are: {string.Join(", ", names.Order(StringComparer.Ordinal))}.";
    }

    /// <summary>Returns the edit distance of two words: the number of characters to add, remove or change.</summary>
    static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= to.Length; j++)
            {
                var change = corner + (from[i - 1] == to[j - 1] ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
