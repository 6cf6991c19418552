using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Renderer;

/// <summary>Reads the lines of a ".theme" file. Their format is explained in "names.theme".</summary>
/// <param name="onFault">Called for each line with an error, which is then left out. If null, the first error is thrown.</param>
sealed partial class ThemeReader(Theme theme, string file, Action<ThemeException>? onFault = null)
{
    int line;

    public void Read(IEnumerable<string> lines)
    {
        foreach (var text in lines)
        {
            line++;
            var words = Word().Matches(text).TakeWhile(w => w.Value != "#").ToArray();
            if (words.Length == 0) continue;
            try
            {
                Read(words);
            }
            catch (ThemeException e) when (onFault is not null)
            {
                onFault(e);
            }
        }
    }

    void Read(Match[] words)
    {
        switch (words[0].Value)
        {
            case "word": ReadWord(words); break;
            case "tone": ReadTone(words); break;
            default: ReadRule(words); break;
        }
    }

    /// <summary>
    /// Reads a line such as "word suo,suoding Lock slate". This line defines the icon "Lock" and the tone "slate" for names that contain "suo" or
    /// "suoding".
    /// </summary>
    void ReadWord(Match[] words)
    {
        if (words.Length is not (3 or 4)) throw CreateError(words[0], "expected: word PART,… ICON [TONE]");
        CheckIcon(words[2], words[2].Value);
        var tone = words.Length == 4 ? words[3].Value : null;
        if (tone is not null) CheckTone(words[3], tone);
        foreach (var part in words[1].Value.Split(',')) theme.AddWord(part, words[2].Value, tone);
    }

    /// <summary>
    /// Reads a line such as "tone lv,lvse leaf". This line defines the tone "leaf" for names with the part "lv" or "lvse", such as "di_lv".
    /// </summary>
    void ReadTone(Match[] words)
    {
        if (words.Length != 3) throw CreateError(words[0], "expected: tone PART,… TONE");
        CheckTone(words[2], words[2].Value);
        foreach (var part in words[1].Value.Split(',')) theme.AddToneWord(part, words[2].Value);
    }

    /// <summary>Reads a line such as "anniu_3 bead ember 190x66 text=…".</summary>
    void ReadRule(Match[] words)
    {
        if (words.Length < 2) throw CreateError(words[0], "expected: PATTERN SHAPE [TONE] [WIDTHxHEIGHT] [option=value …]");
        if (!Shapes.Exists(words[1].Value)) throw CreateError(words[1], $"there is no shape \"{words[1].Value}\"");
        string? tone = null;
        (float, float)? size = null;
        var options = new Dictionary<string, string>();
        foreach (var word in words.Skip(2))
        {
            if (word.Value.Split('=', 2) is [var key, var value]) AddOption(options, word, key, value.Trim('"'));
            else if (Size().Match(word.Value) is { Success: true } match) size = (Number(match.Groups[1]), Number(match.Groups[2]));
            else CheckTone(word, tone = word.Value);
        }
        var hasIcon = options.ContainsKey("icon") || words[0].Value.Contains("{icon}");
        if (!hasIcon && Shapes.Get(words[1].Value).NeedsIcon) throw CreateError(words[1], $"the shape \"{words[1].Value}\" needs icon=NAME or icon=word");
        theme.Add(new ThemeRule(words[0].Value, theme.Tokens) { Shape = words[1].Value, Tone = tone, Size = size, Options = options });
    }

    void AddOption(Dictionary<string, string> options, Match word, string key, string value)
    {
        if (key == "icon" && value != "word") CheckIcon(word, value);
        else if (!IsOption(key, value)) throw CreateError(word, $"there is no option \"{key}\" with the value \"{value}\"");
        if (!options.TryAdd(key, value)) throw CreateError(word, $"\"{key}\" is given twice");
    }

    bool IsOption(string key, string value) => key switch
    {
        "icon" or "text" or "who" or "or" or "under" or "lit" => value.Length > 0,
        "beads" or "round" or "flat" or "chosen" or "plain" or "lying" or "letters" or "joins" or "alone" => value == "1",
        "wide" or "high" => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out _),
        "tone" => value.Split(',').All(theme.Tokens.Tones.ContainsKey),
        "light" => value == "{light}" || theme.Tokens.Light.ContainsKey(value),
        "frame" => value == "{n}",
        "frames" => int.TryParse(value, out var count) && count > 1,
        _ when key == "pose" || key.StartsWith("pose.", StringComparison.Ordinal) => IsPose(value),
        "quality" => value == "{n}" || theme.Tokens.Qualities.ContainsKey(value),
        "alpha" => int.TryParse(value, out var percent) && percent is >= 0 and <= 100,
        "color" => theme.Tokens.Named.ContainsKey(value) || SKColor.TryParse(value, out _),
        "scoop" => theme.Tokens.Sprite.Plate.Scoop.ContainsKey(value),
        "rim" => value == "{tone}" || theme.Tokens.Tones.ContainsKey(value),
        "state" => value is "pressed" or "off" or "on" or "focus" or "wrong" or "open",
        "mood" => Atmospheres.Names.Contains(value),
        "view" => Enum.TryParse<Portrait>(value, true, out _),
        _ => false,
    };

    static bool IsPose(string value)
    {
        try
        {
            FigurePose.Parse(value);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    void CheckIcon(Match word, string icon)
    {
        if (!Icons.Exists(icon)) throw CreateError(word, $"there is no filled icon \"{icon}\"");
    }

    void CheckTone(Match word, string tone)
    {
        if (!theme.Tokens.Tones.ContainsKey(tone)) throw CreateError(word, $"there is no tone \"{tone}\"");
    }

    ThemeException CreateError(Match word, string fault) => new(file, line, word.Index + 1, fault);

    static float Number(Group group) => float.Parse(group.ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex("(?:\"[^\"]*\"|\\S)+")] private static partial Regex Word();
    [GeneratedRegex(@"^(\d+)x(\d+)$")] private static partial Regex Size();
}
