using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour that is attached to a node. <see cref="World"/> describes the order of the lifecycle methods. If a component is added with
/// <see cref="Node.Add{T}"/>, its <see cref="OnCreate"/> runs immediately, even if the node is inactive. For components from a template or a clone,
/// it only runs when they are first activated, so that hidden parts of a window cost nothing.
/// </summary>
public abstract class Component
{
    internal Hooks Hooks;
    internal bool Created;
    internal bool Started;
    internal bool Live;
    internal bool IsTornDown;
    internal List<Coroutine>? Routines;
    bool enabled = true;

    public Node Node { get; internal set; } = null!;
    public World World => Node.World;
    public bool IsDestroyed { get; internal set; }

    /// <summary>A disabled component gets no per-frame calls, but its coroutines continue.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed) return;
            enabled = value;
            RefreshLive();
        }
    }

    /// <summary>Whether the component is enabled, and its node and all ancestors are active.</summary>
    public bool IsLive => Live;

    /// <summary>
    /// Whether the component belongs to the interface. Such components affect the order in which the interface is drawn and touched.
    /// </summary>
    internal bool IsInterface { get; set; }

    /// <summary>Sets the fields that refer to nodes. Generated from <see cref="NodeAttribute"/>.</summary>
    protected virtual void BindNodes() { }

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    /// <summary>Called once, before the component's first per-frame call.</summary>
    protected internal virtual void OnStart() { }
    protected internal virtual void OnUpdate() { }
    /// <summary>Called after coroutines, together with animators and particles.</summary>
    protected internal virtual void OnAnimate() { }
    /// <summary>Called after all other per-frame methods.</summary>
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }
    /// <summary>
    /// Called after all other lifecycle methods. Also called on components that were never active, for which no other lifecycle method has run.
    /// </summary>
    protected internal virtual void OnRemoved() { }

    /// <summary>
    /// Starts a coroutine. Its first step runs immediately, or, if the node is suspended, when the suspension ends. After that, one step runs in each
    /// frame. See <see cref="Coroutine"/> for what it can yield.
    /// </summary>
    public Coroutine StartCoroutine(IEnumerator steps) => World.StartRoutine(this, steps);

    public void StopRoutine(Coroutine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (Routines is null) return;
        foreach (var routine in Routines.ToArray()) routine.Stop();
    }

    public void Destroy() => World.Destroy(this);

    internal void Bind() => BindNodes();

    internal void Create()
    {
        if (Created || IsTornDown) return;
        Created = true;
        World.Register(this);
        World.Call(this, static c => c.OnCreate());
    }

    internal void RefreshLive()
    {
        if (IsTornDown) return;
        if (enabled && Node.ActiveInHierarchy) Create();
        // Checks again, since OnCreate may have disabled the node or the component.
        var live = enabled && Node.ActiveInHierarchy;
        if (IsTornDown || live == Live) return;
        Live = live;
        if (IsInterface) World.InterfaceVersion++;
        World.Call(this, live ? static c => c.OnEnable() : static c => c.OnDisable());
    }
}
