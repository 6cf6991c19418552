using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A position in the drawing order. Widgets with a higher key are drawn on top of others.</summary>
readonly record struct DrawKey(int PanelDepth, int Panel, int Depth, int Order) : IComparable<DrawKey>
{
    public int CompareTo(DrawKey other) =>
        (PanelDepth, Panel, Depth, Order).CompareTo((other.PanelDepth, other.Panel, other.Depth, other.Order));
}

/// <summary>
/// The live widgets, panels and hit boxes of a world in drawing order. They are only sorted again after one was added, removed or moved in the tree.
/// </summary>
sealed class UiOrder(World world)
{
    /// <summary>A widget or panel, with the values that its descendants inherit.</summary>
    public struct Item
    {
        public UIRect Rect;
        /// <summary>The index of the widget or panel from which this one inherits the values below. -1 if there is none.</summary>
        public int Above;
        public float Alpha;
        public Vector2 Shift;
        public UiRectangle Clip;
    }

    readonly List<Component> elements = [];
    readonly HashSet<Node> interfaceRoots = [];
    readonly List<Item> items = [];
    readonly SortedItems<int> widgets = new();
    readonly SortedItems<HitBox> boxes = new();
    int nextOrder;
    int lastInterfaceVersion = -1;

    /// <summary>The widgets and panels in tree order: parents come before their children.</summary>
    public Span<Item> Items => CollectionsMarshal.AsSpan(items);

    /// <summary>Indices in <see cref="Items"/>, in drawing order.</summary>
    public ReadOnlySpan<int> Widgets => widgets.Values;

    public ReadOnlySpan<HitBox> Boxes => boxes.Values;

    public void Add(Component element) => elements.Add(element);

    public int Version { get; private set; }

    public void Refresh()
    {
        if (lastInterfaceVersion == world.InterfaceVersion) return;
        lastInterfaceVersion = world.InterfaceVersion;
        Version++;
        FindInterfaceRoots();
        nextOrder = 0;
        items.Clear();
        widgets.Clear();
        boxes.Clear();
        for (var i = 0; i < world.Roots.Count; i++)
        {
            if (interfaceRoots.Contains(world.Roots[i])) Walk(world.Roots[i], -1, new DrawKey(0, -1, 0, 0));
        }
        widgets.Sort();
        boxes.Sort();
    }

    /// <summary>Finds the trees that contain a part of the interface. Other trees are skipped, since scenes can be large.</summary>
    void FindInterfaceRoots()
    {
        elements.RemoveAll(static e => e.IsDestroyed);
        interfaceRoots.Clear();
        Node? lastParent = null;
        foreach (var element in elements)
        {
            if (!element.IsLive || (element.Node.Parent is { } parent && parent == lastParent)) continue;
            var top = element.Node;
            while (top.Parent is not null) top = top.Parent;
            interfaceRoots.Add(top);
            lastParent = element.Node.Parent;
        }
    }

    /// <returns>The lowest depth of the widgets on the node and its descendants, within the same panel.</returns>
    int Walk(Node node, int above, DrawKey panel)
    {
        if (!node.ActiveInHierarchy) return int.MaxValue;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not UIPanel { IsLive: true } innerPanel) continue;
            above = AddItem(innerPanel, above);
            panel = new DrawKey(innerPanel.Depth, nextOrder, 0, 0);
        }
        var lowest = int.MaxValue;
        HitBox? box = null;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is HitBox { IsLive: true } found) box = found;
            if (components[i] is not UIWidget { IsLive: true } widget) continue;
            above = AddItem(widget, above);
            widgets.Add(panel with { Depth = widget.Depth, Order = nextOrder++ }, above);
            lowest = Math.Min(lowest, widget.Depth);
        }
        var hasWidget = lowest != int.MaxValue;
        var boxOrder = nextOrder++;
        for (var i = 0; i < node.Children.Count; i++)
        {
            var below = Walk(node.Children[i], above, panel);
            if (node.Children[i].Get<UIPanel>() is null) lowest = Math.Min(lowest, below);
        }
        if (box is null) return lowest;
        // If the box's node has no widget, the box gets the lowest depth of the widgets on its descendants. A touch on a button inside the box
        // therefore reaches the button, not the box.
        var depth = hasWidget ? box.Node.Get<UIWidget>()!.Depth : lowest;
        if (depth == int.MaxValue) depth = UIWidget.DefaultDepth;
        boxes.Add(panel with { Depth = depth, Order = boxOrder }, box);
        return lowest;
    }

    int AddItem(UIRect rect, int above)
    {
        items.Add(new Item { Rect = rect, Above = above });
        return items.Count - 1;
    }

    sealed class SortedItems<T>
    {
        readonly List<DrawKey> keys = [];
        readonly List<T> values = [];

        public ReadOnlySpan<T> Values => CollectionsMarshal.AsSpan(values);

        public void Clear()
        {
            keys.Clear();
            values.Clear();
        }

        public void Add(DrawKey key, T value)
        {
            keys.Add(key);
            values.Add(value);
        }

        public void Sort() => CollectionsMarshal.AsSpan(keys).Sort(CollectionsMarshal.AsSpan(values));
    }
}
