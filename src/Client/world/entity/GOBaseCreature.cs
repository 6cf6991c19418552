namespace Client;

/// <summary>A fighter in a scene. Changes that are made before its model has loaded take effect when the model is ready.</summary>
public sealed partial class GOBaseCreature : GOBase
{
    static readonly Vector3 colliderCenter = new(0, 1, 0), colliderSize = new(1, 2, 1);

    readonly bool m_isControlHero;
    BoxCollider? m_controller;
    MapLineMesh? m_mapline;
    Action? whenLoaded, pendingActions;

    /// <param name="isControlHero">Whether the player controls the creature's movement. If so, the creature gets a collider.</param>
    public GOBaseCreature(BaseData data, bool isControlHero) : base(data, BaseModel.ModelType.BATTLE) => m_isControlHero = isControlHero;

    /// <summary>Whether a battle created the creature. If so, the battle also removes it.</summary>
    public bool IsCreateFromBattle { get; set; }

    /// <summary>Whether the creature has died and is no longer visible.</summary>
    public bool p_isDeadEnd { get; private set; }

    public override string ToString() => p_Model?.ToString() ?? "";

    public override void onCreateFinish()
    {
        (m_oriHight, m_oriScale) = (p_Model!.p_height, p_Model.getScaleVec3());
        var node = p_Model.p_ModelNode!;
        UtilsGame.SetObjectLayer(Layer.Character, node, onlySetObjLayer: true);
        if (m_isControlHero) m_controller = node.Add(new BoxCollider { Center = colliderCenter, Size = colliderSize });
        CatchUp(node);
    }

    public override void onUpdate(int FrameTime)
    {
        VisibleModel?.onMaterialUpdate(FrameTime);
        UpdateHurtShow(FrameTime);
        UpdateFreeze(FrameTime);
        m_head?.Follow();
    }

    public override void setPosition(Vector3 position, bool updateLogic)
    {
        base.setPosition(position, updateLogic);
        updateHeadPos();
    }

    public void RunWhenModelLoaded(Action action)
    {
        if (isDesTroyed) return;
        if (p_Model is { IsLoadingModel: false, p_ModelNode: not null }) action();
        else pendingActions += action;
    }

    /// <summary>Gives the creature the data for a new battle, so that a creature from an earlier battle can be reused.</summary>
    public void onEnterBattle(BaseData data)
    {
        if (isDesTroyed) LoggerHelper.Error("When Reused in Battle Had been Destroyed");
        else reSetData(data);
    }

    public void onLeaveBattle()
    {
        if (!isDesTroyed) disPoseHead();
    }

    public void setDeadEnd()
    {
        p_isDeadEnd = true;
        p_Model?.setShadowDisplay(!ShadowManager.Instance.p_isDynamicShadow);
        p_Model?.p_ModelNode?.Active = false;
    }

    public override void onDestroy()
    {
        onLeaveWorld();
        if (isDesTroyed) return;
        whenLoaded = pendingActions = null;
        foreach (var avatar in m_avatarList) ModelCacheManager.Instance.release(avatar);
        m_avatarList.Clear();
        (m_modelAvatar, m_modelAvatarController) = (null, null);
        base.onDestroy();
        disPoseHead();
        disPoseMapLine();
    }

    public void createMapLine(int instuctId, Vector3 target)
    {
        var from = getLocation();
        target.Y = from.Y;
        if (m_mapline is null) m_mapline = MapLineManager.Instance.createMapLine(instuctId, from, target);
        else m_mapline.SetData(instuctId, from, target);
    }

    public void disPoseMapLine()
    {
        if (m_mapline is null) return;
        MapLineManager.Instance.dispose(m_mapline);
        m_mapline = null;
    }

    /// <summary>Applies the changes that were made to the creature while its model was loading.</summary>
    void CatchUp(Node node)
    {
        updateModelScale();
        if (!m_isselfVisible) setVisible(false);
        if (m_isHideInCamera) MoveLayers(true, Layer.Ignor_Character, Layer.Ignor_CharacterEffect);
        if (m_isShowInBlackCamera) MoveLayers(true, Layer.Black_Character, Layer.Black_CharacterEffect);
        if (p_isDeadEnd) node.Active = false;
        updateHeadPos();
        whenLoaded?.Invoke();
        pendingActions?.Invoke();
        whenLoaded = pendingActions = null;
    }

    const string Idle = "idle_battle";

    ActionController? m_modelAvatarController;

    ActionController? Actions => m_modelAvatarController ?? p_actionController;
    ActionController? LiveActions => isDesTroyed ? null : Actions;

    /// <param name="onActionFin">Called once with the action's name when the action has ended. Called immediately if the creature cannot perform it.</param>
    /// <param name="finTime">The fraction of the action after which it counts as ended. 1 is the whole action.</param>
    /// <param name="durationTime">The time in seconds after which the action counts as ended. If it is 0 or less, the action's own length counts.</param>
    public void setAction(string action, Action<string>? onActionFin = null, float finTime = 1, bool crossFade = false, float durationTime = float.MinValue)
    {
        if (isDesTroyed) return;
        if (Actions is { } actions) actions.setAction(action, onActionFin, finTime, crossFade, durationTime);
        else whenLoaded = () => setAction(action, onActionFin, finTime, crossFade, durationTime);
    }

    public bool hasAction(string action) => LiveActions?.hasAction(action) ?? false;
    public bool isAction(string action) => LiveActions?.isAction(action) ?? false;
    public string getCurSetAction() => LiveActions?.getCurSetAction() ?? Idle;
    public void SetActionInTime(string action, float starttime) => LiveActions?.SetActionInTime(action, starttime);
    public void setActionTargetPos(Vector3 pos) => LiveActions?.setActionTargetPos(pos);
    public float getActionTime() => LiveActions?.getActionTime() ?? 0;
    public void pauseAction() => LiveActions?.pauseAction(isClear: false);
    public void resumeAction() => LiveActions?.resumeAction();
    public void SetAnimatorSpeed(float speed) => LiveActions?.SetAnimatorSpeed(speed);
    int m_stilltime;

    /// <summary>Stops the creature's animation for a moment, to emphasize a hit.</summary>
    /// <param name="time">The duration in milliseconds.</param>
    public void FreezeAnimation(int time)
    {
        m_stilltime = time;
        SetAnimatorSpeed(0);
    }

    void UpdateFreeze(int FrameTime)
    {
        if (m_stilltime <= 0) return;
        m_stilltime -= FrameTime;
        if (m_stilltime <= 0) SetAnimatorSpeed(1);
    }

    public bool isPause() => LiveActions?.isPauseAnimator() ?? false;

    public override void resetModelFromAction()
    {
        removeModelScale(MODEL_SCALE_KEY_ACTION_ACTOR);
        resetPosistionFromAction();
    }

    /// <summary>Continues the creature's current action on the model that has become visible.</summary>
    void setAvatarAction(BaseModel? model, ActionController? previous)
    {
        var (action, onActionFin) = (Idle, default(Action<string>));
        previous?.getCurAction(out action, out onActionFin);
        previous?.pauseAction(isClear: true);
        m_modelAvatarController = model?.FatchActionController();
        m_modelAvatarController?.initEventProc(this, model);
        Actions?.resumeAction();
        if (action.Length > 0) Actions?.setAction(action, onActionFin);
    }
}
