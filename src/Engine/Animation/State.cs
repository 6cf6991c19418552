namespace Engine;

/// <summary>An event that happens while a state plays. Its start and end are fractions of the state's length.</summary>
public sealed record ActionEvent(float Start, float End, string Kind)
{
    public int[] Args { get; init; } = [];
    public string Text { get; init; } = "";
    /// <summary>The easing curve of an event that takes some time, such as a movement or a fade.</summary>
    public Curve Curve { get; init; } = Curve.Ramp;
}

/// <summary>A named state of an animator.</summary>
/// <param name="Motion">The clip's name. Each animator looks it up in its own clips, so that every figure moves in its own way.</param>
public sealed record State(string Name, string Motion)
{
    /// <summary>The length of a state without a clip, in seconds. Must not be 0, because the animator divides by the length.</summary>
    public const float EmptyLength = 0.3f;

    /// <summary>The speed of the clip. Negative values play it backwards.</summary>
    public float Speed { get; init; } = 1;
    /// <summary>The name of the state that follows automatically. If empty, the last pose stays.</summary>
    public string Next { get; init; } = "";
    public IReadOnlyList<ActionEvent> Events { get; init; } = [];
    public int NameHash { get; } = HashOf(Name);
    public int PathHash { get; } = HashOf("Base Layer." + Name);

    /// <summary>Returns a hash of the name that is the same in every run.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return (int)hash;
    }
}

/// <summary>States that several animators share, such as those of all heroes in battle.</summary>
/// <param name="clips">The clips for nodes that have none of their own.</param>
public class StateSet(string name, IEnumerable<State> states, ClipBook? clips = null)
{
    readonly Dictionary<string, State> byName = states.ToDictionary(s => s.Name);

    public string Name { get; } = name;
    public ClipBook? Clips { get; } = clips;
    public IReadOnlyCollection<State> States => byName.Values;

    public State? Default => byName.Values.FirstOrDefault();

    public virtual State? Find(string state) => byName.GetValueOrDefault(state);
}

/// <summary>The animation clips of one kind of figure, or of the interface.</summary>
public abstract class ClipBook
{
    public abstract Clip? Find(string motion);

    /// <summary>
    /// Whether clips move nodes relative to the position that other code has set. True for interface nodes. False for figures, whose bones always
    /// return to their rest pose.
    /// </summary>
    public virtual bool FollowsNodes => false;

    /// <summary>
    /// Lets a subclass change the rest pose of a node. Without a change, this is the pose that the node had before the first animation.
    /// </summary>
    public virtual void Rest(string target, ref Vector3 position, ref Quaternion rotation) { }

    /// <summary>The contact points that keep a figure's feet on the ground. Null for other objects.</summary>
    public virtual GroundContact? GroundContacts => null;
}

/// <summary>Describes a state that is playing.</summary>
/// <param name="Length">The length in seconds if the animator's speed is 1.</param>
/// <param name="NormalizedTime">0 at the start, 1 at the end. Keeps growing in loops and after the end.</param>
public readonly record struct StateInfo(string Name, int NameHash, int PathHash, float Length, bool Loop, float NormalizedTime);

/// <summary>
/// The base class for code that runs when an animator's state starts, progresses or ends. Each state of each animator has its own instance.
/// </summary>
public abstract class StateBehaviour
{
    static readonly List<Func<State, StateBehaviour>> makers = [];

    /// <summary>Adds a behaviour to every state of the animators that are created from now on.</summary>
    public static void Attach(Func<State, StateBehaviour> make) => makers.Add(make);

    internal static StateBehaviour[] Make(State state) => [.. makers.Select(make => make(state))];

    public virtual void OnEnter(Animator animator, in StateInfo info) { }
    /// <summary>Called each time the animator updates the pose while the state is playing.</summary>
    public virtual void OnMove(Animator animator, in StateInfo info) { }
    public virtual void OnExit(Animator animator, in StateInfo info) { }
}
