namespace Client;

/// <summary>Extends a list to the edge of the screen if the screen is larger than the size for which the interface was designed.</summary>
sealed class ListExtender : ScreenFitter
{
    QorGridList list = null!;
    Vector2 size;
    int end;
    bool isMap;

    public static void Apply(QorGridList list, UIPanel panel)
    {
        var view = panel.ClipArea;
        // Uses the window's final position, since the window may still be sliding in.
        var corner = panel.Node.ToWorld(new Vector3(view.Right, view.Bottom, 0)) + (panel.Node.GetInParents<BaseWnd>()?.RemainingSlide(panel.Node) ?? Vector3.Zero)
            - new Vector3(AnchorShift(panel.Node), 0);
        var isBeyond = list.direction == QorGridList.ScrollDirection.VERTICAL ? corner.Y < -UIScreen.SCREEN_MANUAL_HEIGHT / 2 : corner.X > UIScreen.SCREEN_MANUAL_WIDTH / 2;
        var isMap = list.direction == QorGridList.ScrollDirection.HORIZONTAL && list.totaladd && view.Width >= UIScreen.SCREEN_MANUAL_WIDTH && corner.X == UIScreen.SCREEN_MANUAL_WIDTH / 2;
        if (!isBeyond && !isMap) return;
        var reach = list.Node.GetOrAdd<ListExtender>();
        reach.isMap = isMap;
        reach.Fit();
    }

    /// <summary>
    /// Returns how far the list has moved because of its anchor. Lists that are anchored to an edge of the screen move if the screen is larger than
    /// the design. Zero for lists without an anchor.
    /// </summary>
    static Vector2 AnchorShift(Node list)
    {
        if (list.GetInParents<UIAnchor>() is not { } anchor) return Vector2.Zero;
        var design = UiRectangle.Around(Vector2.Zero, new(UIScreen.SCREEN_MANUAL_WIDTH, UIScreen.SCREEN_MANUAL_HEIGHT));
        return list.World.Ui.View.ControlArea.At(anchor.Side) - design.At(anchor.Side);
    }

    /// <summary>Saves the list's original size, which later changes are based on.</summary>
    protected override void onCreated()
    {
        var view = Node.Parent!.Get<UIPanel>()!.ClipRegion;
        list = Node.Get<QorGridList>()!;
        (size, end) = (new(view.Z, view.W), list.m_riskdis);
    }

    protected override void Fit()
    {
        var screen = World.Ui.View;
        var more = Vector2.Max(Vector2.Zero, new Vector2(screen.Width - UIScreen.SCREEN_MANUAL_WIDTH, screen.Height - UIScreen.SCREEN_MANUAL_HEIGHT) / 2);
        if (isMap)
        {
            Node.Parent!.Get<UIPanel>()!.ClipRegion = new(size.X / 2, -size.Y / 2, size.X + 2 * more.X, size.Y);
            return;
        }
        var (width, height) = list.direction == QorGridList.ScrollDirection.VERTICAL ? (size.X, size.Y + more.Y) : (size.X + more.X, size.Y);
        // Moves the end of the list by the height that the view has gained, so that the last page stops at the right position.
        if (list is { smoothDrag: true, direction: QorGridList.ScrollDirection.VERTICAL }) list.m_riskdis = end - (int)more.Y;
        list.UpdateComponentSize((int)width, (int)height);
    }
}
