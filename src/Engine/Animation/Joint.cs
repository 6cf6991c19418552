namespace Engine;

/// <summary>The changes that clips make to a node, relative to its rest pose.</summary>
struct JointPose
{
    public static readonly JointPose Rest = new() { Turn = Quaternion.Identity, Size = Vector3.One, Alpha = 1 };

    public Quaternion Turn;
    public Vector3 Move;
    public Vector3 Size;
    public float Alpha;
    public float Air;

    public void Set(Channel channel, Vector4 value)
    {
        switch (channel)
        {
            case Channel.Turn: Turn = value.AsQuaternion(); break;
            case Channel.Move: Move = value.AsVector3(); break;
            case Channel.Size: Size = value.AsVector3(); break;
            case Channel.Alpha: Alpha = value.X; break;
            case Channel.Air: Air = value.X; break;
        }
    }

    public static JointPose Mix(in JointPose a, in JointPose b, float share) => new()
    {
        Turn = Quaternion.Slerp(a.Turn, b.Turn, share),
        Move = Vector3.Lerp(a.Move, b.Move, share),
        Size = Vector3.Lerp(a.Size, b.Size, share),
        Alpha = float.Lerp(a.Alpha, b.Alpha, share),
        Air = float.Lerp(a.Air, b.Air, share),
    };
}

struct AnimatedValue<T>(T rest) where T : struct, IEquatable<T>
{
    public T Rest = rest;
    public T LastWritten = rest;

    /// <summary>If other code has changed the value since the animation last wrote it, uses the new value as the rest value.</summary>
    public void UpdateRest(T now)
    {
        if (!now.Equals(LastWritten)) Rest = now;
    }
}

/// <summary>A node that is moved by animation clips.</summary>
sealed class Joint
{
    readonly bool followsNode;
    readonly UIRect? rect;
    AnimatedValue<Vector3> position;
    AnimatedValue<Quaternion> rotation;
    AnimatedValue<Vector3> scale;
    AnimatedValue<float> alpha;

    public JointPose Pose = JointPose.Rest;
    public JointPose From = JointPose.Rest;

    public Joint(Node node, string target, ClipBook clips)
    {
        Node = node;
        followsNode = clips.FollowsNodes;
        rect = node.Get<UIRect>();
        var (restPosition, turn) = (node.LocalPosition, node.LocalRotation);
        clips.Rest(target, ref restPosition, ref turn);
        position = new(restPosition);
        rotation = new(turn);
        scale = new(node.LocalScale);
        alpha = new(rect?.Alpha ?? 1);
    }

    public Node Node { get; }

    public void Write()
    {
        if (followsNode) UpdateRest();
        position.LastWritten = position.Rest + Pose.Move;
        rotation.LastWritten = rotation.Rest * Pose.Turn;
        scale.LastWritten = scale.Rest * Pose.Size;
        alpha.LastWritten = Math.Clamp(alpha.Rest * Pose.Alpha, 0, 1);
        if (Node.LocalPosition != position.LastWritten) Node.LocalPosition = position.LastWritten;
        if (Node.LocalRotation != rotation.LastWritten) Node.LocalRotation = rotation.LastWritten;
        if (Node.LocalScale != scale.LastWritten) Node.LocalScale = scale.LastWritten;
        if (rect is not null && rect.Alpha != alpha.LastWritten) rect.Alpha = alpha.LastWritten;
    }

    void UpdateRest()
    {
        position.UpdateRest(Node.LocalPosition);
        rotation.UpdateRest(Node.LocalRotation);
        scale.UpdateRest(Node.LocalScale);
        if (rect is not null) alpha.UpdateRest(rect.Alpha);
    }
}
