namespace Client;

/// <summary>Short notices that rise at the upper edge and fade.</summary>
public sealed class FlyWordManager : BaseManager<FlyWordManager>
{
    const string ToastPath = "Prefabs/UI/FlyTip/SysgoNewTips.prefab";

    Template? toast;

    /// <summary>The notices of this session, oldest first.</summary>
    public List<string> SystemTips { get; } = [];

    public void start()
    {
        SystemTips.Clear();
        // The session before a restart may still hold it.
        GameInterface.sceneAssetMgr?.release(ToastPath);
        GameInterface.sceneAssetMgr?.getResourceInterface(ToastPath, loaded => toast = loaded as Template);
    }

    public void showSystemTips(string tipsTxt)
    {
        SystemTips.Add(tipsTxt);
        toast?.Create(UIManager.Instance.msgLayer).Add<FlyWordLabel>().Show(tipsTxt);
    }

    /// <summary>Tells of an error by the key of its text.</summary>
    public void showSystemErrorTips(string key) => showSystemTipsWithLanguageKey(key);

    public void showSystemTipsWithLanguageKey(string key) => showSystemTips(LanguageManager.Instance.getLanStr(key));

    /// <summary>Item icons that still fly are gone at once.</summary>
    public void StopFlyObjectEffect() { }

    /// <summary>The scene is being torn down.</summary>
    public void clearOnChangeScene() { }

    /// <summary>A change of scene has ended: what was held back may appear.</summary>
    public void addOnChangeSceneFin() { }
}
