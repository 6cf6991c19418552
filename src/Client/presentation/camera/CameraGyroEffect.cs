namespace Client;

/// <summary>Turns the view slightly as the device is tilted. Does nothing without a sensor.</summary>
public sealed class CameraGyroEffect() : BaseCameraEffect(EffectType.GYRO, stays: true)
{
    const float m_lowPassFilterFactor = 0.1f;
    const float m_maxrowx = 4;
    const float m_maxrowy = 8;
    /// <summary>The view is not turned at this tilt, at which players usually hold a device. 0 means flat, and 1 means upright.</summary>
    const float NeutralTilt = 0.8f;

    readonly Vector3 m_origionRot = CameraManager.Instance.GetWorldCamera()?.Node.WorldAngles ?? Vector3.Zero;
    Vector3 m_currentRot;

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (Accelerometer.Gravity is not { } tilt) return false;
        var wanted = new Vector3((tilt.Y + NeutralTilt) * m_maxrowx, -tilt.X * m_maxrowy, 0);
        m_currentRot = Vector3.Lerp(m_currentRot, wanted, m_lowPassFilterFactor);
        cameraData.m_kCameraRot = m_origionRot + m_currentRot;
        return false;
    }
}
