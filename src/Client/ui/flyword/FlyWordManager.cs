namespace Client;

/// <summary>Shows feedback that floats above all windows: notices, rewards that fly to their counters, and scrolling announcements.</summary>
public sealed partial class FlyWordManager : BaseManager<FlyWordManager>
{
    const int m_defaultflytimes = 1;

    int m_handle;
    readonly IBaseFlyer[] flyers;

    /// <summary>For each resource type, the icons of its counters, newest last. Flying icons aim at them.</summary>
    readonly Dictionary<int, List<Node>> m_resDict = [];
    /// <summary>For each resource type, the nodes of its counters, which pulse when the storage is full.</summary>
    readonly Dictionary<int, List<Node>> m_resfullDict = [];
    /// <summary>The targets for flying icons of resources that have no counter of their own.</summary>
    readonly List<Node> m_otherresDict = [];
    readonly List<int> m_resTypeList = [];
    int m_flytimes = m_defaultflytimes;

    public FlyWordManager() =>
        flyers = [p_newbattleFly, p_attrFly, p_tipsFly, p_gohstMeshFly, p_flyItemTips, p_broadcastword, p_flyUITips];

    public FlyAttrWord p_attrFly { get; } = new();
    public FlyTipsWord p_tipsFly { get; } = new();
    public FlyGhostMesh p_gohstMeshFly { get; } = new();
    public FlyItemTips p_flyItemTips { get; } = new();
    public FlyUITips p_flyUITips { get; } = new();
    public FlyBroadCastWord p_broadcastword { get; } = new();

    public IReadOnlyList<string> SystemTips => p_tipsFly.Latest;

    public void start()
    {
        if (m_handle != 0) return;
        m_handle = Global.schedulerMgr.register(update, 0, false);
        foreach (var flyer in flyers) flyer.start();
    }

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

    public void showSystemTips(string tipsTxt) => p_tipsFly.showSystemTips(tipsTxt, false);
    public void showSystemTipsWithLanguageKey(string tipsTxt) => p_tipsFly.showSystemTipsWithLanguageKey(tipsTxt);
    public void ShowTipsAtTop(string text) => p_tipsFly.ShowAtTop(text);
    public void showNotOpen() => showSystemTipsWithLanguageKey("FUNCTION_IS_NOT_OPEN");
    public void showSystemError(int id, bool needstopguide) => p_tipsFly.showSystemError(id, needstopguide);
    public void showEvaluateTip(string tipsTxt) => p_tipsFly.showEvaluateTip(tipsTxt);

    public void showSystemTipsErrorStr(string tipsTxt)
    {
        showSystemTips(tipsTxt);
        GuideManager.Instance.stopGuide();
    }

    [ForScripts] public void showSystemErrorTips(string tipsTxt)
    {
        showSystemTipsWithLanguageKey(tipsTxt);
        GuideManager.Instance.stopGuide();
    }

    public void showAttrTips(int key, long value, int x, int y, FlyAttr.ATTR_TYPE type) => p_attrFly.showAttrTips(key, value, x, y, type);

    public void destoryAllattrFly() => p_attrFly.destoryAll();

    public void FlyitemSp(ItemFlyVo flyvo) => p_flyItemTips.FlyitemSp(flyvo);
    public void FlyitemSp(List<ItemFlyVo> list) => p_flyItemTips.FlyitemSp(list);

    public void StopFlyObjectEffect()
    {
        p_flyItemTips.StopFlyObjectEffect();
        p_flyUITips.Stop();
    }

    public void showFlyIcon(Node pos, int resType, Action? action, int times) => p_flyUITips.showFlyIcon(pos, resType, action, times);
    public void showFlyIcon(Vector3 pos, int resType, Action? action, int times) => p_flyUITips.showFlyIcon(pos, resType, action, times);

    /// <summary>Returns the time in seconds until flying icons reach their counter.</summary>
    public float getFlyIconTime() => p_flyUITips.getFlyTimes();

    public void flyResTips(int resValue, Vector3 pos, int resType, Action? action, int scaleTimes) =>
        p_flyUITips.flyResTips(resValue, pos, resType, action, scaleTimes);

