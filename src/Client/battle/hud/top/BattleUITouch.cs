namespace Client;

/// <summary>Handles touches on the 3D scene behind the battle's interface.</summary>
public sealed class BattleUITouch : BaseTouchArea
{
    /// <summary>If a touch moves at least this far, it counts as a drag and not as a tap.</summary>
    const float m_ignorMoveDis = 60;

    /// <summary>Receives the touched node, or the touch area itself if nothing was touched.</summary>
    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    Node? m_clickGo;

    protected override void onTouchBegin()
    {
        m_clickGo = NodeUnder(m_touchScreenPos);
        if (m_clickGo is not null) onPress?.Invoke(m_clickGo, true);
    }

    protected override void onTouchEnd()
    {
        var target = m_clickGo.Exists() ? m_clickGo : Node;
        m_clickGo = null;
        if (IsClick(m_ignorMoveDis)) onClick?.Invoke(target);
        onPress?.Invoke(target, false);
    }

    Node? NodeUnder(Vector2 point)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return null;
        var ray = camera.View.RayThrough(point);
        return RayHit.FindTouched(World.Service<Colliders>().Hits(ray), ray, box => DistanceToCenter(box, ray))?.Node;
    }

    static float DistanceToCenter(BoxCollider box, Ray ray) => Vector3.Cross(box.Bounds.Center - ray.Origin, Vector3.Normalize(ray.Direction)).Length();
}
