namespace Client;

/// <summary>Loaded effects that are currently not in use.</summary>
public sealed class EffectPool : ObjectPool
{
    public BaseEffect create(int effictId, Node? parent, Vector3 position, Vector3 euler, bool needCache, float billboradwidth = 0.5f)
    {
        if (obtain(effictId) is not BaseEffect waiting) return createNew(effictId, parent, position, euler, needCache, billboradwidth);
        waiting.ReInit(effictId, parent, position, euler, billboradwidth);
        return waiting;
    }

    public BaseEffect createNew(int effictId, Node? parent, Vector3 position, Vector3 euler, bool needCache, float billboradwidth = 0.5f) =>
        new(effictId, parent, position, euler, needCache, billboradwidth);

    /// <summary>Puts an effect that has ended into the pool. If it cannot be reused, its assets are released instead.</summary>
    public void dispose(BaseEffect temeffect)
    {
        if (temeffect.p_isCached && temeffect.p_effect.Exists()) cache(temeffect.p_effectId, temeffect.HandOver());
        else temeffect.RemoveFromParent();
    }
}
