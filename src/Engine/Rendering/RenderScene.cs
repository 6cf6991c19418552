using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Everything that the cameras of a world can see. Components add and remove themselves.</summary>
public sealed class RenderScene
{
    readonly List<MeshView> views = [];

    public ReadOnlySpan<MeshView> Views => CollectionsMarshal.AsSpan(views);
    public List<EffectView> Effects { get; } = [];
    public List<Camera> Cameras { get; } = [];
    public List<Light> Lights { get; } = [];

    /// <summary>The atmosphere for cameras that have none of their own.</summary>
    public Atmosphere DefaultAtmosphere { get; set; } = Atmospheres.Get("battle");
    /// <summary>How far the wind bends the tips of plants, in tiles (x, y, z), and the time in seconds (w). Zero for no wind.</summary>
    public Vector4 Wind { get; set; }
    public SceneQuality Quality { get; set; } = SceneQuality.Of(2);
    /// <summary>The scene is rendered once in this many frames. More than 1 while something covers the scene.</summary>
    public int FrameInterval { get; set; } = 1;

    internal void Add(MeshView view)
    {
        view.SceneIndex = views.Count;
        views.Add(view);
    }

    internal void Remove(MeshView view)
    {
        var last = views[^1];
        views[view.SceneIndex] = last;
        last.SceneIndex = view.SceneIndex;
        views.RemoveAt(views.Count - 1);
    }
}

public sealed record SceneQuality
{
    /// <summary>Whether shadows have the shape of their objects. If not, figures have round shadows.</summary>
    public bool Shadows { get; set; }
    public bool Ink { get; set; }
    public bool AntiAliasing { get; set; }
    /// <summary>Renders the scene at this many times its displayed width and height, for smooth edges.</summary>
    public int Supersampling { get; set; } = 1;
    /// <summary>The maximum height of the rendered scene, in pixels. Larger windows scale it up. 0 for no limit.</summary>
    public int MaxHeight { get; set; }
    public bool Bloom { get; set; }
    public int BloomPasses { get; set; } = 1;
    /// <summary>Whether light is calculated per vertex instead of per pixel, and without shadows.</summary>
    public bool PerVertexLighting { get; set; }

    /// <summary>Returns the graphics settings of a quality level: 1 low, 2 medium, 3 high.</summary>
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
