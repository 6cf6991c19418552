namespace Client;

public sealed class QorTweenPostion : DelayedTween<Vector3>
{
    /// <summary>The easing method. In this class, EaseIn and EaseInOut are linear, and the bouncing methods only overshoot slightly.</summary>
    [Authored] public TweenMethod method;

    protected override void Write(Vector3 value) => Node.LocalPosition = value;

    protected override void Draw(float elapsed) =>
        Node.LocalPosition = new Vector3(Ease(elapsed, from.X, to.X - from.X), Ease(elapsed, from.Y, to.Y - from.Y), 0);

    float Ease(float elapsed, float start, float change) => method switch
    {
        TweenMethod.BounceIn => EaseFuntion.BackEaseIn(elapsed, start, change, duration),
        TweenMethod.EaseOut => EaseFuntion.QuadEaseOut(elapsed, start, change, duration),
        TweenMethod.BounceOut => EaseFuntion.BackEaseOut(elapsed, start, change, duration),
        _ => EaseFuntion.Linear(elapsed, start, change, duration),
    };
}
