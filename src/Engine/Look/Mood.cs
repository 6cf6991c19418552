using System.Numerics;

namespace Engine;

/// <summary>The light, air and sky of a place.</summary>
public sealed record Mood
{
    /// <summary>Where the key light stands: yaw and height in degrees.</summary>
    public Vector2 KeyAngles { get; set; }
    public Color KeyColor { get; set; } = Color.White;
    public float KeyGain { get; set; } = 1;
    public Color ShadeColor { get; set; }
    public Color DeepColor { get; set; }
    public Color SkyColor { get; set; }
    public Color BounceColor { get; set; }
    public Color RimColor { get; set; }
    public float Rim { get; set; }
    /// <summary>Where light turns to shade, and how softly.</summary>
    public Vector2 Ramp { get; set; } = new(0.6f, 0.07f);
    public Color FogColor { get; set; }
    /// <summary>Distance where fog starts, where it is full, and its full strength.</summary>
    public Vector3 Fog { get; set; } = new(15, 70, 0);
    /// <summary>Width of the ink line in pixels of a 750 high picture.</summary>
    public float Ink { get; set; } = 1.4f;
    public Color SkyBottom { get; set; }
    public Color SkyMiddle { get; set; }
    public Color SkyTop { get; set; }
    /// <summary>Height of the sky's middle colour, 0..1 of the picture.</summary>
    public float SkyBend { get; set; } = 0.5f;
    public float BloomFrom { get; set; } = 0.9f;
    public float BloomGain { get; set; } = 0.3f;

    /// <summary>Towards the key light.</summary>
    public Vector3 KeyDirection
    {
        get
        {
            var (yaw, height) = (KeyAngles.X * Angles.ToRadians, KeyAngles.Y * Angles.ToRadians);
            return new Vector3(MathF.Sin(yaw) * MathF.Cos(height), MathF.Sin(height), MathF.Cos(yaw) * MathF.Cos(height));
        }
    }
}

/// <summary>The moods by name. Each call makes a copy, so that a scene may change its own.</summary>
public static class Moods
{
    static readonly Dictionary<string, Mood> byName = new(StringComparer.OrdinalIgnoreCase)
    {
        ["stage"] = new Mood
        {
            KeyAngles = new(222, 44), KeyColor = Color.Parse("FFFAF0"),
            ShadeColor = Color.Parse("B59CC4"), DeepColor = Color.Parse("8F79B0"),
            SkyColor = Color.Parse("1C2436"), BounceColor = Color.Parse("2A1A14"),
            RimColor = Color.Parse("CFE9FF"), Rim = 0.42f, Ramp = new(0.62f, 0.06f),
            FogColor = Color.Parse("F0CFA8"), Fog = new(30, 90, 0.6f), Ink = 1.5f,
            SkyBottom = Color.Parse("CF9A78"), SkyMiddle = Color.Parse("E0B98E"), SkyTop = Color.Parse("6FA6AD"), SkyBend = 0.55f,
            BloomFrom = 0.9f, BloomGain = 0.25f,
        },
        ["battle"] = new Mood
        {
            KeyAngles = new(226, 42), KeyColor = Color.Parse("FFF0CF"),
            ShadeColor = Color.Parse("9D86C4"), DeepColor = Color.Parse("7A66AC"),
            SkyColor = Color.Parse("18213A"), BounceColor = Color.Parse("20160F"),
            RimColor = Color.Parse("FFE9BF"), Rim = 0.5f, Ramp = new(0.6f, 0.07f),
            FogColor = Color.Parse("CDB9DE"), Fog = new(15, 70, 0.94f), Ink = 1.4f,
            SkyBottom = Color.Parse("CDB9DE"), SkyMiddle = Color.Parse("CDB9DE"), SkyTop = Color.Parse("86A6E6"), SkyBend = 0.8f,
            BloomFrom = 0.88f, BloomGain = 0.35f,
        },
        ["city"] = new Mood
        {
            KeyAngles = new(262, 48), KeyColor = Color.Parse("FFF6E0"), KeyGain = 1.02f,
            ShadeColor = Color.Parse("A693C9"), DeepColor = Color.Parse("8A78B4"),
            SkyColor = Color.Parse("1A2236"), BounceColor = Color.Parse("221A10"),
            RimColor = Color.Parse("FFF3D0"), Rim = 0.16f, Ramp = new(0.6f, 0.1f),
            FogColor = Color.Parse("BFE0DC"), Fog = new(48, 110, 0.75f), Ink = 1.1f,
            SkyBottom = Color.Parse("BFE0DC"), SkyMiddle = Color.Parse("BFE0DC"), SkyTop = Color.Parse("8FC9D4"), SkyBend = 0.5f,
            BloomFrom = 0.9f, BloomGain = 0.3f,
        },
    };

    public static Mood Get(string name)
    {
        if (byName.TryGetValue(name, out var mood)) return mood with { };
        Log.ErrorOnce($"There is no mood \"{name}\"; the battle's serves instead");
        return byName["battle"] with { };
    }
}
