namespace Client;

// Methods that start tweens and flashes with one call. A node can have several tweens of the same type, which are distinguished by an index.
public static partial class UIUtils
{
    const float FlashInterval = 0.2f;
    const float ShortFlash = 0.6f;
    const float LongFlash = 2;
    const float PopTime = 0.2f;
    const float FadeTime = 0.5f;

    /// <summary>Returns the node's tween of this type and index, and removes its finish handlers. Adds a new tween if there is none.</summary>
    public static T obtTweenOrCreate<T>(Node node, int index) where T : UITween, new()
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        var tween = node.Components.OfType<T>().Where(t => t.Exists()).ElementAtOrDefault(index);
        if (tween is null) return node.Add<T>();
        tween.SetFinished(null);
        return tween;
    }

    [ForScripts] public static T addComponentOrCreate<T>(Node node) where T : Component, new() => node.GetOrAdd<T>();

    [ForScripts] public static UITweenHeight addHeightTween(Node node, int index, float time, float delay, int from, int to,
        TweenMethod method, bool ignoreTimeScale, Action? endcall = null)
    {
        var tween = PrepareTween<UITweenHeight>(node, index, delay, time, ignoreTimeScale);
        tween.Method = method;
        tween.From = from;
        tween.To = to;
        tween.SetFinished(endcall);
        return Play(tween);
    }

    public static UITweenScale addScaleTween(Node node, int index, float time, float delay, float from, float to, TweenMethod method, bool ignoreTimeScale)
    {
        var tween = PrepareTween<UITweenScale>(node, index, delay, time, ignoreTimeScale);
        tween.Method = method;
        tween.From = new Vector3(from);
        tween.To = new Vector3(to);
        return Play(tween);
    }

    public static UITweenScale addScaleTween(Node node, int index, float time, float delay, Vector3 from, Vector3 to,
        TweenMethod method, bool ignoreTimeScale, TweenStyle style)
    {
        var tween = PrepareTween<UITweenScale>(node, index, delay, time, ignoreTimeScale);
        tween.Method = method;
        tween.Style = style;
        tween.From = from;
        tween.To = to;
        return Play(tween);
    }

    /// <summary>Moves a node by an offset from its current position. Note the order of the parameters: yOffset comes before xOffset.</summary>
    public static UITweenPosition addpositionTween(Node node, int index, float delay, TweenMethod method, float duration,
        float yOffset, float xOffset, TweenStyle style, bool ignoreTimeScale)
    {
        var tween = PrepareTween<UITweenPosition>(node, index, delay, duration, ignoreTimeScale);
        var from = node.LocalPosition;
        tween.Method = method;
        tween.Style = style;
        tween.From = from;
        tween.To = from + new Vector3(xOffset, yOffset, 0);
        return Play(tween);
    }

    public static UITweenPosition addpositionTween(Node node, int index, float delay, TweenMethod method, float duration,
        Vector3 from, Vector3 to, bool ignoreTimeScale)
    {
        var tween = PrepareTween<UITweenPosition>(node, index, delay, duration, ignoreTimeScale);
        tween.Method = method;
        tween.From = from;
        tween.To = to;
        return Play(tween);
    }

    public static UITweenPosition addpositionTween(Node node, Vector3 start, Vector3 end, int index, float delay,
        TweenMethod method, float duration, bool inWorld, bool ignoreTimeScale, TweenStyle style)
    {
        var tween = PrepareTween<UITweenPosition>(node, index, delay, duration, ignoreTimeScale);
        tween.Method = method;
        tween.Style = style;
        tween.InWorld = inWorld;
        tween.From = start;
        tween.To = end;
        return Play(tween);
    }

    public static UITweenAlpha addAlphaTween(Node node, int index, float delay, float duration, float from, float to,
        bool ignoreTimeScale, TweenMethod method, TweenStyle style)
    {
        var tween = PrepareTween<UITweenAlpha>(node, index, delay, duration, ignoreTimeScale);
        tween.Method = method;
        tween.Style = style;
        tween.From = from;
        tween.To = to;
        return Play(tween);
    }

    [ForScripts] public static UITweenColor addColorTween(Node node, int index, float delay, float duration, Color from, Color to,
        bool ignoreTimeScale, TweenMethod method)
    {
        var tween = PrepareTween<UITweenColor>(node, index, delay, duration, ignoreTimeScale);
        tween.Method = method;
        tween.From = from;
        tween.To = to;
        return Play(tween);
    }

    /// <summary>Rotates a node between two orientations, given as Euler angles in degrees.</summary>
    public static UITweenRotation addRotationTween(Node node, int index, float delay, Vector3 from, Vector3 to, float duration,
        bool ignoreTimeScale, TweenStyle style)
    {
        var tween = PrepareTween<UITweenRotation>(node, index, delay, duration, ignoreTimeScale);
        tween.Style = style;
        tween.From = from;
        tween.To = to;
        return Play(tween);
    }

    /// <summary>Shows a node for a while. The node appears while its scale changes to 1, and fades out at the end.</summary>
    /// <param name="scaleDelay">The time in seconds from the start of the appearance to the start of the fade-out.</param>
    public static void addResultTween(Node node, float delay, float scaleDelay, Action? endcall, float fromScale)
    {
        addScaleTween(node, 0, PopTime, delay, fromScale, 1, TweenMethod.EaseIn, false);
        addAlphaTween(node, 0, delay + scaleDelay, FadeTime, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(endcall);
    }

    /// <summary>Turns a card from its front to its back.</summary>
    /// <param name="delay">Not used.</param>
    public static void addTurnTween(Node front, Node back, float duration, float delay, Action? endcall)
    {
        (front.Active, back.Active) = (true, false);
        var away = addRotationTween(front, 0, 0, Vector3.Zero, new Vector3(0, 90, 0), duration / 2, false, TweenStyle.Once);
        away.SetFinished(() =>
        {
            (front.Active, back.Active) = (false, true);
            addRotationTween(back, 0, 0, new Vector3(0, -90, 0), Vector3.Zero, duration / 2, false, TweenStyle.Once).SetFinished(endcall);
        });
    }

    public static void setUILableFlashGreen(UILabel label, Color color, float interval, float duration) =>
        setUIGoFlash(label.Node, color, interval, duration);

    /// <summary>Lets a node flash between its own colour and the given one.</summary>
    /// <param name="interval">The length of a flash in seconds.</param>
    public static void setUIGoFlash(Node node, Color color, float interval, float duration)
    {
        var flash = node.GetOrAdd<QorTweenColor>();
        flash.from = color;
        flash.duration = duration;
        flash.interval = interval;
        flash.start();
    }

    public static void updateType(UILabel label, int resourceType) => updateResFlashGreen(label);

    public static void updateResFlashGreen(UILabel label) =>
        setUILableFlashGreen(label, new Color(0, 255, 0), FlashInterval, ShortFlash);

    public static void setUILableUnConditionFlash(UILabel label) =>
        setUILableFlashGreen(label, ColorDefine.UnFinishConditionFlashColor, FlashInterval, LongFlash);

    static T PrepareTween<T>(Node node, int index, float delay, float duration, bool ignoreTimeScale) where T : UITween, new()
    {
        var tween = obtTweenOrCreate<T>(node, index);
        tween.Delay = delay;
        tween.Duration = duration;
        tween.IgnoreTimeScale = ignoreTimeScale;
        return tween;
    }

    static T Play<T>(T tween) where T : UITween
    {
        tween.Restart();
        return tween;
    }
}
