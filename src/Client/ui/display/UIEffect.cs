namespace Client;

/// <summary>A particle effect among widgets, which is shown, hidden and removed with its node.</summary>
public sealed class UIEffect : WoxComponent
{
    [Authored] public string WndName = "";
    [Authored] public string TagName = "";
    [Authored] public string FxName = "";
    [Authored] public bool AwakePlay = true;
    /// <summary>Whether hiding the node removes the effect instead of hiding it.</summary>
    [Authored] public bool DisableRemove;
    [Authored] public int RQAdd = 1;
    /// <summary>Whether the panel of <see cref="topWidget"/> clips the effect.</summary>
    [Authored] public bool RectRestric;
    [Authored] public float xOffset;
    [Authored] public float yOffset;
    [Authored] public float zOffset;
    [Authored] public float Scale = 1;
    /// <summary>
    /// The widget in front of which the effect is drawn. Null means the node's own widget, or if it has none, all widgets below the node.
    /// </summary>
    [Authored] public UIWidget? topWidget;

    bool isShown;
    bool isHeld;

    /// <summary>The effect's key in the manager. 0 if there is no effect.</summary>
    public int effectKey { get; private set; }

    public void play()
    {
        if (effectKey == 0)
        {
            addeffect();
            return;
        }
        // Hides the effect first: the manager counts how often an effect is shown and hidden, so the calls must be paired.
        hideeffect();
        GameInterface.uiEffectMgr?.showByKey(effectKey);
        isShown = true;
    }

    public void playEnd() => hideeffect();

    public void init()
    {
        if (AwakePlay && FxName.Length > 0) addeffect();
    }

    public void addeffect()
    {
        if (effectKey != 0) return;
        topWidget ??= Node.Get<UIWidget>() ?? Foremost();
        effectKey = GameInterface.uiEffectMgr?.addUIParticleFX(WndName, TagName, FxName, Node, 0, xOffset, yOffset, zOffset,
            true, null, topWidget, RQAdd, Scale, false, RectRestric) ?? 0;
        isShown = true;
        // Removes the effect together with the node, even if it started in a hidden row and was never shown.
        if (!isHeld) AtEnd(Remove);
        isHeld = true;
    }

    /// <summary>Returns a new widget at the depth of the frontmost one, because that one may be hidden later.</summary>
    UIWidget Foremost()
    {
        var depth = Node.GetAll<UIWidget>(includeInactive: true).Select(static widget => widget.Depth).DefaultIfEmpty().Max();
        var place = new Node("effectplace", Node).Add<UIWidget>();
        place.Depth = depth;
        return place;
    }

    public void hideeffect()
    {
        if (effectKey == 0 || !isShown) return;
        GameInterface.uiEffectMgr?.hideByKey(effectKey);
        isShown = false;
    }

    protected override void onFirstFrame() => init();

    /// <summary>Removes the effect if <see cref="DisableRemove"/> is set. If not, hides the effect, which restarts when the node is shown.</summary>
    protected override void onDisabled()
    {
        if (DisableRemove) Remove();
    }

    void Remove()
    {
        if (effectKey != 0) GameInterface.uiEffectMgr?.removeFXByKey(effectKey);
        effectKey = 0;
    }
}
