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
    readonly CameraSkillControllEffect m_skillMove = new();
    readonly CameraBlackEffect m_blackEffect = new();
    readonly CameraKillSkillEffect m_killskillEffect = new();
    readonly List<BaseCameraEffect> m_additionEffects = [];
    BaseCameraEffect? m_mainMove;
    Action<EffectType>? _onMainMoveFin;
    int m_handler;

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

    /// <summary>The camera that draws figures. While the screen is darkened, this is a separate camera.</summary>
    public Camera? GetCharacterCamera() => m_blackEffect.IsBlacking ? m_blackEffect.BlackCamera : GetWorldCamera();

    /// <summary>
    /// The pose from which camera movements start, and to which the camera usually returns. A movement with
    /// <see cref="BaseCameraEffect.p_isUpdate2MainData"/> changes this pose, so that the camera stays where the movement ends.
    /// </summary>
    public CameraData getCurCameraData() => m_mainData;

    /// <summary>The pose of the current frame, including all effects.</summary>
    public CameraData getUpdateCameraData() => m_updateData;

    /// <summary>Applies a pose to the world camera and adapts its field of view to the window.</summary>
    public void useDataToCamera(CameraData data)
    {
        if (GetWorldCamera() is not { } camera) return;
        camera.FieldOfView = data.m_fFieldOfView * GetAdjustHFovRate();
        camera.Near = data.m_fNearClipPlane;
        camera.Far = data.m_fFarClipPlane;
        camera.Node.Position = data.m_kCameraPos;
        camera.Node.WorldAngles = data.m_kCameraRot;
        if (m_blackEffect.IsBlacking) m_blackEffect.ResetBlackCamera();
    }

    public void Reset()
    {
        useDataToCamera(m_mainData);
        OnCameraChange();
    }

    public void ResetToInit() => useDataToCamera(m_initData);

    /// <summary>
    /// Updates everything on screen that follows the world camera, such as markers above heads. Call it after every change of the camera.
    /// </summary>
    public void OnCameraChange()
    {
        UICenterManager.Instance.OnCameraChange();
        HeadManager.Instance.update();
        FlyWordManager.Instance.UpdatePosWhenCamearChange();
    }

    /// <summary>Moves the camera. Camera moves that run later return to this new pose.</summary>
    /// <param name="filedOfView">NaN keeps the current one.</param>
    public void setConstentCameraPos(Vector3 position, Vector3 eulerAngles, float filedOfView)
    {
        m_mainData.setData(position, eulerAngles, filedOfView, float.NaN, float.NaN);
        if (GetWorldCamera() is not { } camera) return;
        camera.Node.WorldAngles = eulerAngles;
        camera.Node.Position = position;
        if (!float.IsNaN(filedOfView)) camera.FieldOfView = filedOfView * GetAdjustHFovRate();
    }

    /// <summary>
    /// Like the other overload, but turns the camera towards a node. The new field of view is only used when the next camera move starts.
    /// </summary>
    public void setConstentCameraPos(Vector3 position, Node target, float filedOfView)
    {
        var angles = Angles.FromRotation(Angles.Look(target.Position - position, Vector3.UnitY));
        setConstentCameraPos(position, angles, float.NaN);
        m_mainData.setData(position, angles, filedOfView, float.NaN, float.NaN);
    }

    /// <summary>
    /// Sets the node that the camera orbits. Ignores the height, because the camera always looks at a point at head height above the node.
    /// </summary>
    [ForScripts] public void setCameraLookAt(Node? lookAt, float height) => m_cameraLookAtForm = lookAt;

    public Vector3 getCameraLookAt() =>
        m_cameraLookAtForm.Exists() ? m_cameraLookAtForm.Position + new Vector3(0, LookAtHeight, 0) : m_cameraLookAt;

    public Vector3 GetCameraRightDir() => GetWorldCamera()?.Node.Right ?? Vector3.Zero;

    /// <summary>Returns the scene's original field of view, adapted to the window.</summary>
    public float getOriFOV() => m_initData.m_fFieldOfView * GetAdjustHFovRate();

    public EffectType MainMoveType => m_mainMove?.p_EffectType ?? EffectType.NULL;

    /// <summary>Whether a skill is moving the camera. The battle waits until the move has ended.</summary>
    public bool getCamearIsSkillMoving() => MainMoveType is EffectType.SKILLCONTROLL or EffectType.PRESKILL_CONTROLL or EffectType.CREATURE_CONTROLL;

    /// <summary>Starts the updates of the camera.</summary>
    /// <param name="time">The interval in milliseconds. 0 updates every frame.</param>
    public void startEffects(int time)
    {
        if (m_handler == 0) m_handler = Global.schedulerMgr.register(onUpdate, time, false);
    }

    public void stopEffects()
    {
        if (m_handler != 0) Global.schedulerMgr?.unregister(m_handler);
        m_handler = 0;
    }

    /// <summary>Updates the camera's pose. If no move or effect is running, does not change the pose, since other code may have set it.</summary>
    /// <param name="deltaTime">Game time in milliseconds.</param>
    public void onUpdate(int deltaTime, int curTime)
    {
        m_blackEffect.onUpdate(deltaTime, curTime);
        if (m_mainMove is null && m_additionEffects.Count == 0) return;
        m_updateData.setData(m_mainData);
        var isFinished = UpdateMainMove(deltaTime, curTime);
        for (var i = m_additionEffects.Count - 1; i >= 0; i--)
        {
            var effect = m_additionEffects[i];
            if (!effect.Update(deltaTime, curTime, m_updateData)) continue;
            effect.Stop();
            m_additionEffects.RemoveAt(i);
        }
        useDataToCamera(m_updateData);
        OnCameraChange();
        if (isFinished) clearCurMove(true);
    }

    bool UpdateMainMove(int deltaTime, int curTime)
    {
        if (m_mainMove is not { } move) return false;
        var isDone = move.Update(deltaTime, curTime, m_updateData);
        if (move.p_isUpdate2MainData || isDone && MainMoveType == EffectType.RETURN_BACK) Commit();
        return isDone;
    }

    void Commit()
    {
        // While the camera follows a target, the centre of its orbit must move by the same distance as the camera.
        if (MainMoveType == EffectType.FOLLOW) m_cameraLookAt += m_updateData.m_kCameraPos - m_mainData.m_kCameraPos;
        m_mainData.setData(m_updateData);
    }

    /// <summary>Lets a new move control the camera. The previous move is dropped: neither its Stop method nor its callback is called.</summary>
    public void setMainMove(BaseCameraEffect move, Action<EffectType>? finCall)
    {
        m_mainMove = move;
        move.Start();
        _onMainMoveFin = finCall;
    }

    public void clearCurMove(bool isCallFin)
    {
        var type = MainMoveType;
        // Clears the old move before the callback, which may start the next move immediately.
        var (move, callback) = (m_mainMove, _onMainMoveFin);
        (m_mainMove, _onMainMoveFin) = (null, null);
        move?.Stop();
        if (isCallFin) callback?.Invoke(type);
    }

    /// <summary>Stops the main move if it has this type. Never calls its callback, even if isCallFin is true.</summary>
    public void stopByType(EffectType stopType, bool isCallFin)
    {
        if (m_mainMove is not null && MainMoveType == stopType) clearCurMove(false);
    }

    public void startAddationEffect(BaseCameraEffect eff)
    {
        eff.Start();
        m_additionEffects.Add(eff);
    }

    public void clearAddationEffetByType(EffectType type)
    {
        for (var i = m_additionEffects.Count - 1; i >= 0; i--)
        {
            if (m_additionEffects[i].p_EffectType != type) continue;
            m_additionEffects[i].Stop();
            m_additionEffects.RemoveAt(i);
        }
    }

    public void clearAllEffet()
    {
        for (var i = m_additionEffects.Count - 1; i >= 0; i--) m_additionEffects[i].Stop();
        m_additionEffects.Clear();
    }
}
