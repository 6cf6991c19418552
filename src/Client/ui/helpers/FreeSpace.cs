namespace Client;

public static class FreeSpace
{
    const int Step = 12, MaxSteps = 50, CoarseStep = 24;

    /// <summary>
    /// The weights of horizontal and vertical distances when positions are compared. Vertical distances count more, so that widgets at the upper and
    /// lower edge of the screen stay there.
    /// </summary>
    static readonly Vector2 distanceWeights = new(1, 3);

    /// <summary>All offsets by which widgets can be moved, shortest first.</summary>
    static readonly Vector2[] offsets =
        [.. Enumerable.Range(-MaxSteps, 2 * MaxSteps + 1).SelectMany(static x => Enumerable.Range(-MaxSteps, 2 * MaxSteps + 1).Select(y => new Vector2(x, y) * Step))
            .OrderBy(static step => step.LengthSquared())];

    /// <summary>Returns the shortest offset that moves all parts of a widget to free space. Null if there is none.</summary>
    /// <param name="taken">Areas that must stay visible.</param>
    /// <param name="room">The area that the parts must not leave.</param>
    public static Vector2? FindOffset(IReadOnlyList<UiRectangle> parts, IReadOnlyList<UiRectangle> taken, UiRectangle room)
    {
        foreach (var way in offsets) if (parts.All(rectangle => IsFree(rectangle.Offset(way), taken, room))) return way;
        return null;
    }

    /// <summary>
    /// Returns the position at which a widget covers as little as possible of the taken areas. If several positions are equally good, returns the one
    /// that is nearest to the wanted position.
    /// </summary>
    public static Vector2 FindLeastOverlap(Vector2 size, Vector2 wanted, IReadOnlyList<UiRectangle> taken, UiRectangle room)
    {
        var (best, min) = (wanted, (Covered: float.MaxValue, Away: float.MaxValue));
        for (var y = room.Top - size.Y / 2; y >= room.Bottom + size.Y / 2; y -= CoarseStep)
        {
            for (var x = room.Left + size.X / 2; x <= room.Right - size.X / 2; x += CoarseStep)
            {
                var position = new Vector2(x, y);
                var area = UiRectangle.Around(position, size);
                var cost = (taken.Sum(thing => OverlapArea(thing, area)), ((position - wanted) * distanceWeights).LengthSquared());
                if (cost.CompareTo(min) < 0) (best, min) = (position, cost);
            }
        }
        return best;
    }

    /// <summary>
    /// Adds the areas of a node's widgets that can be seen or touched, including those of its child nodes. Ignores widgets that are at least half as
    /// wide as the screen.
    /// </summary>
    public static void Cover(Node node, List<UiRectangle> taken, Node? except = null)
    {
        if (!node.ActiveInHierarchy || node == except) return;
        if (node.Get<UIWidget>() is { } widget && IsVisibleOrTouchable(widget) && widget.Area.Transform(node.Matrix) is var area && area.Width < node.World.Ui.View.Width / 2)
            taken.Add(area);
        for (var i = 0; i < node.Children.Count; i++) Cover(node.Children[i], taken, except);
    }

    /// <summary>Widgets that only group other widgets are neither visible nor touchable.</summary>
    static bool IsVisibleOrTouchable(UIWidget widget) =>
        !widget.Area.IsEmpty && (widget is UISprite or UITexture || widget is UILabel { Text.Length: > 0 } || widget.Node.Get<HitBox>() is { Enabled: true });

    static float OverlapArea(UiRectangle thing, UiRectangle area) => thing.Intersect(area) is { IsEmpty: false } common ? common.Width * common.Height : 0;

    static bool IsFree(UiRectangle rectangle, IReadOnlyList<UiRectangle> taken, in UiRectangle room) =>
        rectangle.Left >= room.Left && rectangle.Right <= room.Right && rectangle.Bottom >= room.Bottom && rectangle.Top <= room.Top && !taken.Any(other => other.Overlaps(rectangle));
}
