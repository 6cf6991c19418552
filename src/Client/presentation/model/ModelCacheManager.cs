using ModelType = Client.BaseModel.ModelType;

namespace Client;

/// <summary>
/// Creates and releases models, and keeps single models for reuse. The manager exists until the program ends, even if the game restarts.
/// </summary>
public sealed partial class ModelCacheManager : IModelCacheManager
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

    static readonly Vector3 away = new(50000, 50000, 50000);
    static ModelCacheManager? m_instance;

    readonly List<BaseModel> m_modelSceneList = [];
    Node? m_modelBox;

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
        m_modelBox = new Node(NodeName, GameStart.Instance.Node) { LocalPosition = away };
    }

    /// <summary>Disables the cache when the program ends. Models that are released later are destroyed.</summary>
    public void onQuit() => (m_modelList, m_singlemodelList) = (null, null);

    /// <summary>Returns a new model that is not loaded yet.</summary>
    /// <param name="fixedScale">NaN uses the scale from the model's row.</param>
    public BaseModel loadFromCacheOrCreate(int modelId, float fixedScale, ModelType modelType, int rideprotoid, int ridegradelevel) =>
        new(modelId, 0, modelType, fixedScale, rideprotoid, ridegradelevel);

    /// <param name="priority">The cache priority for the model's single models. -1 uses their own.</param>
    public void release(BaseModel? model, int priority = OwnPriority) => model?.onDestroy(priority);

    /// <summary>Creates a model that decorates a scene.</summary>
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
}
