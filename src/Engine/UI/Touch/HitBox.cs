namespace Engine;

/// <summary>
/// Makes its node touchable. Without a size of its own, the box covers the node's widget and the caption under the widget. If the node has no widget,
/// the box covers the widgets of its descendants.
/// </summary>
public sealed class HitBox : Component
{
    /// <summary>A label only counts as the node's caption if its top and its bottom are at most these distances below the node.</summary>
    const float MaxCaptionGap = 12, MaxCaptionDepth = 60;

    public HitBox() => IsInterface = true;

    [Authored] public Vector2 Center { get; set; }
    [Authored] public Vector2 Size { get; set; }

    /// <summary>
    /// Used for disabled buttons: a touch does not reach anything behind the button, but players can still drag the list that contains the button.
    /// </summary>
    public bool IgnoresClicks { get; set; }

    [Authored] public KeyTouch Keys { get; set; }

    public UiRectangle Area => Size == Vector2.Zero ? WithCaption(BaseArea) : BaseArea;

    UiRectangle BaseArea => Size == Vector2.Zero ? CoveredArea(Node) : UiRectangle.Around(Center, Size);

    /// <summary>Sets the box to the area that the node covers now, plus a margin on all sides. The box does not follow later changes.</summary>
    public void Fit(float margin = 0)
    {
        var area = CoveredArea(Node);
        Center = area.Center;
        Size = new Vector2(area.Width, area.Height) + new Vector2(2 * margin);
    }

    /// <summary>
    /// Whether the box takes a touch at a point of the interface. The point must be in the box and not clipped, and the widget's HitTest must accept
    /// it.
    /// </summary>
    public bool Accepts(Vector2 point)
    {
        // Checks a rough area first. This is fast, and rules out most boxes.
        var baseArea = BaseArea;
        if (!(baseArea with { Bottom = baseArea.Bottom - MaxCaptionDepth }).Transform(Node.Matrix).Contains(point)) return false;
        var area = Area;
        var at = new Vector3(point, 0);
        if (!area.Contains(LocalPoint(Node, at))) return false;
        for (var node = Node; node is not null; node = node.Parent)
        {
            if (node.Get<UIPanel>() is { IsLive: true, IsClipping: true } panel && !panel.ClipArea.Contains(LocalPoint(node, at)))
                return false;
        }
        return Node.Get<UIWidget>()?.HitTest?.Invoke(at) ?? true;
    }

    protected internal override void OnCreate() => World.Ui.Order.Add(this);

    /// <summary>
    /// Extends the area to the caption, since many players touch the text below an icon. The area does not get wider, since neighbouring icons are
    /// close.
    /// </summary>
    UiRectangle WithCaption(UiRectangle area)
    {
        var bottom = area.Bottom;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            var child = Node.Children[i];
            if (child.Get<UILabel>() is not { IsLive: true, Text.Length: > 0 } caption) continue;
            var captionArea = caption.Area.Offset(child.LocalPosition.AsVector2());
            if (captionArea.Center.Y < area.Bottom && captionArea.Top > area.Bottom - MaxCaptionGap && captionArea.Bottom > area.Bottom - MaxCaptionDepth)
                bottom = MathF.Min(bottom, captionArea.Bottom);
        }
        return area with { Bottom = bottom };
    }

    static Vector2 LocalPoint(Node node, Vector3 at) => node.ToLocal(at).AsVector2();

    static UiRectangle CoveredArea(Node node)
    {
        if (node.Get<UIWidget>() is { } widget && !widget.Area.IsEmpty) return widget.Area;
        var all = UiRectangle.Around(node, node);
        return all.IsEmpty ? default : all;
    }
}
