namespace Client;

/// <summary>Keeps the camera at a fixed offset from a node.</summary>
public sealed class CameraFixFollowEffect(Node target, Vector3 targetDir) : BaseCameraEffect(EffectType.FOLLOW_FIX, stays: true)
{
    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (target.Exists()) cameraData.m_kCameraPos = target.Position + targetDir;
        return false;
    }
}
