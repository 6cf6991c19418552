namespace Engine;

public sealed record SceneRecipe
{
    public string? Note { get; set; }
    /// <summary>The name of the scene on which this scene is based.</summary>
    public string? Use { get; set; }
    /// <summary>Colours that replace the world's default colours, by the name of their palette slot.</summary>
    public Dictionary<string, Color> Colors { get; set; } = [];
    /// <summary>The name of the atmosphere in which the scene is shown: its light, fog and sky.</summary>
    public string? Mood { get; set; }
    public SceneView? View { get; set; }
    /// <summary>The positions of the fighters on the right. Those on the left are mirrored.</summary>
    public Vector2[] Places { get; set; } = [];
    /// <summary>The angle by which fighters turn from their opponents towards the camera, in degrees.</summary>
    public float Turn { get; set; }
    /// <summary>The floor: x and z of its near left corner, then its width and depth in tiles.</summary>
    public float[] Floor { get; set; } = [];
    /// <summary>The x positions between which the meadow turns into the grey land of the gloom.</summary>
    public Vector2? Gloom { get; set; }
    /// <summary>
    /// The sunny centre of a meadow: x, z, the radius within which the grass is light, and the radius beyond which it is dark green.
    /// </summary>
    public float[] Glade { get; set; } = [];
    /// <summary>
    /// Patches of lighter or darker grass: x, z, width and depth of the area, the number of patches, and the minimum and maximum radius.
    /// </summary>
    public float[] Patches { get; set; } = [];
    /// <summary>
    /// An oval area of grass that fighters have worn down: x and z of its centre, and half its depth. The width follows from the depth.
    /// </summary>
    public float[] Trodden { get; set; } = [];
    /// <summary>The centre of an arena floor.</summary>
    public Vector2? Plaza { get; set; }
    /// <summary>Paved paths. Each has x, z, width and depth, in whole tiles.</summary>
    public int[][] Paths { get; set; } = [];
    /// <summary>Ponds. Each has x and z of its centre, half its width and half its depth.</summary>
    public float[][] Pools { get; set; } = [];
    /// <summary>Dirt roads. Each array contains half the road's width, followed by x and z of each point of the road.</summary>
    public float[][] Roads { get; set; } = [];
    /// <summary>Running water, in the format of <see cref="Roads"/>.</summary>
    public float[][] Streams { get; set; } = [];
    public ScenePlace[] Props { get; set; } = [];
    public SceneCharacter[] Folk { get; set; } = [];
    public SceneScatter[] Scatter { get; set; } = [];
}

public sealed record SceneView
{
    public Vector3 At { get; set; }
    public Vector3 Look { get; set; }
    public float Fov { get; set; } = 30;
}

public sealed record ScenePlace
{
    public required string Kit { get; set; }
    /// <summary>The positions of individual objects. Each has x, z and, optionally, yaw and size.</summary>
    public float[][] At { get; set; } = [];
    /// <summary>Rows of objects. Each has x and z of the first object, x and z of the last one, and the number of objects.</summary>
    public float[][] Rows { get; set; } = [];
    public float Size { get; set; } = 1;
    public float Yaw { get; set; }
    public float Y { get; set; }
    public Dictionary<string, Color> Colors { get; set; } = [];

    /// <summary>Returns all positions, each as x, z, yaw and size.</summary>
    public IEnumerable<Vector4> Places()
    {
        foreach (var at in At)
            yield return new Vector4(at[0], at[1], Yaw + (at.Length > 2 ? at[2] : 0), Size * (at.Length > 3 ? at[3] : 1));
        foreach (var row in Rows)
        {
            for (var i = 0; i < row[4]; i++)
            {
                var position = Vector2.Lerp(new Vector2(row[0], row[1]), new Vector2(row[2], row[3]), i / MathF.Max(row[4] - 1, 1));
                yield return new Vector4(position, Yaw, Size);
            }
        }
    }
}

public sealed record SceneCharacter
{
    /// <summary>The name of a hero or monster, or the seed of a generated hero.</summary>
    public required string Who { get; set; }
    /// <summary>The positions. Each has x, z and, optionally, yaw and size.</summary>
    public required float[][] At { get; set; }
}

/// <summary>3D models at random positions, never on paths or too close to other objects. Kits contains the names of the models.</summary>
public sealed record SceneScatter
{
    public required string[] Kits { get; set; }
    public required int Count { get; set; }
    /// <summary>The area in which the objects are placed: x, z, width and depth.</summary>
    public required float[] In { get; set; }
    /// <summary>A part of the area that stays empty: x, z, width and depth.</summary>
    public float[] Not { get; set; } = [];
    /// <summary>
    /// X is the number of clumps in which the objects grow, and Y is the radius of each clump. If X is 0, the objects are spread over the whole area.
    /// </summary>
    public Vector2 Clumps { get; set; }
    /// <summary>The free space around each object.</summary>
    public float Gap { get; set; } = 1;
    public Vector2 Size { get; set; } = Vector2.One;
    public Dictionary<string, List<Color>> Colors { get; set; } = [];

    internal Vector2[] PickClumpCenters(ref Dice dice)
    {
        var middles = new Vector2[(int)Clumps.X];
        for (var i = 0; i < middles.Length; i++) middles[i] = PickPositionInArea(ref dice);
        return middles;
    }

    /// <summary>Returns a random position for one object. Clumps are dense in the middle and thin at the edge.</summary>
    internal Vector2 PickPosition(Vector2[] middles, ref Dice dice)
    {
        if (middles.Length == 0) return PickPositionInArea(ref dice);
        var middle = dice.Pick(middles);
        var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
        return middle + new Vector2(sin, cos) * dice.Next() * Clumps.Y;
    }

    Vector2 PickPositionInArea(ref Dice dice) => new(dice.Within(In[0], In[0] + In[2]), dice.Within(In[1], In[1] + In[3]));
}
