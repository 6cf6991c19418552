namespace Engine;

/// <summary>
/// Reports when a box collider of its node starts or stops overlapping a box collider of another node. Compares their bounds, which are aligned with
/// the world's axes.
/// </summary>
public sealed class ContactEvents : Component
{
    readonly HashSet<BoxCollider> touching = [];
    readonly HashSet<BoxCollider> before = [];
    readonly List<BoxCollider> began = [];

    /// <summary>Raised once when a contact begins, with the other node. Handlers run before the frame's normal updates.</summary>
    public event Action<Node>? Began;

    /// <summary>Raised once for each contact, when the boxes no longer overlap. Not raised if one of them is disabled or destroyed.</summary>
    public event Action<Node>? Ended;

    protected internal override void OnEnable() => World.CollisionCheck += Look;

    protected internal override void OnDisable()
    {
        World.CollisionCheck -= Look;
        touching.Clear();
    }

    void Look()
    {
        if (Node.Get<BoxCollider>() is not { IsLive: true } own) return;
        var bounds = own.Bounds;
        before.Clear();
        before.UnionWith(touching);
        touching.Clear();
        began.Clear();
        foreach (var other in World.Service<Colliders>().All)
        {
            if (other.Node == Node || !bounds.Overlaps(other.Bounds)) continue;
            touching.Add(other);
            if (!before.Contains(other)) began.Add(other);
        }
        foreach (var other in before)
        {
            if (!touching.Contains(other) && other.IsLive && IsLive) Ended?.Invoke(other.Node);
        }
        // Checks each collider again before its event, since an earlier handler may have removed it.
        foreach (var other in began)
        {
            if (other.IsLive && IsLive) Began?.Invoke(other.Node);
        }
    }
}
