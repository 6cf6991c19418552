namespace Client;

public sealed class QorTweenAlpha : DelayedTween<float>
{
    /// <summary>The easing method. Only EaseOut is supported, and all other methods are linear.</summary>
    [Authored] public TweenMethod method;

    /// <summary>Stops the fade and always jumps to its end. Ignores the parameter.</summary>
    public override void StopAction(bool isfin) => base.StopAction(true);

    protected override void Write(float value) => SetAlpha(value);

    protected override void Draw(float elapsed) => SetAlpha(method == TweenMethod.EaseOut
        ? EaseFuntion.QuadEaseOut(elapsed, from, to - from, duration)
        : EaseFuntion.Linear(elapsed, from, to - from, duration));
}
