/*
 * Creates effect nodes from prefabs and gives back their assets. The constructor publishes the
 * instance, init loads a prefab and passes a new node to its callback, and dispose undoes that for
 * the same resourceName. GameInterface.sceneAssetMgr must be set before init runs.
 */
namespace Client;

public interface ISceneEffectManager
{
    void init(string fxName, string resourceName, Action<Node> call);
    void dispose(Node? go, string resourceName);
}

public static partial class GameInterface
{
    public static ISceneEffectManager? sceneEffectMgr;
}

public sealed class SceneEffectManager : BaseManager<SceneEffectManager>, ISceneEffectManager
{
    public SceneEffectManager() => GameInterface.sceneEffectMgr = this;

    /// <summary>
    /// The callback runs only when the asset exists and is a Template.
    /// </summary>
    public void init(string fxName, string resourceName, Action<Node> call)
    {
        var assets = GameInterface.sceneAssetMgr!;
        var path = PathOf(resourceName);
        if (!assets.hasResource(path))
        {
            Log.Error($"There is no effect {path} for {fxName}");
            return;
        }
        assets.getResourceInterface(path, loaded =>
        {
            if (loaded is not Template template) return;
            var node = template.Create();
            node.SetLayerRecursively(Layer.SceneEffect);
            call(node);
        });
    }

    /// <summary>
    /// A null go releases just the asset, as SceneEffects.onDestroyed needs.
    /// </summary>
    public void dispose(Node? go, string resourceName)
    {
        if (go.Exists()) go.Destroy();
        GameInterface.sceneAssetMgr?.release(PathOf(resourceName));
    }

    static string PathOf(string resourceName) => $"Prefabs/PublishEffects/{resourceName}.prefab";
}
