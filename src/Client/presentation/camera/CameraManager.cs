using System.Numerics;
using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

/// <summary>
/// Knows the camera of the world scene and that of the interface, and moves the former. It has no camera effects yet:
/// a move that ends is over at once, one that goes on leaves the camera as it is.
/// </summary>
public sealed partial class CameraManager : BaseManager<CameraManager>
{
    const float LookAtHeight = 1.4f;

    /// <summary>What other cameras show, the models of windows among it: some of these stand amid the scene.</summary>
    static readonly Layer[] hidden =
        [Layer.Ignor_Character, Layer.Ignor_CharacterEffect, Layer.Ignor_Building, Layer.Black_Character, Layer.Black_CharacterEffect, Layer.UIModel];

    readonly CameraData m_mainData = new();
    readonly CameraData m_initData = new();
    readonly CameraData m_updateData = new();
    Camera? m_UIrootCamera;
    Camera? m_worldCamera;
    Node? m_cameraLookAtForm;
    Vector3 m_cameraLookAt;

    public void start() => m_UIrootCamera = World.Current.Find("UIRoot/Camera")?.Get<Camera>();

    public Camera? GetWorldCamera() => m_worldCamera.Exists() ? m_worldCamera : null;

    public Camera? GetUIRootCamera() => m_UIrootCamera.Exists() ? m_UIrootCamera : null;

    /// <summary>The camera that draws figures: the one of a black screen while that is shown.</summary>
    public Camera? GetCharacterCamera() => GetWorldCamera();

    /// <summary>Takes over the camera of a new scene.</summary>
    /// <param name="cullingUI">It does not draw what lies on the layer of the interface.</param>
    public void setWorldCamera(Camera? camera, bool cullingUI)
    {
        m_worldCamera = camera;
        if (camera is null) return;
        var ui = Layers.Mask(Layer.UI);
        camera.CullingMask = (cullingUI ? camera.CullingMask & ~ui : camera.CullingMask | ui) & ~Layers.Mask(hidden);
    }

    /// <summary>Takes the pose that the map gave its camera as the one to start from.</summary>
    public void InitCameraAfterSceneLoad(bool isMainCity)
    {
        if (GetWorldCamera() is not { } camera) return;
        (m_cameraLookAtForm, m_cameraLookAt) = (null, Vector3.Zero);
        m_initData.setData(camera.Node.Position, camera.Node.WorldAngles, camera.FieldOfView, camera.Far, camera.Near);
        m_mainData.setData(m_initData);
        m_updateData.setData(m_initData);
    }

    public bool GetWorldCameraIsShow() => GetWorldCamera() is { Enabled: true };

    /// <summary>Windows that fill the screen switch the world off behind them.</summary>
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

    public CameraData getCurCameraData() => m_mainData;

    public CameraData getUpdateCameraData() => m_updateData;

    public void useDataToCamera(CameraData data)
    {
        if (GetWorldCamera() is not { } camera) return;
        (camera.FieldOfView, camera.Near, camera.Far) = (data.m_fFieldOfView, data.m_fNearClipPlane, data.m_fFarClipPlane);
        camera.Node.Position = data.m_kCameraPos;
        camera.Node.WorldAngles = data.m_kCameraRot;
    }

    public void Reset()
    {
        useDataToCamera(m_mainData);
        OnCameraChange();
    }

    public void ResetToInit() => useDataToCamera(m_initData);

    /// <summary>Whoever moves the world camera says so here, for all that follows it on the screen.</summary>
    public void OnCameraChange() { }

    /// <summary>Puts the camera somewhere for good.</summary>
    /// <param name="filedOfView">Not a number keeps the current one.</param>
    public void setConstentCameraPos(Vector3 position, Vector3 eulerAngles, float filedOfView)
    {
        m_mainData.setData(position, eulerAngles, filedOfView, float.NaN, float.NaN);
        useDataToCamera(m_mainData);
    }

    public void setConstentCameraPos(Vector3 position, Node target, float filedOfView)
    {
        var rotation = Angles.Look(target.Position - position, Vector3.UnitY);
        setConstentCameraPos(position, Angles.FromRotation(rotation), filedOfView);
    }

    public void setCameraLookAt(Node? lookAt, float height) => m_cameraLookAtForm = lookAt;

    public Vector3 getCameraLookAt() =>
        m_cameraLookAtForm.Exists() ? m_cameraLookAtForm.Position + new Vector3(0, LookAtHeight, 0) : m_cameraLookAt;

    public Vector3 GetCameraRightDir() => GetWorldCamera() is { } camera ? Vector3.Transform(Vector3.UnitX, camera.Node.Rotation) : Vector3.Zero;

    public float getOriFOV() => m_initData.m_fFieldOfView;

    public void setTmpCamera(Camera camera) { }
    public void removeTmpCameras() { }
    public void setTmpCameraBelowUI() { }
    public void resumeCameraBelowUI() { }
    public float GetAdjustHFovRate() => 1;
    public void AdjustHorzontalFov(Camera? camera) { }
    public float CacleScaleFov(float f, float min, float max) => Math.Clamp(m_mainData.m_fFieldOfView * f, min, max);
    public void updatePerformence() { }
    public static void updateCameraPerformence(Camera camera, bool modelcamera) { }
    public void setAntiAliase(bool opentag) { }
}
