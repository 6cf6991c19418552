using Engine;

namespace Renderer;

/// <summary>How one sprite looks: a shape with its tone, size, icon and other words, as a line of the theme says.</summary>
public sealed class SpriteStyle
{
    static readonly string[] OneSided = ["Check", "Clock", "Numeric", "Music", "Currency", "Play", "FastForward"];

    public required string Shape { get; init; }
    public required Tone Tone { get; init; }
    public required float Width { get; init; }
    public required float Height { get; init; }
    public string? Icon { get; init; }
    public string Text { get; init; } = "";
    /// <summary>The other options of the line, by name.</summary>
    public IReadOnlyDictionary<string, string> Options { get; init; } = new Dictionary<string, string>();

    /// <summary>The same for styles that look the same.</summary>
    public string Signature => string.Join('|',
        [Shape, $"{Tone.Face}{Tone.Edge}", $"{Width}x{Height}", Icon, Text, .. Options.Select(static o => $"{o.Key}={o.Value}")]);

    /// <summary>Letters, ticks and clocks are wrong in a mirror. Option for things that bear a number: letters=1.</summary>
    public bool KeepsSides =>
        Shape is "text" or "nameplate" or "check" || Shape == "badge" && Text != "" || Has("letters") || Icon is not null && OneSided.Any(Icon.Contains);

    public bool Is(string option, string value) => Options.GetValueOrDefault(option) == value;
    public bool Has(string option) => Options.ContainsKey(option);
    public int Number(string option, int otherwise) => Options.TryGetValue(option, out var text) && int.TryParse(text, out var n) ? n : otherwise;

    /// <summary>The same when pressed or switched off; a look that the theme itself has set stays.</summary>
    public SpriteStyle As(SpriteLook look, Tokens tokens)
    {
        if (look == SpriteLook.Rest || Has("state")) return this;
        var off = look == SpriteLook.Off;
        return new SpriteStyle
        {
            Shape = Shape,
            Tone = off ? tokens.Tones["off"] : Tone,
            Width = Width,
            Height = Height,
            Icon = Icon,
            Text = Text,
            Options = new Dictionary<string, string>(Options) { ["state"] = off ? "off" : "pressed" },
        };
    }
}
