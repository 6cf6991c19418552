using ModelType = Client.BaseModel.ModelType;

namespace Client;

// The cache of single models.
public sealed partial class ModelCacheManager
{
    List<ModelCatch<BaseSingleModel>>? m_singlemodelList = [];
    int m_maxsingleCachedNum = MAX_SINGLE_CACHED_NUM;

    /// <summary>Returns an unused model from the cache, or a new one.</summary>
    public BaseSingleModel loadFromCacheOrCreateSingleModel(int modelId, ModelType modelType, bool IsSelfShadow, bool breakfull)
    {
        var found = m_singlemodelList?.Find(entry => !entry.m_isUse
            && entry.model.p_modelId == modelId && entry.model.getModelType == modelType && entry.model.p_breakfull == breakfull);
        found?.setUse();
        var model = found?.model ?? new BaseSingleModel(modelId, modelType, breakfull, float.NaN);
        model.IsSelfShadow = IsSelfShadow;
        return model;
    }

    /// <summary>Returns a model to the cache, or destroys it if the cache already has one like it.</summary>
    /// <param name="priority">-1 uses the model's own priority.</param>
    public void releaseSingleModel(BaseSingleModel model, int priority)
    {
        if (m_singlemodelList is null || !model.p_Node.Exists())
        {
            model.onDestroy();
            return;
        }
        if (m_singlemodelList.Find(entry => entry.model == model) is { } known)
        {
            known.setUnUse();
            cleanSingleModel(model);
        }
        else if (m_singlemodelList.Exists(entry => entry.model.IsLike(model)))
        {
            model.onDestroy();
        }
        else
        {
            m_singlemodelList.Add(new ModelCatch<BaseSingleModel>(model, priority == OwnPriority ? model.getCatchPriority() : priority));
            cleanSingleModel(model);
        }
        clearSingleOutFromCatch();
    }

    /// <summary>Sets the maximum number of cached single models. Scripts increase it while many models are reused.</summary>
    public void setCachedNum(int num)
    {
        m_maxsingleCachedNum = num;
        clearSingleOutFromCatch();
    }

    /// <summary>Destroys surplus models, starting with the lowest priority and then with the longest time since their last use.</summary>
    public void clearSingleOutFromCatch()
    {
        if (m_singlemodelList is null || m_singlemodelList.Count <= m_maxsingleCachedNum) return;
        m_singlemodelList.Sort((a, b) => a.p_priority != b.p_priority ? a.p_priority.CompareTo(b.p_priority) : a.m_useTime.CompareTo(b.m_useTime));
        while (m_singlemodelList.Count > m_maxsingleCachedNum && !m_singlemodelList[0].m_isUse)
        {
            var first = m_singlemodelList[0];
            m_singlemodelList.RemoveAt(0);
            first.model.onDestroy();
        }
    }

    void cleanSingleModel(BaseSingleModel model)
    {
        if (model.IsLoadingModel) model.reSetLoadingModel(() => model.cleanToReuse(m_modelBox!));
        else model.cleanToReuse(m_modelBox!);
    }
}
