namespace Client;

/// <summary>
/// Draws the effect or model on its node directly in front of a widget, and inside that widget's panel if asked.
/// </summary>
public sealed class UISortBehaviour : Component
{
    [Authored] public UIWidget? widgetBackOfMe;
    /// <summary>Of several things in front of one widget, those with a higher step come later.</summary>
    [Authored] public int RQAdd = 1;
    /// <summary>Starts by itself with the two values above.</summary>
    [Authored] public bool AutoInit;

    bool isRect;

    /// <param name="widget">None keeps the values as they are.</param>
    public void init(UIWidget? widget, int rqAdd = 1)
    {
        if (widget is not null) (widgetBackOfMe, RQAdd) = (widget, rqAdd);
        UtilsGame.SetObjectLayer(Layer.UI, Node);
        if (widgetBackOfMe.Exists()) widgetBackOfMe.DrawAfter(this, isRect, RQAdd);
    }

    public void initWithRect(UIWidget? widget, int rqAdd = 1)
    {
        isRect = true;
        init(widget, rqAdd);
    }

    protected override void OnCreate()
    {
        if (AutoInit) init(widgetBackOfMe, RQAdd);
    }
}
