namespace Client;

/// <summary>Moves the camera to another pose, on an arc around its focus point.</summary>
public sealed class CameraReturnEffect : BaseCameraEffect
{
    readonly Vector3 m_lookAt = CameraManager.Instance.getCameraLookAt();
    readonly Quaternion initQuat;
    readonly Quaternion endQuat;
    readonly float m_distance;
    readonly float m_duration;
    float m_time;

    /// <param name="duration">In seconds.</param>
    public CameraReturnEffect(CameraData target, float duration) : base(EffectType.RETURN_BACK)
    {
        m_duration = duration;
        m_distance = Vector3.Distance(m_lookAt, target.m_kCameraPos);
        initQuat = Angles.Look(m_lookAt - CameraManager.Instance.getCurCameraData().m_kCameraPos, Vector3.UnitY);
        endQuat = Angles.Look(m_lookAt - target.m_kCameraPos, Vector3.UnitY);
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        m_time += deltaTime / 1000f;
        var rate = m_duration > 0 ? EaseFuntion.QuadEaseOut(m_time, 0, 1, m_duration) : 1;
        var turn = Quaternion.Lerp(initQuat, endQuat, rate);
        cameraData.m_kCameraPos = m_lookAt - Vector3.Transform(Vector3.UnitZ, turn) * m_distance;
        cameraData.LookAt(m_lookAt);
        return m_time >= m_duration;
    }
}
