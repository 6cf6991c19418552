namespace Client;

// Setup of the cameras: layers, field of view and quality.
public sealed partial class CameraManager
{
    /// <summary>A camera whose image is temporarily drawn behind the interface, and its original depth in the drawing order.</summary>
    public readonly record struct TempCamera(float depth, Camera camera);

    const float DesignAspect = 1.7786666f;
    const int RainWeather = 1;

    static readonly uint hidden =
        Layers.Mask(Layer.Ignor_Character, Layer.Ignor_CharacterEffect, Layer.Ignor_Building, Layer.Black_Character, Layer.Black_CharacterEffect);

    readonly List<TempCamera> m_modelCameras = [];
    /// <summary>The factor by which the camera's current field of view has been widened for a narrow window.</summary>
    float m_fAdjustHFovRate = 1;

    /// <summary>
    /// Raised when the window's aspect ratio changes. The argument is the factor by which all cameras must multiply their field of view.
    /// </summary>
    public event Action<float>? FieldOfViewScaled;

    /// <summary>Sets the camera of a new scene.</summary>
    /// <param name="cullingUI">Whether to exclude the interface layer.</param>
    public void setWorldCamera(Camera? camera, bool cullingUI)
    {
        m_worldCamera = camera;
        if (camera is null) return;
        var ui = Layers.Mask(Layer.UI);
        camera.CullingMask = (cullingUI ? camera.CullingMask & ~ui : camera.CullingMask | ui) & ~hidden;
    }

    /// <summary>Prepares the camera for a new map. Stores its current pose as the initial pose.</summary>
    public void InitCameraAfterSceneLoad(bool isMainCity)
    {
        m_mainMove = null;
        m_cameraLookAtForm = null;
        m_fAdjustHFovRate = GetAdjustHFovRate();
        if (GetWorldCamera() is { } camera)
        {
            m_initData.Take(camera);
            m_mainData.setData(m_initData);
            m_updateData.setData(m_initData);
        }
        AdjustHorzontalFov(GetWorldCamera());
        setAntiAliase(true);
        updatePerformence();
        m_cameraLookAt = Map?.FocusPoint ?? Vector3.Zero;
    }

    static MapSceneSettings? Map => SceneManager.Instance.m_mapDetail is { IsDestroyed: false } map ? map : null;

    public bool GetWorldCameraIsShow() => GetWorldCamera() is { Enabled: true };

    /// <summary>Switches the world camera on or off. Full-screen windows switch it off, since they cover the world.</summary>
    public void setWorldCameraShow(bool show)
    {
        if (GetWorldCamera() is not { } camera || camera.IsLive == show) return;
        camera.Enabled = show;
        setUICameraClearType(!show);
    }

    public void setUICameraClearType(bool isColor)
    {
        if (GetUIRootCamera() is not { } camera) return;
        camera.Clear = isColor ? ClearKind.Color : ClearKind.Depth;
        camera.Background = Color.Black;
    }

    [ForScripts] public void setTmpCamera(Camera camera) => m_modelCameras.Add(new TempCamera(camera.Depth, camera));

    [ForScripts] public void removeTmpCameras() => m_modelCameras.Clear();

    [ForScripts] public void setTmpCameraBelowUI()
    {
        if (GetUIRootCamera() is not { } ui) return;
        foreach (var temporary in m_modelCameras) temporary.camera.Depth = ui.Depth - 1;
    }

    [ForScripts] public void resumeCameraBelowUI()
    {
        foreach (var (depth, camera) in m_modelCameras) camera.Depth = depth;
    }

    /// <summary>
    /// Returns the factor by which the field of view is widened in narrow windows, so that they show as much of the scene's width as other windows.
    /// </summary>
    public float GetAdjustHFovRate() => Math.Max(1, DesignAspect * Screen.Height / Screen.Width);

    public void AdjustHorzontalFov(Camera? camera)
    {
        if (camera is null) LoggerHelper.Error("_kCamera == null", true);
        else camera.FieldOfView *= GetAdjustHFovRate();
    }

    /// <summary>Adapts the camera's current field of view to a new window size.</summary>
    public void AdaptToWindow()
    {
        var change = GetAdjustHFovRate() / m_fAdjustHFovRate;
        m_fAdjustHFovRate = GetAdjustHFovRate();
        if (GetWorldCamera() is not { } camera) return;
        camera.FieldOfView *= change;
        FieldOfViewScaled?.Invoke(change);
        if (m_blackEffect.IsBlacking) m_blackEffect.ResetBlackCamera();
        OnCameraChange();
    }

    [ForScripts] public float CacleScaleFov(float f, float min, float max) =>
        GetAdjustHFovRate() * Math.Clamp(m_mainData.m_fFieldOfView * f, min, max);

    public void updatePerformence()
    {
        if (GetWorldCamera() is not { } camera) return;
        updateCameraPerformence(camera, false);
        if (Map is not { } map) return;
        if (map.Weather == RainWeather && GamePerformance.Instance.IsUseWeatherSystem) camera.Node.GetOrAdd<MapRain>().Intensity = map.WeatherIntensity;
        else camera.Node.Get<MapRain>()?.Destroy();
    }

    /// <summary>
    /// Applies the player's quality settings. They apply to all cameras, not only to the given one, since the renderer has no separate settings for
    /// each camera.
    /// </summary>
    public static void updateCameraPerformence(Camera camera, bool modelcamera)
    {
        var quality = camera.World.Service<RenderScene>().Quality;
        var setting = GamePerformance.Instance;
        quality.Bloom = setting.IsUseBloom;
        quality.AntiAliasing = setting.AntiAliasing;
        quality.BloomPasses = Math.Max(1, setting.BloomblurIterations - 1);
    }

    /// <summary>Does nothing by default. Scripts can replace it to switch anti-aliasing off during battles.</summary>
    public void setAntiAliase(bool opentag) { }
}
