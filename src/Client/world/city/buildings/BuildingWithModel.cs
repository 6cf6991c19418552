/*
 * Builds and removes a building's scene nodes, and swaps its model when its data asks for another.
 * CreateBuilding makes an outer node for position and rotation and an inner one for the model,
 * then starts loading the model and the ground independently. Each load calls TriggerCreateEnd
 * when it ends, and IsFinishedLoad holds only once both are there. OnModelDoChange later repeats
 * the model load alone, while the nodes and the ground stay. Selection and editor changes animate
 * or lift the model and refresh the signs.
 */
namespace Client;

/// <summary>A building with a 3D model of its own. The model changes when the building is upgraded or breaks.</summary>
public partial class BuildingWithModel(BuildingVo data) : Building(data)
{
    const int SmokeEffectId = 1000123;
    const string IdleAction = "idle", ChooseAction = "choose", SetAction = "set";

    protected BaseModel? p_buildingModel;
    protected Node? m_buildingGo;
    protected Node? m_buildingModelGo;
    /// <summary>
    /// The area type at the last shadow projection. It starts at -1 so that the first placement
    /// differs from a normal area type.
    /// </summary>
    int m_lastownerarea = -1;
    BaseEffect? m_smoke;
    /// <summary>Subscriptions of subclasses to events that change the building's marker. They end when the building is removed.</summary>
    private protected readonly Subscriptions news = new();

    /// <summary>
    /// Model and ground may finish in either order, so both are checked. Code that uses the model
    /// without a null check relies on this.
    /// </summary>
    public override bool IsFinishedLoad => isGroundLoaded && p_buildingModel is { IsLoadingModel: false, p_ModelNode: not null };

    public override void CreateBuilding(Action? endcall)
    {
        base.CreateBuilding(endcall);
        var city = BuildingCityManager.Instance;
        m_buildingGo = new Node("Building", GetIsObstacleBuilding() ? city.GetObstacleParent() : city.GetBuildingParent());
        m_buildingModelGo = new Node("BuildingModel", m_buildingGo);
        // The nodes are placed before anything loads, so the model and the ground appear at the
        // right spot.
        ResumePosAndDir();
        LoadModel(() =>
        {
            // The sign is created in this callback because it attaches to the model.
            if (GetIsObstacleBuilding()) updateObstacleCreateHead();
            else createHead();
            TriggerCreateEnd();
        });
        LoadGround();
    }

    public override void ToDestroy()
    {
        // The subscriptions end first, so that no event reaches a building that is partly taken
        // apart.
        news.End();
        base.ToDestroy();
        // The model goes back to the cache before its parent node is destroyed. Otherwise it could
        // be destroyed with that node.
        ReleaseModel();
        ReleaseGround();
        RemoveInterHero();
        if (m_buildingGo.Exists()) m_buildingGo.Destroy();
        m_buildingGo = null;
    }

    public override bool GetIsSelfGo(Node go) => p_buildingModel is { p_HeroNode: { } node } && node == go;
    public override Vector3 GetCurPosition() => m_buildingGo?.Position ?? Vector3.Zero;
    public override Vector3 GetTopPosition() => p_buildingModel?.p_HeadTop?.Position ?? GetCurPosition();

    public override void SetShowInCamera(bool isshow)
    {
        // Nothing is done unless the visibility changes, which keeps repeated calls cheap.
        if (m_isincamrea == isshow) return;
        base.SetShowInCamera(isshow);
        m_buildingGo?.Active = isshow;
        m_beattackhead?.setVisible(isshow);
    }

    protected override void _updateIsChoosed()
    {
        base._updateIsChoosed();
        m_buildBaseOrNullForObstacle?.SetIsInEditor(m_ischoosed, m_isineditor);
        if (m_ischoosed) p_buildingModel!.simplePlayAction(ChooseAction, false);
        else if (p_buildingModel!.isAction(ChooseAction)) p_buildingModel.simplePlayAction(IdleAction, false);
        Lift();
        TriggerCreateActionHead();
    }

    protected override void _updateIsInEditor()
    {
        base._updateIsInEditor();
        m_buildBaseOrNullForObstacle?.SetIsInEditor(m_ischoosed, m_isineditor);
        Lift();
        TriggerCreateActionHead();
    }

    /// <summary>Lifts the building off the ground while the player can move it.</summary>
    void Lift()
    {
        // Only the inner node rises. The coloured ground hangs from the outer node and stays on
        // the tiles.
        m_buildingModelGo?.LocalPosition = GetIsInEditorChoosed() && GetIsCanMoveConsiderZombieAlert() ? EDITOR_CHOOSE_HEIGHT : Vector3.Zero;
        m_head?.updatePos();
        m_beattackhead?.updatePos();
        m_actionhead?.updatePos();
    }

    /// <summary>Replaces the building's model if the building was upgraded, broken or repaired.</summary>
    protected void OnModelDoChange()
    {
        // Many events call this method, so it stops when the model already fits the data. Before
        // the first model exists there is nothing to replace, and LoadModel will read the current
        // data anyway.
        if (p_buildingModel is null || p_buildingModel.p_modelId == m_data.GetModelResId()) return;
        ReleaseModel();
        LoadModel(() =>
        {
            // The signs outlive the old model, so they are attached to the new one before the
            // state is shown again.
            m_head?.ResetParent(p_buildingModel!);
            m_beattackhead?.ResetParent(p_buildingModel!);
            m_actionhead?.ResetParent(p_buildingModel!);
            _initShowState(false);
        });
    }

