namespace Engine;

/// <summary>
/// Draws a world at a moment between two frames. Each node is drawn between its previous and its current pose. Nodes that have jumped are drawn at
/// their current pose. Poses are only recorded after the first use of <see cref="World.Interpolation"/>.
/// </summary>
public sealed class FrameInterpolation(World world)
{
    /// <summary>
    /// The maximum distance that a node can move within a frame and still be interpolated: in tiles for the scene, and in interface units for
    /// widgets. Longer moves count as jumps.
    /// </summary>
    const float MaxMove = 2, MaxInterfaceMove = 600;
    /// <summary>
    /// The minimum dot product of a camera's rotations in two consecutive frames. Below this value, the camera counts as having jumped. It is the
    /// cosine of half the maximum angle.
    /// </summary>
    const float MinRotationDot = 0.97f;

    readonly record struct Move(Node Node, Pose From, Pose To);
    readonly record struct View(Camera Camera, Vector3 Position, Quaternion Rotation, float FieldOfView);

    readonly List<Move> moves = [];
    readonly List<View> views = [];

    /// <summary>
    /// The number of the current frame. Nodes compare it with the frame of their last recorded pose, so that they record only one pose per frame.
    /// </summary>
    internal int Frame { get; private set; } = 1;

    internal void Begin()
    {
        Frame++;
        moves.Clear();
        views.Clear();
        foreach (var camera in world.Service<RenderScene>().Cameras)
        {
            if (camera.Target is null) views.Add(new View(camera, camera.Node.Position, camera.Node.Rotation, camera.FieldOfView));
        }
    }

    /// <summary>Stores the pose that a node had before its first change in this frame.</summary>
    internal void Record(Node node, in Pose from) => moves.Add(new Move(node, from, default));

    /// <summary>Draws the world as it was between the previous frame and the current one.</summary>
    /// <param name="share">0 is the previous frame, 1 the current one.</param>
    public void Show(float share, Action draw)
    {
        // Draws the current frame without interpolation after a cut to another camera, since there is no previous view to interpolate from.
        if (HasCameraJumped())
        {
            draw();
            return;
        }
        world.Clock.Lag = (1 - share) * world.Clock.Delta;
        Interpolate(share);
        try
        {
            draw();
        }
        finally
        {
            Restore();
            world.Clock.Lag = 0;
        }
    }

    bool HasCameraJumped()
    {
        foreach (var camera in world.Service<RenderScene>().Cameras)
        {
            if (camera.Target is null && !IsContinuous(camera)) return true;
        }
        return false;
    }

    /// <summary>Whether the camera had nearly the same position and direction a frame ago.</summary>
    bool IsContinuous(Camera camera)
    {
        foreach (var view in views)
        {
            if (view.Camera != camera) continue;
            return Vector3.Distance(view.Position, camera.Node.Position) <= MaxMove && MathF.Abs(Quaternion.Dot(view.Rotation, camera.Node.Rotation)) >= MinRotationDot;
        }
        return false;
    }

    void Interpolate(float share)
    {
        for (var i = 0; i < moves.Count; i++)
        {
            var (node, from, _) = moves[i];
            var to = node.Pose;
            moves[i] = new Move(node, from, to);
            if (from != to && !node.IsDestroyed && node.ActiveInHierarchy && node.AppearedFrame != Frame && !IsJump(node, from, to))
                node.Show(Pose.Between(from, to, share));
        }
        for (var i = 0; i < views.Count; i++)
        {
            var view = views[i];
            var now = view.Camera.FieldOfView;
            view.Camera.FieldOfView = float.Lerp(view.FieldOfView, now, share);
            views[i] = view with { FieldOfView = now };
        }
    }

    void Restore()
    {
        foreach (var (node, from, to) in moves)
        {
            if (from != to) node.Show(to);
        }
        foreach (var view in views) view.Camera.FieldOfView = view.FieldOfView;
    }

    static bool IsJump(Node node, in Pose from, in Pose to)
    {
        // Does not interpolate a node that is being mirrored. Its scale would pass through 0, so it would look thin for a moment.
        if (Vector3.Min(from.Scale * to.Scale, Vector3.Zero) != Vector3.Zero) return true;
        var distance = Vector3.DistanceSquared(from.Position, to.Position);
        return distance > MaxMove * MaxMove && (distance > MaxInterfaceMove * MaxInterfaceMove || node.GetInParents<UIPanel>() is null);
    }
}

readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static Pose Between(in Pose from, in Pose to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        from.Rotation == to.Rotation ? to.Rotation : Quaternion.Lerp(from.Rotation, to.Rotation, share),
        Vector3.Lerp(from.Scale, to.Scale, share));
}
