namespace Client;

public static class GuideUtils
{
    const string Root = "UIRoot";
    const int MaxSteps = 30;

    public static Vector3 GetSpriteTopLeftLoc(UIWidget widget)
    {
        var area = widget.Area;
        return widget.Node.LocalPosition + new Vector3(area.Left, area.Top, 0);
    }

    public static Vector3 GetSpriteCenterLoc(UIWidget widget) => GetSpriteTopLeftLoc(widget) + new Vector3(widget.Width / 2f, -widget.Height / 2f, 0);

    /// <summary>
    /// Converts a point from the coordinates of the node's parent to those of the interface's root. Only adds up the positions of the nodes between
    /// the two, and ignores scale and rotation.
    /// </summary>
    public static Vector3 GetPointBaseOnUIRoot(Node node, Vector3 point)
    {
        var above = node.Parent;
        for (var step = 0; step < MaxSteps && above is not null && above.Name != Root; step++, above = above.Parent) point += above.LocalPosition;
        return point;
    }
}
