using System.Numerics;

namespace Client;

/// <summary>Makes effects, on models, nodes and points of the world, and looks after them until they have ended.</summary>
public sealed partial class EffectManager : BaseManager<EffectManager>
{
    readonly List<BaseEffect> m_effectList = [];
    readonly List<ModelEffect> m_modeleffectList = [];
    readonly Dictionary<string, int> m_particalrender = [];

    public EffectManager() => Global.schedulerMgr?.register(update, 0, false);

    public EffectPool p_effectPool { get; } = new();

    /// <summary>The effects that have been made and not ended.</summary>
    public int Count => m_effectList.Count;

    /// <summary>A figure that plays one action at a place and goes.</summary>
    public ModelEffect createModelEffect(int modelId, int action, Vector3 position, Vector3 euler, float scale = 1, float speed = 1)
    {
        var effect = new ModelEffect(modelId, action, position, euler, scale, speed);
        m_modeleffectList.Add(effect);
        return effect;
    }

    /// <summary>Makes an effect ready, so that the next one of its kind shows at once. Who waits for it reads its percentage.</summary>
    public BaseEffect PreCacheEffect(int effectId)
    {
        var effect = p_effectPool.createNew(effectId, null, Vector3.Zero, Vector3.Zero, true);
        effect.directcache();
        return effect;
    }

    /// <summary>So many of a kind will show in the frame in which they are played, if there is a moment until then.</summary>
    public void Ready(int effectId, int count)
    {
        if (RowOf(effectId) is null) return;
        for (var waiting = getEffectCachedFinishNum(effectId); waiting < count; waiting++) PreCacheEffect(effectId);
    }

    /// <summary>How many effects of a kind wait for their next use.</summary>
    public int getEffectCachedFinishNum(int effectId) => p_effectPool.getCacheObjectNum(effectId);

    /// <summary>Numbers materials from 1 in the order in which they are first asked for.</summary>
    [ForScripts] public int getOrderInLayer(string materialname)
    {
        if (!m_particalrender.TryGetValue(materialname, out var order)) m_particalrender[materialname] = order = m_particalrender.Count + 1;
        return order;
    }

    public void update(int duration, int curTimeReal)
    {
        var now = TimeUtils.GetTimeStampMS(false);
        // What is made meanwhile has its turn in the next frame.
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

    /// <summary>The place goes, and with it all effects that belong to it, or wait.</summary>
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

    /// <summary>Lets all effects come to their end.</summary>
    public void endAndDisposeDynamicEffect()
    {
        foreach (var effect in m_effectList.ToArray()) effect.endAndDispose();
    }
}
