using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh at its node.</summary>
public class MeshView : Component
{
    [Authored] public Mesh? Mesh { get; set; }
    [Authored] public Material? Material { get; set; }
    [Authored] public bool CastsShadow { get; set; } = true;
    /// <summary>Height of the ground that its shadow falls on.</summary>
    [Authored] public float GroundHeight { get; set; }

    internal int Place;

    /// <summary>What the renderer remembers of it.</summary>
    public object? Handle { get; set; }

    protected internal override void OnEnable() => World.Service<RenderScene>().Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Remove(this);
}

/// <summary>Draws a mesh whose vertices follow the nodes of its bones.</summary>
public sealed class SkinView : MeshView
{
    /// <summary>Bone n of the mesh's vertices.</summary>
    [Authored] public Node[] Bones { get; set; } = [];
    /// <summary>Takes each bone's vertices from the mesh's space to the bone's own.</summary>
    [Authored] public Matrix4x4[] BindPoses { get; set; } = [];
}

public enum ClearKind { Sky, Color, Depth, Nothing }

/// <summary>Looks along its node's forward axis. Cameras draw in the order of their depth.</summary>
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
    /// <summary>Light, fog and sky by name; without one the scene's hold.</summary>
    [Authored] public string Mood { get; set; } = "";

    /// <summary>What it sees now, on its target or in the window: for points of the picture and rays through them.</summary>
    public CameraView View => Target is { } target
        ? new CameraView(this, target.Width, target.Height)
        : new CameraView(this, World.Ui.View.PixelWidth, World.Ui.View.PixelHeight);

    /// <summary>Takes over every setting of another camera, its target too.</summary>
    public void CopyFrom(Camera other)
    {
        foreach (var field in AuthoredField.Of(typeof(Camera))) field.Set(this, field.Get(other));
    }

    protected internal override void OnEnable() => World.Service<RenderScene>().Cameras.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Cameras.Remove(this);
}

/// <summary>
/// A directional light that shines along its node's forward axis, for the cameras that see the node's layer.
/// It turns and tints the key light of their mood.
/// </summary>
public sealed class Light : Component
{
    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float Strength { get; set; } = 1;

    protected internal override void OnEnable() => World.Service<RenderScene>().Lights.Add(this);
    protected internal override void OnDisable() => World.Service<RenderScene>().Lights.Remove(this);
}
