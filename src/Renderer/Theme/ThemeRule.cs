using System.Text;
using System.Text.RegularExpressions;

namespace Renderer;

/// <summary>
/// One line of a theme: a pattern for names and what to draw. In a pattern "*" stands for anything, "{n}" for digits,
/// "{tone}" for a tone, "{icon}" for an icon of the icon package and "{text}" for a word; the line can use what they caught.
/// </summary>
sealed partial class ThemeRule
{
    readonly string[] written;
    readonly Regex[] patterns;

    public required string Shape { get; init; }
    public required string? Tone { get; init; }
    public required (float Width, float Height)? Size { get; init; }
    public required IReadOnlyDictionary<string, string> Options { get; init; }

    public ThemeRule(string patterns, IEnumerable<string> tones)
    {
        var toneChoice = string.Join('|', tones);
        written = patterns.Split(',');
        this.patterns = [.. written.Select(p => ToRegex(p, toneChoice))];
    }

    /// <summary>The names of a movement's pictures, as many as "frames" says, in the order of their letters.</summary>
    public IEnumerable<string> Frames => Options.TryGetValue("frames", out var frames)
        ? written.SelectMany(name => Enumerable.Range(1, int.Parse(frames)).Select(n => name.Replace("{n}", $"{n:00}")))
        : [];

    public Match? Fit(string name)
    {
        foreach (var pattern in patterns)
        {
            var match = pattern.Match(name);
            if (match.Success && (!match.Groups["icon"].Success || Icons.Exists(match.Groups["icon"].Value))) return match;
        }
        return null;
    }

    /// <summary>Puts what the pattern caught in place of "{n}", "{text}" and so on.</summary>
    public static string Fill(string text, Match match) =>
        Hole().Replace(text, hole => match.Groups[hole.Groups[1].Value].Value);

    static Regex ToRegex(string pattern, string toneChoice)
    {
        var regex = new StringBuilder("^");
        foreach (var part in Parts().Split(pattern))
        {
            regex.Append(part switch
            {
                "*" => ".*",
                "{n}" => "(?<n>[0-9]+)",
                "{tone}" => $"(?<tone>{toneChoice})",
                "{icon}" => "(?<icon>[A-Z][A-Za-z0-9]+)",
                "{text}" => "(?<text>[^_]+)",
                _ => Regex.Escape(part),
            });
        }
        return new Regex(regex.Append('$').ToString(), RegexOptions.CultureInvariant);
    }

    [GeneratedRegex(@"(\*|\{(?:n|tone|icon|text)\})")] private static partial Regex Parts();
    [GeneratedRegex(@"\{(n|tone|icon|text)\}")] private static partial Regex Hole();
}
