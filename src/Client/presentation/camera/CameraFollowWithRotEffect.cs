namespace Client;

/// <summary>Follows a moving node, and gradually turns in the direction that the node faces.</summary>
public sealed class CameraFollowWithRotEffect : BaseCameraEffect, ICameraFollower
{
    const float MinStep = 0.5f;
    const float StepFraction = 0.05f;
    const float Epsilon = 0.0001f;

    readonly Node m_followTarget;
    readonly float m_origionfollowYaw;
    readonly Vector3 m_targetDirect;
    readonly Vector3 m_lookatDirect;
    readonly float m_cameraHeight;
    float m_currentYaw;
    bool m_isMoving;

    public CameraFollowWithRotEffect(Node target, CameraData from) : base(EffectType.FOLLOW_WITHROT, stays: true)
    {
        m_followTarget = target;
        m_origionfollowYaw = target.WorldAngles.Y;
        var offset = from.m_kCameraPos - target.Position;
        m_targetDirect = offset with { Y = 0 };
        m_cameraHeight = offset.Y;
        m_currentYaw = from.m_kCameraRot.Y;
        m_lookatDirect = ViewCentre() - target.Position;
    }

    public void StartMove() => m_isMoving = true;

    public void StopMove()
    {
        m_isMoving = false;
        if (!m_followTarget.Exists()) return;
        m_currentYaw = m_followTarget.WorldAngles.Y;
        var (position, angles) = ComputePose();
        CameraManager.Instance.setConstentCameraPos(position, angles, float.NaN);
    }

    /// <summary>Does nothing by default. Scripts can replace it to correct the pose.</summary>
    [ForScripts] public void updateCameraPos(CameraData cameraData) { }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_isMoving || !m_followTarget.Exists()) return false;
        m_currentYaw = Approach(m_currentYaw, m_followTarget.WorldAngles.Y);
        (cameraData.m_kCameraPos, cameraData.m_kCameraRot) = ComputePose();
        return false;
    }

    /// <summary>Returns an angle that is one step closer to the wanted one, in the shorter direction.</summary>
    static float Approach(float yaw, float wanted)
    {
        if (MathF.Abs(wanted - yaw) > 180) wanted += wanted > yaw ? -360 : 360;
        var gap = wanted - yaw;
        var step = MathF.Max(MinStep, MathF.Abs(gap) * StepFraction);
        return MathF.Abs(gap) <= Epsilon || step >= MathF.Abs(gap) ? wanted : yaw + MathF.CopySign(step, gap);
    }

    (Vector3 Position, Vector3 Angles) ComputePose()
    {
        var turn = Angles.ToRotation(new Vector3(0, m_currentYaw - m_origionfollowYaw, 0));
        var target = m_followTarget.Position;
        var position = target + Rotate(m_targetDirect, turn) with { Y = m_cameraHeight };
        return (position, Angles.FromRotation(Angles.Look(target + Rotate(m_lookatDirect, turn) - position, Vector3.UnitY)));
    }

    /// <summary>Rotates a vector. The rotation is relative to a camera that looks along the vector.</summary>
    static Vector3 Rotate(Vector3 way, Quaternion turn) =>
        Vector3.Transform(new Vector3(0, 0, way.Length()), Angles.Look(way, Vector3.UnitY) * turn);

    /// <summary>Returns the point at the centre of the view that is as high as the target.</summary>
    Vector3 ViewCentre()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return m_followTarget.Position;
        var (eye, sight) = (camera.Node.Position, camera.Node.Forward);
        return MathF.Abs(sight.Y) < 1e-6f ? eye : eye + sight * ((m_followTarget.Position.Y - eye.Y) / sight.Y);
    }
}
