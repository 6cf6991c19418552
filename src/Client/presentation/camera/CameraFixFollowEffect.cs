using System.Numerics;

namespace Client;

/// <summary>Stays at the same distance from a node.</summary>
public sealed class CameraFixFollowEffect : BaseCameraEffect
{
    readonly Node m_followTarget;
    readonly Vector3 m_targetDirect;

    public CameraFixFollowEffect(Node target, Vector3 targetDir) : base(EffectType.FOLLOW_FIX)
    {
        (m_followTarget, m_targetDirect) = (target, targetDir);
        p_isUpdate2MainData = true;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (m_followTarget.Exists()) cameraData.m_kCameraPos = m_followTarget.Position + m_targetDirect;
        return false;
    }
}
