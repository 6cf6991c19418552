namespace Client;

/// <summary>A particle effect among widgets, which comes, hides and goes with its node.</summary>
public sealed class UIEffect : WoxComponent
{
    /// <summary>The window that the effect belongs to.</summary>
    [Authored] public string WndName = "";
    [Authored] public string TagName = "";
    [Authored] public string FxName = "";
    [Authored] public bool AwakePlay = true;
    /// <summary>Hiding the node ends the effect for good.</summary>
    [Authored] public bool DisableRemove;
    [Authored] public int RQAdd = 1;
    /// <summary>Cut off at the panel of the widget below.</summary>
    [Authored] public bool RectRestric;
    [Authored] public float xOffset;
    [Authored] public float yOffset;
    [Authored] public float zOffset;
    [Authored] public float Scale = 1;
    /// <summary>Drawn in front of this widget; none takes the node's own, or the foremost of what the node holds.</summary>
    [Authored] public UIWidget? topWidget;

    bool isShown;
    bool isHeld;

    /// <summary>0 while there is no effect.</summary>
    public int effectKey { get; private set; }

    /// <summary>Shows the effect from its start.</summary>
    public void play()
    {
        if (effectKey == 0)
        {
            addeffect();
            return;
        }
        // The manager counts, so each call needs its counterpart.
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
        // Also one that begins in a hidden row and is never seen goes with it.
        if (!isHeld) AtEnd(Remove);
        isHeld = true;
    }

    /// <summary>A place of its own, since what is drawn now may be hidden later.</summary>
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

    /// <summary>What stays is hidden with its node and starts anew when that is shown.</summary>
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
