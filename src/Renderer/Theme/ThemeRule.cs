using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Renderer;

/// <summary>
/// A line of a theme: a pattern for sprite names, and how to draw these sprites. The pattern can contain placeholders. "*" matches any text, "{n}" a
/// number, "{text}" a word, and "{name}" the last part of a path. "{icon}" matches the name of an icon from the icon package. "{tone}" and "{light}"
/// match the names of tones and lightings from "tokens.json". The line's options can refer to the matched text.
/// </summary>
sealed partial class ThemeRule
{
    static readonly string[] optionsWithChoice = ["who", "or", "tone"];

    readonly string[] patternTexts;
    readonly Regex[] patterns;

    public required string Shape { get; init; }
    public required string? Tone { get; init; }
    public required (float Width, float Height)? Size { get; init; }
    public required IReadOnlyDictionary<string, string> Options { get; init; }

    public ThemeRule(string patterns, Tokens tokens)
    {
        var (tones, lights) = (string.Join('|', tokens.Tones.Keys), string.Join('|', tokens.Light.Keys));
        patternTexts = patterns.Split(',');
        this.patterns = [.. patternTexts.Select(p => ToRegex(p, tones, lights))];
    }

    /// <summary>If the rule describes an animation, the names of its frames, in order. The option "frames" is the number of frames.</summary>
    public IEnumerable<string> Frames => Options.TryGetValue("frames", out var frames)
        ? patternTexts.SelectMany(name => Enumerable.Range(1, int.Parse(frames)).Select(n => name.Replace("{n}", $"{n:00}")))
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

    /// <summary>
    /// Whether the rule applies to sprites of this size. The options "wide=N" and "high=N" set a minimum width and height. With "lying=1", the width
    /// must be greater than the height.
    /// </summary>
    public bool FitsSize(int width, int height) =>
        width >= Min("wide") && height >= Min("high") && (!Options.ContainsKey("lying") || width > height);

    int Min(string option) => Options.TryGetValue(option, out var text) ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

    /// <summary>
    /// Returns the rule's options for a sprite. Placeholders such as "{n}" are replaced by the text that they have matched in the sprite's name.
    /// </summary>
    public Dictionary<string, string> OptionsFor(string name, Match match) => Options.ToDictionary(
        static o => o.Key,
        o => Placeholder().Replace(optionsWithChoice.Contains(o.Key) ? Choose(o.Value, name) : o.Value, hole => match.Groups[hole.Groups[1].Value].Value));

    /// <summary>Chooses one of the values in a comma-separated list. The same name always gets the same value.</summary>
    static string Choose(string values, string name)
    {
        var choice = values.Split(',');
        return choice[Seed.Of(name[(name.LastIndexOf('/') + 1)..]) % choice.Length];
    }

    static Regex ToRegex(string pattern, string tones, string lights)
    {
        var regex = new StringBuilder("^");
        foreach (var part in Parts().Split(pattern))
        {
            regex.Append(part switch
            {
                "*" => ".*",
                "{n}" => "(?<n>[0-9]+)",
                "{tone}" => $"(?<tone>{tones})",
                "{icon}" => "(?<icon>[A-Z][A-Za-z0-9]+)",
                "{text}" => "(?<text>[^_/]+(?:_[0-9]+)?)",
                "{name}" => "(?<name>[^/]+)",
                "{light}" => $"(?<light>{lights})",
                _ => Regex.Escape(part),
            });
        }
        return new Regex(regex.Append('$').ToString(), RegexOptions.CultureInvariant);
    }

    [GeneratedRegex(@"(\*|\{(?:n|tone|icon|text|name|light)\})")] private static partial Regex Parts();
    [GeneratedRegex(@"\{(n|tone|icon|text|name|light)\}")] private static partial Regex Placeholder();
}
