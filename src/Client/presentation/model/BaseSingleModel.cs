/*
 * Holds the state of one model and offers the operations on its actions, materials, scale and
 * reuse. The constructor only finds the row and sets the starting state; the nodes, animator and
 * material setter exist once asyncCreateModel has loaded them, and calls that need them do nothing
 * before. m_scale, m_isvisible and p_breakfull are shared with the code for loading and effects.
 * After use, cleanToReuse parks the model so that asyncCreateModel can show it again, while
 * onDestroy ends it and releases its assets.
 */
using ModelType = Client.BaseModel.ModelType;

namespace Client;

/// <summary>
/// A single figure, object or building, with its nodes, actions, materials and effects. It is defined by its row in model_single_config.
/// </summary>
public sealed partial class BaseSingleModel
{
    /// <summary>
    /// Matched against the type in the row. ControllerPaths compares a range from ITEM to NO_ONE,
    /// so the order and position of the values matter.
    /// </summary>
    public enum SingleModelType
    {
        CREATURE = 1,
        ITEM = 2,
        EQUIP = 3,
        BUILDING = 4,
        ANIM_CREATURE = 5,
        NO_ONE = 6,
    }

    const float ReuseDelay = 0.01f;
    const float FadeFraction = 0.3f;
    const float MinSpeed = 0.1f;

    /// <summary>
    /// Fixed for the model's life. It selects the template, the animation states, the materials and
    /// the first set of effects.
    /// </summary>
    readonly ModelType m_modelactionType;
    readonly model_single_configItem row;
    Action? m_loadFinCall;
    /// <summary>
    /// The lasting scale. setScaleTemp bypasses it, so resumeScale can restore it.
    /// </summary>
    Vector3 m_scale;
    bool m_isvisible = true;

    public BaseSingleModel(int modelId, ModelType modelType, bool breakfull, float scale)
    {
        p_modelId = modelId;
        m_modelactionType = modelType;
        p_breakfull = breakfull;
        row = FindRow(modelId);
        // NaN means that the caller gives no scale, and results in 1.
        m_scale = float.IsNaN(scale) ? Vector3.One : new Vector3(scale);
        // A BATTLE model starts ready for battle and the others start relaxed, which decides the
        // visible effects before any action is played.
        m_isinidlenormaleffect = modelType != ModelType.BATTLE;
    }

    public int p_modelId { get; }

    /// <summary>A <see cref="SingleModelType"/>. Unknown values are treated as creatures.</summary>
    public int p_modeltype => row.type;

    public bool p_breakfull { get; private set; }

    /// <summary>
    /// The folder of the template, without a slash at the end. Empty until asyncCreateModel starts
    /// a load.
    /// </summary>
    public string p_resPath { get; private set; } = "";

    public RendererMaterialSetter? MaterialSetter { get; private set; }
    public Animator? p_animator { get; private set; }

    /// <summary>
    /// May still refer to a node that was destroyed with its scene, so Exists is the test to use,
    /// not a comparison with null.
    /// </summary>
    public Node? p_Node { get; private set; }

    public bool IsLoadingModel { get; private set; }
    public bool IsDestroyed { get; private set; }
    public bool IsSelfShadow { get; set; }
    public Node? p_BoneRoot { get; private set; }
    public Node? p_HeadTop { get; private set; }
    public ModelType getModelType => m_modelactionType;

    /// <summary>
    /// The node already exists while the effects are being prepared, so the node alone does not
    /// prove that loading is complete.
    /// </summary>
    bool IsLoaded => !IsLoadingModel && p_Node.Exists();

    public override string ToString() => p_resPath;

    public void OnReinitModel(bool breakfull) => SetBreakFull(breakfull);

    /// <summary>Whether both models look the same. They may still have different model types.</summary>
    public bool IsLike(BaseSingleModel other) => p_modelId == other.p_modelId || TemplatePath() == other.TemplatePath();

    public void simplePlayAction(string action, bool crossFade)
    {
        if (crossFade) p_animator?.CrossFade(action, FadeFraction);
        else p_animator?.Play(action);
        // Also runs without an animator, so the effects learn of the action even if nothing is
        // animated.
        UpdateEffectsFor(action);
    }

    /// <summary>
    /// Unlike simplePlayAction, this does not pass the action on to the effects.
    /// </summary>
    public void SetActionInTime(string action, float starttime) => p_animator?.Play(action, starttime);

    /// <summary>
    /// Speeds below 0.1, including zero and negative ones, become 0.1. To stop the animation, use
    /// pauseAction.
    /// </summary>
    public void SetAnimatorSpeed(float speed) => p_animator?.Speed = Math.Max(speed, MinSpeed);

