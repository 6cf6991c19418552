namespace Client;

/// <summary>A button that also reports presses and drags. The distance of a drag is in units of the interface.</summary>
public sealed class QorButton : UIButton
{
    public Action<Vector2>? DragHandler { get; set; }
    public Action<bool>? PressHandler { get; set; }

    public override void OnDrag(Vector2 delta) => DragHandler?.Invoke(delta);

    public override void OnPress(bool pressed)
    {
        base.OnPress(pressed);
        PressHandler?.Invoke(pressed);
    }
}
