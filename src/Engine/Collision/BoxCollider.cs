namespace Engine;

/// <summary>A box that rays can hit. Its position and size are in the space of its node.</summary>
public sealed class BoxCollider : Component
{
    [Authored] public Vector3 Center { get; set; }
    [Authored] public Vector3 Size { get; set; } = Vector3.One;

    protected internal override void OnEnable() => World.Service<Colliders>().Add(this);
    protected internal override void OnDisable() => World.Service<Colliders>().Remove(this);

    /// <summary>The smallest box around the collider that is aligned with the world's axes.</summary>
    public Bounds Bounds
    {
        get
        {
            var half = Vector3.Abs(Size) / 2;
            ref readonly var matrix = ref Node.Matrix;
            var reach = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
                + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
                + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
            var center = Vector3.Transform(Center, matrix);
            return new Bounds(center - reach, center + reach);
        }
    }

    public float? Hit(in Ray ray)
    {
        if (!Matrix4x4.Invert(Node.Matrix, out var toLocal)) return null;
        // The transformed direction is not normalized, so that distances stay in world units.
        var origin = Vector3.Transform(ray.Origin, toLocal) - Center;
        return Ray.DistanceToBox(origin, Vector3.TransformNormal(ray.Direction, toLocal), Vector3.Abs(Size) / 2);
    }
}
