namespace Engine;

/// <summary>
/// A named node in the tree of a <see cref="World"/>, with a pose and components. A destroyed node remains usable until the end of the frame. To
/// check whether a node still exists, use <see cref="Lifetime.Exists(Node?)"/>.
/// </summary>
public sealed partial class Node
{
    /// <summary>The maximum depth of a tree, far more than any template needs.</summary>
    internal const int MaxDepth = 200;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    bool active = true;
    bool suspended;
    bool isTearingDown;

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
    // These lists are read-only. If scripts could change them, they could make a node its own descendant.
    public IReadOnlyList<Node> Children => field ??= children.AsReadOnly();
    public IReadOnlyList<Component> Components => field ??= components.AsReadOnly();
    public bool IsDestroyed { get; private set; }
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>
    /// Whether the node and all its ancestors are switched on, even if some of them are suspended. Switching one of these nodes off ends the node's
    /// coroutines. Suspending one of them only pauses the coroutines.
    /// </summary>
    internal bool KeepsRoutines { get; private set; }

    /// <summary>Whether the node stays when the scene is replaced. Only for root nodes.</summary>
    public bool KeepAcrossScenes { get; set; }

    /// <summary>
    /// Whether the node itself is switched on and not suspended. Its ancestors do not matter here, unlike in <see cref="ActiveInHierarchy"/>.
    /// </summary>
    public bool Active
    {
        get => active && !suspended;
        set => Switch(value, suspended);
    }

    /// <summary>
    /// Hides the node while something else covers it, without changing its own <see cref="Active"/> setting. The coroutines of the node and its
    /// descendants pause, and continue later. Setting Active to false would end them.
    /// </summary>
    public void Suspend(bool isSuspended) => Switch(active, isSuspended);

    void Switch(bool isOn, bool isSuspended)
    {
        if ((active, suspended) == (isOn, isSuspended) || IsDestroyed) return;
        (active, suspended) = (isOn, isSuspended);
        RefreshActive();
    }

    /// <summary>The names from the root node to this one, joined by "/". For log and error messages.</summary>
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

    List<Node> Siblings => Parent?.children ?? World.Roots;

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
        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
            WorldScale = scale;
        }
        RefreshActive();
    }

    /// <summary>Makes the node a child of another one, with the same position and rotation as its new parent.</summary>
    public void PutInto(Node? parent)
    {
        SetParent(parent, keepWorldPose: false);
        (LocalPosition, LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>Refuses a tree that is too deep, because recursive methods would overflow the stack.</summary>
    void CheckDepth(Node? parent)
    {
        var depth = parent is null ? 0 : Height();
        for (var above = parent; above is not null; above = above.Parent) depth++;
        if (depth > MaxDepth) throw new InvalidOperationException($"{Name} would be more than {MaxDepth} levels deep");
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
        MarkAppeared();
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

    /// <summary>
    /// Adds a component to an inactive tree that is being built. The caller must bind the component's fields once the tree is complete.
    /// </summary>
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

    /// <summary>
    /// Returns the node's component of this type, or adds one. If the node was never active, the existing component's OnCreate has not run yet, and
    /// runs now.
    /// </summary>
    public T GetOrAdd<T>() where T : Component, new()
    {
        if (Get<T>() is not { } found) return Add<T>();
        found.Create();
        return found;
    }

    public bool IsWithin(Node whole)
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node == whole) return true;
        return false;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.Get<T>() is { } found) return found;
        }
        return null;
    }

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

    /// <summary>Returns the node at a path of child names, joined by "/". Includes inactive nodes.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            node = node.FindChild(path.AsSpan()[range]);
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

    /// <summary>Returns the first descendant with this name, depth first.</summary>
    public Node? FindDescendant(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindDescendant(name) is { } found) return found;
        }
        return null;
    }

    public Node Child(string name) =>
        Find(name) ?? throw new KeyNotFoundException($"{Path} has no node \"{name}\"");

    /// <summary>Destroys the node and all its descendants at the end of the frame.</summary>
    public void Destroy() => World.Destroy(this);

    public void DestroyNow()
    {
        if (IsDestroyed || isTearingDown) return;
        Siblings.Remove(this);
        TearDown();
    }

    public bool IsBeingDestroyed => isTearingDown;

    void TearDown()
    {
        isTearingDown = true;
        // Reads the counts in every step, since OnDestroy methods can still add children and components, which must be destroyed, too.
        for (var i = 0; i < components.Count; i++) World.TearDown(components[i]);
        for (var i = 0; i < children.Count; i++) children[i].TearDown();
        IsDestroyed = true;
        ActiveInHierarchy = false;
        children.Clear();
    }

    internal void Forget(Component component) => components.Remove(component);

    void RefreshActive()
    {
        var (now, keepsRoutines) = (ActiveNow, KeepsRoutinesNow);
        if (now == ActiveInHierarchy && keepsRoutines == KeepsRoutines) return;
        if (now != ActiveInHierarchy) MarkAppeared();
        (ActiveInHierarchy, KeepsRoutines) = (now, keepsRoutines);
        // Loops over copies, since lifecycle methods can add and remove nodes and components.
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
    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node) =>
        node is { IsDestroyed: false };

    public static bool Exists([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsDestroyed: false };
}
