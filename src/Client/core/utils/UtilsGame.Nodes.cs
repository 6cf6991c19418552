namespace Client;

public static partial class UtilsGame
{
    const Layer AnyLayer = (Layer)(-1);

    /// <summary>Returns the child node with the given name or path. If the node has no such child, searches all its descendants.</summary>
    public static Node? GetChild(Node transform, string boneName)
    {
        if (transform.Find(boneName) is { } found) return found;
        foreach (var child in transform.Children)
        {
            if (GetChild(child, boneName) is { } deeper) return deeper;
        }
        return null;
    }

    public static void SetActive(Node transform)
    {
        transform.Active = true;
        foreach (var child in transform.Children.ToArray()) SetActive(child);
    }

    [ForScripts] public static void SetChildActive(Node transform, bool active)
    {
        foreach (var child in transform.Children.ToArray()) child.Active = active;
    }

    public static void ChangeObjectLayer(Layer layer, Node? obj, Layer from)
    {
        if (obj is not null) SetObjectLayerByLayer(layer, obj, from);
    }

    /// <summary>
    /// Sets the layer of a node and all its descendants. If onlySetObjLayer is true, skips descendants that are on a different layer than the node.
    /// </summary>
    public static void SetObjectLayer(Layer layer, Node obj, bool onlySetObjLayer = false) =>
        SetObjectLayerByLayer(layer, obj, onlySetObjLayer ? obj.Layer : AnyLayer);

    public static void SetObjectLayerByLayer(Layer layer, Node obj, Layer onlySetLayer = AnyLayer)
    {
        if (onlySetLayer == AnyLayer || onlySetLayer == obj.Layer) obj.Layer = layer;
        foreach (var child in obj.Children) SetObjectLayerByLayer(layer, child, onlySetLayer);
    }

    [ForScripts] public static T addComponent<T>(Node gameObject) where T : Component, new() => gameObject.GetOrAdd<T>();

    /// <summary>Scales all active particle systems and trails of an effect.</summary>
    public static void setParticelScale(Node go, float scale) =>
        SetParticleScale(scale, go.GetAll<ParticleSystem>(), go.GetAll<Trail>());

    public static void SetParticleScale(float ScaleFactor, IEnumerable<ParticleSystem>? particles, IEnumerable<Trail>? trails)
    {
        foreach (var system in particles ?? [])
        {
            system.StartSpeed *= ScaleFactor;
            system.StartSize *= ScaleFactor;
            system.Gravity *= ScaleFactor;
        }
        foreach (var trail in trails ?? [])
        {
            trail.StartWidth *= ScaleFactor;
            trail.EndWidth *= ScaleFactor;
            trail.Clear();
        }
    }
}
