namespace Client;

public sealed class EffectManager : BaseManager<EffectManager>
{
    const string WholeModel = "0";
    const int PlacedOnBone = 1, PlacedInWorld = 2, PlacedInUi = 3;

    readonly List<BaseEffect> m_effectList = [];
    readonly List<ModelEffect> m_modeleffectList = [];
    readonly Dictionary<string, int> m_particalrender = [];

    public EffectManager() => Global.schedulerMgr?.register(update, 0, false);

    public EffectPool p_effectPool { get; } = new();

    /// <summary>The number of effects that have not ended.</summary>
    public int Count => m_effectList.Count;

    /// <summary>Creates a figure that plays one action and disappears.</summary>
    public ModelEffect createModelEffect(int modelId, int action, Vector3 position, Vector3 euler, float scale = 1, float speed = 1)
    {
        var effect = new ModelEffect(modelId, action, position, euler, scale, speed);
        m_modeleffectList.Add(effect);
        return effect;
    }

    /// <summary>
    /// Loads an effect into the pool, so that the next effect with this ID can be shown immediately. The p_loadPercent of the returned effect is the
    /// loading progress.
    /// </summary>
    public BaseEffect PreCacheEffect(int effectId)
    {
        var effect = p_effectPool.createNew(effectId, null, Vector3.Zero, Vector3.Zero, true);
        effect.directcache();
        return effect;
    }

    /// <summary>
    /// Adds effects with this ID to the pool until it contains the given number. Effects from the pool need no loading, so they appear in the frame
    /// in which they are played.
    /// </summary>
    public void FillPool(int effectId, int count)
    {
        if (RowOf(effectId) is null) return;
        for (var waiting = getEffectCachedFinishNum(effectId); waiting < count; waiting++) PreCacheEffect(effectId);
    }

    public int getEffectCachedFinishNum(int effectId) => p_effectPool.getCacheObjectNum(effectId);

    /// <summary>Returns a number that is different for each material. The first material for which this method is called gets 1.</summary>
    [ForScripts] public int getOrderInLayer(string materialname)
    {
        if (!m_particalrender.TryGetValue(materialname, out var order)) m_particalrender[materialname] = order = m_particalrender.Count + 1;
        return order;
    }

    public void update(int duration, int curTimeReal)
    {
        var now = TimeUtils.GetTimeStampMS(false);
        // Updates only the effects that existed before the loop. Effects that are added during the loop follow in the next frame.
        var (count, kept) = (m_effectList.Count, 0);
        for (var i = 0; i < count; i++)
        {
            var effect = m_effectList[i];
            effect.update(duration, now);
            if (effect.state == EffectDefine.RUBBISH) p_effectPool.dispose(effect);
            else m_effectList[kept++] = effect;
        }
        m_effectList.RemoveRange(kept, count - kept);
        for (var i = m_modeleffectList.Count - 1; i >= 0; i--)
        {
            var effect = m_modeleffectList[i];
            effect.update(duration, now);
            if (effect.state != EffectDefine.RUBBISH) continue;
            effect.Remove();
            m_modeleffectList.RemoveAt(i);
        }
    }

    public void pause()
    {
        foreach (var effect in m_effectList) effect.pause();
        foreach (var effect in m_modeleffectList) effect.pause();
    }

    public void resume()
    {
        foreach (var effect in m_effectList) effect.resume();
        foreach (var effect in m_modeleffectList) effect.resume();
    }

    /// <summary>Removes all effects that belong to the scene, and all pooled ones.</summary>
    public void onSceneLoadClear()
    {
        foreach (var effect in m_effectList.FindAll(static effect => effect.p_autoClearOnSceneLoad))
        {
            m_effectList.Remove(effect);
            effect.Remove();
        }
        foreach (var effect in m_modeleffectList) effect.Remove();
        m_modeleffectList.Clear();
        p_effectPool.purgeCached();
    }

    /// <summary>Ends all effects. Those with an ending animation play it first.</summary>
    public void endAndDisposeDynamicEffect()
    {
        foreach (var effect in m_effectList.ToArray()) effect.endAndDispose();
    }

    /// <summary>Creates an effect at the bone that is named in the effect's row. The effect has the same rotation as the model.</summary>
    public BaseEffect? createEffectByModel(int effectId, BaseModel model, bool needCache = false) =>
        createEffectByModel(effectId, model, model.p_ModelNode?.WorldAngles ?? Vector3.Zero, needCache, model.p_width);

