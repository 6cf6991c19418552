namespace Client;

/// <summary>The pose and lens of a camera. If a lens value is set to NaN, the current value is kept.</summary>
public sealed class CameraData
{
    /// <summary>
    /// The vertical field of view, in degrees, for a window with the designed aspect ratio. In narrower windows, the camera uses a larger one.
    /// </summary>
    public float m_fFieldOfView;
    public float m_fNearClipPlane;
    public float m_fFarClipPlane;
    public Vector3 m_kCameraPos;
    /// <summary>The camera's angles, in degrees.</summary>
    public Vector3 m_kCameraRot;

    public void setData(CameraData datatmp) =>
        setData(datatmp.m_kCameraPos, datatmp.m_kCameraRot, datatmp.m_fFieldOfView, datatmp.m_fFarClipPlane, datatmp.m_fNearClipPlane);

    public void setData(Vector3 pos, Vector3 rot, float fov, float far, float near)
    {
        m_kCameraPos = pos;
        m_kCameraRot = rot;
        if (!float.IsNaN(fov)) m_fFieldOfView = fov;
        if (!float.IsNaN(far)) m_fFarClipPlane = far;
        if (!float.IsNaN(near)) m_fNearClipPlane = near;
    }

    public void LookAt(Vector3 point) => m_kCameraRot = Angles.FromRotation(Angles.Look(point - m_kCameraPos, Vector3.UnitY));

    /// <summary>Sets the pose to a blend of two poses. The camera turns in the shorter direction.</summary>
    public void Lerp(CameraData from, CameraData to, float rate)
    {
        rate = Math.Clamp(rate, 0, 1);
        m_fFieldOfView = float.Lerp(from.m_fFieldOfView, to.m_fFieldOfView, rate);
        m_fNearClipPlane = float.Lerp(from.m_fNearClipPlane, to.m_fNearClipPlane, rate);
        m_fFarClipPlane = float.Lerp(from.m_fFarClipPlane, to.m_fFarClipPlane, rate);
        m_kCameraPos = Vector3.Lerp(from.m_kCameraPos, to.m_kCameraPos, rate);
        m_kCameraRot = rate switch
        {
            0 => from.m_kCameraRot,
            1 => to.m_kCameraRot,
            _ => Angles.FromRotation(Quaternion.Lerp(Angles.ToRotation(from.m_kCameraRot), Angles.ToRotation(to.m_kCameraRot), rate)),
        };
    }
}
