namespace Client;

/// <summary>A sphere or capsule that swinging bones must stay out of. If m_Bound is Inside, they must stay in it instead.</summary>
public sealed class WoxDynamicBoneCollider : Component
{
    public enum Direction
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    public enum Bound
    {
        Outside = 0,
        Inside = 1,
    }

    [Authored] public Vector3 m_Center { get; set; }
    [Authored] public float m_Radius { get; set; } = 0.5f;
    /// <summary>The total height of the capsule. If it is less than twice the radius, the collider is a sphere.</summary>
    [Authored] public float m_Height { get; set; }
    [Authored] public Direction m_Direction { get; set; }
    [Authored] public Bound m_Bound { get; set; }

    public void Collide(ref Vector3 particlePosition, float particleRadius)
    {
        var radius = m_Radius * MathF.Abs(Node.WorldScale.X) + particleRadius;
        var half = m_Height * 0.5f - m_Radius;
        var isInside = m_Bound == Bound.Inside;
        if (half <= 0)
        {
            PushToSurface(ref particlePosition, Node.ToWorld(m_Center), radius, isInside);
            return;
        }
        var along = m_Direction switch { Direction.X => Vector3.UnitX, Direction.Y => Vector3.UnitY, _ => Vector3.UnitZ } * half;
        var (from, to) = (Node.ToWorld(m_Center - along), Node.ToWorld(m_Center + along));
        var line = to - from;
        var length = line.LengthSquared();
        var share = length > 0 ? Math.Clamp(Vector3.Dot(particlePosition - from, line) / length, 0, 1) : 0;
        PushToSurface(ref particlePosition, from + line * share, radius, isInside);
    }

    /// <summary>Moves a point to the surface of a sphere if it is on the wrong side of that surface.</summary>
    static void PushToSurface(ref Vector3 point, Vector3 center, float radius, bool isInside)
    {
        var away = point - center;
        var distance = away.Length();
        if (distance > 0 && (isInside ? distance > radius : distance < radius)) point = center + away * (radius / distance);
    }
}
