namespace Client;

/// <summary>Follows a node, but only moves the camera to the left and right.</summary>
public sealed class CameraHorizontalMoveEffect(Node target, Vector3 targetDir) : BaseCameraEffect(EffectType.HORIZONTAL_MOVE, stays: true)
{
    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (target.Exists()) cameraData.m_kCameraPos += HorizontalPartOf(target.Position + targetDir - cameraData.m_kCameraPos);
        return false;
    }

    /// <summary>Returns the part of a vector that runs along the view's horizontal axis.</summary>
    public static Vector3 HorizontalPartOf(Vector3 way)
    {
        var right = CameraManager.Instance.GetCameraRightDir();
        return right * Vector3.Dot(way, right);
    }
}
