namespace Engine;

/// <summary>The sprites of particles. Formulas define their shapes. All sprites are in one image, side by side.</summary>
public static class EffectSprites
{
    const int Cell = 64;
    static readonly (string Name, Func<float, float, float> Alpha)[] sprites =
    [
        // A fully opaque sprite, for surfaces without a texture, such as pillars and domes.
        ("plain", static (_, _) => 1f),
        ("dot", static (x, y) => MathF.Pow(Math.Max(0f, 1f - Radius(x, y)), 1.6f)),
        ("disc", static (x, y) => EdgeAlpha(0.92f - Radius(x, y), 0.08f)),
        ("star", static (x, y) => (1f - (MathF.Sqrt(MathF.Abs(x)) + MathF.Sqrt(MathF.Abs(y)))) * 3f),
        ("ring", static (x, y) => 1f - MathF.Abs(Radius(x, y) - 0.8f) / 0.14f),
        ("streak", static (x, y) => 1f - MathF.Abs(x) / (0.2f * Math.Max(1e-4f, 1f - MathF.Abs(y)))),
        ("plus", static (x, y) => Math.Min(EdgeAlpha(0.24f - Math.Min(MathF.Abs(x), MathF.Abs(y)), 0.04f),
            EdgeAlpha(0.8f - Math.Max(MathF.Abs(x), MathF.Abs(y)), 0.04f))),
        ("crescent", static (x, y) => Math.Min(EdgeAlpha(0.9f - Radius(x, y), 0.05f), EdgeAlpha(Radius(x - 0.35f, y) - 0.85f, 0.05f))),
        ("arrow", static (x, y) => ChevronAlpha(x, y)),
        ("fall", static (x, y) => ChevronAlpha(x, -y)),
        ("cross", static (x, y) => Math.Min(EdgeAlpha(0.22f - Math.Min(MathF.Abs(x - y), MathF.Abs(x + y)) * 0.7f, 0.05f), EdgeAlpha(0.85f - Radius(x, y), 0.05f))),
        ("leaf", static (x, y) => Math.Min(EdgeAlpha(0.95f - Radius(MathF.Abs(x) + 0.55f, y), 0.05f), EdgeAlpha(MathF.Abs(x) + 0.02f, 0.05f))),
        ("flame", static (x, y) => EdgeAlpha(0.62f * MathF.Sin(MathF.PI * MathF.Pow(Math.Clamp((y + 0.9f) / 1.8f, 0f, 1f), 0.55f)) - MathF.Abs(x), 0.3f)),
        ("spiral", static (x, y) => Math.Min(EdgeAlpha(0.24f - MathF.Abs(Fraction(MathF.Atan2(y, x) / MathF.Tau + Radius(x, y) * 1.7f) - 0.5f), 0.1f), EdgeAlpha(0.92f - Radius(x, y), 0.08f))),
        ("flake", static (x, y) => Math.Min(EdgeAlpha(0.1f - MathF.Abs(MathF.Sin(MathF.Atan2(y, x) * 3f)) * Radius(x, y) / 3f, 0.05f), EdgeAlpha(0.9f - Radius(x, y), 0.05f))),
        ("fork", static (x, y) => Math.Max(BoltAlpha(x, y), Math.Min(BoltAlpha((x - 0.1f) * 0.8f + y * 0.7f, y * 1.3f + 0.25f), EdgeAlpha(0.1f - y, 0.1f)))),
        ("dart", static (x, y) => Math.Max(EdgeAlpha(Math.Min(0.06f - MathF.Abs(x), 0.9f - MathF.Abs(y)), 0.04f),
            Math.Max(EdgeAlpha(Math.Min((0.98f - y) * 0.42f - MathF.Abs(x), y - 0.45f), 0.05f), EdgeAlpha(Math.Min(0.17f - MathF.Abs(x), Math.Min(y + 0.98f, -0.55f - y - MathF.Abs(x))), 0.05f)))),
        ("bar", static (x, y) => Math.Min(EdgeAlpha(0.12f - MathF.Abs(y), 0.03f), EdgeAlpha(0.95f - MathF.Abs(x), 0.03f))),
        ("nut", static (x, y) => Math.Min(EdgeAlpha(0.85f - Math.Max(MathF.Abs(y), MathF.Abs(y) / 2f + MathF.Abs(x) * 0.866f), 0.06f), EdgeAlpha(Radius(x, y) - 0.4f, 0.06f))),
    ];

    static readonly Lazy<Picture> atlas = new(Paint);

    /// <summary>The image that contains all sprites, white with premultiplied alpha.</summary>
    public static Picture Atlas => atlas.Value;

    public static int Find(string name)
    {
        for (var i = 0; i < sprites.Length; i++)
        {
            if (sprites[i].Name == name) return i;
        }
        throw new ArtException($"there is no effect sprite \"{name}\"");
    }

    /// <summary>Returns the left, top, right and bottom texture coordinates of a sprite, half a pixel inside its cell.</summary>
    public static Vector4 Uv(int sprite)
    {
        var width = (float)Cell * sprites.Length;
        return new Vector4((sprite * Cell + 0.5f) / width, 0.5f / Cell, ((sprite + 1) * Cell - 0.5f) / width, (Cell - 0.5f) / Cell);
    }

    /// <summary>The texture coordinates of a fully opaque point, for surfaces without a texture.</summary>
    public static readonly Vector2 Plain = new(0.5f / sprites.Length, 0.5f);

    static float Radius(float x, float y) => MathF.Sqrt(x * x + y * y);

    static float Fraction(float value) => value - MathF.Floor(value);

    /// <summary>Returns the alpha at a point of a lightning bolt: a jagged vertical line that tapers at both ends.</summary>
    static float BoltAlpha(float x, float y)
    {
        var bend = Fraction(y * 1.6f + 0.3f);
        var line = (bend < 0.6f ? bend / 0.6f : (1f - bend) / 0.4f) * 0.44f - 0.22f;
        return EdgeAlpha(0.08f * (1f - y * y) - MathF.Abs(x - line), 0.05f);
    }

    /// <summary>Returns the alpha of an arrow head that points up.</summary>
    static float ChevronAlpha(float x, float y)
    {
        var below = 0.65f - 0.9f * MathF.Abs(x) - y;
        return Math.Min(Math.Min(EdgeAlpha(below, 0.06f), EdgeAlpha(0.46f - below, 0.06f)), EdgeAlpha(0.8f - MathF.Abs(x), 0.06f));
    }

    static float EdgeAlpha(float inside, float width) => inside / width;

    static Picture Paint()
    {
        var width = Cell * sprites.Length;
        var pixels = new byte[width * Cell * 4];
        for (var y = 0; y < Cell; y++)
        for (var x = 0; x < width; x++)
        {
            var local = new Vector2(x % Cell + 0.5f, y + 0.5f) / Cell * 2f - Vector2.One;
            var alpha = Math.Clamp(sprites[x / Cell].Alpha(local.X, -local.Y), 0f, 1f);
            pixels.AsSpan((y * width + x) * 4, 4).Fill((byte)(alpha * 255f + 0.5f));
        }
        return new Picture("effect sprites", width, Cell) { Pixels = pixels };
    }
}
