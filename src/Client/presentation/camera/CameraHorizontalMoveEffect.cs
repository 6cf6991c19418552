using System.Numerics;

namespace Client;

/// <summary>Follows a node to the left and right only.</summary>
public sealed class CameraHorizontalMoveEffect : BaseCameraEffect
{
    readonly Node m_followTarget;
    readonly Vector3 m_targetDirect;

    public CameraHorizontalMoveEffect(Node target, Vector3 targetDir) : base(EffectType.HORIZONTAL_MOVE)
    {
        (m_followTarget, m_targetDirect) = (target, targetDir);
        p_isUpdate2MainData = true;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (m_followTarget.Exists()) cameraData.m_kCameraPos += Sideways(m_followTarget.Position + m_targetDirect - cameraData.m_kCameraPos);
        return false;
    }

    /// <summary>The part of a way that leads along the picture's width.</summary>
    public static Vector3 Sideways(Vector3 way)
    {
        var right = CameraManager.Instance.GetCameraRightDir();
        return right * Vector3.Dot(way, right);
    }
}
