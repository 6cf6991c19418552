namespace Client;

/// <summary>Reports when its node collides with a node named "Co".</summary>
public sealed class ColliderEvent : Component
{
    const string ObstacleName = "Co";

    public Action<Node>? colliderEvent;

    protected override void OnCreate() => Node.GetOrAdd<ContactEvents>().Began += OnContact;

    void OnContact(Node other)
    {
        if (other.Name != ObstacleName) return;
        LoggerHelper.Debug("collider:" + other.Path);
        colliderEvent?.Invoke(other);
    }
}
