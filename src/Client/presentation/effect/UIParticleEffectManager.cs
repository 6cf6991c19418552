namespace Client;

/// <summary>Manages effects in windows. Each effect has a key and belongs to a window, and optionally to a group within it.</summary>
public sealed class UIParticleEffectManager : BaseManager<UIParticleEffectManager>, IUIEffectManager
{
    public sealed class UIParticleFX(int key, string wndName, string tagName, string fxName, int duration)
    {
        public int p_key { get; } = key;
        public string p_wndName { get; } = wndName;
        public string p_tagName { get; } = tagName;
        public string p_fxName { get; } = fxName;
        public Node? p_go { get; internal set; }
        /// <summary>
        /// Each call that shows the effect adds 1, and each call that hides it subtracts 1. The effect is hidden while this value is below 1.
        /// </summary>
        public int p_useAble { get; internal set; } = 1;
        /// <summary>The remaining time in milliseconds. An initial value of 0 means no limit.</summary>
        public int p_duration { get; internal set; } = duration;
        public bool isHide => p_useAble < 1;
    }

    const int MAX_HANDLER_INDEX = 1_000_000;

    readonly List<UIParticleFX> m_listUIEffectObj = [];
    readonly List<int> m_rubbish = [];
    int m_handler_index;

    public UIParticleEffectManager() => GameInterface.uiEffectMgr = this;

    public bool IsStarted { get; private set; }

    public void start()
    {
        m_listUIEffectObj.Clear();
        m_handler_index = 0;
        if (!IsStarted) Global.schedulerMgr.register(onUpdate, 0, false);
        IsStarted = true;
    }

    public int addUIParticleFX(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false, bool rectRestric = false) =>
        addUIParticleFXWithChange(wndName, tagName, fxName, parent, duration, xOffset, yOffset, zOffset, candup, action is null ? null : _ => action(), uiTop,
            RQAdd, Scale, ScaleNormalized, rectRestric);

    /// <param name="action">Receives the effect's node once it is loaded.</param>
    [ForScripts] public int addUIParticleFXCallObj(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action<Node>? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false, bool rectRestric = false) =>
        addUIParticleFXWithChange(wndName, tagName, fxName, parent, duration, xOffset, yOffset, zOffset, candup, action, uiTop, RQAdd, Scale, ScaleNormalized, rectRestric);

    /// <summary>Adds an effect that is clipped to the widget's panel.</summary>
    public int addUIParticleFXWithRect(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action<Node>? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false) =>
        addUIParticleFXWithChange(wndName, tagName, fxName, parent, duration, xOffset, yOffset, zOffset, candup, action, uiTop, RQAdd, Scale, ScaleNormalized, rectRestric: true);

    /// <param name="onescaleneedchange">Whether to scale the node too, and not only its particles.</param>
    /// <param name="modelscale">The node's own scale if ScaleNormalized is set.</param>
    public int addUIParticleFXWithChange(string wndName, string tagName, string fxName, Node parent, int duration = 3000,
        float xOffset = 0, float yOffset = 0, float zOffset = 0, bool candup = true, Action<Node>? action = null,
        UIWidget? uiTop = null, int RQAdd = 1, float Scale = 1, bool ScaleNormalized = false, bool rectRestric = false,
        bool onescaleneedchange = true, float modelscale = 1)
    {
        if (!candup && isHasDup(wndName, tagName, fxName)) return 0;
        uiTop ??= parent.Get<UIWidget>();
        if (uiTop is null) LoggerHelper.Error($"addUIParticleFX not uiWidget uiTopSet:{parent.Name} fx:{fxName}");
        var effect = new UIParticleFX(gen_key(), wndName, tagName, fxName, duration);
        m_listUIEffectObj.Add(effect);
        var path = PathManager.Instance.getUIEffectsPath(fxName);
        if (GameInterface.sceneAssetMgr is not { } assets || !assets.hasResource(path))
        {
            Log.ErrorOnce($"There is no effect {path}");
            return effect.p_key;
        }
        assets.getResourceInterface(path, asset =>
        {
            if (!m_listUIEffectObj.Contains(effect) || !parent.Exists() || asset is not Template template)
            {
                // The effect was removed while it was loading. Its asset must be released here, since removeFX only releases assets that have already
                // loaded.
                assets.release(asset);
                return;
            }
            var node = effect.p_go = template.Create(parent);
            GamePerformance.Instance.restrictParticles(node);
            node.Name = fxName;
            (node.LocalPosition, node.LocalRotation, node.LocalScale) = (new Vector3(xOffset, yOffset, zOffset), Quaternion.Identity, Vector3.One);
            if (Scale != 1 && ScaleNormalized) node.LocalScale = new Vector3(modelscale);
            BaseEffect.SetParticleScale(node, Scale, Scale != 1 && onescaleneedchange, UIScreen.Instance.GetChangeScale());
            var behaviour = node.Add<UISortBehaviour>();
            if (rectRestric && uiTop is not null) behaviour.initWithRect(uiTop, RQAdd);
            else behaviour.init(uiTop, RQAdd);
            if (effect.isHide) node.Active = false;
            action?.Invoke(node);
        });
        return effect.p_key;
    }

