namespace Engine;

public sealed partial class Node
{
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 matrix = Matrix4x4.Identity;
    bool isMatrixStale = true;

    /// <summary>The <see cref="FrameInterpolation"/> frame in which the node last recorded its pose.</summary>
    int recordedFrame;

    /// <summary>The <see cref="FrameInterpolation"/> frame in which the node was last moved in the tree, activated or deactivated.</summary>
    internal int AppearedFrame { get; private set; }

    internal Pose Pose => new(localPosition, localRotation, localScale);

    /// <summary>Increases whenever the node's pose in the world changes, even if only an ancestor has moved.</summary>
    public int PoseVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set { RecordPose(); localPosition = value; MarkMoved(); }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set { RecordPose(); localRotation = value; MarkMoved(); }
    }

    /// <summary>The rotation relative to the parent: angles in degrees, applied in the order z, x, y.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.FromRotation(localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set { RecordPose(); localScale = value; MarkMoved(); }
    }

    public ref readonly Matrix4x4 Matrix
    {
        get
        {
            if (isMatrixStale) RefreshMatrix();
            return ref matrix;
        }
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Parent.Rotation * localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 WorldAngles
    {
        get => Angles.FromRotation(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    /// <summary>The product of all scales from the root. Only exact if no ancestor is both rotated and scaled unevenly.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? localScale : Parent.WorldScale * localScale;
        set => LocalScale = Parent is null ? value : Divide(value, Parent.WorldScale);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    public void LookAt(Vector3 point) => Rotation = Angles.Look(point - Position, Vector3.UnitY);

    void RecordPose()
    {
        if (World.StartedInterpolation is not { } interpolation || recordedFrame == interpolation.Frame) return;
        recordedFrame = interpolation.Frame;
        interpolation.Record(this, Pose);
    }

    void MarkAppeared()
    {
        if (World.StartedInterpolation is { } interpolation) AppearedFrame = interpolation.Frame;
    }

    /// <summary>Sets the pose temporarily, to draw an interpolated frame.</summary>
    internal void Show(in Pose pose)
    {
        (localPosition, localRotation, localScale) = (pose.Position, pose.Rotation, pose.Scale);
        MarkMoved();
    }

    void MarkMoved()
    {
        PoseVersion++;
        // Stops if the matrix is already stale. The matrices of all descendants are then stale as well, since they are calculated from it.
        if (isMatrixStale) return;
        isMatrixStale = true;
        foreach (var child in children) child.MarkMoved();
    }

    void RefreshMatrix()
    {
        var local = Matrix4x4.CreateFromQuaternion(localRotation);
        local.M11 *= localScale.X; local.M12 *= localScale.X; local.M13 *= localScale.X;
        local.M21 *= localScale.Y; local.M22 *= localScale.Y; local.M23 *= localScale.Y;
        local.M31 *= localScale.Z; local.M32 *= localScale.Z; local.M33 *= localScale.Z;
        local.Translation = localPosition;
        matrix = Parent is null ? local : local * Parent.Matrix;
        isMatrixStale = false;
    }

    static Vector3 Divide(Vector3 a, Vector3 b) => new(
        b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
