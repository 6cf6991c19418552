namespace Engine;

/// <summary>
/// Passes touches to the interface. Each touch goes to the topmost hit box that accepts it, and stays with that node until the finger lifts.
/// </summary>
public sealed class UiTouch
{
    /// <summary>In interface units. A touch that moves further than this causes no click.</summary>
    public const float DragThreshold = 12f;

    sealed class HeldTouch
    {
        public int Id;
        public Node? Node;
        /// <summary>The list that the drag moves.</summary>
        public UIScrollView? List;
        public Vector2 Start;
        public bool IsDragging;
        public bool HasPassedThreshold;
        public bool IsClickCanceled;
        /// <summary>Whether the touch is ignored unless it becomes a drag.</summary>
        public bool IsMistaken;
    }

    readonly Ui ui;
    readonly List<HeldTouch> heldTouches = [];
    Node? hovered;

    internal UiTouch(Ui ui) => this.ui = ui;

    /// <summary>The touchable node under the mouse or the last touch.</summary>
    public Node? Under { get; private set; }

    public Vector2 Position { get; private set; }

    /// <summary>Whether a finger or the mouse button is down.</summary>
    public bool IsDown => heldTouches.Count > 0;

    /// <summary>Whether <see cref="CancelClicks"/> was called during the touch that ended last.</summary>
    public bool WasClickCanceled { get; private set; }

    public Node? Selected { get; private set; }

    /// <summary>The selected text field. Null if there is none, or if another kind of node is selected.</summary>
    public UIInput? SelectedField => Selected.Exists() && Selected.Get<UIInput>() is { IsLive: true } input ? input : null;

    /// <summary>Returns whether the player probably pressed a node by mistake. Such a press is ignored, unless it becomes a drag.</summary>
    public Func<Node, bool>? IsMistaken { get; set; }

    /// <summary>Raised for every press and release. The node is null if none was touched.</summary>
    public event Action<Node?, bool>? AnyPress;

    /// <summary>Raised for every click, after the handlers of the node itself.</summary>
    public event Action<Node?>? AnyClick;

    /// <summary>Returns the topmost node that takes a touch at a point of the interface.</summary>
    /// <param name="except">A node to ignore, for callers that look for a node behind their own.</param>
    public Node? Pick(Vector2 point, Node? except = null)
    {
        ui.Order.Refresh();
        var boxes = ui.Order.Boxes;
        for (var i = boxes.Length - 1; i >= 0; i--)
        {
            if (boxes[i].IsLive && boxes[i].Node != except && boxes[i].Accepts(point)) return boxes[i].Node;
        }
        return null;
    }

    public void Select(Node? node)
    {
        if (Selected == node) return;
        var before = Selected;
        Selected = node;
        Notify(before, static t => t.OnSelect(false));
        Notify(node, static t => t.OnSelect(true));
    }

    /// <summary>
    /// Simulates a tap on a node, for control by keyboard. Returns false if a finger could not click the node at this point, for example because
    /// another node covers the point.
    /// </summary>
    public bool Click(Node node, Vector2 point)
    {
        if (Pick(point) != node || !CanClick(node)) return false;
        Notify(node, static t => t.OnPress(true));
        Notify(node, static t => t.OnPress(false));
        if (CanClick(node)) FinishClick(node);
        return true;
    }

    /// <summary>Makes the current touches end without a click. Must be called when something new covers the screen.</summary>
    public void CancelClicks() => heldTouches.ForEach(static held => held.IsClickCanceled = true);

    /// <summary>
    /// Returns the list that scrolls when the player drags a node or turns the mouse wheel over it. Null if there is no such list, or if a component
    /// of the node uses this input itself.
    /// </summary>
    static UIScrollView? FindScrollView(Node? node, Func<ITouchable, bool> keeps)
    {
        if (!node.Exists()) return null;
        foreach (var component in node.Components)
        {
            if (component is ITouchable { } touchable && component.IsLive && keeps(touchable)) return null;
        }
        return node.Parent?.GetInParents<UIScrollView>() is { IsLive: true } list ? list : null;
    }

    internal void Run()
    {
        var input = ui.Input;
        if (!Selected.Exists() && Selected is not null) Selected = null;
        if (input.Strokes.Count > 0) KeyboardTouches.Run(ui);
        for (var i = 0; i < input.Touches.Count; i++) ProcessTouch(input.Touches[i]);
        if (input.Touches.Count == 0) Hover(ui.View.ToUi(input.MousePosition));
        if (input.Wheel == 0) return;
        Notify(Under, input.Wheel, static (t, notches) => t.OnScroll(notches));
        FindScrollView(Under, static t => t.KeepsWheel)?.OnScroll(input.Wheel);
    }

