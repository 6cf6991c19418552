namespace Client;

/// <summary>Releases an asset when its node is destroyed.</summary>
public sealed class DestroyManager : WoxComponent
{
    [Authored] public string templatePath = "";

    protected override void onDestroyed()
    {
        LoggerHelper.Debug("destroy:" + templatePath);
        GameInterface.sceneAssetMgr?.release(templatePath);
    }
}