    /// <param name="isaddtoride">Whether to attach the effect to the mount instead of the rider.</param>
    public BaseEffect? createEffectByModel(int effectId, BaseModel model, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false) =>
        createEffectByModelWithOffset(effectId, model, euler, Vector3.Zero, needCache, billboradwidth, isaddtoride);

    public BaseEffect? createEffectByModelWithOffset(int effectId, BaseModel model, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false)
    {
        if (RowOf(effectId) is not { } row) return null;
        var bone = UIManager.Instance.uiEffectVector;
        if (row.pos_type != PlacedInUi)
        {
            bone = Bone(row.bone_name, isaddtoride ? model.p_RideNode : model.p_HeroNode, model.p_HeadTop, model.p_BoneRoot);
            if (bone is null) return Miss("createEffectByCreature", row, model.p_resPath);
        }
        if (row.pos_type == PlacedInWorld) euler = bone!.WorldAngles;
        return createEffectWithParentWithOffset(effectId, bone, euler, posoffset, needCache, billboradwidth);
    }

    public BaseEffect? createEffectByNode(int effectId, Node go, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f)
    {
        if (RowOf(effectId) is not { } row) return null;
        return (row.bone_name is WholeModel or "" ? go : UtilsGame.GetChild(go, row.bone_name)) is { } bone
            ? createEffectWithParent(effectId, bone, euler, needCache, billboradwidth)
            : Miss("createEffectByCreature", row, go.Name);
    }

    public BaseEffect? createEffectBySingleModel(int effectId, BaseSingleModel model, bool needCache = false) =>
        createEffectBySigleModel(effectId, model, model.p_Node?.WorldAngles ?? Vector3.Zero, needCache);

    public BaseEffect? createEffectBySigleModel(int effectId, BaseSingleModel model, Vector3 euler, bool needCache = false)
    {
        if (RowOf(effectId) is not { } row) return null;
        return Bone(row.bone_name, model.p_Node, model.p_HeadTop, model.p_BoneRoot) is { } bone
            ? createEffectWithParent(effectId, bone, euler, needCache)
            : Miss("createEffectBySingleModel", row, model.p_resPath);
    }

    public BaseEffect? createEffectWithParent(int effectId, Node? effectParent, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f) =>
        createEffectWithParentWithOffset(effectId, effectParent, euler, Vector3.Zero, needCache, billboradwidth);

    public BaseEffect? createEffectWithParentWithOffset(int effectId, Node? effectParent, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f) =>
        RowOf(effectId)?.pos_type switch
        {
            null => null,
            PlacedInUi => createEffect(effectId, UIManager.Instance.uiEffectVector, posoffset, Vector3.Zero, needCache, billboradwidth),
            PlacedOnBone => createEffect(effectId, effectParent, posoffset, Vector3.Zero, needCache, billboradwidth),
            _ => createEffect(effectId, effectParent, (effectParent?.Position ?? Vector3.Zero) + posoffset, euler, needCache, billboradwidth),
        };

    public BaseEffect? createWorldEffect(int effectId, Vector3 pos, Vector3 euler, bool needCache, Node? parent = null) =>
        createEffect(effectId, parent, pos, euler, needCache);

    public BaseEffect? createEffect(int effectId, Node? parent, Vector3 pos, Vector3 euler, bool needCache, float billboradwidth = 0.5f)
    {
        if (effectId == 0) return null;
        var effect = p_effectPool.create(effectId, parent, pos, euler, needCache, billboradwidth);
        m_effectList.Add(effect);
        return effect;
    }

    static Node? Bone(string name, Node? model, Node? head, Node? bones) => name switch
    {
        WholeModel or "" => model,
        CreatureDefine.HEAD_POS_NAME => head,
        CreatureDefine.BONE_ROOT_NAME => bones,
        _ => model is null ? null : UtilsGame.GetChild(model, name),
    };

    /// <summary>
    /// Returns an effect's row. Returns null for ID 0, which means "no effect". Also returns null if the row is missing, and logs an error.
    /// </summary>
    static effect_display_protoItem? RowOf(int effectId)
    {
        if (effectId == 0) return null;
        var row = effect_display_proto.Instance.Find(effectId.ToString(CultureInfo.InvariantCulture));
        if (row is null) LoggerHelper.Error("配置表中没有特效id：" + effectId);
        return row;
    }

    static BaseEffect? Miss(string maker, effect_display_protoItem row, string model)
    {
        LoggerHelper.Error($"{maker} Error BoneName:#{row.bone_name}#in ModelName:{model}");
        return null;
    }
}
