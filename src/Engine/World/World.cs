using System.Collections;

namespace Engine;

/// <summary>A service that needs a reference to its world, for example to handle the world's events.</summary>
public interface IWorldService
{
    void Join(World world);
}

/// <summary>
/// A tree of nodes and its frame loop. Each frame has these steps, and each step runs in the order in which the components were created: clocks and
/// input, OnStart, contacts, OnUpdate, coroutines, animators and particles, OnLateUpdate, drawing, deferred destruction.
/// </summary>
public sealed class World : IDisposable
{
    const int Seed = 1;

    [ThreadStatic] static World? current;

    readonly List<Component> pendingStarts = [];
    readonly List<Component> updatedComponents = [];
    readonly List<Component> animatedComponents = [];
    readonly List<Component> lateUpdatedComponents = [];
    readonly List<Coroutine> routines = [];
    readonly List<object> destroyQueue = [];
    readonly Dictionary<Type, object> services = [];
    bool anyDestroyed;

    public World(Clock? clock = null)
    {
        Clock = clock ?? new Clock();
        Random = Clock.IsRepeatable ? new Random(Seed) : new Random();
        current = this;
    }

    /// <summary>The world of the calling thread. Background threads have none.</summary>
    public static World Current => current
        ?? throw new InvalidOperationException("This thread has no world: nodes, the clock and random numbers belong to the thread that created the world");

    /// <summary>Makes this the calling thread's world again, after the thread has used another world.</summary>
    public void Enter() => current = this;

    public Clock Clock { get; }

    /// <summary>The game's random numbers. With a repeatable clock, they are the same in every run.</summary>
    public Random Random { get; }

    /// <summary>
    /// Draws the world as it looks at a moment between two frames. Once this property has been used, every frame records the poses of the nodes.
    /// </summary>
    public FrameInterpolation Interpolation => StartedInterpolation ??= new FrameInterpolation(this);

    internal FrameInterpolation? StartedInterpolation { get; private set; }

    internal List<Node> Roots { get; } = [];

    /// <summary>Increases when interface elements are added, removed, moved in the tree, enabled or disabled, or change their depth.</summary>
    internal int InterfaceVersion { get; set; }

    public IReadOnlyList<Node> RootNodes => field ??= Roots.AsReadOnly();

    /// <summary>Raised in each frame after the clocks have advanced, to handle devices and touches.</summary>
    public event Action? Input;
    /// <summary>Raised in each frame between OnStart and OnUpdate.</summary>
    public event Action? CollisionCheck;
    /// <summary>Raised after all game logic of the frame. Without a window, it has no handlers.</summary>
    public event Action? Draw;

    public T Service<T>() where T : class, new()
    {
        if (services.TryGetValue(typeof(T), out var found)) return (T)found;
        var made = new T();
        SetService(made);
        return made;
    }

