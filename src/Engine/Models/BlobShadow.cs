namespace Engine;

/// <summary>The soft round shadow under a figure, for quality settings without real shadows.</summary>
static class BlobShadow
{
    const int Max = 50;

    /// <summary>
    /// The shadows that were used most recently, by radius. The cache is limited, since nearly every figure has a different radius.
    /// </summary>
    static readonly RecentCache<float, Mesh> cache = new(Max);
    static readonly SoftDisc disc = new(new Color(0x2C, 0x1B, 0x38), 16, (0, 0.45f), (0.55f, 0.38f), (1, 0));

    public static Mesh Of(float radius) => cache.Get(radius, () => Build(radius));

    static Mesh Build(float radius)
    {
        var builder = new MeshBuilder { Glow = byte.MaxValue };
        disc.AddTo(builder, Vector3.Zero, radius);
        return builder.ToMesh("shadow");
    }
}
