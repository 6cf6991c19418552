using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

/// <summary>
/// Manages the cameras of the world and the interface. One main move sets the world camera's pose, and effects such as shakes are added to it.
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

    /// <summary>The world's active main camera. Null while it is switched off.</summary>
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

    /// <summary>The camera that draws figures. During a black screen this is the black screen's own camera.</summary>
    public Camera? GetCharacterCamera() => m_blackEffect.IsBlacking ? m_blackEffect.BlackCamera : GetWorldCamera();

    /// <summary>
    /// The pose from which moves start and to which they return. Moves with <see cref="BaseCameraEffect.p_isUpdate2MainData"/> change it.
    /// </summary>
    public CameraData getCurCameraData() => m_mainData;

    /// <summary>The pose of the current frame, including all effects.</summary>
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

    /// <summary>
    /// Updates everything on screen that follows the world camera, such as markers above heads. Call it after every change of the camera.
    /// </summary>
    public void OnCameraChange()
    {
        UICenterManager.Instance.OnCameraChange();
        HeadManager.Instance.update();
        FlyWordManager.Instance.UpdatePosWhenCamearChange();
    }

    /// <summary>Moves the camera permanently.</summary>
    /// <param name="filedOfView">NaN keeps the current one.</param>
    public void setConstentCameraPos(Vector3 position, Vector3 eulerAngles, float filedOfView)
    {
        m_mainData.setData(position, eulerAngles, filedOfView, float.NaN, float.NaN);
        if (GetWorldCamera() is not { } camera) return;
        camera.Node.WorldAngles = eulerAngles;
        camera.Node.Position = position;
        if (!float.IsNaN(filedOfView)) camera.FieldOfView = filedOfView;
    }

    /// <summary>Moves the camera permanently and turns it towards a node. The field of view only applies from the next move on.</summary>
    public void setConstentCameraPos(Vector3 position, Node target, float filedOfView)
    {
        var angles = Angles.FromRotation(Angles.Look(target.Position - position, Vector3.UnitY));
        setConstentCameraPos(position, angles, float.NaN);
        m_mainData.setData(position, angles, filedOfView, float.NaN, float.NaN);
    }

    /// <summary>Sets the node that the camera orbits. The height is ignored: it is always that of a head.</summary>
    [ForScripts] public void setCameraLookAt(Node? lookAt, float height) => m_cameraLookAtForm = lookAt;

    public Vector3 getCameraLookAt() =>
        m_cameraLookAtForm.Exists() ? m_cameraLookAtForm.Position + new Vector3(0, LookAtHeight, 0) : m_cameraLookAt;

    public Vector3 GetCameraRightDir() => GetWorldCamera()?.Node.Right ?? Vector3.Zero;

    public float getOriFOV() => m_initData.m_fFieldOfView;
}
