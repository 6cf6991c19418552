namespace Client;

/// <summary>
/// Closes the tip about a chip when the player taps outside it, except on the part of the window that shows the robot. Only reacts when a touch ends,
/// so that lists under the tip can still be scrolled.
/// </summary>
static class CircuitTipGuard
{
    static readonly Vector2 areaMin = new(77, -250), areaMax = new(632, 305);

    /// <param name="closed">Called after the tip has closed.</param>
    /// <returns>An action that stops watching the touches.</returns>
    public static Action Watch(BaseWnd window, Action? closed = null)
    {
        var touch = window.World.Ui.Touch;
        touch.AnyPress += OnPressEvent;
        return () => touch.AnyPress -= OnPressEvent;

        void OnPressEvent(Node? node, bool pressed)
        {
            if (pressed || TipsManager.Instance.IsInCircuitTip(node) || IsInside(window.Node.ToLocal(new Vector3(touch.Position, 0)))) return;
            TipsManager.Instance.DirectCloseCircuitTips();
            closed?.Invoke();
        }
    }

    static bool IsInside(Vector3 position) => position.X > areaMin.X && position.X < areaMax.X && position.Y > areaMin.Y && position.Y < areaMax.Y;
}
