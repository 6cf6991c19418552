namespace Engine;

public readonly record struct RayHit(BoxCollider Collider, float Distance, System.Numerics.Vector3 Point)
{
    public Node Node => Collider.Node;

    /// <summary>
    /// Returns the distance at which the ray hits a visible mesh of the node. Null if the ray passes through the collider without hitting a mesh. If
    /// the node has no solid meshes, returns the distance to the collider.
    /// </summary>
    public float? DistanceToMesh(in Ray ray)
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

    /// <summary>
    /// Returns the object that the player wanted to touch. This is the object with the nearest visible mesh under the finger. The nearest collider is
    /// not reliable, since colliders contain much empty space.
    /// </summary>
    /// <param name="rate">Rates the colliders if the touch hits no mesh. The one with the lowest value is chosen.</param>
    public static RayHit? FindTouched(IEnumerable<RayHit> hits, Ray ray, Func<BoxCollider, float> rate) =>
        hits.OrderBy(each => each.DistanceToMesh(ray) ?? float.MaxValue).ThenBy(each => rate(each.Collider)).Select(static each => (RayHit?)each).FirstOrDefault();
}

public sealed class Colliders
{
    readonly List<BoxCollider> all = [];

    internal IReadOnlyList<BoxCollider> All => all;
    internal void Add(BoxCollider collider) => all.Add(collider);
    internal void Remove(BoxCollider collider) => all.Remove(collider);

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

    /// <summary>Returns all hits, the nearest first.</summary>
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
