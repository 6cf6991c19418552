namespace Client;

/// <summary>
/// Makes a widget flash. During each flash, the widget's own colour gradually changes to a second colour, and then jumps back. After the last flash,
/// the widget's own colour is restored.
/// </summary>
public sealed class QorTweenColor : WoxComponent
{
    [Authored] public Color from = Color.White;
    /// <summary>The duration of all flashes together, in seconds.</summary>
    [Authored] public float duration;
    /// <summary>The duration of one flash, in seconds.</summary>
    [Authored] public float interval;

    Color backcolor;
    /// <summary>The colour that this tween set last. If the widget has a different colour, other code has changed it.</summary>
    Color lastSetColor;
    double mStartTime;
    UIWidget? mWidget;
    Material? mMat;
    Light? mLight;

    public void start()
    {
        if (!Enabled) backcolor = lastSetColor = value;
        else AdoptNewColor();
        mStartTime = World.Clock.Time;
        Enabled = true;
    }

    protected override void onCreated()
    {
        Cache();
        backcolor = lastSetColor = value;
    }

    protected override void onEnabled()
    {
        if (duration <= 0) duration = 1;
    }

    protected override void OnUpdate()
    {
        AdoptNewColor();
        var elapsed = World.Clock.Time - mStartTime;
        if (elapsed > duration)
        {
            Enabled = false;
            return;
        }
        var time = Milliseconds(elapsed);
        var period = Milliseconds(interval);
        value = period == 0 ? from : Color.Mix(from, backcolor, 1 - time % period / (float)period);
        lastSetColor = value;
    }

    protected override void onDisabled()
    {
        AdoptNewColor();
        value = backcolor;
    }

    /// <summary>
    /// If other code has changed the widget's colour during the flashes, for example to show a price in red, this new colour is restored at the end.
    /// </summary>
    void AdoptNewColor()
    {
        var now = value;
        if (now with { A = lastSetColor.A } != lastSetColor) backcolor = lastSetColor = now;
    }

    Color value
    {
        get => mWidget?.Color ?? (mMat is null ? null : (Color?)Color.From(mMat.GetVector(MainColor))) ?? mLight?.Color ?? Color.Black;
        set
        {
            if (mWidget is not null) mWidget.Color = value;
            else if (mMat is not null) mMat.Set(MainColor, value);
            else if (mLight is not null) (mLight.Color, mLight.Enabled) = (value, IsLit(value));
        }
    }

    const string MainColor = "_Color";

    void Cache()
    {
        mWidget = Node.Get<UIWidget>();
        if (mWidget is null) mMat = Node.Get<MeshView>()?.Material;
        if (mWidget is null && mMat is null) mLight = Node.Get<Light>();
        if (mWidget is null && mMat is null && mLight is null) mWidget = Node.GetAll<UIWidget>(true).FirstOrDefault();
    }

    static int Milliseconds(double seconds) => (int)Math.Ceiling(seconds * 1000);

    static bool IsLit(Color color) => color.R + color.G + color.B > 0.01f * 255;
}
