namespace Engine;

public readonly record struct RayHit(BoxCollider Collider, float Distance, System.Numerics.Vector3 Point)
{
    public Node Node => Collider.Node;

    /// <summary>Where the ray meets what the node shows; null when it only passes through the box. Whatever has no solid picture is its box.</summary>
    public float? SeenAt(in Ray ray)
    {
        var views = Node.GetAll<MeshView>().FindAll(static view => view is { CastsShadow: true, Mesh: not null });
        if (views.Count == 0) return Distance;
        float? nearest = null;
        foreach (var view in views)
        {
            var hit = view is SkinView body ? body.Hit(ray) : view.Mesh!.Hit(ray, view.Node.Matrix);
            if (hit is { } at && !(at >= nearest)) nearest = at;
        }
        return nearest;
    }

    /// <summary>Whom a finger means. A box has much air in it, and others stand behind that: it is the nearest who is seen.</summary>
    /// <param name="beside">Chooses the least of the boxes for a finger that is just beside all who stand there.</param>
    public static RayHit? Meant(IEnumerable<RayHit> hits, Ray ray, Func<BoxCollider, float> beside) =>
        hits.OrderBy(each => each.SeenAt(ray) ?? float.MaxValue).ThenBy(each => beside(each.Collider)).Select(static each => (RayHit?)each).FirstOrDefault();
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
