namespace Engine;

/// <summary>A position in the drawing order. Later keys are on top.</summary>
readonly record struct DrawKey(int PanelDepth, int Panel, int Depth, int Order) : IComparable<DrawKey>
{
    public int CompareTo(DrawKey other)
    {
        if (PanelDepth != other.PanelDepth) return PanelDepth.CompareTo(other.PanelDepth);
        if (Panel != other.Panel) return Panel.CompareTo(other.Panel);
        if (Depth != other.Depth) return Depth.CompareTo(other.Depth);
        return Order.CompareTo(other.Order);
    }
}

/// <summary>
/// The live widgets, panels and hit boxes of a world in drawing order. They are only sorted again after one was added, removed or moved in the tree.
/// </summary>
sealed class UiOrder(World world)
{
    /// <summary>A widget or panel, with the values that everything below it inherits.</summary>
    public struct Item
    {
        public UIRect Rect;
        /// <summary>The index of the next item up the tree, or -1.</summary>
        public int Above;
        public float Alpha;
        public Vector2 Shift;
        public UiRectangle Clip;
    }

    readonly List<Component> known = [];
    readonly HashSet<Node> tops = [];
    Item[] items = new Item[64];
    Sorted<int> widgets = new();
    Sorted<HitBox> boxes = new();
    int count;
    int place;
    int seen = -1;

    /// <summary>The widgets and panels in tree order: each comes after the one from which it inherits.</summary>
    public Span<Item> Items => items.AsSpan(0, count);

    /// <summary>Indices in <see cref="Items"/>, in drawing order.</summary>
    public ReadOnlySpan<int> Widgets => widgets.Values;

    /// <summary>The hit boxes, in drawing order.</summary>
    public ReadOnlySpan<HitBox> Boxes => boxes.Values;

    public void Add(Component element) => known.Add(element);

    /// <summary>Increases whenever the order is rebuilt.</summary>
    public int Version { get; private set; }

    public void Refresh()
    {
        if (seen == world.InterfaceVersion) return;
        seen = world.InterfaceVersion;
        Version++;
        FindTops();
        Array.Clear(items, 0, count);
        (count, place) = (0, 0);
        widgets.Clear();
        boxes.Clear();
        for (var i = 0; i < world.Tops.Count; i++)
        {
            if (tops.Contains(world.Tops[i])) Walk(world.Tops[i], -1, new DrawKey(0, -1, 0, 0));
        }
        widgets.Sort();
        boxes.Sort();
    }

    /// <summary>Finds the trees that contain a part of the interface. All others are skipped, since scenes can be large.</summary>
    void FindTops()
    {
        known.RemoveAll(static e => e.IsDestroyed);
        tops.Clear();
        Node? lastParent = null;
        foreach (var element in known)
        {
            if (!element.IsLive || (element.Node.Parent is { } parent && parent == lastParent)) continue;
            var top = element.Node;
            while (top.Parent is not null) top = top.Parent;
            tops.Add(top);
            lastParent = element.Node.Parent;
        }
    }

    /// <returns>The lowest depth of a widget on the node or below it, within the same panel.</returns>
    int Walk(Node node, int above, DrawKey panel)
    {
        if (!node.ActiveInHierarchy) return int.MaxValue;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not UIPanel { IsLive: true } own) continue;
            above = AddItem(own, above);
            panel = new DrawKey(own.Depth, place, 0, 0);
        }
        var lowest = int.MaxValue;
        HitBox? box = null;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is HitBox { IsLive: true } found) box = found;
            if (components[i] is not UIWidget { IsLive: true } widget) continue;
            above = AddItem(widget, above);
            widgets.Add(panel with { Depth = widget.Depth, Order = place++ }, above);
            lowest = Math.Min(lowest, widget.Depth);
        }
        var hasWidget = lowest != int.MaxValue;
        var boxPlace = place++;
        for (var i = 0; i < node.Children.Count; i++)
        {
            var below = Walk(node.Children[i], above, panel);
            if (node.Children[i].Get<UIPanel>() is null) lowest = Math.Min(lowest, below);
        }
        if (box is null) return lowest;
        // Gives a box without a widget the depth of the lowest widget that it covers, so that buttons in it are touched first.
        var depth = hasWidget ? box.Node.Get<UIWidget>()!.Depth : lowest;
        if (depth == int.MaxValue) depth = UIWidget.DefaultDepth;
        boxes.Add(panel with { Depth = depth, Order = boxPlace }, box);
        return lowest;
    }

    int AddItem(UIRect rect, int above)
    {
        if (count == items.Length) Array.Resize(ref items, count * 2);
        items[count] = new Item { Rect = rect, Above = above };
        return count++;
    }

    sealed class Sorted<T>
    {
        DrawKey[] keys = new DrawKey[64];
        T[] values = new T[64];
        int count;

        public ReadOnlySpan<T> Values => values.AsSpan(0, count);

        public void Clear()
        {
            Array.Clear(values, 0, count);
            count = 0;
        }

        public void Add(DrawKey key, T value)
        {
            if (count == keys.Length)
            {
                Array.Resize(ref keys, count * 2);
                Array.Resize(ref values, count * 2);
            }
            keys[count] = key;
            values[count++] = value;
        }

        public void Sort() => Array.Sort(keys, values, 0, count);
    }
}
