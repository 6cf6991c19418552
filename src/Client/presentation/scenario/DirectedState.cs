namespace Client;

/// <summary>
/// Holds what happens while a state of a show plays. In the file of its states that is an event DIRECT: its numbers are the frame, at 30 a
/// second, and what to do; its text has the rest, with commas.
/// </summary>
public abstract class DirectedState(IEnumerable<Engine.ActionEvent> events) : StateBehaviour
{
    public const string Kind = "DIRECT";
    public const float FramesPerSecond = 30;

    public readonly record struct ActionEvent(int trigger_frame, int action, string[] args);

    static readonly HashSet<Type> attached = [];

    public IReadOnlyList<ActionEvent> p_event { get; } = [.. events.Where(static each => each.Kind == Kind).Select(static each => new ActionEvent(each.Args[0], each.Args[1], each.Text.Split(',')))];

    /// <summary>Hears of every evaluation of the state.</summary>
    public Action<StateInfo, DirectedState>? p_onStateMove;

    public override void OnMove(Animator animator, in StateInfo info)
    {
        base.OnMove(animator, info);
        p_onStateMove?.Invoke(info, this);
    }

    /// <summary>Gives one to every state of every animator, once a program.</summary>
    protected static void Attach<T>(Func<IEnumerable<Engine.ActionEvent>, T> make) where T : DirectedState
    {
        if (attached.Add(typeof(T))) Attach(state => make(state.Events));
    }
}
