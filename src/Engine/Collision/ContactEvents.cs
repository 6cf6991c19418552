namespace Engine;

/// <summary>
/// Reports when a box collider of its node starts or stops overlapping a box collider of another node. Compares their bounds, which are aligned with
/// the world's axes.
/// </summary>
public sealed class ContactEvents : Component
{
    readonly HashSet<BoxCollider> currentContacts = [];
    readonly HashSet<BoxCollider> previousContacts = [];
    readonly List<BoxCollider> newContacts = [];

    /// <summary>Raised once when a contact begins, with the other node. Handlers run before the frame's normal updates.</summary>
    public event Action<Node>? Began;

    /// <summary>Raised once for each contact, when the boxes no longer overlap. Not raised if one of them is disabled or destroyed.</summary>
    public event Action<Node>? Ended;

    protected internal override void OnEnable() => World.CollisionCheck += CheckContacts;

    protected internal override void OnDisable()
    {
        World.CollisionCheck -= CheckContacts;
        currentContacts.Clear();
    }

    void CheckContacts()
    {
        if (Node.Get<BoxCollider>() is not { IsLive: true } box) return;
        var bounds = box.Bounds;
        previousContacts.Clear();
        previousContacts.UnionWith(currentContacts);
        currentContacts.Clear();
        newContacts.Clear();
        foreach (var other in World.Service<Colliders>().All)
        {
            if (other.Node == Node || !bounds.Overlaps(other.Bounds)) continue;
            currentContacts.Add(other);
            if (!previousContacts.Contains(other)) newContacts.Add(other);
        }
        foreach (var other in previousContacts)
        {
            if (!currentContacts.Contains(other) && other.IsLive && IsLive) Ended?.Invoke(other.Node);
        }
        // Checks each collider again before its event, since an earlier handler may have removed it.
        foreach (var other in newContacts)
        {
            if (other.IsLive && IsLive) Began?.Invoke(other.Node);
        }
    }
}
