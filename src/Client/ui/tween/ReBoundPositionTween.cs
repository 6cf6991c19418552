namespace Client;

/// <summary>
/// Moves its node to a position. Horizontally, the speed is constant. Vertically, the node first moves back a little and then faster and faster.
/// </summary>
public sealed class ReBoundPositionTween : DelayedTween<Vector3>
{
    protected override void Write(Vector3 value) => Node.LocalPosition = value;

    protected override void Draw(float elapsed) => Node.LocalPosition = new Vector3(
        EaseFuntion.Linear(elapsed, from.X, to.X - from.X, duration),
        EaseFuntion.BackEaseIn(elapsed, from.Y, to.Y - from.Y, duration), 0);
}
