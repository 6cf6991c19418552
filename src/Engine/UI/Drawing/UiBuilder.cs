namespace Engine;

/// <summary>
/// Converts the widgets of a world to one draw list. Widgets keep their geometry, and only changes since the last frame are written again.
/// </summary>
sealed class UiBuilder(Ui ui)
{
    const int MaxPasses = 4;

    readonly DrawList list = new();
    int lastArtVersion = -1;
    int lastOrderVersion = -1;

    public DrawList Build()
    {
        var order = ui.Order;
        Prepare();
        var rewrite = lastOrderVersion != order.Version;
        lastOrderVersion = order.Version;
        InheritValues(order.Items);
        if (!rewrite) rewrite = !Patch(order);
        if (rewrite) Rewrite(order);
        return list;
    }

    /// <summary>Updates the order and the geometry. This takes several passes, since building a widget can change other widgets.</summary>
    void Prepare()
    {
        var artChanged = lastArtVersion != ui.ArtVersion;
        lastArtVersion = ui.ArtVersion;
        for (var pass = 0; pass < MaxPasses; pass++)
        {
            ui.Order.Refresh();
            var built = false;
            foreach (ref readonly var item in ui.Order.Items)
            {
                if (item.Rect is not UIWidget widget || !(widget.IsStale || artChanged)) continue;
                widget.IsStale = false;
                widget.Quads.Clear();
                widget.Build(widget.Quads, ui.Art);
                widget.LastDrawn.Pose = -1;
                built = true;
            }
            artChanged = false;
            if (!built) break;
        }
    }

    static void InheritValues(Span<UiOrder.Item> items)
    {
        foreach (ref var item in items)
        {
            var rect = item.Rect;
            item.Alpha = rect is UIPanel { IsHidden: true } ? 0 : rect.Alpha;
            item.Shift = rect.Shift;
            item.Clip = UiRectangle.Everything;
            if (item.Above >= 0)
            {
                ref readonly var above = ref items[item.Above];
                item.Alpha *= above.Alpha * ((above.Rect as UIWidget)?.Fade ?? 1);
                item.Shift += above.Shift;
                item.Clip = above.Clip;
            }
            if (rect is not UIPanel { IsClipping: true } panel) continue;
            var clip = panel.ClipArea.Inflate(panel.ClipMargin).Transform(panel.Node.Matrix);
            item.Clip = item.Clip.Intersect(new UiRectangle(
                clip.Left + item.Shift.X, clip.Bottom + item.Shift.Y, clip.Right + item.Shift.X, clip.Top + item.Shift.Y));
        }
    }

    /// <summary>
    /// Overwrites the vertices of changed widgets. Returns false if this is not possible, so that the whole list must be written again.
    /// </summary>
    bool Patch(UiOrder order)
    {
        var items = order.Items;
        foreach (var index in order.Widgets)
        {
            ref readonly var item = ref items[index];
            var widget = (UIWidget)item.Rect;
            var before = widget.LastDrawn;
            if (!Update(widget, item)) continue;
            if (before.VertexCount != widget.LastDrawn.VertexCount || before.Texture != widget.LastDrawn.Texture) return false;
            if (widget.CustomDrawings is not null) return false;
            if (widget.LastDrawn.VertexCount == 0) continue;
            Write(widget, widget.LastDrawn.FirstVertex);
            list.Version++;
        }
        return true;
    }

    void Rewrite(UiOrder order)
    {
        list.Reset();
        var items = order.Items;
        foreach (var index in order.Widgets)
        {
            ref readonly var item = ref items[index];
            var widget = (UIWidget)item.Rect;
            Update(widget, item);
            widget.LastDrawn.FirstVertex = list.VertexCount;
            if (widget.LastDrawn.VertexCount > 0)
            {
                Reserve(widget.LastDrawn.VertexCount, widget.LastDrawn.Texture);
                Write(widget, widget.LastDrawn.FirstVertex);
            }
            if (widget.CustomDrawings is not null && item.Alpha > 0) AddCustomDrawings(widget, item);
        }
        list.Version++;
    }

    /// <summary>Stores how the widget is to be drawn. Returns true if that has changed.</summary>
    static bool Update(UIWidget widget, in UiOrder.Item item)
    {
        ref var drawn = ref widget.LastDrawn;
        var clip = item.Clip.ToVector();
        var shift = item.Shift + new Vector2(0, widget.Lift);
        var count = item.Alpha > 0 && !item.Clip.IsEmpty ? widget.Quads.Count : 0;
        if (drawn.Pose == widget.Node.PoseVersion && drawn.Alpha == item.Alpha && drawn.Shift == shift
            && drawn.Clip == clip && drawn.VertexCount == count && drawn.Texture == widget.Texture) return false;
        drawn.Pose = widget.Node.PoseVersion;
        drawn.Alpha = item.Alpha;
        drawn.Shift = shift;
        drawn.Clip = clip;
        drawn.VertexCount = count;
        drawn.Texture = widget.Texture;
        return true;
    }

    void Write(UIWidget widget, int first)
    {
        ref readonly var drawn = ref widget.LastDrawn;
        var from = widget.Quads.Vertices;
        var to = list.Vertices.AsSpan(first, from.Length);
        var matrix = widget.Node.Matrix;
        var shift = drawn.Shift;
        if (widget is UILabel && matrix is { M11: 1, M12: 0 })
        {
            // Rounds the position of text that is neither rotated nor scaled, since its characters are only sharp at whole units.
            matrix.M41 = MathF.Round(matrix.M41 + shift.X);
            matrix.M42 = MathF.Round(matrix.M42 + shift.Y);
            shift = Vector2.Zero;
        }
        var alpha = drawn.Alpha;
        for (var i = 0; i < from.Length; i++)
        {
            ref var vertex = ref to[i];
            vertex = from[i];
            vertex.Position = Vector2.Transform(vertex.Position, matrix) + shift;
            vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * alpha + 0.5f) };
            vertex.Clip = drawn.Clip;
        }
    }

    void Reserve(int count, object? texture)
    {
        var first = list.VertexCount;
        list.VertexCount += count;
        if (list.VertexCount > list.Vertices.Length)
            Array.Resize(ref list.Vertices, Math.Max(list.VertexCount, list.Vertices.Length * 2));
        var commands = list.Commands;
        if (commands.Count > 0 && commands[^1] is { CustomDrawing: null } last && last.Texture == texture)
        {
            last.VertexCount += count;
            commands[^1] = last;
            return;
        }
        commands.Add(new UiCommand { FirstVertex = first, VertexCount = count, Texture = texture });
    }

    void AddCustomDrawings(UIWidget widget, in UiOrder.Item item)
    {
        foreach (var (drawing, clipped, _) in widget.CustomDrawings!)
        {
            if (!drawing.IsLive) continue;
            list.Commands.Add(new UiCommand
            {
                FirstVertex = list.VertexCount,
                CustomDrawing = drawing,
                Clip = (clipped ? item.Clip : UiRectangle.Everything).ToVector(),
                Alpha = item.Alpha,
            });
        }
    }
}
