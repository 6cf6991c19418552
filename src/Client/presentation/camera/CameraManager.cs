namespace Client;

/// <summary>Knows the camera of the world scene and that of the interface.</summary>
public sealed class CameraManager : BaseManager<CameraManager>
{
    Camera? uiRootCamera;

    /// <summary>The scene that is shown enters its camera here.</summary>
    public Camera? WorldCamera { get; set; }

    public void start() => uiRootCamera = World.Current.Find("UIRoot/Camera")?.Get<Camera>();

    public Camera? GetWorldCamera() => WorldCamera.Exists() ? WorldCamera : null;

    /// <summary>Nobody needs to draw a world that a window covers.</summary>
    public void setWorldCameraShow(bool show) => GetWorldCamera()?.Enabled = show;

    public Camera? GetUIRootCamera() => uiRootCamera.Exists() ? uiRootCamera : null;
}
