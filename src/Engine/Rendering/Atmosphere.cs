namespace Engine;

public sealed record Atmosphere
{
    /// <summary>The direction of the key light: yaw and elevation, in degrees.</summary>
    public Vector2 KeyAngles { get; set; }
    public Color KeyColor { get; set; } = Color.White;
    public float KeyGain { get; set; } = 1;
    public Color ShadeColor { get; set; }
    public Color DeepColor { get; set; }
    public Color SkyColor { get; set; }
    public Color BounceColor { get; set; }
    public Color RimColor { get; set; }
    public float Rim { get; set; }
    /// <summary>x: the brightness at which light turns to shade. y: the softness of this edge.</summary>
    public Vector2 Ramp { get; set; } = new(0.6f, 0.07f);
    public Color FogColor { get; set; }
    /// <summary>x: the distance at which fog starts. y: the distance at which it is densest. z: its maximum strength.</summary>
    public Vector3 Fog { get; set; } = new(15, 70, 0);
    /// <summary>The width of outlines, in pixels, at an image height of 750 pixels. The width scales with the image.</summary>
    public float Ink { get; set; } = 1.4f;
    public SkyBand Sky { get; set; }
    public BloomRecipe Bloom { get; set; }
    /// <summary>The brightness of the light that lamps and windows cast on the ground. 0 by day.</summary>
    public float Lamps { get; set; }

    /// <summary>Sets all values to a mixture of two atmospheres. A share of 0 gives the first atmosphere, and a share of 1 the second.</summary>
    public void Become(Atmosphere from, Atmosphere to, float share)
    {
        KeyAngles = Vector2.Lerp(from.KeyAngles, to.KeyAngles, share);
        Ramp = Vector2.Lerp(from.Ramp, to.Ramp, share);
        Fog = Vector3.Lerp(from.Fog, to.Fog, share);
        (KeyGain, Rim) = (Mixed(from.KeyGain, to.KeyGain), Mixed(from.Rim, to.Rim));
        (Ink, Lamps) = (Mixed(from.Ink, to.Ink), Mixed(from.Lamps, to.Lamps));
        (KeyColor, ShadeColor) = (Blend(from.KeyColor, to.KeyColor), Blend(from.ShadeColor, to.ShadeColor));
        (DeepColor, SkyColor) = (Blend(from.DeepColor, to.DeepColor), Blend(from.SkyColor, to.SkyColor));
        (BounceColor, RimColor) = (Blend(from.BounceColor, to.BounceColor), Blend(from.RimColor, to.RimColor));
        FogColor = Blend(from.FogColor, to.FogColor);
        Sky = new SkyBand(Blend(from.Sky.Bottom, to.Sky.Bottom), Blend(from.Sky.Middle, to.Sky.Middle), Blend(from.Sky.Top, to.Sky.Top), Mixed(from.Sky.Bend, to.Sky.Bend));
        Bloom = new BloomRecipe(Mixed(from.Bloom.Threshold, to.Bloom.Threshold), Mixed(from.Bloom.Gain, to.Bloom.Gain));

        float Mixed(float a, float b) => float.Lerp(a, b, share);
        Color Blend(Color a, Color b) => Color.Mix(a, b, share);
    }

    public Vector3 KeyDirection
    {
        get
        {
            var (yaw, height) = (KeyAngles.X * Angles.ToRadians, KeyAngles.Y * Angles.ToRadians);
            return new Vector3(MathF.Sin(yaw) * MathF.Cos(height), MathF.Sin(height), MathF.Cos(yaw) * MathF.Cos(height));
        }
    }
}

/// <summary>The sky's colours from the bottom of the image to the top. Bend is the height of the middle colour, from 0 to 1.</summary>
public readonly record struct SkyBand(Color Bottom, Color Middle, Color Top, float Bend);

/// <summary>The brightness above which colours glow, and the strength of the glow.</summary>
public readonly record struct BloomRecipe(float Threshold, float Gain);

public static class Atmospheres
{
    const string File = "light.json";
    static readonly Lazy<Dictionary<string, Atmosphere>> byName = new(Read);

    /// <summary>Returns the atmosphere with this name. It is a copy, so that a scene can change it without affecting other scenes.</summary>
    public static Atmosphere Get(string name)
    {
        if (byName.Value.TryGetValue(name, out var mood)) return mood with { };
        Log.ErrorOnce($"content/art/{File}: there is no mood \"{name}\"; the battle's is used instead");
        return byName.Value["battle"] with { };
    }

    public static IReadOnlyCollection<string> Names => byName.Value.Keys;

    static Dictionary<string, Atmosphere> Read() =>
        ArtRecipes.Deserialize(ArtRecipes.Read(File).GetProperty("moods"), $"content/art/{File}: moods", ArtJson.Default.DictionaryStringAtmosphere);
}
