namespace Client;

public abstract class QorButtonScale : WoxComponent, ITouchable
{
    /// <summary>The node to scale. Null uses the component's own node.</summary>
    [Authored] public Node? tweenTarget;
    /// <summary>The scale while the node is pressed.</summary>
    [Authored] public float rate;
    /// <summary>The scale while the mouse pointer is over the button.</summary>
    [Authored] public Vector3 hover = Vector3.One;
    /// <summary>The duration of the scaling animation, in seconds.</summary>
    [Authored] public float duration;

    protected Vector3 pressed;
    Vector3 mScale;
    bool mStarted;
    bool isOver;

    void ITouchable.OnPress(bool isPressed)
    {
        if (!Enabled) return;
        StartOnce();
        ScaleTo(isPressed ? pressed : isOver ? hover : Vector3.One);
        ShowPressed(isPressed);
    }

    void ITouchable.OnHover(bool over)
    {
        isOver = over;
        if (!Enabled) return;
        StartOnce();
        ScaleTo(over ? hover : Vector3.One);
    }

    protected virtual void ShowPressed(bool isPressed) { }

    protected override void onCreated() => Node.GetOrAdd<HitBox>();

    protected override void onFirstFrame() => StartOnce();

    protected override void onDisabled()
    {
        isOver = false;
        if (mStarted && tweenTarget.Exists())
        {
            tweenTarget.Get<UITweenScale>()?.Stop();
            tweenTarget.LocalScale = mScale;
        }
    }

    protected virtual void StartOnce()
    {
        if (mStarted) return;
        mStarted = true;
        tweenTarget ??= Node;
        mScale = tweenTarget.LocalScale;
        pressed = new Vector3(rate);
    }

    void ScaleTo(Vector3 factor)
    {
        var tween = tweenTarget!.GetOrAdd<UITweenScale>();
        tween.From = tweenTarget!.LocalScale;
        tween.To = mScale * factor;
        tween.Duration = duration;
        tween.Method = TweenMethod.EaseInOut;
        tween.Restart();
    }
}

/// <summary>Enlarges its node while it is pressed, or changes its background.</summary>
public sealed class QorButtonBigScale : QorButtonScale
{
    const string PressedBackground = "jiugongge_dengluanniu";

    /// <summary>Whether pressing the node only changes its background, and not its size.</summary>
    [Authored] public bool isNeedChangeBg;

    UISprite? m_bg;
    string m_oriBgSpName = "";

    public QorButtonBigScale() => (rate, duration) = (1.1f, 0.0001f);

    protected override void StartOnce()
    {
        if (m_bg is null && isNeedChangeBg && Node.Get<UISprite>() is { } sprite) (m_bg, m_oriBgSpName) = (sprite, sprite.SpriteName);
        base.StartOnce();
        if (isNeedChangeBg) pressed = Vector3.One;
    }

    protected override void ShowPressed(bool isPressed) => m_bg?.SpriteName = isPressed ? PressedBackground : m_oriBgSpName;
}

public sealed class QorButtonSmallScale : QorButtonScale
{
    public QorButtonSmallScale() => (rate, duration) = (0.8f, 0.001f);
}
