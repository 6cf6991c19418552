using System.Text.Json;

namespace Engine;

/// <summary>
/// Finds the starts of words in Thai, which has no spaces between them. Each group of one to three characters near a position has a weight, which was
/// learned from texts.
/// </summary>
static class ThaiWords
{
    /// <summary>
    /// The groups of characters whose weights decide whether a word starts at a position. Each group has a name, a start relative to this position,
    /// and a length.
    /// </summary>
    static readonly (string Name, int From, int Length)[] groups =
    [
        ("UW1", -3, 1), ("UW2", -2, 1), ("UW3", -1, 1), ("UW4", 0, 1), ("UW5", 1, 1), ("UW6", 2, 1),
        ("BW1", -2, 2), ("BW2", -1, 2), ("BW3", 0, 2),
        ("TW1", -3, 3), ("TW2", -2, 3), ("TW3", -1, 3), ("TW4", 0, 3),
    ];

    /// <summary>A word never starts with a follower, and never ends with a leader.</summary>
    const string Followers = "ะาำๅๆฯ", Leaders = "เแโใไ";

    /// <summary>Common words that the weights would split.</summary>
    static readonly string[] wholeWords = ["โจมตี", "ป้องกัน", "ภารกิจ", "สนับสนุน", "เสียหาย", "วันนี้", "พรุ่งนี้", "ทั้งหมด", "เครื่องราง", "แผนที่"];

    static readonly Lazy<(Dictionary<string, int>[] Weights, int Total)> learnedWeights = new(Read);

    public static bool IsThai(char letter) => letter is >= '\u0E01' and <= '\u0E5B';

    public static bool IsWordStart(string text, int index) => IsBorder(text, index) && !IsSingleLetter(text, index - 1) && !IsSingleLetter(text, index);

    /// <summary>Whether the weights treat a single letter as a word, which is wrong except for ณ and the signs ๆ and ฯ.</summary>
    static bool IsSingleLetter(string text, int index) =>
        learnedWeights.Value.Total >= 0 && !"ณๆฯ".Contains(text[index]) && IsBorder(text, index) && IsBorder(text, index + 1);

    static bool IsBorder(string text, int index)
    {
        if (index == 0 || index == text.Length || !IsThai(text[index - 1]) || !IsThai(text[index])) return true;
        if (Followers.Contains(text[index]) || Leaders.Contains(text[index - 1]) || char.GetUnicodeCategory(text[index]) == System.Globalization.UnicodeCategory.NonSpacingMark)
            return false;
        foreach (var word in wholeWords)
        {
            for (var start = Math.Max(0, index - word.Length); start <= index; start++)
                if (string.CompareOrdinal(text, start, word, 0, word.Length) == 0)
                    return start == index || start + word.Length == index;
        }
        var sum = 0;
        for (var i = 0; i < groups.Length; i++)
        {
            var start = index + groups[i].From;
            if (start < 0 || start + groups[i].Length > text.Length) continue;
            if (learnedWeights.Value.Weights[i].GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text.AsSpan(start, groups[i].Length), out var weight))
                sum += weight;
        }
        return 2 * sum > learnedWeights.Value.Total;
    }

    static (Dictionary<string, int>[], int) Read()
    {
        using var stream = typeof(ThaiWords).Assembly.GetManifestResourceStream("words/thai.json");
        // Returns empty weights if there is no file. A word can then start at any character.
        if (stream is null) return ([.. groups.Select(static _ => new Dictionary<string, int>())], -1);
        var all = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, int>>>(stream)!;
        return ([.. groups.Select(group => all.GetValueOrDefault(group.Name) ?? [])], all.Values.Sum(static weights => weights.Values.Sum()));
    }
}
