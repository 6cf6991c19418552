/*
 * Turns an effect ID and a model, node or position into a BaseEffect that the manager updates. The
 * methods for models and nodes first find the bone named in the row, then
 * createEffectWithParentWithOffset chooses parent, position and rotation by pos_type. All paths
 * end in createEffect, which takes the object from the pool and adds it to m_effectList. The
 * result is null for ID 0 and, where the row and bone are looked up, if either is missing. The
 * caller still has to call play.
 */
namespace Client;

// Creates effects on models, nodes and positions. An effect's row sets its bone and whether it moves with the bone.
public sealed partial class EffectManager
{
    const string WholeModel = "0";
    /// <summary>
    /// Values of pos_type in the effect's row.
    /// </summary>
    const int WithBone = 1, InWorld = 2, UnderInterface = 3;

    /// <summary>Creates an effect at the bone from its row, with the model's rotation.</summary>
    public BaseEffect? createEffectByModel(int effectId, BaseModel model, bool needCache = false) =>
        createEffectByModel(effectId, model, model.p_ModelNode?.WorldAngles ?? Vector3.Zero, needCache, model.p_width);

    /// <param name="isaddtoride">Whether to attach the effect to the mount instead of the rider.</param>
    public BaseEffect? createEffectByModel(int effectId, BaseModel model, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false) =>
        createEffectByModelWithOffset(effectId, model, euler, Vector3.Zero, needCache, billboradwidth, isaddtoride);

    /// <summary>
    /// The given euler has an effect only for a pos_type other than the three constants: InWorld
    /// replaces it with the bone's angles, and the other two end up with zero.
    /// </summary>
    public BaseEffect? createEffectByModelWithOffset(int effectId, BaseModel model, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false)
    {
        if (RowOf(effectId) is not { } row) return null;
        var bone = UIManager.Instance.uiEffectVector;
        // An effect under the interface needs no bone, so a wrong bone name in its row is not an
        // error here.
        if (row.pos_type != UnderInterface)
        {
            bone = Bone(row.bone_name, isaddtoride ? model.p_RideNode : model.p_HeroNode, model.p_HeadTop, model.p_BoneRoot);
            if (bone is null) return Miss("createEffectByCreature", row, model.p_resPath);
        }
        if (row.pos_type == InWorld) euler = bone!.WorldAngles;
        return createEffectWithParentWithOffset(effectId, bone, euler, posoffset, needCache, billboradwidth);
    }

    /// <summary>
    /// The names for the head and the bone root have no special meaning here; they are searched for
    /// like other child names. The bone must exist even if pos_type then places the effect under
    /// the interface.
    /// </summary>
    public BaseEffect? createEffectByNode(int effectId, Node go, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f)
    {
        if (RowOf(effectId) is not { } row) return null;
        return (row.bone_name is WholeModel or "" ? go : UtilsGame.GetChild(go, row.bone_name)) is { } bone
            ? createEffectWithParent(effectId, bone, euler, needCache, billboradwidth)
            : Miss("createEffectByCreature", row, go.Name);
    }

    public BaseEffect? createEffectBySingleModel(int effectId, BaseSingleModel model, bool needCache = false) =>
        createEffectBySigleModel(effectId, model, model.p_Node?.WorldAngles ?? Vector3.Zero, needCache);

    /// <summary>
    /// Unlike createEffectByModelWithOffset, this keeps the given euler for an InWorld effect
    /// instead of taking the bone's angles.
    /// </summary>
    public BaseEffect? createEffectBySigleModel(int effectId, BaseSingleModel model, Vector3 euler, bool needCache = false)
    {
        if (RowOf(effectId) is not { } row) return null;
        return Bone(row.bone_name, model.p_Node, model.p_HeadTop, model.p_BoneRoot) is { } bone
            ? createEffectWithParent(effectId, bone, euler, needCache)
            : Miss("createEffectBySingleModel", row, model.p_resPath);
    }

    public BaseEffect? createEffectWithParent(int effectId, Node? effectParent, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f) =>
        createEffectWithParentWithOffset(effectId, effectParent, euler, Vector3.Zero, needCache, billboradwidth);

    /// <summary>
    /// With a zero posoffset, the first two placements pass zero position and angles, which
    /// procPlayEffect reads as the parent's own place and rotation. Other values of pos_type get a
    /// world position: a parent at (10, 0, 5) and an offset of (0, 1, 0) give (10, 1, 5). Without a
    /// parent, the offset itself is the position.
    /// </summary>
    public BaseEffect? createEffectWithParentWithOffset(int effectId, Node? effectParent, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f) =>
        RowOf(effectId)?.pos_type switch
        {
            null => null,
            UnderInterface => createEffect(effectId, UIManager.Instance.uiEffectVector, posoffset, Vector3.Zero, needCache, billboradwidth),
            WithBone => createEffect(effectId, effectParent, posoffset, Vector3.Zero, needCache, billboradwidth),
            _ => createEffect(effectId, effectParent, (effectParent?.Position ?? Vector3.Zero) + posoffset, euler, needCache, billboradwidth),
        };

    /// <summary>
    /// Passes position and rotation on unchanged, whatever the row's pos_type is.
    /// </summary>
    public BaseEffect? createWorldEffect(int effectId, Vector3 pos, Vector3 euler, bool needCache, Node? parent = null) =>
        createEffect(effectId, parent, pos, euler, needCache);

    /// <summary>
    /// Does not check the row. A BaseEffect constructed for an unknown ID logs an error and
    /// disposes of itself, so the caller gets an object and not null.
    /// </summary>
    public BaseEffect? createEffect(int effectId, Node? parent, Vector3 pos, Vector3 euler, bool needCache, float billboradwidth = 0.5f)
    {
        if (effectId == 0) return null;
        var effect = p_effectPool.create(effectId, parent, pos, euler, needCache, billboradwidth);
        // Only effects in this list are updated, so one left out would not end when its duration
        // is over.
        m_effectList.Add(effect);
        return effect;
    }

    /// <summary>
    /// Returns null if the model lacks the part, which the callers report through Miss.
    /// </summary>
    static Node? Bone(string name, Node? model, Node? head, Node? bones) => name switch
    {
        WholeModel or "" => model,
        CreatureDefine.HEAD_POS_NAME => head,
        CreatureDefine.BONE_ROOT_NAME => bones,
        _ => model is null ? null : UtilsGame.GetChild(model, name),
    };

    /// <summary>Returns an effect's row. Returns null for ID 0, which means no effect, and for a missing row, which is logged.</summary>
    static effect_display_protoItem? RowOf(int effectId)
    {
        if (effectId == 0) return null;
        // The table's keys are the IDs as text, hence the culture-independent conversion.
        var row = effect_display_proto.Instance.Find(effectId.ToString(CultureInfo.InvariantCulture));
        if (row is null) LoggerHelper.Error("配置表中没有特效id：" + effectId);
        return row;
    }

    /// <summary>
    /// Returns null so that callers can log the missing bone and leave in one expression.
    /// </summary>
    static BaseEffect? Miss(string maker, effect_display_protoItem row, string model)
    {
        LoggerHelper.Error($"{maker} Error BoneName:#{row.bone_name}#in ModelName:{model}");
        return null;
    }
}
