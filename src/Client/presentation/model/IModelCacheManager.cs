namespace Client;

/// <summary>How the nodes of a place get the models that decorate it.</summary>
public interface IModelCacheManager
{
    void createForSceneModel(int ModelId, Action<Node> finCall, float fixedScale, bool isNormal);
    void releaseForSceneModel(Node obj);
}

public static partial class GameInterface
{
    public static IModelCacheManager? modelMgr;
}
