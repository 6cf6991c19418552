namespace Engine;

public readonly record struct RayHit(BoxCollider Collider, float Distance, System.Numerics.Vector3 Point)
{
    public Node Node => Collider.Node;
}

/// <summary>All live boxes of a world, for rays.</summary>
public sealed class Colliders
{
    readonly List<BoxCollider> all = [];

    internal IReadOnlyList<BoxCollider> All => all;
    internal void Add(BoxCollider collider) => all.Add(collider);
    internal void Remove(BoxCollider collider) => all.Remove(collider);

    /// <summary>The nearest hit.</summary>
    public RayHit? First(in Ray ray, float distance = float.MaxValue, uint mask = Layers.All)
    {
        RayHit? nearest = null;
        foreach (var collider in all)
        {
            if (!mask.Contains(collider.Node.Layer) || collider.Hit(ray) is not { } at || at > distance) continue;
            if (nearest is { } known && known.Distance <= at) continue;
            nearest = new RayHit(collider, at, ray.At(at));
        }
        return nearest;
    }

    /// <summary>Every hit, the nearest first.</summary>
    public List<RayHit> Hits(Ray ray, float distance = float.MaxValue, uint mask = Layers.All)
    {
        var hits = new List<RayHit>();
        foreach (var collider in all)
        {
            if (mask.Contains(collider.Node.Layer) && collider.Hit(ray) is { } at && at <= distance)
                hits.Add(new RayHit(collider, at, ray.At(at)));
        }
        hits.Sort((a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }
}