    public void showFlyUITips(string tipsTxt, Node pos, int resType, Action? action, float offsetY, Node? parent) =>
        p_flyUITips.showFlyUITips(tipsTxt, pos, resType, action, offsetY, parent);
    public void showFlyUITips(string tipsTxt, Vector3 pos, int resType, Action? action, float offsetY, Node? parent) =>
        p_flyUITips.showFlyUITips(tipsTxt, pos, resType, action, offsetY, parent);

    /// <summary>Makes icons fly to the counter of a resource, and then shows the gained amount there.</summary>
    public void ShowFlyAndResTopChange(Node pos, int resType, int rescount, int times, Action? action)
    {
        setFlytimes(times);
        addBuyResType(resType);
        showFlyIcon(pos, resType, action, times);
        var before = p_flyUITips.CancelCount;
        GameStart.Instance.DelayCall(getFlyIconTime(), () =>
        {
            ResetFlyTimes();
            if (before != p_flyUITips.CancelCount) return;
            // Shows the amount below the counter, because there is no space above it.
            flyResTips(rescount, getResTopRes(resType) + new Vector3(-50, -56, 0), -1, null, Math.Min(times, rescount));
        });
    }

    public void ShowResFullTips(int restype)
    {
        if (getResFullTopGo(restype) is { } full) Pulse(full);
    }

    internal static void Pulse(Node node)
    {
        UIUtils.addScaleTween(node, 0, 0.15f, 0, 1, 1.15f, TweenMethod.EaseOut, false);
        UIUtils.addScaleTween(node, 1, 0.15f, 0.08f, 1.15f, 1, TweenMethod.EaseOut, false);
        // Sets the scale back to 1 for the first tween. Creating the second tween has already changed the scale to that tween's start value.
        node.LocalScale = Vector3.One;
    }

    public void addResGo(int resType, Node go, Node? fullGo)
    {
        ListOf(m_resDict, resType).Add(go);
        if (fullGo is not null) ListOf(m_resfullDict, resType).Add(fullGo);
    }

    public void removeResGo(int resType, Node go, Node? fullGo)
    {
        if (m_resDict.TryGetValue(resType, out var icons)) icons.Remove(go);
        if (fullGo is not null && m_resfullDict.TryGetValue(resType, out var counters)) counters.Remove(fullGo);
    }

    public void AddOtherResGo(Node go) => m_otherresDict.Add(go);
    public void RemoveOtherResGo(Node go) => m_otherresDict.Remove(go);

    /// <summary>
    /// Returns the node to which a resource's icons fly: the newest visible counter of the resource. If no counter is visible, returns a node in the
    /// newest visible title bar.
    /// </summary>
    public Node? getResTopGo(int resType) => m_resDict.GetValueOrDefault(resType)?.FindLast(IsVisible) ?? m_otherresDict.FindLast(IsVisible);

    static bool IsVisible(Node node) => node.ActiveInHierarchy;

    /// <summary>Returns the position of a resource's counter, in the message layer's coordinates.</summary>
    public Vector3 getResTopRes(int resType) => ToMessageLayer(getResTopGo(resType)?.Position ?? UICenterManager.Instance.getResTopRes(resType));

    public Node? getResFullTopGo(int resType) => m_resfullDict.GetValueOrDefault(resType)?.LastOrDefault();

    public void setFlytimes(int times) => m_flytimes = times;
    public int getBuyTimes() => m_flytimes;
    public void ResetFlyTimes() => m_flytimes = m_defaultflytimes;
    public void addBuyResType(int resType) => m_resTypeList.Add(resType);
    public bool getBuyIsResAndRemove(int resType) => m_resTypeList.Remove(resType);

    internal static Vector3 ToMessageLayer(Vector3 world) => UIManager.Instance.msgLayer?.ToLocal(world) ?? world;

    static List<Node> ListOf(Dictionary<int, List<Node>> lists, int resType)
    {
        if (!lists.TryGetValue(resType, out var list)) lists[resType] = list = [];
        return list;
    }
}
