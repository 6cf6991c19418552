namespace Client;

/// <summary>Zooms in slightly and turns the camera a little towards a fighter, just before the fighter uses a skill.</summary>
public sealed class CameraPreSkillEffect() : BaseCameraEffect(EffectType.PRESKILL_CONTROLL)
{
    const float FOCUSE_RATE = 0.9f;
    const float ROTATION_RATE = 0.3f;
    /// <summary>The duration of the zoom, in seconds.</summary>
    const float PULL_IN_TIME = 0.7f;

    readonly CameraData m_intData = CameraManager.Instance.getCurCameraData();
    readonly CameraData m_focuseData = new();
    float m_time;

    public void setCurMove(Vector3 target)
    {
        m_focuseData.setData(m_intData);
        m_focuseData.LookAt(target);
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        m_time += deltaTime / 1000f;
        var rate = EaseFuntion.QuadEaseOut(m_time, 0, 1, PULL_IN_TIME);
        cameraData.m_fFieldOfView = m_intData.m_fFieldOfView * float.Lerp(1, FOCUSE_RATE, rate);
        var turn = Quaternion.Lerp(Angles.ToRotation(m_intData.m_kCameraRot), Angles.ToRotation(m_focuseData.m_kCameraRot), rate * ROTATION_RATE);
        cameraData.m_kCameraRot = Angles.FromRotation(turn);
        return m_time > PULL_IN_TIME;
    }
}
