using System.Numerics;
using Engine;

namespace Renderer;

// A package owns a namespace of this name.
using Material = Engine.Material;

/// <summary>Tells of one thing whether it stands still, wherever the camera goes.</summary>
sealed class MotionTracker
{
    /// <summary>Pictures without a change after which it rests, and how many more it takes once that was wrong.</summary>
    const int Calm = 3, Doubt = 30;

    readonly record struct Look(Mesh? Mesh, int MeshVersion, Material? Material, int MaterialVersion, int Queue, string? Shader, float GroundHeight, Layer Layer);

    Look look;
    int pose = -1;
    Matrix4x4 place;
    int frames;

    /// <summary>The backdrop that shows it as it is.</summary>
    public int ShownIn { get; set; }
    public bool IsCalm => frames >= Calm;

    public static MotionTracker Of(MeshView thing)
    {
        if (thing.Handle is MotionTracker known) return known;
        var made = new MotionTracker();
        thing.Handle = made;
        return made;
    }

    public void Follow(MeshView thing)
    {
        if (HasMoved(thing.Node) | HasChanged(thing))
        {
            frames = ShownIn > 0 ? -Doubt : Math.Min(frames, 0);
            ShownIn = 0;
        }
        else if (!IsCalm)
        {
            frames++;
        }
    }

    /// <summary>Whoever is put where he is stands still.</summary>
    bool HasMoved(Node node)
    {
        if (node.PoseVersion == pose) return false;
        pose = node.PoseVersion;
        if (node.Matrix == place) return false;
        place = node.Matrix;
        return true;
    }

    bool HasChanged(MeshView thing)
    {
        var (mesh, material) = (thing.Mesh, thing.Material);
        var now = new Look(mesh, mesh?.Version ?? 0, material, material?.Version ?? 0, material?.Queue ?? 0, material?.Shader, thing.GroundHeight, thing.Node.Layer);
        if (now == look) return false;
        look = now;
        return true;
    }

    /// <summary>Between which it stands in the world.</summary>
    public (float Low, float High) Heights(MeshView thing)
    {
        var bounds = thing.Mesh!.Bounds;
        var middle = Vector3.Transform(bounds.Center, place).Y;
        var half = Vector3.Dot(bounds.Size, Vector3.Abs(new Vector3(place.M12, place.M22, place.M32))) / 2;
        return (middle - half, middle + half);
    }
}
