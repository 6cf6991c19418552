namespace Client;

/// <summary>Creates and updates effects until they have ended.</summary>
public sealed partial class EffectManager : BaseManager<EffectManager>
{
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

    /// <summary>Loads an effect into the pool, so that the next effect with this ID shows immediately. Its p_loadPercent is the progress.</summary>
    public BaseEffect PreCacheEffect(int effectId)
    {
        var effect = p_effectPool.createNew(effectId, null, Vector3.Zero, Vector3.Zero, true);
        effect.directcache();
        return effect;
    }

    /// <summary>Fills the pool with a number of effects, so that they will show in the frame in which they are played.</summary>
    public void FillPool(int effectId, int count)
    {
        if (RowOf(effectId) is null) return;
        for (var waiting = getEffectCachedFinishNum(effectId); waiting < count; waiting++) PreCacheEffect(effectId);
    }

    /// <summary>Returns the number of pooled effects with this ID.</summary>
    public int getEffectCachedFinishNum(int effectId) => p_effectPool.getCacheObjectNum(effectId);

    /// <summary>Returns a number for each material, counting from 1 in the order of the first calls.</summary>
    [ForScripts] public int getOrderInLayer(string materialname)
    {
        if (!m_particalrender.TryGetValue(materialname, out var order)) m_particalrender[materialname] = order = m_particalrender.Count + 1;
        return order;
    }

    public void update(int duration, int curTimeReal)
    {
        var now = TimeUtils.GetTimeStampMS(false);
        // Updates only the effects that existed before the loop. Those added during the loop follow in the next frame.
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

    /// <summary>Ends all effects, including their ending animations.</summary>
    public void endAndDisposeDynamicEffect()
    {
        foreach (var effect in m_effectList.ToArray()) effect.endAndDispose();
    }
}