    public void SetService<T>(T service) where T : class
    {
        services[typeof(T)] = service;
        (service as IWorldService)?.Join(this);
    }

    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        var first = slash < 0 ? path : path[..slash];
        foreach (var top in Roots)
        {
            if (top.Name != first) continue;
            var found = slash < 0 ? top : top.Find(path[(slash + 1)..]);
            if (found is not null) return found;
        }
        return null;
    }

    [NotForScripts]
    public void Step()
    {
        current = this;
        StartedInterpolation?.Begin();
        Clock.Advance();
        Raise(Input);
        RunStarts();
        Raise(CollisionCheck);
        Run(updatedComponents, static c => c.OnUpdate());
        RunRoutines();
        Run(animatedComponents, static c => c.OnAnimate());
        Run(lateUpdatedComponents, static c => c.OnLateUpdate());
        Raise(Draw);
        DestroyQueued();
    }

    [NotForScripts]
    public void Run(int frames)
    {
        for (var i = 0; i < frames; i++) Step();
    }

    /// <summary>Immediately destroys all root nodes and their descendants, except for root nodes with <see cref="Node.KeepAcrossScenes"/>.</summary>
    public void ClearScene()
    {
        foreach (var top in Roots.ToArray())
        {
            if (!top.KeepAcrossScenes) top.DestroyNow();
        }
    }

    [NotForScripts]
    public void Dispose()
    {
        foreach (var top in Roots.ToArray()) top.DestroyNow();
        foreach (var service in services.Values) (service as IDisposable)?.Dispose();
        services.Clear();
        if (current == this) current = null;
    }

    internal void Register(Component component)
    {
        var hooks = component.Hooks = HookTable.Of(component.GetType());
        if (hooks.HasFlag(Hooks.Start)) pendingStarts.Add(component);
        else component.Started = true;
        if (hooks.HasFlag(Hooks.Update)) updatedComponents.Add(component);
        if (hooks.HasFlag(Hooks.Animate)) animatedComponents.Add(component);
        if (hooks.HasFlag(Hooks.LateUpdate)) lateUpdatedComponents.Add(component);
    }

    internal Coroutine StartRoutine(Component owner, IEnumerator steps)
    {
        var routine = new Coroutine(owner, steps);
        if (!owner.Node.KeepsRoutines || owner.IsDestroyed)
        {
            Log.Error($"{owner.GetType().Name} on {owner.Node.Path} is inactive and cannot start a routine");
            routine.Stop();
            return routine;
        }
        (owner.Routines ??= []).Add(routine);
        routines.Add(routine);
        routine.Advance();
        return routine;
    }

    internal void Destroy(object what) => destroyQueue.Add(what);

    internal void TearDown(Component component)
    {
        if (component.IsTornDown) return;
        component.IsTornDown = true;
        component.StopAllRoutines();
        if (component.Live)
        {
            component.Live = false;
            if (component.IsInterface) InterfaceVersion++;
            Call(component, static c => c.OnDisable());
        }
        if (component.Created) Call(component, static c => c.OnDestroy());
        Call(component, static c => c.OnRemoved());
        // Stops the coroutines that the lifecycle methods above have started.
        component.StopAllRoutines();
        component.IsDestroyed = true;
        anyDestroyed = true;
    }

    /// <summary>Calls a lifecycle method. Exceptions are logged, and the frame continues.</summary>
    internal static void Call(Component component, Action<Component> hook)
    {
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"{component.GetType().Name} on {component.Node.Path}");
        }
    }

    static void Raise(Action? step)
    {
        try
        {
            step?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    void RunStarts()
    {
        // Reads the count before the loop, because components that are created during the loop start later: just before their first per-frame call,
        // or in the next frame.
        var count = pendingStarts.Count;
        for (var i = 0; i < count; i++) Start(pendingStarts[i]);
        pendingStarts.RemoveAll(static c => c.Started || c.IsDestroyed);
    }

    static void Start(Component component)
    {
        if (component.Started || !component.Live) return;
        component.Started = true;
        Call(component, static c => c.OnStart());
    }

    static void Run(List<Component> components, Action<Component> hook)
    {
        // Reads the count before the loop, so that components that are created during the loop get their first call in the next frame.
        var count = components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = components[i];
            if (!component.Live) continue;
            if (!component.Started) Start(component);
            if (component.Live) Call(component, hook);
        }
    }

    void RunRoutines()
    {
        var count = routines.Count;
        var done = 0;
        for (var i = 0; i < count; i++)
        {
            routines[i].Advance();
            if (routines[i].IsDone) done++;
        }
        if (done > 0) routines.RemoveAll(static r => r.IsDone);
    }

    void DestroyQueued()
    {
        // Reads the count in every step, since OnDestroy methods can mark more nodes for destruction in the same frame.
        for (var i = 0; i < destroyQueue.Count; i++)
        {
            if (destroyQueue[i] is Node node)
            {
                node.DestroyNow();
            }
            else if (destroyQueue[i] is Component { IsDestroyed: false } component)
            {
                TearDown(component);
                component.Node.Forget(component);
            }
        }
        destroyQueue.Clear();
        RemoveDestroyed();
    }

    void RemoveDestroyed()
    {
        if (!anyDestroyed) return;
        anyDestroyed = false;
        pendingStarts.RemoveAll(static c => c.IsDestroyed);
        updatedComponents.RemoveAll(static c => c.IsDestroyed);
        animatedComponents.RemoveAll(static c => c.IsDestroyed);
        lateUpdatedComponents.RemoveAll(static c => c.IsDestroyed);
    }
}