    public UIParticleFX? getFXByKey(int key)
    {
        foreach (var effect in m_listUIEffectObj)
        {
            if (effect.p_key == key) return effect;
        }
        return null;
    }

    public bool isHide(int key) => getFXByKey(key) is { isHide: true };

    public bool isHasDup(string wndName, string tagName, string fxName) =>
        m_listUIEffectObj.Exists(effect => effect.p_wndName == wndName && effect.p_tagName == tagName && effect.p_fxName == fxName);

    /// <summary>Returns the effects of a window, or of a group within it.</summary>
    public List<UIParticleFX> getUIParticlesByWndName(string wndName, string tagName) =>
        m_listUIEffectObj.FindAll(effect => effect.p_wndName == wndName && (tagName.Length == 0 || effect.p_tagName == tagName));

    public void removeFXByKey(int key)
    {
        if (getFXByKey(key) is { } effect) removeFX(effect);
    }

    /// <summary>Hides an effect. Calls are counted: an effect that was hidden twice must be shown twice.</summary>
    public void hideByKey(int key)
    {
        if (getFXByKey(key) is { } effect) hideItem(effect);
    }

    public void showByKey(int key)
    {
        if (getFXByKey(key) is { } effect) showItem(effect);
    }

    public void removeAllByWndName(string wndName, string tagName = "") => getUIParticlesByWndName(wndName, tagName).ForEach(removeFX);
    [ForScripts] public void hideAllByWndName(string wndName, string tagName = "") => getUIParticlesByWndName(wndName, tagName).ForEach(hideItem);
    [ForScripts] public void showAllByWndName(string wndName, string tagName = "") => getUIParticlesByWndName(wndName, tagName).ForEach(showItem);

    /// <summary>Does nothing by default. Scripts can replace it.</summary>
    public void onCloseWnd(string wndName) { }

    void onUpdate(int duration, int time)
    {
        foreach (var effect in m_listUIEffectObj)
        {
            if (effect.p_duration >= 1 && (effect.p_duration -= duration) < 1) m_rubbish.Add(effect.p_key);
        }
        foreach (var key in m_rubbish) removeFXByKey(key);
        m_rubbish.Clear();
    }

    int gen_key()
    {
        do
        {
            if (m_handler_index >= MAX_HANDLER_INDEX) m_handler_index = 0;
            m_handler_index++;
        }
        while (getFXByKey(m_handler_index) is not null);
        return m_handler_index;
    }

    void removeFX(UIParticleFX effect)
    {
        m_listUIEffectObj.Remove(effect);
        if (effect.p_go is null) return;
        if (effect.p_go.Exists()) effect.p_go.Destroy();
        GameInterface.sceneAssetMgr?.release(PathManager.Instance.getUIEffectsPath(effect.p_fxName));
    }

    static void hideItem(UIParticleFX effect)
    {
        effect.p_useAble--;
        if (effect.isHide && effect.p_go.Exists()) effect.p_go.Active = false;
    }

    static void showItem(UIParticleFX effect)
    {
        effect.p_useAble++;
        if (effect.isHide || !effect.p_go.Exists()) return;
        // Switches the node off and on to restart the particles.
        effect.p_go.Active = false;
        effect.p_go.Active = true;
    }
}
