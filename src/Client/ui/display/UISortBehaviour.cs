namespace Client;

/// <summary>Draws the effect or model of its node directly in front of a widget. Can also cut it off at the edges of that widget's panel.</summary>
public sealed class UISortBehaviour : Component
{
    [Authored] public UIWidget? widgetBackOfMe;
    /// <summary>
    /// The object's place in the drawing order if several objects are in front of the same widget. Objects with higher numbers are drawn later.
    /// </summary>
    [Authored] public int RQAdd = 1;
    [Authored] public bool AutoInit;

    bool isRect;

    /// <param name="widget">The widget in front of which the object is drawn. Null keeps the current widget and order.</param>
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
