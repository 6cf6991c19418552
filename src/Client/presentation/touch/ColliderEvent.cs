namespace Client;

/// <summary>Reports when its node collides with a node named "Co".</summary>
public sealed class ColliderEvent : Component
{
    const string Obstacle = "Co";

    public Action<Node>? colliderEvent;

    protected override void OnCreate() => Node.GetOrAdd<ContactEvents>().Began += Meet;

    void Meet(Node other)
    {
        if (other.Name != Obstacle) return;
        LoggerHelper.Debug("collider:" + other.Path);
        colliderEvent?.Invoke(other);
    }
}
