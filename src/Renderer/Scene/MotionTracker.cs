namespace Renderer;

// Avoids a conflict with the icon package's namespace Material.
using Material = Engine.Material;

sealed class MotionTracker
{
    /// <summary>The number of frames without a change after which an object counts as being at rest.</summary>
    const int RestFrames = 3;
    /// <summary>
    /// An object that changes while it is part of the backdrop must stay unchanged for this many additional frames before it counts as being at rest
    /// again.
    /// </summary>
    const int ExtraRestFrames = 30;

    readonly record struct Look(Mesh? Mesh, int MeshVersion, Material? Material, int MaterialVersion, int Queue, string? Shader, float GroundHeight, Layer Layer);

    Look look;
    int pose = -1;
    Matrix4x4 matrix;
    int frames;

    /// <summary>
    /// The backdrop is a stored image of objects at rest. Each new backdrop gets a new number. This is the number of the last backdrop that contains
    /// this object, or 0 if the object has changed since.
    /// </summary>
    public int BackdropNumber { get; set; }
    public bool IsAtRest => frames >= RestFrames;

    public static MotionTracker Of(MeshView thing)
    {
        if (thing.Handle is MotionTracker known) return known;
        var made = new MotionTracker();
        thing.Handle = made;
        return made;
    }

    public void Update(MeshView thing)
    {
        if (HasMoved(thing.Node) | HasChanged(thing))
        {
            frames = BackdropNumber > 0 ? -ExtraRestFrames : Math.Min(frames, 0);
            BackdropNumber = 0;
        }
        else if (!IsAtRest)
        {
            frames++;
        }
    }

    /// <summary>Whether the object's position has changed. Setting the same position again does not count.</summary>
    bool HasMoved(Node node)
    {
        if (node.PoseVersion == pose) return false;
        pose = node.PoseVersion;
        if (node.Matrix == matrix) return false;
        matrix = node.Matrix;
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

    public (float Low, float High) HeightRangeOf(MeshView thing)
    {
        var bounds = thing.Mesh!.Bounds;
        var middle = Vector3.Transform(bounds.Center, matrix).Y;
        var half = Vector3.Dot(bounds.Size, Vector3.Abs(new Vector3(matrix.M12, matrix.M22, matrix.M32))) / 2;
        return (middle - half, middle + half);
    }
}
