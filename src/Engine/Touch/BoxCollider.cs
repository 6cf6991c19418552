using System.Numerics;

namespace Engine;

/// <summary>A box in the space of its node that rays can hit.</summary>
public sealed class BoxCollider : Component
{
    [Authored] public Vector3 Center { get; set; }
    [Authored] public Vector3 Size { get; set; } = Vector3.One;

    protected internal override void OnEnable() => World.Service<Colliders>().Add(this);
    protected internal override void OnDisable() => World.Service<Colliders>().Remove(this);

    /// <summary>Distance along a ray of the world, or null when it passes by.</summary>
    public float? Hit(in Ray ray)
    {
        if (!Matrix4x4.Invert(Node.Matrix, out var toLocal)) return null;
        // The direction keeps its scaled length, so that distances stay those of the world.
        var origin = Vector3.Transform(ray.Origin, toLocal) - Center;
        return Ray.EnterBox(origin, Vector3.TransformNormal(ray.Direction, toLocal), Vector3.Abs(Size) / 2);
    }
}
