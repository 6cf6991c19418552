namespace Client;

/// <summary>Makes effects and keeps those that are not in use.</summary>
public sealed class EffectManager : BaseManager<EffectManager>
{
    readonly Dictionary<int, BaseEffect> cache = [];

    /// <summary>Makes an effect ready, so that it shows at once when it is needed.</summary>
    public BaseEffect PreCacheEffect(int effectId)
    {
        if (!cache.TryGetValue(effectId, out var effect)) cache[effectId] = effect = new BaseEffect(effectId);
        return effect;
    }
}

/// <summary>An effect by its row in the table of effects.</summary>
public sealed class BaseEffect(int effectId)
{
    public int p_effectId { get; } = effectId;

    /// <summary>100 once all its assets are there.</summary>
    public int p_loadPercent { get; set; } = 100;
}
