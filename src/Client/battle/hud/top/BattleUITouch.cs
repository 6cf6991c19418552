using System.Numerics;

namespace Client;

/// <summary>Touches on the world below the battle's screen.</summary>
public sealed class BattleUITouch : BaseTouchArea
{
    /// <summary>From there on it is a drag.</summary>
    const float m_ignorMoveDis = 60;

    /// <summary>What was touched; the area itself when nothing was there.</summary>
    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    Node? m_clickGo;

    protected override void onTouchBegin()
    {
        base.onTouchBegin();
        m_clickGo = NodeUnder(m_touchScreenPos);
        if (m_clickGo is not null) onPress?.Invoke(m_clickGo, true);
    }

    protected override void onTouchEnd()
    {
        base.onTouchEnd();
        var target = m_clickGo.Exists() ? m_clickGo : Node;
        m_clickGo = null;
        if (Vector2.Distance(m_startPos, m_callPos) < m_ignorMoveDis) onClick?.Invoke(target);
        onPress?.Invoke(target, false);
    }

    Node? NodeUnder(Vector2 point)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return null;
        var ray = camera.View.Ray(point);
        return RayHit.Meant(World.Service<Colliders>().Hits(ray), ray, box => Beside(box, ray))?.Node;
    }

    /// <summary>How far from the middle of a box the finger points.</summary>
    static float Beside(BoxCollider box, Ray ray) => Vector3.Cross(box.Bounds.Center - ray.Origin, Vector3.Normalize(ray.Direction)).Length();
}
