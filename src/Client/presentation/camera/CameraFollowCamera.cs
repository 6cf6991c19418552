namespace Client;

/// <summary>Copies the pose and field of view of another camera, for example to render its view into a texture.</summary>
public sealed class CameraFollowCamera : BaseComponent
{
    Camera? m_selfcamera;
    Camera? m_tagCamera;

    public void SetTargetCamera(Camera? camera)
    {
        m_tagCamera = camera;
        m_selfcamera ??= Node.Get<Camera>();
        // Copies the pose immediately, since the camera may render its first frame before its first update.
        OnUpdate();
    }

    /// <summary>Sets the texture that the camera renders to. Null renders to the screen.</summary>
    public void SettargetTexture(RenderTarget? targetTexture) => m_selfcamera?.Target = targetTexture;

    protected override void OnUpdate()
    {
        if (!m_tagCamera.Exists() || !m_selfcamera.Exists()) return;
        (m_selfcamera.Node.Position, m_selfcamera.Node.Rotation) = (m_tagCamera.Node.Position, m_tagCamera.Node.Rotation);
        m_selfcamera.FieldOfView = m_tagCamera.FieldOfView;
    }
}
