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

    /// <summary>Whether the interface stands on black or over the world.</summary>
    public void setUICameraClearType(bool isColor) => GetUIRootCamera()?.Clear = isColor ? ClearKind.Color : ClearKind.Depth;

    public Camera? GetUIRootCamera() => uiRootCamera.Exists() ? uiRootCamera : null;
}
