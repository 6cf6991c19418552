using System.Numerics;

namespace Client;

/// <summary>Moves its node below its parent.</summary>
public sealed class QorTweenPostion : FixedStepTween
{
    public Vector3 from;
    public Vector3 to;

    public override void ResetToBeginning() => Node.LocalPosition = from;

    protected override void WriteEnd(bool isfin)
    {
        if (isfin) Node.LocalPosition = to;
    }

    protected override void Write(float elapsed)
    {
        var part = method switch
        {
            TweenMethod.EaseOut => EaseFuntion.QuadEaseOut(elapsed, 0, 1, duration),
            TweenMethod.BounceIn => EaseFuntion.BackEaseIn(elapsed, 0, 1, duration),
            TweenMethod.BounceOut => EaseFuntion.BackEaseOut(elapsed, 0, 1, duration),
            _ => EaseFuntion.Linear(elapsed, 0, 1, duration),
        };
        Node.LocalPosition = Vector3.Lerp(from, to, part) with { Z = 0 };
    }
}
