namespace Client;

public sealed partial class BaseModel
{
    const float ReuseDelay = 0.01f;

    /// <summary>The position of a model until its owner has placed it. The player cannot see the model there.</summary>
    static readonly Vector3 outOfSight = new(0, -1000, 0);

    Action? m_loadFinCall;

    /// <summary>
    /// Loads the model. If it is already loaded, only resets it. If this method is called several times during loading, only the last callback runs.
    /// </summary>
    public void asyncCreateModel(Action completeCall)
    {
        if (!IsLoadingModel && p_ModelNode.Exists())
        {
            reInitModel();
            GameStart.Instance.DelayCall(ReuseDelay, completeCall);
            return;
        }
        if (IsLoadingModel)
        {
            reSetLoadingModel(completeCall);
            return;
        }
        IsLoadingModel = true;
        m_loadFinCall = completeCall;
        var row = Row;
        if (row is null) LoggerHelper.Error($"model_config has no model {p_modelId}");
        if (m_scale == Vector3.Zero) m_scale = new Vector3(row?.scale ?? 1);
        Measure(row);
        p_mainModel = Acquire(row?.main_modelId ?? 0, m_data.HasLastBreakthrough);
        if (p_ridemodelId != 0) p_rideModel = Acquire(RowOf(p_ridemodelId)?.main_modelId ?? 0, false);
        p_mainModel.asyncCreateModel(onOneModelLoadFinish);
        p_rideModel?.asyncCreateModel(onOneModelLoadFinish);
    }

    public void reSetLoadingModel(Action finCall)
    {
        if (!IsLoadingModel)
        {
            LoggerHelper.Error("reSetLoadingModel but has been loaded!");
            return;
        }
        if (p_ModelNode.Exists()) reInitModel();
        m_loadFinCall = finCall;
    }

    /// <summary>Resets the model and makes it a child of the given node, where it stays until it is loaded again.</summary>
    public void cleanToReuse(Node rubbishBox)
    {
        setScale(RowOf(p_modelId)?.scale ?? 1);
        resetLocalPosition();
        clearMaterialEffects();
        setShadowDisplay(true);
        setEffectsShow(true);
        if (!p_ModelNode.Exists()) return;
        foreach (var component in p_ModelNode.Components.ToArray()) component.Destroy();
        AudioSource = null;
        m_actionController = null;
        m_audioSources.Clear();
        p_ModelNode.SetParent(rubbishBox, keepWorldPose: false);
        p_ModelNode.LocalPosition = Vector3.Zero;
        p_ModelNode.Active = false;
        UtilsGame.SetObjectLayer(Layer.Default, p_ModelNode, onlySetObjLayer: true);
    }

    /// <summary>Releases the figure and its mount to the model cache.</summary>
    /// <param name="priority">The priority of both in the cache. -1 for the default.</param>
    public void onDestroy(int priority)
    {
        IsLoadingModel = false;
        IsDestroyed = true;
        ForEachPart(part => ModelCacheManager.Instance.releaseSingleModel(part, priority));
        p_mainModel = p_rideModel = null;
        if (p_ModelNode.Exists()) p_ModelNode.Destroy();
        p_ModelNode = null;
        m_faceAnimator = null;
    }

    BaseSingleModel Acquire(int singleModelId, bool breakfull) =>
        ModelCacheManager.Instance.loadFromCacheOrCreateSingleModel(singleModelId, m_modelType, IsSelfShadow, breakfull);

    void onOneModelLoadFinish()
    {
        if (IsDestroyed || !IsLoadingModel || !IsReady(p_mainModel) || (p_rideModel is not null && !IsReady(p_rideModel))) return;
        IsLoadingModel = false;
        initModelPosAfterFin();
        m_loadFinCall?.Invoke();

        static bool IsReady(BaseSingleModel? single) => single is { IsLoadingModel: false } && single.p_Node.Exists();
    }

    void initModelPosAfterFin()
    {
        p_ModelNode = new Node(p_HeroNode!.Name + "ModelObject");
        var mount = p_ModelNode;
        if (p_RideNode is not null)
        {
            Attach(p_RideNode, p_ModelNode);
            mount = UtilsGame.GetChild(p_RideNode, CreatureDefine.RIDE_ROOT_NAME) ?? p_RideNode;
        }
        Attach(p_HeroNode, mount);
        p_resPath = p_mainModel!.p_resPath;
        FindAttachmentNodes(p_HeroNode);
        reInitModel();
        updateBillBord();
    }

    static void Attach(Node node, Node parent)
    {
        node.SetParent(parent, keepWorldPose: false);
        (node.LocalPosition, node.LocalRotation, node.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    /// <summary>Resets the model to the state of a newly loaded one, since the previous owner of a cached model may have changed it.</summary>
    void reInitModel()
    {
        setShadowDisplay(!ShadowManager.Instance.p_isDynamicShadow && m_modelType != ModelType.CAMP);
        p_ModelNode!.SetParent(null);
        resumeScale();
        p_ModelNode.LocalAngles = Vector3.One;
        p_ModelNode.Position = outOfSight;
        p_ModelNode.Active = true;
        InitTint();
        p_mainModel!.OnReinitModel(m_data.HasLastBreakthrough);
        InitFace();
        InitVoice();
        if (m_modelType != ModelType.CAMP) FigureParts.AddSwingingBones(p_HeroNode!);
        SetDynBonesEnable(false);
        foreach (var box in p_HeroNode!.GetAll<BoxCollider>(includeInactive: true).Where(box => box.Node != p_HeroNode))
            box.Enabled = m_modelType == ModelType.NORMAL;
        playFaceAnim(ActionNameDefine.ACTION_ZOMBIE_IDLE);
    }
}
