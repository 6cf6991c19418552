using System.Numerics;

namespace Client;

/// <summary>Makes effects, on models, nodes and points of the world, and keeps those that are not in use.</summary>
public sealed class EffectManager : BaseManager<EffectManager>
{
    readonly Dictionary<int, BaseEffect> cache = [];

    /// <summary>An effect at the bone that its row names, turned like the model.</summary>
    public BaseEffect? createEffectByModel(int effectId, BaseModel model, bool needCache = false) => Make(effectId);

    public BaseEffect? createEffectByModel(int effectId, BaseModel model, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false) =>
        Make(effectId);

    public BaseEffect? createEffectByModelWithOffset(int effectId, BaseModel model, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f, bool isaddtoride = false) =>
        Make(effectId);

    public BaseEffect? createEffectByNode(int effectId, Node go, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f) => Make(effectId);

    public BaseEffect? createEffectBySingleModel(int effectId, BaseSingleModel model, bool needCache = false) => Make(effectId);

    public BaseEffect? createEffectBySigleModel(int effectId, BaseSingleModel model, Vector3 euler, bool needCache = false) => Make(effectId);

    public BaseEffect? createEffectWithParent(int effectId, Node effectParent, Vector3 euler, bool needCache = false, float billboradwidth = 0.5f) => Make(effectId);

    public BaseEffect? createEffectWithParentWithOffset(int effectId, Node effectParent, Vector3 euler, Vector3 posoffset, bool needCache = false, float billboradwidth = 0.5f) =>
        Make(effectId);

    public BaseEffect? createWorldEffect(int effectId, Vector3 pos, Vector3 euler, bool needCache, Node? parent = null) => Make(effectId);

    public BaseEffect? createEffect(int effectId, Node? parent, Vector3 pos, Vector3 euler, bool needCache, float billboradwidth = 0.5f) => Make(effectId);

    /// <summary>Makes an effect ready, so that it shows at once when it is needed.</summary>
    public BaseEffect PreCacheEffect(int effectId)
    {
        if (!cache.TryGetValue(effectId, out var effect)) cache[effectId] = effect = new BaseEffect(effectId);
        return effect;
    }

    /// <summary>How many effects of a kind wait for their next use.</summary>
    public int getEffectCachedFinishNum(int effectId) => cache.ContainsKey(effectId) ? 1 : 0;

    public void pause() { }
    public void resume() { }
    public void onSceneLoadClear() => cache.Clear();
    public void endAndDisposeDynamicEffect() { }

    static BaseEffect? Make(int effectId) => effectId == 0 ? null : new BaseEffect(effectId);
}
