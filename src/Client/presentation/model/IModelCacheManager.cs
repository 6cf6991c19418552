namespace Client;

/// <summary>Creates and releases the models that decorate a scene.</summary>
public interface IModelCacheManager
{
    void createForSceneModel(int ModelId, Action<Node> finCall, float fixedScale, bool isNormal);
    void releaseForSceneModel(Node obj);
}

public static partial class GameInterface
{
    public static IModelCacheManager? modelMgr;
}
