namespace Client;

/// <summary>Releases a template when the node that was made from it is destroyed.</summary>
public sealed class DestroyManager : WoxComponent
{
    [Authored] public string templatePath = "";

    protected override void onDestroyed()
    {
        LoggerHelper.Debug("destroy:" + templatePath);
        GameInterface.sceneAssetMgr?.release(templatePath);
    }
}