    public bool isAction(string action) => p_animator is not null && p_animator.IsInState(action);

    public void pauseAction() => p_animator?.Enabled = false;

    public void resumeAction() => p_animator?.Enabled = true;

    /// <summary>
    /// Also true if there is no animator.
    /// </summary>
    public bool isPauseAnimator() => p_animator is not { Enabled: true };

    // Temporary changes to the model's materials. Buildings and creatures with baked animations do not support them.

    public void SetMaterialEffect(int index, float durationSec, Action? CallBack, string key, RenderArg[]? args, int[]? jobArgs) =>
        MaterialSetter?.SetMaterial(index, durationSec, key, CallBack, args, jobArgs);

    public void UnSetMaterialEffect(string key) => MaterialSetter?.UnsetMaterial(key);
    public void clearMaterialEffects() => MaterialSetter?.clear();
    public void setMatByIndex(int index, RenderArg[]? args) => MaterialSetter?.setMatByIndex(index, args);
    public void SetCurMatValue(RenderArg[]? args) => MaterialSetter?.SetCurMatValue(args);
    public int GetCurSetMaterialEffectIndex() => MaterialSetter?.GetCurSetMaterialEffectIndex() ?? 0;
    public bool isRendering() => MaterialSetter?.isRendering() ?? false;
    public void SetCurMatDyeing(int index, Ternary<int> hsv) => MaterialSetter?.SetCurMatDyeing(index, hsv);
    public Color GetAvatarOriColor(int index) => MaterialSetter?.GetAvatarOriColor(index) ?? Color.White;

    public void setScale(float s) => setScale(new Vector3(s));

    public void setScale(Vector3 scale)
    {
        m_scale = scale;
        // While loading, the scale is only stored. Effects that are played afterwards receive it,
        // and the node takes it at the next resumeScale.
        if (IsLoadingModel) return;
        resumeScale();
        foreach (var carried in m_modelEfects) carried.p_effect.resetScale(m_scale.X, true);
    }

    public float getScale() => m_scale.X;

    public void resumeScale() => p_Node?.LocalScale = m_scale;

    /// <summary>
    /// Changes only the node. The effects and the value of getScale stay as they are.
    /// </summary>
    public void setScaleTemp(float s) => p_Node?.LocalScale = new Vector3(s);

    public void setBoneScale(float s) => setScaleTemp(s);

    public void resetLocalPosition()
    {
        p_Node?.LocalPosition = Vector3.Zero;
        p_Node?.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Resets the model and makes it a child of the given node, where it stays until the cache reuses it.</summary>
    public void cleanToReuse(Node rubbishBox)
    {
        clearMaterialEffects();
        for (var part = 1; part < PartMeshBuilder.Dyes.Length; part++) Dye(part, null);
        setScale(1);
        resetLocalPosition();
        // Restores both visibility flags, so that the next user does not inherit a hidden model or
        // hidden effects.
        setVisble(true);
        setEffectsShow(true);
        // The steps above also reset stored values, so they come before this check.
        if (p_Node is null) return;
        p_Node.SetParent(rubbishBox, keepWorldPose: false);
        p_Node.LocalPosition = Vector3.Zero;
        // Stays inactive until asyncCreateModel activates the node again.
        p_Node.Active = false;
        UtilsGame.SetObjectLayer(Layer.Default, p_Node, onlySetObjLayer: true);
    }

    public void onDestroy()
    {
        // The flags change first, so that callbacks of effects or assets that still arrive stop at
        // their checks in onCreateAllFin and onLoadResFin.
        IsLoadingModel = false;
        IsDestroyed = true;
        foreach (var carried in m_modelEfects) carried.p_effect.endAndDispose();
        m_modelEfects.Clear();
        if (p_Node.Exists()) p_Node.Destroy();
        p_Node = null;
        // Comes after the node is destroyed, since the node was made from these assets. During a
        // load there is nothing to release yet, and onLoadResFin does it later.
        ReleaseAssets();
        MaterialSetter?.onDestroy();
        MaterialSetter = null;
    }

    static model_single_configItem FindRow(int modelId)
    {
        if (model_single_config.Instance.FindById(modelId) is { } found) return found;
        LoggerHelper.Error($"model_single_config has no model {modelId}");
        // An unknown id still gets a row, so the other methods need no null checks. Its empty
        // lists create no effects, and ITEM requests no animation states.
        return new model_single_configItem
        {
            id = $"{modelId}", type = (int)SingleModelType.ITEM, prefab = "", showskin = [],
            effects = [], battle_effects = [], run_effects = [], breakfull_effects = [], hideshow_effects = [],
        };
    }
}
