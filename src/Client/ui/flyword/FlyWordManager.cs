namespace Client;

/// <summary>Floating feedback: notices, rewards that fly to their counters, scrolling news, and texts above fighters.</summary>
public sealed partial class FlyWordManager : BaseManager<FlyWordManager>
{
    int m_handle;
    readonly IBaseFlyer[] flyers;

    public FlyWordManager() =>
        flyers = [p_newbattleFly, p_attrFly, p_tipsFly, p_gohstMeshFly, p_flyItemTips, p_broadcastword, p_flyUITips];

    public FlyAttrWord p_attrFly { get; } = new();
    public FlyTipsWord p_tipsFly { get; } = new();
    public FlyGhostMesh p_gohstMeshFly { get; } = new();
    public FlyItemTips p_flyItemTips { get; } = new();
    public FlyUITips p_flyUITips { get; } = new();
    public FlyBroadCastWord p_broadcastword { get; } = new();

    /// <summary>The latest notices, oldest first.</summary>
    public IReadOnlyList<string> SystemTips => p_tipsFly.Latest;

    public void start()
    {
        if (m_handle != 0) return;
        m_handle = Global.schedulerMgr.register(update, 0, false);
        foreach (var flyer in flyers) flyer.start();
    }

    /// <summary>Called at the end of the session. Removes everything that floats and releases all templates.</summary>
    public void stop()
    {
        Global.schedulerMgr?.unregister(m_handle);
        m_handle = 0;
        foreach (var flyer in flyers)
        {
            flyer.destoryAll();
            flyer.Release();
        }
    }

    public void update(int interval, int time)
    {
        foreach (var flyer in flyers) flyer.update(time, interval);
    }

    public void clearOnChangeScene()
    {
        foreach (var flyer in flyers) flyer.clearOnChangeScene();
    }

    public void addOnChangeSceneFin()
    {
        p_tipsFly.addOnChangeSceneFin();
        p_broadcastword.addOnChangeSceneFin();
    }

    // Notices

    public void showSystemTips(string tipsTxt) => p_tipsFly.showSystemTips(tipsTxt, false);
    public void showSystemTipsWithLanguageKey(string tipsTxt) => p_tipsFly.showSystemTipsWithLanguageKey(tipsTxt);
    public void ShowTipsAtTop(string text) => p_tipsFly.ShowAtTop(text);
    /// <summary>Tells the player that a feature does not exist yet.</summary>
    public void showNotOpen() => showSystemTipsWithLanguageKey("FUNCTION_IS_NOT_OPEN");
    public void showSystemError(int id, bool needstopguide) => p_tipsFly.showSystemError(id, needstopguide);
    public void showEvaluateTip(string tipsTxt) => p_tipsFly.showEvaluateTip(tipsTxt);

    public void showSystemTipsErrorStr(string tipsTxt)
    {
        showSystemTips(tipsTxt);
        GuideManager.Instance.stopGuide();
    }

    public void showSystemErrorTips(string tipsTxt)
    {
        showSystemTipsWithLanguageKey(tipsTxt);
        GuideManager.Instance.stopGuide();
    }

    // Attributes

    public void showAttrTips(int key, long value, int x, int y, FlyAttr.ATTR_TYPE type) => p_attrFly.showAttrTips(key, value, x, y, type);

    public void destoryAllattrFly() => p_attrFly.destoryAll();
}
