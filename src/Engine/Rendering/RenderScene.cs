using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the cameras of a world can see. Components enter and leave by themselves while they are live.</summary>
public sealed class RenderScene
{
    readonly List<MeshView> views = [];

    public ReadOnlySpan<MeshView> Views => CollectionsMarshal.AsSpan(views);
    public List<EffectView> Effects { get; } = [];
    public List<Camera> Cameras { get; } = [];
    public List<Light> Lights { get; } = [];

    /// <summary>For cameras that name no mood of their own.</summary>
    public Atmosphere Mood { get; set; } = Atmospheres.Get("battle");
    /// <summary>How far the wind bends the tips of plants, in tiles, and the second in which it does; none blows by itself.</summary>
    public Vector4 Wind { get; set; }
    public SceneQuality Quality { get; set; } = SceneQuality.Of(2);
    /// <summary>Of so many frames the window's scene is drawn in one: more than 1 while something lies over it.</summary>
    public int FrameInterval { get; set; } = 1;

    internal void Add(MeshView view)
    {
        view.Place = views.Count;
        views.Add(view);
    }

    internal void Remove(MeshView view)
    {
        var last = views[^1];
        views[view.Place] = last;
        last.Place = view.Place;
        views.RemoveAt(views.Count - 1);
    }
}

/// <summary>What the renderer may spend on a picture.</summary>
public sealed record SceneQuality
{
    /// <summary>Shadows in the shape of their casters; without them figures stand on round blots.</summary>
    public bool Shadows { get; set; }
    public bool Ink { get; set; }
    public bool AntiAliasing { get; set; }
    /// <summary>Draws the scene this many times as wide and as high as it is shown, for the finest edges.</summary>
    public int Supersampling { get; set; } = 1;
    /// <summary>Rows of the scene in the window: a larger window shows it enlarged. 0 is no limit.</summary>
    public int MaxHeight { get; set; }
    public bool Bloom { get; set; }
    public int BloomPasses { get; set; } = 1;
    /// <summary>Works light out at the corners of triangles and not for each pixel. There are no shadows then.</summary>
    public bool PerVertexLighting { get; set; }

    /// <summary>The switches of a level: 1 low, 2 middle, 3 high.</summary>
    public static SceneQuality Of(int level) => level <= 1
        ? new SceneQuality { PerVertexLighting = true, MaxHeight = 750 }
        : new SceneQuality
        {
            MaxHeight = level == 2 ? 750 : 0,
            Shadows = true, Ink = true, AntiAliasing = true, Bloom = true,
            BloomPasses = level == 2 ? 1 : 2,
            Supersampling = level == 2 ? 1 : 2,
        };
}
