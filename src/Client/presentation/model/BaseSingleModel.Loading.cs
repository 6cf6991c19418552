/*
 * Turns a model's row into a finished tree of nodes. asyncCreateModel requests the assets,
 * onLoadResFin builds the nodes and materials, AddCarriedEffects starts the effects, and
 * onCreateAllFin activates the model and runs m_loadFinCall. IsLoadingModel stays true from the
 * request to that last step, unless the model is destroyed. Since that can happen in between, both
 * later callbacks check IsDestroyed.
 */
using MAT_TYPE = Client.RendererMaterialSetter.MAT_TYPE;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

public sealed partial class BaseSingleModel
{
    /// <summary>
    /// Kept together with p_templateAction so that ReleaseAssets can hand the same assets back.
    /// </summary>
    object? p_template;
    object? p_templateAction;

    /// <summary>
    /// Loads the model if necessary, and then runs the callback. If this method is called several times during loading, only the last callback runs.
    /// </summary>
    public void asyncCreateModel(Action? completeCall)
    {
        if (IsLoaded)
        {
            p_Node!.Active = false;
            GameStart.Instance.DelayCall(ReuseDelay, () =>
            {
                // The node may be destroyed during the delay. The callback runs in either case.
                if (p_Node.Exists()) p_Node.Active = true;
                completeCall?.Invoke();
            });
            return;
        }
        if (IsLoadingModel)
        {
            reSetLoadingModel(completeCall);
            return;
        }
        IsLoadingModel = true;
        m_loadFinCall = completeCall;
        var template = TemplatePath();
        // Must be set before ControllerPaths, which builds its path from this folder. "a/b/c"
        // becomes "a/b"; a path without a slash would throw.
        p_resPath = template[..template.LastIndexOf('/')];
        ModelAssets.Load([template, .. ControllerPaths()], onLoadResFin);
    }

    /// <summary>
    /// Replaces the callback of the load in progress. The previous one is dropped without being
    /// run.
    /// </summary>
    public void reSetLoadingModel(Action? finCall)
    {
        if (IsLoadingModel) m_loadFinCall = finCall;
        else LoggerHelper.Error("reSetLoadingModel but has been loaded!");
    }

    /// <summary>
    /// The row's type takes precedence, so CAMP only matters for creatures, NO_ONE and unknown
    /// types.
    /// </summary>
    string TemplatePath() => (SingleModelType)p_modeltype switch
    {
        SingleModelType.ITEM => PathManager.Instance.getItemModelTemplate(row.prefab),
        SingleModelType.EQUIP => PathManager.Instance.getEquipModelTemplate(row.prefab),
        SingleModelType.BUILDING => PathManager.Instance.getBuildingModelTemplate(row.prefab),
        SingleModelType.ANIM_CREATURE => PathManager.Instance.getAnimModelTemplate(row.prefab),
        _ when m_modelactionType == ModelType.CAMP => PathManager.Instance.getCampModelTemplate(row.prefab),
        _ => PathManager.Instance.getModelTemplate(row.prefab),
    };

    /// <summary>
    /// Returns an array with the path of the file that contains the model's animation states. The array is empty if the model has no such file.
    /// </summary>
    string[] ControllerPaths()
    {
        // Covers the values 2 to 6. Only creatures and unknown types, such as 1 or 7, go on to the
        // switch.
        if ((SingleModelType)p_modeltype is >= SingleModelType.ITEM and <= SingleModelType.NO_ONE) return [];
        return m_modelactionType switch
        {
            ModelType.NAKED_NOACTION => [],
            ModelType.BATTLE or ModelType.NORMAL_BATTLEACTION => [$"{p_resPath}/{ActionNameDefine.ACTION_CONTROLLER_BATTLE}"],
            ModelType.CAMP => [$"{p_resPath}/{ActionNameDefine.ACTION_CONTROLLER_CAMP}"],
            _ => [$"{p_resPath}/{ActionNameDefine.ACTION_CONTROLLER_NORMAL}"],
        };
    }

    void onLoadResFin(Template? template, StateSet? states)
    {
        (p_template, p_templateAction) = (template, states);
        // The fields are filled before this check, so assets that arrive after onDestroy are still
        // released.
        if (IsDestroyed)
        {
            ReleaseAssets();
            return;
        }
        p_Node = ModelAssets.Create(template, TemplatePath());
        p_animator = p_Node.Get<Animator>();
        if (states is not null) p_animator?.States = states;
        FindRenderers();
        // For these two types MaterialSetter stays null, which turns the material methods into
        // no-ops.
        if (m_modelactionType is not (ModelType.BUILDING or ModelType.ANIM_CREATURE))
        {
            MaterialSetter = new RendererMaterialSetter(this);
            // IsSelfShadow is read here, so it must be set before the assets arrive. BATTLE and
            // CAMP ignore it.
            MaterialSetter.Init(m_modelactionType switch
            {
                ModelType.BATTLE => MAT_TYPE.SHADOW,
                ModelType.CAMP => MAT_TYPE.OTHER,
                _ => IsSelfShadow ? MAT_TYPE.SELFSHADOW : MAT_TYPE.NORMAL,
            });
        }
        p_BoneRoot = UtilsGame.GetChild(p_Node, CreatureDefine.BONE_ROOT_NAME);
        p_HeadTop = UtilsGame.GetChild(p_Node, CreatureDefine.HEAD_POS_NAME);
        // Has to come last: without effects it finishes the load within this call, and the
        // callback expects everything above to be in place.
        AddCarriedEffects();
    }

    void onCreateAllFin()
    {
        if (IsDestroyed || !IsLoadingModel) return;
        // Cleared before the callback runs, so that the callback already sees a loaded model.
        IsLoadingModel = false;
        ShowEffects();
        p_Node!.Active = true;
        m_loadFinCall?.Invoke();
    }

    void ReleaseAssets()
    {
        GameInterface.sceneAssetMgr?.release(p_template);
        GameInterface.sceneAssetMgr?.release(p_templateAction);
        p_template = p_templateAction = null;
    }
}
