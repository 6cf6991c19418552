using System.Numerics;

namespace Engine;

/// <summary>Something that happens while a state plays. Times count in lengths of the state: 0 is its start, 1 its end.</summary>
public sealed record ActionEvent(float Start, float End, string Kind)
{
    public int[] Args { get; init; } = [];
    public string Text { get; init; } = "";
    /// <summary>Turns the event's progress, 0..1, into its strength.</summary>
    public Curve Curve { get; init; } = Curve.Ramp;
}

/// <summary>A named action of an animator.</summary>
/// <param name="Motion">Name of the clip, looked up in the animator's own book, so that each figure moves in its own way.</param>
public sealed record State(string Name, string Motion)
{
    /// <summary>How long a state without a clip lasts, so that nobody waits for its end for ever.</summary>
    public const float EmptyLength = 0.3f;

    /// <summary>Below 0 the clip plays backwards.</summary>
    public float Speed { get; init; } = 1;
    /// <summary>The state that follows when this one has ended and nobody asked for another; none goes on showing the end.</summary>
    public string Next { get; init; } = "";
    public IReadOnlyList<ActionEvent> Events { get; init; } = [];
    public int NameHash { get; } = HashOf(Name);
    public int PathHash { get; } = HashOf("Base Layer." + Name);

    /// <summary>The same for a text in every run.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return (int)hash;
    }
}

/// <summary>The states that animators share, such as all those of heroes in battle.</summary>
/// <param name="clips">How nodes move that have no book of their own.</param>
public class StateSet(string name, IEnumerable<State> states, ClipBook? clips = null)
{
    readonly Dictionary<string, State> byName = states.ToDictionary(s => s.Name);

    public string Name { get; } = name;
    public ClipBook? Clips { get; } = clips;
    public IReadOnlyCollection<State> States => byName.Values;

    /// <summary>Plays when nothing else was asked for.</summary>
    public State? Default => byName.Values.FirstOrDefault();

    public virtual State? Find(string state) => byName.GetValueOrDefault(state);
}

/// <summary>The clips of one kind of figure, or of the interface.</summary>
public abstract class ClipBook
{
    public abstract Clip? Find(string motion);

    /// <summary>
    /// Whether a node that code has moved since keeps its new place, and clips play around that. Nodes of the
    /// interface do; bones always return to their rest.
    /// </summary>
    public virtual bool FollowsNodes => false;

    /// <summary>The rest of a node, where it is not what the node shows when it is first moved.</summary>
    public virtual void Rest(string target, ref Vector3 position, ref Quaternion rotation) { }

    /// <summary>What keeps a figure on the ground; none for things that do not stand.</summary>
    public virtual GroundContact? Footing => null;
}

/// <summary>What an animator tells of a state that it plays.</summary>
/// <param name="Length">Seconds at the animator's speed 1.</param>
/// <param name="NormalizedTime">0 at the start, 1 at the end, growing on in loops and after the end.</param>
public readonly record struct StateInfo(string Name, int NameHash, int PathHash, float Length, bool Loop, float NormalizedTime);

/// <summary>Watches one state of one animator.</summary>
public abstract class StateBehaviour
{
    static readonly List<Func<State, StateBehaviour>> makers = [];

    /// <summary>Gives every state of every animator made from now on a behaviour.</summary>
    public static void Attach(Func<State, StateBehaviour> make) => makers.Add(make);

    internal static StateBehaviour[] Make(State state) => [.. makers.Select(make => make(state))];

    public virtual void OnEnter(Animator animator, in StateInfo info) { }
    /// <summary>On every evaluation while the state plays.</summary>
    public virtual void OnMove(Animator animator, in StateInfo info) { }
    public virtual void OnExit(Animator animator, in StateInfo info) { }
}
