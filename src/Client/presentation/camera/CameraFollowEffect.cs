namespace Client;

/// <summary>A camera move that is notified when its target starts and stops moving.</summary>
interface ICameraFollower
{
    void StartMove();
    void StopMove();
}

/// <summary>Follows a node, either at a fixed offset or, in cycle mode, on a circle around it.</summary>
public sealed class CameraFollowEffect : BaseCameraEffect, ICameraFollower
{
    const float DefaultHeight = 1;
    const float RotationLock = 30;
    /// <summary>After the target has stopped, the view takes this many seconds to turn back to its default direction.</summary>
    const float FullRotTime = 1;

    static readonly Vector3 SceneView = -Vector3.UnitX;

    readonly Node m_followTarget;
    readonly Vector3 m_targetDirect;
    readonly bool m_cycle;
    readonly bool m_fixRot;
    readonly float m_heightOffset;
    readonly float m_radius;
    readonly float m_cameraHeight;
    float m_moveTime;
    bool m_isMoving;
    bool m_isCycleStart;
    bool m_startLeftRightMove;

    /// <param name="fixRot">If true, the view can only turn slightly away from its default direction, the negative x-axis.</param>
    public CameraFollowEffect(Node target, CameraData from, bool isCycle, bool fixRot) : base(EffectType.FOLLOW, stays: true)
    {
        m_followTarget = target;
        m_cycle = isCycle;
        m_fixRot = fixRot;
        m_targetDirect = from.m_kCameraPos - target.Position;
        m_radius = m_targetDirect.Length();
        m_cameraHeight = m_targetDirect.Y - DefaultHeight;
        m_heightOffset = ViewCentreHeight();
    }

    public void StartLeftRightMove() => m_startLeftRightMove = true;
    public void StopLeftRightMove() => m_startLeftRightMove = false;

    public void StartMove()
    {
        m_isMoving = m_isCycleStart = true;
        m_moveTime = 0;
    }

    public void StopMove() => m_isMoving = false;

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_followTarget.Exists()) return false;
        if (m_cycle)
        {
            if (m_isCycleStart) OrbitTarget(deltaTime, cameraData);
            return false;
        }
        var way = m_followTarget.Position + m_targetDirect - cameraData.m_kCameraPos;
        cameraData.m_kCameraPos += m_startLeftRightMove ? CameraHorizontalMoveEffect.HorizontalPartOf(way) : way;
        return false;
    }

    void OrbitTarget(int deltaTime, CameraData cameraData)
    {
        var middle = m_followTarget.Position + new Vector3(0, m_heightOffset, 0);
        var way = middle - cameraData.m_kCameraPos;
        way = Vector3.Normalize(way with { Y = 0 });
        if (m_fixRot) way = TurnBack(way, deltaTime);
        cameraData.m_kCameraPos = middle - way * m_radius + new Vector3(0, m_cameraHeight, 0);
        cameraData.LookAt(middle);
    }

    /// <summary>
    /// Limits the angle between the view and its default direction. After the target has stopped, the limit shrinks to 0, so that the view turns back
    /// to the default direction.
    /// </summary>
    Vector3 TurnBack(Vector3 way, int deltaTime)
    {
        if (!m_isMoving) m_moveTime += deltaTime / 1000f;
        var limit = float.Lerp(RotationLock, 0, Math.Clamp(m_moveTime / FullRotTime, 0, 1));
        var angle = MathF.Min(MathF.Acos(Math.Clamp(Vector3.Dot(SceneView, way), -1, 1)) * Angles.ToDegrees, limit);
        if (angle == 0 && !m_isMoving) m_isCycleStart = false;
        return Vector3.Transform(SceneView, Angles.ToRotation(new Vector3(0, way.Z < 0 ? -angle : angle, 0)));
    }

    /// <summary>Returns the height of the view's centre above the target's feet.</summary>
    float ViewCentreHeight()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return DefaultHeight;
        var (eye, sight) = (camera.Node.Position, camera.Node.Forward);
        var distance = MathF.Abs(sight.X) < 1e-6f ? 0 : (m_followTarget.Position.X - eye.X) / sight.X;
        return (eye + sight * distance).Y - m_followTarget.Position.Y;
    }
}
