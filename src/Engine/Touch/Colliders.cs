namespace Engine;

public readonly record struct RayHit(BoxCollider Collider, float Distance, System.Numerics.Vector3 Point)
{
    public Node Node => Collider.Node;

    /// <summary>Where the ray meets what the node shows; null when it only passes through the box. Whatever has no solid picture is its box.</summary>
    public float? SeenAt(in Ray ray)
    {
        var views = Node.GetAll<MeshView>().FindAll(static view => view is { CastsShadow: true, Mesh: not null } and not SkinView);
        if (views.Count == 0) return Distance;
        float? nearest = null;
        foreach (var view in views)
        {
            if (view.Mesh!.Hit(ray, view.Node.Matrix) is { } at && !(at >= nearest)) nearest = at;
        }
        return nearest;
    }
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
