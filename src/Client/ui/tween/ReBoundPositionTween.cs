namespace Client;

/// <summary>
/// Moves its node to a position. The horizontal speed is constant. Vertically, the node first moves slightly away from the target, and then
/// accelerates towards it.
/// </summary>
public sealed class ReBoundPositionTween : DelayedTween<Vector3>
{
    protected override void Write(Vector3 value) => Node.LocalPosition = value;

    protected override void Draw(float elapsed) => Node.LocalPosition = new Vector3(
        EaseFuntion.Linear(elapsed, from.X, to.X - from.X, duration),
        EaseFuntion.BackEaseIn(elapsed, from.Y, to.Y - from.Y, duration), 0);
}
