namespace Client;

public sealed partial class BaseSingleModel
{
    /// <summary>Returns the model's priority in the cache. Models that are slow to load or likely to be needed again are removed last.</summary>
    public int getCatchPriority()
    {
        if (p_modeltype != (int)SingleModelType.CREATURE) return ModelCacheManager.PRIORITY_SINGLE_DISPLAY;
        if (m_modelactionType != BaseModel.ModelType.BATTLE) return ModelCacheManager.PRIORITY_SINGLE_CREATURE_NORMAL;
        return HeroInfoManager.Instance.getIsInSelfModel(p_modelId) ? ModelCacheManager.PRIORITY_SINGLE_SELF_BATTLE : ModelCacheManager.PRIORITY_SINGLE_CREATURE_BATTLE;
    }
}
