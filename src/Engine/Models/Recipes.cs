namespace Engine;

public sealed record FigureRecipe
{
    public string? Note { get; set; }
    /// <summary>The family of the figure: "hero", or a family of monsters, such as "zombie" or "boss".</summary>
    public string Kind { get; set; } = "hero";
    /// <summary>
    /// The material whose sound is played when the figure is hit: wood, stone, metal, bone, slime or ghost. Empty for flesh and cloth.
    /// </summary>
    public string Made { get; set; } = "";
    public string Rig { get; set; } = "human";
    public string? Stance { get; set; }
    public float Size { get; set; } = 1;
    /// <summary>How high a flying figure is above the ground.</summary>
    public float Air { get; set; }
    /// <summary>The figure's proportions: a scale for each group of bones.</summary>
    public Dictionary<string, Vector3> Shape { get; set; } = [];
    public required string[] Kits { get; init; }
    public Dictionary<string, Color> Colors { get; set; } = [];
}

/// <summary>A variant of the figure that <see cref="Like"/> names. All other values describe how it differs from that figure.</summary>
public sealed record KinRecipe
{
    public required string Like { get; init; }
    /// <summary>The kits that the variant adds to the original figure. <see cref="Without"/> contains the kits that it removes.</summary>
    public string[] Add { get; set; } = [];
    public string[] Without { get; set; } = [];
    public float Size { get; set; } = 1;
    /// <summary>The scale for each group of bones. It is multiplied by the scale of the original figure.</summary>
    public Dictionary<string, Vector3> Shape { get; set; } = [];
    public Dictionary<string, Color> Colors { get; set; } = [];

    public FigureRecipe Of(FigureRecipe relative)
    {
        var colors = new Dictionary<string, Color>(relative.Colors);
        foreach (var (slot, color) in Colors) colors[slot] = color;
        var shape = new Dictionary<string, Vector3>(relative.Shape);
        foreach (var (group, scale) in Shape) shape[group] = shape.GetValueOrDefault(group, Vector3.One) * scale;
        return relative with { Kits = [.. relative.Kits.Except(Without), .. Add], Size = relative.Size * Size, Shape = shape, Colors = colors };
    }
}

public sealed record RigRecipe
{
    public required string Root { get; init; }
    public Dictionary<string, RigPoint> Points { get; set; } = [];
    /// <summary>
    /// Darkens the lower part of a figure, which draws the eye to the face. x is the tone: values below 0 darken, values above 0 lighten. It has its
    /// full strength up to the height y, and fades out until the height z.
    /// </summary>
    public Vector3 Rise { get; set; }
    public required Dictionary<string, BoneRecipe> Bones { get; init; }
    public Contact[] Contacts { get; set; } = [];
}

public sealed record BoneRecipe
{
    public string? Parent { get; set; }
    public Vector3 At { get; set; }
    public Vector3 Rot { get; set; }
    public required string Group { get; init; }
}

/// <summary>
/// A named point of a figure. Most points become nodes. If Fov is set, the node gets a camera. If Radius is set, the node gets a round shadow. The
/// point "tap" becomes the figure's hit box instead, and is the only one that uses Size.
/// </summary>
public sealed record RigPoint
{
    public string? Bone { get; set; }
    public Vector3 At { get; set; }
    public float Yaw { get; set; }
    public float Fov { get; set; }
    public float Radius { get; set; }
    public Vector3 Size { get; set; }
}

public sealed record ArtColors
{
    public required LookRecipe Look { get; init; }
    public required Dictionary<string, Dictionary<string, Color>> Palettes { get; init; }

    public sealed record LookRecipe
    {
        /// <summary>The tone at the bottom and at the top of every part. Values below 0 darken, values above 0 lighten.</summary>
        public Vector2 Grad { get; set; }
        /// <summary>The strength of the highlight, by colour slot.</summary>
        public Dictionary<string, float> Shine { get; set; } = [];
    }
}

/// <summary>The possible looks of generated heroes, monsters and houses. The random seed decides which are used.</summary>
public sealed record ArtSeeds
{
    public required HeroSeeds Hero { get; init; }
    public required MonsterSeeds Monster { get; init; }
    public required HouseSeeds House { get; init; }
    public required TreeSeeds Tree { get; init; }

    public sealed record HeroSeeds
    {
        public Vector2 Size { get; set; }
        public required Dictionary<string, Vector2> Shape { get; init; }
        public required Dictionary<string, Color> Skin { get; init; }
        public required Color[] Hair { get; init; }
        public required Color[] Eye { get; init; }
        public required Dictionary<string, Color>[] Cloth { get; init; }
        public required string[] Face { get; init; }
        public required string[][] Hairstyle { get; init; }
        public required string[][] Outfit { get; init; }
        public required string[][] Gear { get; init; }
        public required string[][] Extra { get; init; }
        /// <summary>The 3D models (kits) that make up a generated hero's weapon, by the stance in which the hero holds it.</summary>
        public required Dictionary<string, string[]> Weapon { get; init; }
    }

    public sealed record MonsterSeeds
    {
        public Vector2 Size { get; set; }
        public Vector2 Hue { get; set; }
        public Vector2 Light { get; set; }
    }

    public sealed record HouseSeeds
    {
        public required Color[] Roof { get; init; }
        public required float[] Yaw { get; init; }
        public Vector2 Size { get; set; }
    }

    public sealed record TreeSeeds
    {
        public Vector2 Size { get; set; }
        public Vector2 Yaw { get; set; }
        public required Color[] Leaf { get; init; }
    }
}
