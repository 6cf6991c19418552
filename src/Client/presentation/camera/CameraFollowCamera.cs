namespace Client;

/// <summary>Its camera sees what another one sees, into a texture if need be.</summary>
public sealed class CameraFollowCamera : BaseComponent
{
    Camera? m_selfcamera;
    Camera? m_tagCamera;

    public void SetTargetCamera(Camera? camera)
    {
        m_tagCamera = camera;
        m_selfcamera ??= Node.Get<Camera>();
        // Its first picture may come before its first update.
        OnUpdate();
    }

    /// <summary>Without one it draws to the screen again.</summary>
    public void SettargetTexture(RenderTarget? targetTexture) => m_selfcamera?.Target = targetTexture;

    protected override void OnUpdate()
    {
        if (!m_tagCamera.Exists() || !m_selfcamera.Exists()) return;
        (m_selfcamera.Node.Position, m_selfcamera.Node.Rotation) = (m_tagCamera.Node.Position, m_tagCamera.Node.Rotation);
        m_selfcamera.FieldOfView = m_tagCamera.FieldOfView;
    }
}
