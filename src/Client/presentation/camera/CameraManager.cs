using System.Numerics;
using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

/// <summary>
/// Knows the camera of the world scene and that of the interface, and moves the former: one main move decides its pose,
/// others such as a shake add to that.
/// </summary>
public sealed partial class CameraManager : BaseManager<CameraManager>
{
    const float LookAtHeight = 1.4f;
    const string MainCameraName = "MainCamera";

    readonly CameraData m_updateData = new();
    readonly CameraData m_mainData = new();
    readonly CameraData m_initData = new();
    Node? m_cameraLookAtForm;
    Vector3 m_cameraLookAt;
    Camera? m_UIrootCamera;
    Camera? m_worldCamera;

    /// <summary>The one camera through which the level that stands is seen; none while it is off.</summary>
    public static Camera? MainCamera => World.Current.Find(MainCameraName)?.Get<Camera>() is { IsLive: true } camera ? camera : null;

    public void start()
    {
        m_UIrootCamera = World.Current.Find("UIRoot/Camera")?.Get<Camera>();
        m_skillMove.LoadCameraData();
        m_blackEffect.LoadBlackBoard();
    }

    public void onSceneLeave() => clearAllAction();

    public void clearAllAction()
    {
        StopBlack();
        clearCurMove(false);
        clearAllEffet();
        stopEffects();
    }

    public void ClearCurAction()
    {
        clearCurMove(false);
        clearAllEffet();
        StopShakeScreen();
    }

    public Camera? GetWorldCamera() => m_worldCamera.Exists() ? m_worldCamera : null;

    public Camera? GetUIRootCamera() => m_UIrootCamera.Exists() ? m_UIrootCamera : null;

    /// <summary>The camera that draws figures: the one of a black screen while that is shown.</summary>
    public Camera? GetCharacterCamera() => m_blackEffect.IsBlacking ? m_blackEffect.BlackCamera : GetWorldCamera();

    /// <summary>The pose from which moves start and to which they return. It changes with every move that stays.</summary>
    public CameraData getCurCameraData() => m_mainData;

    /// <summary>The pose of the frame that is being made.</summary>
    public CameraData getUpdateCameraData() => m_updateData;

    public void useDataToCamera(CameraData data)
    {
        if (GetWorldCamera() is not { } camera) return;
        (camera.FieldOfView, camera.Near, camera.Far) = (data.m_fFieldOfView, data.m_fNearClipPlane, data.m_fFarClipPlane);
        camera.Node.Position = data.m_kCameraPos;
        camera.Node.WorldAngles = data.m_kCameraRot;
        if (m_blackEffect.IsBlacking) m_blackEffect.ResetBlackCamera();
    }

    public void Reset()
    {
        useDataToCamera(m_mainData);
        OnCameraChange();
    }

    [ForScripts] public void ResetToInit() => useDataToCamera(m_initData);

    /// <summary>Whoever moves the world camera says so here, for all that follows it on the screen.</summary>
    public void OnCameraChange()
    {
        UICenterManager.Instance.OnCameraChange();
        HeadManager.Instance.update();
        FlyWordManager.Instance.UpdatePosWhenCamearChange();
    }

    /// <summary>Puts the camera somewhere for good.</summary>
    /// <param name="filedOfView">Not a number keeps the current one.</param>
    public void setConstentCameraPos(Vector3 position, Vector3 eulerAngles, float filedOfView)
    {
        m_mainData.setData(position, eulerAngles, filedOfView, float.NaN, float.NaN);
        if (GetWorldCamera() is not { } camera) return;
        camera.Node.WorldAngles = eulerAngles;
        camera.Node.Position = position;
        if (!float.IsNaN(filedOfView)) camera.FieldOfView = filedOfView;
    }

    /// <summary>The same, looking at a node. The field of view counts from the next move on.</summary>
    public void setConstentCameraPos(Vector3 position, Node target, float filedOfView)
    {
        var angles = Angles.FromRotation(Angles.Look(target.Position - position, Vector3.UnitY));
        setConstentCameraPos(position, angles, float.NaN);
        m_mainData.setData(position, angles, filedOfView, float.NaN, float.NaN);
    }

    /// <summary>What the camera circles around. The height is always that of a head.</summary>
    [ForScripts] public void setCameraLookAt(Node? lookAt, float height) => m_cameraLookAtForm = lookAt;

    public Vector3 getCameraLookAt() =>
        m_cameraLookAtForm.Exists() ? m_cameraLookAtForm.Position + new Vector3(0, LookAtHeight, 0) : m_cameraLookAt;

    public Vector3 GetCameraRightDir() => GetWorldCamera()?.Node.Right ?? Vector3.Zero;

    public float getOriFOV() => m_initData.m_fFieldOfView;
}
