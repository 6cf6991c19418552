namespace Client;

// Searches and changes in trees of nodes.
public static partial class UtilsGame
{
    const Layer AnyLayer = (Layer)(-1);

    /// <summary>The node at a name or path below another one, else below any of its descendants, depth first.</summary>
    public static Node? GetChild(Node transform, string boneName)
    {
        if (transform.Find(boneName) is { } found) return found;
        foreach (var child in transform.Children)
        {
            if (GetChild(child, boneName) is { } deeper) return deeper;
        }
        return null;
    }

    /// <summary>Activates the node and all below it.</summary>
    public static void SetActive(Node transform)
    {
        transform.Active = true;
        // Hooks may change the children.
        foreach (var child in transform.Children.ToArray()) SetActive(child);
    }

    [ForScripts] public static void SetChildActive(Node transform, bool active)
    {
        foreach (var child in transform.Children.ToArray()) child.Active = active;
    }

    /// <summary>Moves what lies on one layer to another, in the whole tree.</summary>
    public static void ChangeObjectLayer(Layer layer, Node? obj, Layer from)
    {
        if (obj is not null) SetObjectLayerByLayer(layer, obj, from);
    }

    /// <summary>Sets the layer of the whole tree, or only of the nodes on the same layer as its top.</summary>
    public static void SetObjectLayer(Layer layer, Node obj, bool onlySetObjLayer = false) =>
        SetObjectLayerByLayer(layer, obj, onlySetObjLayer ? obj.Layer : AnyLayer);

    public static void SetObjectLayerByLayer(Layer layer, Node obj, Layer onlySetLayer = AnyLayer)
    {
        if (onlySetLayer == AnyLayer || onlySetLayer == obj.Layer) obj.Layer = layer;
        foreach (var child in obj.Children) SetObjectLayerByLayer(layer, child, onlySetLayer);
    }

    [ForScripts] public static T addComponent<T>(Node gameObject) where T : Component, new() => gameObject.GetOrAdd<T>();
}
