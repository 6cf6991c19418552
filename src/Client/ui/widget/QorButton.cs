using System.Numerics;

namespace Client;

/// <summary>A button that also tells its owner how it is dragged, in units of the interface, and held.</summary>
public sealed class QorButton : UIButton
{
    public Action<Vector2>? DragHandler { get; set; }
    public Action<bool>? PressHandler { get; set; }

    public override void OnDrag(Vector2 delta) => DragHandler?.Invoke(World.Ui.View.ToUiStep(delta));

    public override void OnPress(bool pressed)
    {
        base.OnPress(pressed);
        PressHandler?.Invoke(pressed);
    }
}
