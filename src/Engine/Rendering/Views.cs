namespace Engine;

public class MeshView : Component
{
    [Authored] public Mesh? Mesh { get; set; }
    [Authored] public Material? Material { get; set; }
    [Authored] public bool CastsShadow { get; set; } = true;
    [Authored] public float GroundHeight { get; set; }

    internal int SceneIndex;

    /// <summary>The renderer's data for this component.</summary>
    public object? Handle { get; set; }

    protected internal override void OnEnable() => World.Service<RenderScene>().Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Remove(this);
}

/// <summary>Draws a mesh whose vertices follow the nodes of its bones.</summary>
public sealed class SkinView : MeshView
{
    /// <summary>The nodes to which the bone indices of the vertices refer.</summary>
    [Authored] public Node[] Bones { get; set; } = [];
    /// <summary>Transforms from the mesh's space to the space of each bone.</summary>
    [Authored] public Matrix4x4[] BindPoses { get; set; } = [];
}

public enum ClearKind { Sky, Color, Depth, Nothing }

/// <summary>A camera that looks along its node's forward axis. Cameras are drawn in the order of their depth.</summary>
public sealed class Camera : Component
{
    [Authored] public float Depth { get; set; }
    [Authored] public ClearKind Clear { get; set; }
    [Authored] public Color Background { get; set; } = Color.Black;
    [Authored] public uint CullingMask { get; set; } = Layers.World;
    [Authored] public float FieldOfView { get; set; } = 60;
    [Authored] public float Near { get; set; } = 0.3f;
    [Authored] public float Far { get; set; } = 1000;
    [Authored] public bool Orthographic { get; set; }
    /// <summary>Half the height of an orthographic view.</summary>
    [Authored] public float OrthographicSize { get; set; } = 5;
    [Authored] public RenderTarget? Target { get; set; }
    /// <summary>The name of the atmosphere, which consists of light, fog and sky. If empty, the camera uses the atmosphere of the scene.</summary>
    [Authored] public string Mood { get; set; } = "";

    /// <summary>The camera's current view, on its target or in the window. Converts between positions and pixels.</summary>
    public CameraView View => Target is { } target
        ? new CameraView(this, target.Width, target.Height)
        : new CameraView(this, World.Ui.View.PixelWidth, World.Ui.View.PixelHeight);

    public void CopyFrom(Camera other)
    {
        foreach (var field in AuthoredField.Of(typeof(Camera))) field.Set(this, field.Get(other));
    }

    protected internal override void OnEnable() => World.Service<RenderScene>().Cameras.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Cameras.Remove(this);
}

/// <summary>
/// A directional light that shines along its node's forward axis. It affects the cameras that see the node's layer: it turns and tints the key light
/// of their atmosphere.
/// </summary>
public sealed class Light : Component
{
    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float Strength { get; set; } = 1;

    protected internal override void OnEnable() => World.Service<RenderScene>().Lights.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Lights.Remove(this);
}
