using System.Collections;
using ModelType = Client.BaseModel.ModelType;

namespace Client;

/// <summary>
/// Creates and releases models, and keeps unused ones in a cache. The manager exists until the program ends, even if the game restarts.
/// </summary>
public sealed class ModelCacheManager : IModelCacheManager
{
    public const int PRIORITY_BATTLE = 10;
    public const int PRIORITY_NORMAL = 9;
    public const int PRIORITY_DISPLAY = 1;
    public const int PRIORITY_SINGLE_LEVEL_CREATURE = 20;
    public const int PRIORITY_SINGLE_SELF_BATTLE = 10;
    public const int PRIORITY_SINGLE_SELF_NORMAL = 9;
    public const int PRIORITY_SINGLE_CREATURE_BATTLE = 8;
    public const int PRIORITY_SINGLE_CREATURE_NORMAL = 7;
    public const int PRIORITY_SINGLE_DISPLAY = 1;
    public const int MAX_SINGLE_CACHED_NUM = 0;
    public const int MAX_SINGLE_CACHED_NUM_IN_LEVEL = 6;

    const string NodeName = "CacheModels";
    const int OwnPriority = -1;

    static readonly Vector3 cachePosition = new(50000, 50000, 50000);
    static ModelCacheManager? m_instance;

    readonly List<BaseModel> m_modelSceneList = [];
    Node? m_modelBox;
    List<ModelCatch<BaseModel>>? m_modelList = [];
    List<ModelCatch<BaseSingleModel>>? m_singlemodelList = [];
    int m_maxsingleCachedNum = MAX_SINGLE_CACHED_NUM;

    ModelCacheManager() => ActionActor.Attach();

    public static ModelCacheManager Instance
    {
        get
        {
            if (m_instance is null) GameInterface.modelMgr = m_instance = new ModelCacheManager();
            return m_instance;
        }
    }

    public void start()
    {
        m_modelList = [];
        m_singlemodelList = [];
        m_modelBox = new Node(NodeName, GameStart.Instance.Node) { LocalPosition = cachePosition };
    }

    /// <summary>Disables the cache when the program ends. Models that are released later are destroyed.</summary>
    public void onQuit() => (m_modelList, m_singlemodelList) = (null, null);

    /// <summary>Returns a new model that is not loaded yet. The cache is only used later, when the model loads its figure and its mount.</summary>
    /// <param name="fixedScale">NaN uses the scale from the model's row.</param>
    public BaseModel loadFromCacheOrCreate(int modelId, float fixedScale, ModelType modelType, int rideprotoid, int ridegradelevel) =>
        new(modelId, 0, modelType, fixedScale, rideprotoid, ridegradelevel);

    /// <param name="priority">The priority in the cache. -1 uses the model's own priority.</param>
    public void release(BaseModel? model, int priority = OwnPriority) => model?.onDestroy(priority);

    public void createForSceneModel(int ModelId, Action<Node> finCall, float fixedScale, bool isNormal) =>
        createForSceneModel(ModelId, finCall, fixedScale, isNormal ? ModelType.NORMAL : ModelType.BATTLE);

    public void createForSceneModel(int ModelId, Action<Node> finCall, float fixedScale, ModelType modelType)
    {
        var model = loadFromCacheOrCreate(ModelId, fixedScale, modelType, 0, 0);
        m_modelSceneList.Add(model);
        model.asyncCreateModel(() => finCall(model.p_ModelNode!));
    }

    public void releaseForSceneModel(Node obj)
    {
        if (m_modelSceneList.Find(model => model.p_ModelNode == obj) is not { } found) return;
        m_modelSceneList.Remove(found);
        found.onDestroy(OwnPriority);
    }

    /// <param name="processCall">Called during loading with the percentage of models that have loaded.</param>
    public void preLoadModels(List<int> modelIdsTmp, Action? FinCall, Action<int>? processCall, ModelType modelType)
    {
        if (m_modelList is null) return;
        var added = modelIdsTmp.Distinct().Where(id => !m_modelList.Exists(entry => entry.model.p_modelId == id)).ToArray();
        if (FinCall is not null && added.Length == 0)
        {
            FinCall();
            return;
        }
        var priority = modelType == ModelType.BATTLE ? PRIORITY_BATTLE : PRIORITY_NORMAL;
        foreach (var id in added) m_modelList.Add(new ModelCatch<BaseModel>(new BaseModel(id, 0, modelType, float.NaN, 0, 0), priority));
        GameStart.Instance.StartCoroutine(Preload(FinCall, processCall));
    }

    /// <summary>Destroys all models in the cache, including those in use.</summary>
    public void clearAll()
    {
        foreach (var entry in m_modelList ?? []) entry.model.onDestroy(OwnPriority);
        m_modelList?.Clear();
        foreach (var entry in m_singlemodelList ?? []) entry.model.onDestroy();
        m_singlemodelList?.Clear();
    }

    /// <summary>Removes cached models whose nodes were destroyed together with a scene.</summary>
    public void checkAllCatchModels()
    {
        m_modelList?.RemoveAll(entry => IsUnloaded(entry.model));
        m_singlemodelList?.RemoveAll(entry => !entry.model.IsLoadingModel && !entry.model.p_Node.Exists());
    }

    IEnumerator Preload(Action? FinCall, Action<int>? processCall)
    {
        // Waits for all models that are not loaded yet, including those of earlier calls.
        var waiting = m_modelList!.Select(static entry => entry.model).Where(static model => !model.p_ModelNode.Exists()).ToArray();
        var (started, reported) = (0, 0);
        while (reported < waiting.Length)
        {
            if (started < waiting.Length && IsUnloaded(waiting[started++])) waiting[started - 1].asyncCreateModel(static () => { });
            var loaded = waiting.Take(started).Count(static model => !model.IsLoadingModel);
            while (reported < loaded)
            {
                reported++;
                processCall?.Invoke(reported * 100 / waiting.Length);
            }
            yield return null;
        }
        foreach (var entry in m_modelList ?? [])
        {
            if (!entry.m_isUse) entry.model.cleanToReuse(m_modelBox!);
        }
        FinCall?.Invoke();
    }

    static bool IsUnloaded(BaseModel model) => !model.IsLoadingModel && !model.p_ModelNode.Exists();

    public BaseSingleModel loadFromCacheOrCreateSingleModel(int modelId, ModelType modelType, bool IsSelfShadow, bool breakfull)
    {
        var found = m_singlemodelList?.Find(entry => !entry.m_isUse
            && entry.model.p_modelId == modelId && entry.model.getModelType == modelType && entry.model.p_breakfull == breakfull);
        found?.setUse();
        var model = found?.model ?? new BaseSingleModel(modelId, modelType, breakfull, float.NaN);
        model.IsSelfShadow = IsSelfShadow;
        return model;
    }

    /// <summary>
    /// Returns a model to the cache. If the model did not come from the cache, and the cache already contains another one that looks the same,
    /// destroys the model instead.
    /// </summary>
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

    /// <summary>
    /// Sets the maximum number of <see cref="BaseSingleModel"/> objects in the cache. Scripts increase it while many models are reused.
    /// </summary>
    public void setCachedNum(int num)
    {
        m_maxsingleCachedNum = num;
        clearSingleOutFromCatch();
    }

    /// <summary>
    /// Destroys models until the cache no longer exceeds its maximum size. Starts with those of the lowest priority. Among models of equal priority,
    /// starts with the one that has been unused for the longest time.
    /// </summary>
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
