namespace Client;

/// <summary>
/// The events of an animation state in a cut-scene or battle scene. The state's file lists them as DIRECT events. Each event has two numbers and a
/// text. The numbers are the frame (at 30 frames per second) and the type of action. The text contains the action's arguments, separated by commas.
/// </summary>
public abstract class DirectedState(IEnumerable<Engine.ActionEvent> events) : StateBehaviour
{
    public const string EventKind = "DIRECT";
    public const float FramesPerSecond = 30;

    public readonly record struct ActionEvent(int trigger_frame, int action, string[] args);

    static readonly HashSet<Type> attachedTypes = [];

    public IReadOnlyList<ActionEvent> p_event { get; } = [.. events.Where(static each => each.Kind == EventKind)
        .Select(static each => new ActionEvent(each.Args[0], each.Args[1], each.Text.Split(',')))];

    public Action<StateInfo, DirectedState>? p_onStateMove;

    public override void OnMove(Animator animator, in StateInfo info) => p_onStateMove?.Invoke(info, this);

    /// <summary>Adds a behaviour to every animation state in the game. Only the first call for each type has an effect.</summary>
    protected static void Attach<T>(Func<IEnumerable<Engine.ActionEvent>, T> make) where T : DirectedState
    {
        if (attachedTypes.Add(typeof(T))) Attach(state => make(state.Events));
    }
}
