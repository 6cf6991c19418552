using System.Numerics;

namespace Engine;

/// <summary>
/// Makes its node take touches. Without a size of its own it covers the node's widget with the word below it, or else all widgets below.
/// </summary>
public sealed class HitBox : Component
{
    /// <summary>A word that stands further away belongs to something else, and so does one that reaches further down.</summary>
    const float WidestGap = 12, LowestWord = 60;

    public HitBox() => IsInterface = true;

    [Authored] public Vector2 Center { get; set; }
    [Authored] public Vector2 Size { get; set; }

    /// <summary>Takes touches from what lies below, but ends in no click: a disabled button, by which a list can still be dragged.</summary>
    public bool IsMuted { get; set; }

    [Authored] public KeyTouch Keys { get; set; }

    /// <summary>The touched rectangle in the node's own space.</summary>
    public UiRectangle Area => Size == Vector2.Zero ? WithCaption(Own) : Own;

    UiRectangle Own => Size == Vector2.Zero ? Cover(Node) : UiRectangle.Around(Center, Size);

    /// <summary>Fixes the box to what it covers now, a margin added all around.</summary>
    public void Fit(float margin = 0)
    {
        var area = Cover(Node);
        Center = area.Center;
        Size = new Vector2(area.Width, area.Height) + new Vector2(2 * margin);
    }

    /// <summary>Whether a touch at a point of the interface counts: in the box, not clipped away, and welcome.</summary>
    public bool Accepts(Vector2 point)
    {
        // Most boxes are nowhere near: that is cheap to see.
        var own = Own;
        if (!(own with { Bottom = own.Bottom - LowestWord }).Through(Node.Matrix).Contains(point)) return false;
        var area = Area;
        var at = new Vector3(point, 0);
        if (!area.Contains(Local(Node, at))) return false;
        for (var node = Node; node is not null; node = node.Parent)
        {
            if (node.Get<UIPanel>() is { IsLive: true, IsClipping: true } panel && !panel.ClipArea.Contains(Local(node, at)))
                return false;
        }
        return Node.Get<UIWidget>()?.HitTest?.Invoke(at) ?? true;
    }

    protected internal override void OnCreate() => World.Ui.Order.Add(this);

    /// <summary>Many aim at what they read, not at the picture above it. It grows no wider: its neighbours stand close.</summary>
    UiRectangle WithCaption(UiRectangle area)
    {
        var bottom = area.Bottom;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            var child = Node.Children[i];
            if (child.Get<UILabel>() is not { IsLive: true, Text.Length: > 0 } caption) continue;
            var word = caption.Area.Moved(child.LocalPosition.AsVector2());
            if (word.Center.Y < area.Bottom && word.Top > area.Bottom - WidestGap && word.Bottom > area.Bottom - LowestWord) bottom = MathF.Min(bottom, word.Bottom);
        }
        return area with { Bottom = bottom };
    }

    static Vector2 Local(Node node, Vector3 at) => node.ToLocal(at).AsVector2();

    static UiRectangle Cover(Node node)
    {
        if (node.Get<UIWidget>() is { } own && !own.Area.IsEmpty) return own.Area;
        var all = UiRectangle.Around(node, node);
        return all.IsEmpty ? default : all;
    }
}
