namespace Engine;

/// <summary>
/// Draws a world between two frames, with each node on its way from its previous pose. Nodes that have jumped are drawn at their current pose. Poses
/// are only recorded after the first use of <see cref="World.Interpolation"/>.
/// </summary>
public sealed class FrameInterpolation(World world)
{
    /// <summary>The maximum distance of an interpolated move within a frame, in tiles and in interface units. Longer moves are jumps.</summary>
    const float Leap = 2, InterfaceLeap = 600;
    /// <summary>The cosine of half the angle above which a camera's turn within a frame is a jump.</summary>
    const float Turn = 0.97f;

    readonly record struct Way(Node Node, Pose From, Pose To);
    readonly record struct Look(Camera Camera, Vector3 Position, Quaternion Rotation, float FieldOfView);

    readonly List<Way> ways = [];
    readonly List<Look> looks = [];

    /// <summary>The number of the frame, so that nodes record their pose only once in each.</summary>
    internal int Frame { get; private set; } = 1;

    internal void Begin()
    {
        Frame++;
        ways.Clear();
        looks.Clear();
        foreach (var camera in world.Service<RenderScene>().Cameras)
        {
            if (camera.Target is null) looks.Add(new Look(camera, camera.Node.Position, camera.Node.Rotation, camera.FieldOfView));
        }
    }

    internal void Leave(Node node, in Pose from) => ways.Add(new Way(node, from, default));

    /// <summary>Draws the world as it was between the last frame and this one.</summary>
    /// <param name="share">0 is the last frame, 1 this one.</param>
    public void Show(float share, Action draw)
    {
        // Draws the current frame after a cut to another camera, since there is no previous view to interpolate from.
        if (share >= 1 || HasCut())
        {
            draw();
            return;
        }
        world.Clock.Lag = (1 - share) * world.Clock.Delta;
        Go(share);
        try
        {
            draw();
        }
        finally
        {
            Return();
            world.Clock.Lag = 0;
        }
    }

    bool HasCut()
    {
        foreach (var camera in world.Service<RenderScene>().Cameras)
        {
            if (camera.Target is null && !IsKnown(camera)) return true;
        }
        return false;
    }

    /// <summary>Whether the camera had nearly the same position and direction a frame ago.</summary>
    bool IsKnown(Camera camera)
    {
        foreach (var look in looks)
        {
            if (look.Camera != camera) continue;
            return Vector3.Distance(look.Position, camera.Node.Position) <= Leap && MathF.Abs(Quaternion.Dot(look.Rotation, camera.Node.Rotation)) >= Turn;
        }
        return false;
    }

    void Go(float share)
    {
        for (var i = 0; i < ways.Count; i++)
        {
            var (node, from, _) = ways[i];
            var to = node.Pose;
            ways[i] = new Way(node, from, to);
            if (from != to && !node.IsDestroyed && node.ActiveInHierarchy && node.CameIn != Frame && IsStep(node, from, to)) node.Show(Pose.Between(from, to, share));
        }
        for (var i = 0; i < looks.Count; i++)
        {
            var look = looks[i];
            var now = look.Camera.FieldOfView;
            look.Camera.FieldOfView = float.Lerp(look.FieldOfView, now, share);
            looks[i] = look with { FieldOfView = now };
        }
    }

    void Return()
    {
        foreach (var (node, from, to) in ways)
        {
            if (from != to) node.Show(to);
        }
        foreach (var look in looks) look.Camera.FieldOfView = look.FieldOfView;
    }

    static bool IsStep(Node node, in Pose from, in Pose to)
    {
        // Does not interpolate a node that is being mirrored, since it would get thin on the way.
        if (Vector3.Min(from.Scale * to.Scale, Vector3.Zero) != Vector3.Zero) return false;
        var way = Vector3.DistanceSquared(from.Position, to.Position);
        return way <= Leap * Leap || way <= InterfaceLeap * InterfaceLeap && node.GetInParents<UIPanel>() is not null;
    }
}

/// <summary>A node's position, rotation and scale, relative to its parent.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static Pose Between(in Pose from, in Pose to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        from.Rotation == to.Rotation ? to.Rotation : Quaternion.Lerp(from.Rotation, to.Rotation, share),
        Vector3.Lerp(from.Scale, to.Scale, share));
}
