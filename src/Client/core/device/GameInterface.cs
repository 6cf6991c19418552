namespace Client;

/// <summary>Through which the lower layers reach managers without depending on them. Each manager enters itself.</summary>
public static partial class GameInterface
{
    public static IAssetLoaderManager? sceneAssetMgr;
}
