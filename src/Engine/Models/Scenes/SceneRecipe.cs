using System.Numerics;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A piece of land: its ground, and what stands on it.</summary>
public sealed record SceneRecipe
{
    public string? Note { get; set; }
    /// <summary>Another scene that this one builds upon.</summary>
    public string? Use { get; set; }
    /// <summary>Colours by slot that ground and props take in place of the world's own.</summary>
    public Dictionary<string, Color> Colors { get; set; } = [];
    /// <summary>The light of the view.</summary>
    public string? Mood { get; set; }
    /// <summary>From where the place looks best.</summary>
    public SceneView? View { get; set; }
    /// <summary>Where the fighters of the right side stand; those of the left face them.</summary>
    public Vector2[] Places { get; set; } = [];
    /// <summary>By how many degrees fighters turn from their opponents towards the view.</summary>
    public float Turn { get; set; }
    /// <summary>x and z of the near left corner, width and depth in tiles.</summary>
    public float[] Floor { get; set; } = [];
    /// <summary>From the first x to the second the meadow turns into the gloom's grey land.</summary>
    public Vector2? Gloom { get; set; }
    /// <summary>The sunny heart of a meadow: x, z, the radius to which its grass is light, and that from which it is deep green.</summary>
    public float[] Glade { get; set; } = [];
    /// <summary>Where the grass is lighter or darker: x, z, width and depth of the area, how many patches, the smallest and the largest radius.</summary>
    public float[] Patches { get; set; } = [];
    /// <summary>Grass that fighters have worn down: x and z of its middle, and how far it reaches to the front and back.</summary>
    public float[] Trodden { get; set; } = [];
    /// <summary>The middle of an arena floor.</summary>
    public Vector2? Plaza { get; set; }
    /// <summary>Paved strips: x, z, width, depth in whole tiles.</summary>
    public int[][] Paths { get; set; } = [];
    /// <summary>Ponds: x, z, half width, half depth.</summary>
    public float[][] Pools { get; set; } = [];
    /// <summary>Trodden ways: each half its width, then x and z of the points that it leads through.</summary>
    public float[][] Roads { get; set; } = [];
    /// <summary>Running water, given like <see cref="Roads"/>.</summary>
    public float[][] Streams { get; set; } = [];
    public ScenePlace[] Props { get; set; } = [];
    public SceneFolk[] Folk { get; set; } = [];
    public SceneScatter[] Scatter { get; set; } = [];
}

public sealed record SceneView
{
    public Vector3 At { get; set; }
    public Vector3 Look { get; set; }
    public float Fov { get; set; } = 30;
}

/// <summary>A kit at one or more places.</summary>
public sealed record ScenePlace
{
    public required string Kit { get; set; }
    /// <summary>Each x, z and, if there are more numbers, yaw and size.</summary>
    public float[][] At { get; set; } = [];
    /// <summary>Each the first x and z, the last x and z, and how many stand there.</summary>
    public float[][] Rows { get; set; } = [];
    public float Size { get; set; } = 1;
    public float Yaw { get; set; }
    public float Y { get; set; }
    public Dictionary<string, Color> Colors { get; set; } = [];

    /// <summary>All places, each as x, z, yaw and size.</summary>
    public IEnumerable<Vector4> Places()
    {
        foreach (var at in At)
            yield return new Vector4(at[0], at[1], Yaw + (at.Length > 2 ? at[2] : 0), Size * (at.Length > 3 ? at[3] : 1));
        foreach (var row in Rows)
        {
            for (var i = 0; i < row[4]; i++)
            {
                var place = Vector2.Lerp(new Vector2(row[0], row[1]), new Vector2(row[2], row[3]), i / MathF.Max(row[4] - 1, 1));
                yield return new Vector4(place, Yaw, Size);
            }
        }
    }
}

/// <summary>Somebody who stands there.</summary>
public sealed record SceneFolk
{
    /// <summary>A hero or monster by name, or a number for a hero of its own.</summary>
    public required string Who { get; set; }
    /// <summary>Each x, z and, if there are more numbers, yaw and size.</summary>
    public required float[][] At { get; set; }
}

/// <summary>Kits strewn at random, never on paths or into each other.</summary>
public sealed record SceneScatter
{
    public required string[] Kits { get; set; }
    public required int Count { get; set; }
    /// <summary>x, z, width, depth.</summary>
    public required float[] In { get; set; }
    /// <summary>A part of the area that stays empty.</summary>
    public float[] Not { get; set; } = [];
    /// <summary>They grow together: in how many clumps, and the radius of each.</summary>
    public Vector2 Clumps { get; set; }
    /// <summary>Free space around each.</summary>
    public float Gap { get; set; } = 1;
    public Vector2 Size { get; set; } = Vector2.One;
    /// <summary>Colours to choose from, by slot.</summary>
    public Dictionary<string, List<Color>> Colors { get; set; } = [];

    /// <summary>The middles of its clumps.</summary>
    internal Vector2[] Middles(ref Dice dice)
    {
        var middles = new Vector2[(int)Clumps.X];
        for (var i = 0; i < middles.Length; i++) middles[i] = Somewhere(ref dice);
        return middles;
    }

    /// <summary>A place for one of them: a clump is dense in its middle and thin at its rim.</summary>
    internal Vector2 PlaceIn(Vector2[] middles, ref Dice dice)
    {
        if (middles.Length == 0) return Somewhere(ref dice);
        var middle = dice.Pick(middles);
        var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
        return middle + new Vector2(sin, cos) * dice.Next() * Clumps.Y;
    }

    Vector2 Somewhere(ref Dice dice) => new(dice.Within(In[0], In[0] + In[2]), dice.Within(In[1], In[1] + In[3]));
}
