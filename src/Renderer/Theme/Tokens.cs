using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Renderer;

/// <summary>The sizes and colours of the interface, read from the theme's file "tokens.json".</summary>
public sealed record Tokens(
    TextColors Text, SKColor Line, SKColor Ink, SKColor Well,
    IReadOnlyDictionary<string, SKColor> Named,
    IReadOnlyDictionary<string, Tone> Tones,
    IReadOnlyDictionary<string, Quality> Qualities,
    IReadOnlyDictionary<string, SKColor[]> Light,
    PlateColors Plate, WallColors Wall, DimColor Dim, ShapeStyles Sprite)
{
    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web) { Converters = { new HexColor() } };

    public static Tokens Load(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            var all = JsonSerializer.Deserialize<TokensFile>(stream, options)!;
            var c = all.Color;
            return new Tokens(c.Text, c.Line, c.Ink, c.Well, all.Named, all.Tone, all.Quality, all.Light, c.Plate, c.Wall, c.Dim, all.Sprite);
        }
        catch (JsonException e)
        {
            throw new ThemeException(file, (int)(e.LineNumber ?? 0) + 1, (int)(e.BytePositionInLine ?? 0) + 1, "invalid JSON or a value of the wrong type", e);
        }
        catch (IOException e)
        {
            throw new ThemeException(file, 1, 1, $"cannot be read: {e.Message}", e);
        }
    }

    sealed class HexColor : JsonConverter<SKColor>
    {
        public override SKColor Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            SKColor.TryParse(reader.GetString(), out var color) ? color : throw new JsonException();

        public override void Write(Utf8JsonWriter writer, SKColor value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString());
    }
}

sealed record TokensFile(
    ThemeColors Color, Dictionary<string, SKColor> Named, Dictionary<string, Tone> Tone,
    Dictionary<string, Quality> Quality, Dictionary<string, SKColor[]> Light, ShapeStyles Sprite);

sealed record ThemeColors(TextColors Text, SKColor Line, SKColor Ink, SKColor Well, DimColor Dim, PlateColors Plate, WallColors Wall);

public sealed record TextColors(SKColor Normal, SKColor Soft, SKColor Hint, SKColor OnCream, SKColor Amber, SKColor Warm, SKColor Good, SKColor Bad);
public sealed record DimColor(SKColor Color, float Alpha);
public sealed record PlateColors(SKColor Top, SKColor Face, SKColor Low, SKColor Edge);
public sealed record WallColors(SKColor Top, SKColor Mid, SKColor Low);
public sealed record Tone(SKColor Light, SKColor Face, SKColor Lip, SKColor Edge);
public sealed record Quality(SKColor Rim, SKColor Lip, SKColor Ground, SKColor Low, SKColor Text);

public sealed record ShapeStyles(
    PlateStyle Plate, SignStyle Sign, BeadStyle Bead, TileStyle Tile, WellStyle Well, BarStyle Bar,
    PinStyle Pin, RivetStyle Rivet, BadgeStyle Badge);

public sealed record PlateStyle(
    float[] Size, float Slice, float Outset, Dictionary<string, float> Scoop, float Edge, float Fade,
    Stroke Light, LineStyle Line, ShadowStyle Shadow);

public sealed record SignStyle(float Scoop, float Lip, float Edge, LineStyle Line, float Sheen, ShadowStyle Shadow);
public sealed record BeadStyle(float[] Heights, float Lip, float Edge, Stroke Light, ShadowStyle Shadow, GlintStyle Glint, PressedStyle Pressed);
public sealed record TileStyle(float Radius, float Edge, float Rim, float Lip, float Sheen, float Icon, float Bead, ShadowStyle Shadow);
public sealed record WellStyle(float Radius, float Alpha, ShadowStyle Low);
public sealed record BarStyle(float Line, float Inset, float Gloss);
public sealed record PinStyle(float Rim);
public sealed record RivetStyle(float Radius);
public sealed record BadgeStyle(float Size, float Rim);
public sealed record Stroke(float Width, float Alpha);
public sealed record LineStyle(float Inset, float Width, float Alpha);
public sealed record ShadowStyle(float Y, float Blur, float Alpha);
public sealed record GlintStyle(float[] Arc, float Dot, float Width, float Alpha);
public sealed record PressedStyle(float Down, float Glint);
