namespace Client;

public sealed class QorTweenAlpha : DelayedTween<float>
{
    /// <summary>The easing method. Only EaseOut is supported, and all other methods are linear.</summary>
    [Authored] public TweenMethod method;

    /// <summary>Stops the fade and jumps to its end, whatever the parameter says.</summary>
    public override void StopAction(bool isfin) => base.StopAction(true);

    protected override void Write(float value) => SetAlpha(value);

    protected override void Draw(float elapsed) => SetAlpha(method == TweenMethod.EaseOut
        ? EaseFuntion.QuadEaseOut(elapsed, from, to - from, duration)
        : EaseFuntion.Linear(elapsed, from, to - from, duration));
}
