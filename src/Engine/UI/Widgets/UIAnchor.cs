namespace Engine;

/// <summary>
/// Places its node at a point of the nearest ancestor that has a size, or of the screen if there is no such ancestor. This only happens when the node
/// is enabled and when that size changes. In between, tweens can move the node. To slide an element in, anchor a container and move its child.
/// </summary>
public sealed class UIAnchor : Component
{
    [Authored] Pivot side = Pivot.Center;
    [Authored] Vector2 offset;

    UIWidget? widget;
    UIPanel? panel;

    public Pivot Side
    {
        get => side;
        set
        {
            side = value;
            if (IsLive) Place();
        }
    }

    public Vector2 Offset
    {
        get => offset;
        set
        {
            offset = value;
            if (IsLive) Place();
        }
    }

    public void Place()
    {
        if (Node.Parent is not { } parent) return;
        var from = widget?.Node ?? panel?.Node;
        var area = widget?.Area ?? panel?.ClipArea ?? World.Ui.View.ControlArea;
        var at = new Vector3(area.At(side) + offset, 0);
        if (from is not null) at = from.ToWorld(at);
        Node.LocalPosition = parent.ToLocal(at) with { Z = Node.LocalPosition.Z };
    }

    protected internal override void OnEnable()
    {
        FindReference();
        if (widget is not null) widget.Resized += Place;
        else if (panel is not null) panel.ClipChanged += Place;
        else World.Ui.View.Changed += Place;
        Place();
    }

    protected internal override void OnDisable()
    {
        if (widget is not null) widget.Resized -= Place;
        if (panel is not null) panel.ClipChanged -= Place;
        World.Ui.View.Changed -= Place;
    }

    void FindReference()
    {
        (widget, panel) = (null, null);
        for (var node = Node.Parent; node is not null; node = node.Parent)
        {
            if (node.Get<UIWidget>() is { Area.IsEmpty: false } sized)
            {
                widget = sized;
                return;
            }
            if (node.Get<UIPanel>() is { IsClipping: true } clipping)
            {
                panel = clipping;
                return;
            }
        }
    }
}
