namespace Engine;

/// <summary>Lightens and darkens colours as a painter would: dark tones turn to violet, light ones to cream.</summary>
public static class Tint
{
    static readonly Vector3 dark = new(0.42f, 0.30f, 0.52f);
    static readonly Vector3 light = new(1, 0.97f, 0.88f);

    public static Vector3 Tone(Vector3 color, float tone) =>
        tone < 0 ? Vector3.Lerp(color, color * dark, -tone) : Vector3.Lerp(color, light, tone);

    public static Color Tone(Color color, float tone) => ToColor(Tone(ToVector(color), tone));

    public static Vector3 ToVector(Color color) => new Vector3(color.R, color.G, color.B) / 255f;

    public static Color ToColor(Vector3 color) => Color.From(new Vector4(color, 1));

    /// <summary>Rotates the hue by an angle in degrees, and adds to the lightness.</summary>
    public static Color Shift(Color color, float hue, float light)
    {
        var c = ToVector(color);
        // Rotates around the grey axis, which keeps the brightness nearly constant.
        var turned = Vector3.Transform(c, Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.One), hue * Angles.ToRadians));
        return ToColor(Vector3.Clamp(turned + new Vector3(light), Vector3.Zero, Vector3.One));
    }
}
