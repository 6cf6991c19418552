using System.Numerics;

namespace Client;

/// <summary>Places of widgets, for whoever points at them.</summary>
public static class GuideUtils
{
    const string Root = "UIRoot";
    const int MaxSteps = 30;

    /// <summary>The upper left corner of a widget in the space of the node above it.</summary>
    public static Vector3 GetSpriteTopLeftLoc(UIWidget widget)
    {
        var area = widget.Area;
        return widget.Node.LocalPosition + new Vector3(area.Left, area.Top, 0);
    }

    /// <summary>The middle of a widget in the space of the node above it.</summary>
    public static Vector3 GetSpriteCenterLoc(UIWidget widget) => GetSpriteTopLeftLoc(widget) + new Vector3(widget.Width / 2f, -widget.Height / 2f, 0);

    /// <summary>Moves a point beside a node by the places of the nodes above it, up to the root of the interface.</summary>
    public static Vector3 GetPointBaseOnUIRoot(Node node, Vector3 point)
    {
        var above = node.Parent;
        for (var step = 0; step < MaxSteps && above is not null && above.Name != Root; step++, above = above.Parent) point += above.LocalPosition;
        return point;
    }
}
