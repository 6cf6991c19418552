namespace Client;

/// <summary>
/// A particle effect that is drawn between widgets, in front of some and behind others. It is shown, hidden and removed together with its node.
/// </summary>
public sealed class UIEffect : WoxComponent
{
    [Authored] public string WndName = "";
    [Authored] public string TagName = "";
    [Authored] public string FxName = "";
    [Authored] public bool AwakePlay = true;
    /// <summary>Whether the effect is removed when the node is hidden. If not, the effect is only hidden.</summary>
    [Authored] public bool DisableRemove;
    [Authored] public int RQAdd = 1;
    /// <summary>Whether the effect is cut off at the edges of the panel that contains <see cref="topWidget"/>.</summary>
    [Authored] public bool RectRestric;
    [Authored] public float xOffset;
    [Authored] public float yOffset;
    [Authored] public float zOffset;
    [Authored] public float Scale = 1;
    /// <summary>
    /// The widget in front of which the effect is drawn. Null uses the node's own widget. If the node has none, the effect is drawn in front of all
    /// widgets of its child nodes.
    /// </summary>
    [Authored] public UIWidget? topWidget;

    bool isShown;
    bool isRemovalRegistered;

    /// <summary>The effect's key in <see cref="UIParticleEffectManager"/>. 0 if there is no effect.</summary>
    public int effectKey { get; private set; }

    public void play()
    {
        if (effectKey == 0)
        {
            addeffect();
            return;
        }
        // Hides the effect first, in case it is already shown. The manager counts the calls, so each call that shows the effect needs one that hides
        // it.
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
        topWidget ??= Node.Get<UIWidget>() ?? MakeDepthReference();
        effectKey = GameInterface.uiEffectMgr?.addUIParticleFX(WndName, TagName, FxName, Node, 0, xOffset, yOffset, zOffset,
            true, null, topWidget, RQAdd, Scale, false, RectRestric) ?? 0;
        isShown = true;
        // Removes the effect when the node is destroyed, even if the node was never visible.
        if (!isRemovalRegistered) AtEnd(Remove);
        isRemovalRegistered = true;
    }

    /// <summary>
    /// Returns a new widget at the same depth as the node's frontmost widget, as a reference for the effect's depth. The frontmost widget itself
    /// cannot be this reference, because it may be hidden later.
    /// </summary>
    UIWidget MakeDepthReference()
    {
        var depth = Node.GetAll<UIWidget>(includeInactive: true).Select(static widget => widget.Depth).DefaultIfEmpty().Max();
        var reference = new Node("effectplace", Node).Add<UIWidget>();
        reference.Depth = depth;
        return reference;
    }

    public void hideeffect()
    {
        if (effectKey == 0 || !isShown) return;
        GameInterface.uiEffectMgr?.hideByKey(effectKey);
        isShown = false;
    }

    protected override void onFirstFrame() => init();

    /// <summary>
    /// Removes the effect if <see cref="DisableRemove"/> is set. If not, the effect is only hidden together with the node, and restarts when the node
    /// is shown again.
    /// </summary>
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
