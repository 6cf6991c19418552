namespace Engine;

/// <summary>The keys that can be used to click a hit box, in place of a finger.</summary>
public enum KeyTouch
{
    None = 0,
    /// <summary>Enter clicks the hit box. Used for buttons such as "Send" or "Buy".</summary>
    Enter = 1,
    /// <summary>
    /// Enter and Space click the hit box. Used for large areas where a tap continues a dialogue or closes a window. Space does nothing while a text
    /// field is selected.
    /// </summary>
    Any = 2,
}

/// <summary>
/// Handles keys that work like a touch. The keys only reach nodes that a finger could also touch. Tab moves through the fields in reading order.
/// Enter and Space click the topmost hit box that allows this key.
/// </summary>
static class KeyboardTouches
{
    const float ScreenMargin = 5;

    public static void Run(Ui ui)
    {
        var (input, touch) = (ui.Input, ui.Touch);
        if (input.Has(EditKey.Tab)) touch.Select(NextField(ui, isBack: false));
        if (input.Has(EditKey.BackTab)) touch.Select(NextField(ui, isBack: true));
        if (input.Has(EditKey.Enter)) Click(ui, KeyTouch.Enter);
        else if (input.Has(EditKey.Space) && touch.SelectedField is null) Click(ui, KeyTouch.Any);
    }

    static Node? NextField(Ui ui, bool isBack)
    {
        var fields = new List<Node>();
        foreach (var box in BoxesFromTop(ui))
        {
            if (box.Node.Get<UIInput>() is { IsLive: true } && ui.Touch.Pick(Hand.Middle(box.Node)) == box.Node) fields.Add(box.Node);
        }
        if (fields.Count == 0) return ui.Touch.Selected;
        Node[] read = [.. fields.OrderBy(static field => -MathF.Round(field.Position.Y)).ThenBy(static field => field.Position.X)];
        var now = Array.IndexOf(read, ui.Touch.Selected);
        return isBack ? read[now <= 0 ? ^1 : now - 1] : read[(now + 1) % read.Length];
    }

    static void Click(Ui ui, KeyTouch min)
    {
        foreach (var box in BoxesFromTop(ui))
        {
            if (box.Keys < min) continue;
            // Also tries points near the corners of the screen, since other boxes can cover the centre of a large one.
            var (right, top) = (ui.View.Width / 2 - ScreenMargin, ui.View.Height / 2 - ScreenMargin);
            Vector2[] points = [Hand.Middle(box.Node), new(-right, -top), new(right, -top), new(-right, top), new(right, top)];
            if (Array.Exists(points, point => ui.Touch.Click(box.Node, point))) return;
        }
    }

    /// <summary>Returns a copy of the boxes, the topmost first. Clicks can change the original list.</summary>
    static HitBox[] BoxesFromTop(Ui ui)
    {
        ui.Order.Refresh();
        HitBox[] boxes = [.. ui.Order.Boxes];
        Array.Reverse(boxes);
        return Array.FindAll(boxes, static box => box.IsLive);
    }
}
