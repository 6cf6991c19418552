namespace Client;

/// <summary>A fighter in a scene. Changes made while its model is loading take effect once it has loaded, so callers do not have to wait.</summary>
public sealed partial class GOBaseCreature : GOBase
{
    static readonly Vector3 colliderCenter = new(0, 1, 0), colliderSize = new(1, 2, 1);

    readonly bool m_isControlHero;
    BoxCollider? m_controller;
    MapLineMesh? m_mapline;
    Action? whenLoaded, whenThere;

    /// <param name="isControlHero">Whether the player moves the creature, which then needs a collider.</param>
    public GOBaseCreature(BaseData data, bool isControlHero) : base(data, BaseModel.ModelType.BATTLE) => m_isControlHero = isControlHero;

    /// <summary>Whether a battle has created the creature, and will destroy it.</summary>
    public bool IsCreateFromBattle { get; set; }

    /// <summary>Whether the creature has died and disappeared.</summary>
    public bool p_isDeadEnd { get; private set; }

    public override string ToString() => p_Model?.ToString() ?? "";

    public override void onCreateFinish()
    {
        base.onCreateFinish();
        (m_oriHight, m_oriScale) = (p_Model!.p_height, p_Model.getScaleVec3());
        var node = p_Model.p_ModelNode!;
        UtilsGame.SetObjectLayer(Layer.Character, node, onlySetObjLayer: true);
        if (m_isControlHero) m_controller = node.Add(new BoxCollider { Center = colliderCenter, Size = colliderSize });
        CatchUp(node);
    }

    public override void onUpdate(int FrameTime)
    {
        base.onUpdate(FrameTime);
        Shown?.onMaterialUpdate(FrameTime);
        UpdateHurtShow(FrameTime);
        UpdateStill(FrameTime);
        m_head?.Follow();
    }

    public override void setPosition(Vector3 position, bool updateLogic)
    {
        base.setPosition(position, updateLogic);
        updateHeadPos();
    }

    /// <summary>Runs an action that needs the model, now or as soon as it has loaded.</summary>
    public void OnceThere(Action action)
    {
        if (isDesTroyed) return;
        if (p_Model is { IsLoadingModel: false, p_ModelNode: not null }) action();
        else whenThere += action;
    }

    /// <summary>Called when the creature is reused in another battle.</summary>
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
        whenLoaded = whenThere = null;
        foreach (var avatar in m_avatarList) ModelCacheManager.Instance.release(avatar, OwnPriority);
        m_avatarList.Clear();
        (m_modelAvatar, m_modelAvatarController) = (null, null);
        base.onDestroy();
        disPoseHead();
        disPoseMapLine();
    }

    /// <summary>Draws a line on the ground from the creature to its destination.</summary>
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

    /// <summary>Applies the changes that were made while the model was loading.</summary>
    void CatchUp(Node node)
    {
        updateModelScale();
        if (!m_isselfVisible) setVisible(false);
        if (m_isHideInCamera) MoveLayers(true, Layer.Ignor_Character, Layer.Ignor_CharacterEffect);
        if (m_isShowInBlackCamera) MoveLayers(true, Layer.Black_Character, Layer.Black_CharacterEffect);
        if (p_isDeadEnd) node.Active = false;
        updateHeadPos();
        whenLoaded?.Invoke();
        whenThere?.Invoke();
        whenLoaded = whenThere = null;
    }
}
