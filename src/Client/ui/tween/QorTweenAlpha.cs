namespace Client;

/// <summary>Fades its node's widget, with all below it.</summary>
public sealed class QorTweenAlpha : FixedStepTween
{
    public float from;
    public float to;

    public override void ResetToBeginning() => Show(from);

    protected override void WriteEnd(bool isfin) => Show(to);

    protected override void Write(float elapsed) => Show(method == TweenMethod.EaseOut
        ? EaseFuntion.QuadEaseOut(elapsed, from, to - from, duration)
        : EaseFuntion.Linear(elapsed, from, to - from, duration));

    void Show(float alpha) => Node.Get<UIWidget>()?.Alpha = alpha;
}
