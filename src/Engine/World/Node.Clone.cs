using System.Collections;

namespace Engine;

public sealed partial class Node
{
    /// <summary>
    /// Copies the node and everything below it: names, poses, layers and all values that node files can set. References within the copied tree refer
    /// to the copies. Private state and event handlers are not copied.
    /// </summary>
    public Node Clone(Node? parent = null, bool keepLayer = true)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var root = CopyTree(parent ?? Parent, copies);
        foreach (var (original, copy) in copies)
        {
            if (copy is Component component) CopyAuthored((Component)original, component, copies);
        }
        foreach (var copy in copies.Values) (copy as Component)?.Bind();
        if (!keepLayer && parent is not null) root.SetLayerRecursively(parent.Layer);
        // Activates the copy only now, so that lifecycle methods run after all values have been set.
        root.Active = active;
        return root;
    }

    public void SetLayerRecursively(Layer layer)
    {
        Layer = layer;
        foreach (var child in children) child.SetLayerRecursively(layer);
    }

    Node CopyTree(Node? parent, Dictionary<object, object> copies)
    {
        var isRoot = copies.Count == 0;
        var copy = new Node(Name, parent, active && !isRoot, World)
        {
            Layer = Layer,
            localPosition = localPosition,
            localRotation = localRotation,
            localScale = localScale,
        };
        copies[this] = copy;
        foreach (var component in components)
        {
            if (component.IsDestroyed) continue;
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            copy.Attach(twin);
            copies[component] = twin;
        }
        foreach (var child in children) child.CopyTree(copy, copies);
        return copy;
    }

    static void CopyAuthored(Component from, Component to, Dictionary<object, object> copies)
    {
        to.Enabled = from.Enabled;
        foreach (var field in AuthoredField.Of(from.GetType()))
            field.Set(to, Remap(field.Get(from), copies));
    }

    static object? Remap(object? value, Dictionary<object, object> copies)
    {
        if (value is null or string) return value;
        if (value is Node or Component) return copies.GetValueOrDefault(value, value);
        if (value is not IList list) return value;
        var copy = value is Array array ? (IList)array.Clone() : (IList)Activator.CreateInstance(value.GetType())!;
        for (var i = 0; i < list.Count; i++)
        {
            var item = Remap(list[i], copies);
            if (copy.IsFixedSize) copy[i] = item;
            else copy.Add(item);
        }
        return copy;
    }
}