    void Hover(Vector2 position)
    {
        Position = position;
        Under = Pick(position);
        // While a finger is down, only the node that it holds can be highlighted.
        var now = heldTouches.Count == 0 || IsHeld(Under) ? Under : null;
        if (now == hovered) return;
        var before = hovered;
        hovered = now;
        Notify(before, static t => t.OnHover(false));
        Notify(now, static t => t.OnHover(true));
    }

    bool IsHeld(Node? node)
    {
        foreach (var held in heldTouches)
        {
            if (held.Node == node) return true;
        }
        return false;
    }

    HeldTouch? FindHeld(int id)
    {
        foreach (var held in heldTouches)
        {
            if (held.Id == id) return held;
        }
        return null;
    }

    void ProcessTouch(Touch touch)
    {
        Hover(ui.View.ToUi(touch.Position));
        if (touch.Phase == TouchPhase.Began) Press(touch);
        if (FindHeld(touch.Id) is not { } held) return;
        if (touch.Delta != Vector2.Zero) Drag(held, ui.View.ToUiOffset(touch.Delta));
        if (touch.Phase == TouchPhase.Ended) Release(held);
    }

    void Press(Touch touch)
    {
        var held = new HeldTouch { Id = touch.Id, Node = Under, Start = Position, IsMistaken = Under is not null && IsMistaken?.Invoke(Under) == true };
        heldTouches.Add(held);
        if (!held.IsMistaken) BeginPress(held);
    }

    void BeginPress(HeldTouch held)
    {
        held.List = FindScrollView(held.Node, static t => t.KeepsDrags);
        Select(held.Node);
        Notify(held.Node, static t => t.OnPress(true));
        held.List?.OnPress(true);
        AnyPress?.Invoke(held.Node, true);
    }

    void Drag(HeldTouch held, Vector2 delta)
    {
        held.HasPassedThreshold |= Vector2.Distance(held.Start, Position) > DragThreshold;
        if (held.IsMistaken)
        {
            if (!held.HasPassedThreshold) return;
            held.IsMistaken = false;
            BeginPress(held);
        }
        if (!held.IsDragging)
        {
            held.IsDragging = true;
            Notify(held.Node, static t => t.OnDragStart());
        }
        Notify(held.Node, delta, static (t, d) => t.OnDrag(d));
        if (held.List.Exists()) held.List.OnDrag(delta);
    }

    void Release(HeldTouch held)
    {
        heldTouches.Remove(held);
        WasClickCanceled = held.IsClickCanceled;
        if (held.IsMistaken) return;
        if (held.IsDragging) Notify(held.Node, static t => t.OnDragEnd());
        Notify(held.Node, static t => t.OnPress(false));
        if (held.List.Exists()) held.List.OnPress(false);
        AnyPress?.Invoke(held.Node, false);
        if (held.HasPassedThreshold || held.IsClickCanceled || !CanClick(held.Node)) return;
        FinishClick(held.Node);
    }

    void FinishClick(Node? node)
    {
        Notify(node, static t => t.OnClick());
        AnyClick?.Invoke(node);
        // Other fingers must not click what this click has covered, for example while a request is pending. Otherwise, two fingers would buy twice.
        foreach (var other in heldTouches) other.IsClickCanceled |= !other.HasPassedThreshold && Pick(other.Start) != other.Node;
    }

    /// <summary>Whether a node can still be clicked after the press and the release, whose handlers may have closed or locked it.</summary>
    static bool CanClick(Node? node) =>
        node is null || (node.Exists() && node.ActiveInHierarchy && node.Get<HitBox>() is { Enabled: true, IgnoresClicks: false });

    static void Notify(Node? node, Action<ITouchable> call) => Notify(node, call, static (t, c) => c(t));

    /// <summary>Calls every live component of the node. An exception in one does not stop the others.</summary>
    static void Notify<T>(Node? node, T what, Action<ITouchable, T> call)
    {
        if (!node.Exists()) return;
        // Counts the components first, so that components which a handler adds are not called. None are removed before the end of the frame.
        var count = node.Components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = node.Components[i];
            if (component is not ITouchable touchable || !component.IsLive) continue;
            try
            {
                call(touchable, what);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"{component.GetType().Name} on {node.Path}");
            }
        }
    }
}
