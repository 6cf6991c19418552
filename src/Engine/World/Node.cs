using System.Numerics;

namespace Engine;

/// <summary>
/// A named place in the tree of a <see cref="World"/>, with a pose and components.
/// A destroyed node stays usable until the frame ends; test references with <see cref="Lifetime.Exists(Node?)"/>.
/// </summary>
public sealed partial class Node
{
    /// <summary>No template comes near it.</summary>
    internal const int MaxDepth = 200;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    bool active = true;
    bool covered;
    bool tearing;

    public Node(string name, Node? parent = null, bool active = true, World? world = null)
    {
        CheckDepth(parent);
        World = parent?.World ?? world ?? World.Current;
        Name = name;
        this.active = active;
        Layer = parent?.Layer ?? Layer.Default;
        Attach(parent);
        (ActiveInHierarchy, KeepsRoutines) = (ActiveNow, KeepsRoutinesNow);
    }

    public World World { get; }
    public string Name { get; set; }
    public Layer Layer { get; set; }
    public Node? Parent { get; private set; }
    // Scripts could put a node below itself if they had the lists themselves.
    public IReadOnlyList<Node> Children => field ??= children.AsReadOnly();
    public IReadOnlyList<Component> Components => field ??= components.AsReadOnly();
    public bool IsDestroyed { get; private set; }
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Active, but for what covers it.</summary>
    internal bool KeepsRoutines { get; private set; }

    /// <summary>Kept when another scene replaces this one. Counts on top nodes only.</summary>
    public bool KeepAcrossScenes { get; set; }

    /// <summary>The node's own switch, which is off while something covers it; it is active when all its ancestors are too.</summary>
    public bool Active
    {
        get => active && !covered;
        set => Switch(value, covered);
    }

    /// <summary>
    /// Says that something else hides the node, whatever its own switch says, or does no longer. Its routines wait meanwhile and
    /// then go on, as all that moves below it does, where <see cref="Active"/> would end them.
    /// </summary>
    public void Suspend(bool isCovered) => Switch(active, isCovered);

    void Switch(bool isOn, bool isCovered)
    {
        if ((active, covered) == (isOn, isCovered) || IsDestroyed) return;
        (active, covered) = (isOn, isCovered);
        RefreshActive();
    }

    /// <summary>Names from the top node down, joined by "/": for messages.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            if (HoldsInterface) World.InterfaceVersion++;
        }
    }

    List<Node> Siblings => Parent?.children ?? World.Tops;

    /// <summary>Moves the node under another one, or to the top of the world.</summary>
    public void SetParent(Node? parent, bool keepWorldPose = true)
    {
        if (IsDestroyed || parent == Parent) return;
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this) throw new ArgumentException($"{Path} cannot move under its own descendant {parent!.Path}");
        }
        CheckDepth(parent);
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        Siblings.Remove(this);
        Attach(parent);
        MarkMoved();
        if (keepWorldPose) (Position, Rotation, WorldScale) = (position, rotation, scale);
        RefreshActive();
    }

    /// <summary>Moves the node to where another one is, turned like it.</summary>
    public void PutInto(Node? parent)
    {
        SetParent(parent, keepWorldPose: false);
        (LocalPosition, LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>Trees are walked by calls within calls, and endless depth would end the process.</summary>
    void CheckDepth(Node? parent)
    {
        var depth = parent is null ? 0 : Height();
        for (var above = parent; above is not null; above = above.Parent) depth++;
        if (depth > MaxDepth) throw new InvalidOperationException($"{Name} would lie below more than {MaxDepth} nodes");
    }

    int Height()
    {
        var height = 0;
        foreach (var child in children) height = Math.Max(height, child.Height() + 1);
        return height;
    }

    void Attach(Node? parent)
    {
        Parent = parent;
        Arrive();
        Siblings.Add(this);
        if (HoldsInterface) World.InterfaceVersion++;
    }

    bool HoldsInterface => components.Exists(static c => c.IsInterface) || children.Exists(static n => n.HoldsInterface);

    public T Add<T>() where T : Component, new() => Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed) throw new InvalidOperationException($"{Path} is destroyed");
        Attach(component);
        component.Bind();
        component.Create();
        component.RefreshLive();
        return component;
    }

    /// <summary>Adds a component to a tree in the making, which is inactive; who makes it binds the fields at its end.</summary>
    internal void Attach(Component component)
    {
        component.Node = this;
        components.Add(component);
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed) return found;
        }
        return null;
    }

    /// <summary>Ready in either case.</summary>
    public T GetOrAdd<T>() where T : Component, new()
    {
        if (Get<T>() is not { } found) return Add<T>();
        found.Create();
        return found;
    }

    /// <summary>The nearest component of a type on this node or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.Get<T>() is { } found) return found;
        }
        return null;
    }

    /// <summary>Every component of a type on this node and below it, parents first.</summary>
    public List<T> GetAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return;
        foreach (var component in components)
        {
            if (component is T match && !component.IsDestroyed) found.Add(match);
        }
        foreach (var child in children) child.Collect(found, includeInactive);
    }

    /// <summary>The node at a path of child names joined by "/"; inactive nodes count.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            node = node.FindChild(path.AsSpan()[part]);
            if (node is null) return null;
        }
        return node;
    }

    Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
        {
            if (name.SequenceEqual(child.Name)) return child;
        }
        return null;
    }

    /// <summary>The first node of a name below this one, depth first.</summary>
    public Node? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindDeep(name) is { } found) return found;
        }
        return null;
    }

    public Node Child(string name) =>
        Find(name) ?? throw new KeyNotFoundException($"{Path} has no node \"{name}\"");

    /// <summary>Destroys the node and all below it when the frame ends.</summary>
    public void Destroy() => World.Destroy(this);

    /// <summary>Destroys the node and all below it within this call.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed || tearing) return;
        Siblings.Remove(this);
        Tear();
    }

    /// <summary>It is being destroyed, with all that it holds.</summary>
    public bool IsGoing => tearing;

    void Tear()
    {
        tearing = true;
        // Destroy hooks may still add children and components: they go too.
        for (var i = 0; i < components.Count; i++) World.Tear(components[i]);
        for (var i = 0; i < children.Count; i++) children[i].Tear();
        IsDestroyed = true;
        ActiveInHierarchy = false;
        children.Clear();
    }

    internal void Forget(Component component) => components.Remove(component);

    void RefreshActive()
    {
        var (now, keepsRoutines) = (ActiveNow, KeepsRoutinesNow);
        if (now == ActiveInHierarchy && keepsRoutines == KeepsRoutines) return;
        if (now != ActiveInHierarchy) Arrive();
        (ActiveInHierarchy, KeepsRoutines) = (now, keepsRoutines);
        // Hooks may add and remove nodes and components while this walks.
        using var ownComponents = new Snapshot<Component>(components);
        foreach (var component in ownComponents.Items)
        {
            if (!keepsRoutines) component.StopAllRoutines();
            component.RefreshLive();
        }
        using var ownChildren = new Snapshot<Node>(children);
        foreach (var child in ownChildren.Items) child.RefreshActive();
    }

    bool ActiveNow => Active && !IsDestroyed && (Parent?.ActiveInHierarchy ?? true);

    bool KeepsRoutinesNow => active && !IsDestroyed && (Parent?.KeepsRoutines ?? true);

    public override string ToString() => Path;
}

public static class Lifetime
{
    /// <summary>Whether a reference names a node that is there and not destroyed.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node) =>
        node is { IsDestroyed: false };

    /// <summary>Whether a reference names a component that is there and not destroyed.</summary>
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsDestroyed: false };
}