    void LoadModel(Action loaded)
    {
        // The field is set before loading ends, so p_buildingModel can hold a model that is not
        // ready. IsFinishedLoad tells the two apart.
        var model = p_buildingModel = ModelCacheManager.Instance.loadFromCacheOrCreate(m_data.GetModelResId(), float.NaN, BaseModel.ModelType.BUILDING, 0, 0);
        model.asyncCreateModel(() =>
        {
            // A late result is ignored if the building was removed or another model was requested
            // meanwhile. If A is still loading when B replaces it, the callback of A finds B in
            // the field and stops.
            if (m_isdestroy || p_buildingModel != model) return;
            OnBuildingModelCreated(model);
            loaded();
        });
    }

    void OnBuildingModelCreated(BaseModel model)
    {
        AttachModel(model, m_buildingModelGo, BuildingCityManager.Instance.GetTileWorldHeight(GetEditorCurTilePos()), castsShadow: !m_data.GetIsPool());
        // The player may already be moving a building when this model arrives, so the current
        // state of the editor is applied now.
        SetIsInEditorBuildingMove(BuildingCityManager.Instance.GetIsInBuildingEditor() && BuildingCityManager.Instance.GetIsInBuildingActionMove());
        TriggerAddEffectController();
        ShowSmoke(model);
    }

    void ShowSmoke(BaseModel model)
    {
        // Only models with a child node named "smoke" give off smoke, and it rises from that node.
        if (model.p_HeroNode is not { } node || UtilsGame.GetChild(node, "smoke") is not { } chimney) return;
        m_smoke = EffectManager.Instance.createEffectWithParent(SmokeEffectId, chimney, Vector3.Zero);
        m_smoke?.play();
    }

    void TriggerAddEffectController()
    {
        // The controller sits on the outer node and survives a change of model. The check for an
        // existing one prevents two controllers from playing effects side by side.
        if (m_data.p_protodata.random_effects is not { Count: > 0 } effects || m_buildingGo!.Get<BuildingEffectController>() is not null)
            return;
        var controller = m_buildingGo.Add<BuildingEffectController>();
        controller.SetEffectPlayData(effects, m_data.p_protodata.random_effects_time);
        // This is asked before each effect, so effects pause during loading or construction and
        // resume without a new start.
        controller.IsAllowed = () => IsFinishedLoad && m_data.GetIsCanInterHero();
        // Starting only sets the first pause. With a pause of 3000 milliseconds, the first effect
        // comes after 3 seconds.
        controller.StartPlay();
    }

    void ReleaseModel()
    {
        if (p_buildingModel is null) return;
        // Damage and smoke are attached to the model or its node, so they end before the model
        // returns to the cache. Another user of the cached model would otherwise get the smoke
        // too.
        HideDamage();
        BaseEffect.End(ref m_smoke);
        DetachModel();
        ModelCacheManager.Instance.release(p_buildingModel);
        // The empty field makes a second release do nothing, and makes callbacks of the released
        // model stop.
        p_buildingModel = null;
    }

    public override bool GetIsNeedDraw() => m_isincamrea && m_meshrender is not null;

    const string GroundPath = "Prefabs/Item/Building/BuildingBase.prefab";

    object? m_buildBaseOrNullForObstacleTemplate;
    BuildingBase? m_buildBaseOrNullForObstacle;
    /// <summary>Whether the coloured ground below the building has loaded. Always true for obstacles, since they have none.</summary>
    bool isGroundLoaded;

    void LoadGround()
    {
        isGroundLoaded = GetIsObstacleBuilding();
        if (isGroundLoaded) return;
        GameInterface.sceneAssetMgr!.getResourceInterface(GroundPath, asset =>
        {
            // ToDestroy may have run before the asset arrived. ReleaseGround then had nothing to
            // release, so the asset is handed back here.
            if (m_isdestroy)
            {
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            (isGroundLoaded, m_buildBaseOrNullForObstacleTemplate) = (true, asset);
            if (asset is Template template)
            {
                m_buildBaseOrNullForObstacle = template.Create(m_buildingGo).Add<BuildingBase>();
                m_buildBaseOrNullForObstacle.SetData(m_data);
            }
            // If the model is already there, this call is the one that finds the building
            // complete.
            TriggerCreateEnd();
        });
    }

    void ReleaseGround()
    {
        // Only the asset is released here. The ground's node is a child of m_buildingGo and is
        // destroyed with it.
        if (m_buildBaseOrNullForObstacleTemplate is not null) GameInterface.sceneAssetMgr!.release(m_buildBaseOrNullForObstacleTemplate);
        (m_buildBaseOrNullForObstacleTemplate, m_buildBaseOrNullForObstacle) = (null, null);
    }

    /// <summary>
    /// Obstacles have no ground, and other buildings have none until it loads, so the call is
    /// skipped for them.
    /// </summary>
    protected override void _updateIsInMoveEditor() => m_buildBaseOrNullForObstacle?.SetIsInEditorBuildingMove(m_ischoosed);
}
