namespace Renderer;

/// <summary>The look of a sprite: a shape with its tone, size, icon and other options, as a line of the theme defines it.</summary>
public sealed class SpriteStyle
{
    static readonly string[] UnmirroredIcons = ["Check", "Clock", "Numeric", "Music", "Currency", "Play", "FastForward"];

    public required string Shape { get; init; }
    public required Tone Tone { get; init; }
    public required float Width { get; init; }
    public required float Height { get; init; }
    public string? Icon { get; init; }
    public string Text { get; init; } = "";
    /// <summary>All options of the theme rule for this sprite, by name, including the icon and the text.</summary>
    public IReadOnlyDictionary<string, string> Options { get; init; } = new Dictionary<string, string>();

    /// <summary>A text that is equal for styles that look the same.</summary>
    public string Signature => string.Join('|',
        [Shape, $"{Tone.Face}{Tone.Edge}", $"{Width}x{Height}", Icon, Text, .. Options.Select(static o => $"{o.Key}={o.Value}")]);

    /// <summary>
    /// True for sprites with letters, digits, a tick or a clock, for example. The option letters=1 marks further sprites with letters.
    /// </summary>
    public bool IsNeverMirrored =>
        Shape is "text" or "nameplate" or "check" || Shape == "badge" && Text != "" || Has("letters") || Icon is not null && UnmirroredIcons.Any(Icon.Contains);

    public bool Is(string option, string value) => Options.GetValueOrDefault(option) == value;
    public bool Has(string option) => Options.ContainsKey(option);
    public int Number(string option, int otherwise) => Options.TryGetValue(option, out var text) && int.TryParse(text, out var n) ? n : otherwise;

    /// <summary>
    /// Returns the style of the sprite when it is pressed or disabled. If the theme already sets a state for this sprite, the style does not change.
    /// </summary>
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
