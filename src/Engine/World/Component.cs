using System.Collections;

namespace Engine;

/// <summary>
/// Behaviour attached to a node. Its hooks run in the order of the frame; see <see cref="World"/>.
/// Whoever adds one with <see cref="Node.Add{T}"/> has it ready at once: its creation hook runs inside that call, be the node active or not.
/// What a template or a copied tree brings is created at its first activation, so that hidden parts of a window cost nothing.
/// </summary>
public abstract class Component
{
    internal Hooks Hooks;
    internal bool Created;
    internal bool Started;
    internal bool Live;
    internal bool Torn;
    internal List<Coroutine>? Routines;
    bool enabled = true;

    public Node Node { get; internal set; } = null!;
    public World World => Node.World;
    public bool IsDestroyed { get; internal set; }

    /// <summary>A disabled component loses its per-frame calls but keeps its routines.</summary>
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

    /// <summary>Enabled, on a node that is active with all its ancestors.</summary>
    public bool IsLive => Live;

    /// <summary>Takes part in the order in which the interface is drawn and touched.</summary>
    internal bool IsInterface { get; set; }

    /// <summary>Fills the fields that name nodes. Generated; see <see cref="NodeAttribute"/>.</summary>
    protected virtual void BindNodes() { }

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    /// <summary>Once, before the component's first per-frame call.</summary>
    protected internal virtual void OnStart() { }
    protected internal virtual void OnUpdate() { }
    /// <summary>After timed routines, with the other animators and particles.</summary>
    protected internal virtual void OnAnimate() { }
    /// <summary>After every other per-frame call.</summary>
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }
    /// <summary>The last call of all, which comes also to what was never active and so never created.</summary>
    protected internal virtual void OnGone() { }

    /// <summary>
    /// Runs a routine: its first step at once, or once nothing covers the node, then one step a frame. See <see cref="Coroutine"/> for what it may yield.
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
        if (Created || Torn) return;
        Created = true;
        World.Register(this);
        World.Call(this, static c => c.OnCreate());
    }

    internal void RefreshLive()
    {
        if (Torn) return;
        if (enabled && Node.ActiveInHierarchy) Create();
        // The creation hook may have switched the node or the component off again.
        var live = enabled && Node.ActiveInHierarchy;
        if (Torn || live == Live) return;
        Live = live;
        if (IsInterface) World.InterfaceVersion++;
        World.Call(this, live ? static c => c.OnEnable() : static c => c.OnDisable());
    }
}
