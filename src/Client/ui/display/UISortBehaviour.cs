namespace Client;

/// <summary>Draws the effect or model of its node directly in front of a widget, and optionally clips it with that widget's panel.</summary>
public sealed class UISortBehaviour : Component
{
    [Authored] public UIWidget? widgetBackOfMe;
    /// <summary>The order of several objects in front of the same widget. Higher ones are drawn later.</summary>
    [Authored] public int RQAdd = 1;
    /// <summary>Whether the component initializes itself with <see cref="widgetBackOfMe"/> and <see cref="RQAdd"/>.</summary>
    [Authored] public bool AutoInit;

    bool isRect;

    /// <param name="widget">Null keeps the current widget and order.</param>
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
