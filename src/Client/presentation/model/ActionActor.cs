namespace Client;

/// <summary>
/// Notifies the <see cref="ActionController"/> when an animator state starts, continues or ends. Also stores the events of this state.
/// </summary>
public sealed class ActionActor(IEnumerable<ActionEvent> events) : StateBehaviour
{
    /// <param name="action">The type of event.</param>
    /// <param name="at">The event's timing and arguments.</param>
    public readonly record struct TypedEvent(ActorEventProc.ActionEventType action, ActionEvent at);

    static bool isAttached;

    public IReadOnlyList<TypedEvent> p_event { get; } = [.. ParseEvents(events)];

    public Action<StateInfo, ActionActor>? p_onStateEnter { get; set; }
    /// <summary>Called in every frame while the state plays.</summary>
    public Action<StateInfo, ActionActor>? p_onStateMove { get; set; }
    public Action<StateInfo, ActionActor>? p_onStateExit { get; set; }

    /// <summary>Adds an <see cref="ActionActor"/> to every state of all animators. Only the first call has an effect.</summary>
    public static void Attach()
    {
        if (isAttached) return;
        isAttached = true;
        Attach(state => new ActionActor(state.Events));
    }

    static IEnumerable<TypedEvent> ParseEvents(IEnumerable<ActionEvent> events)
    {
        foreach (var each in events)
        {
            if (Enum.TryParse<ActorEventProc.ActionEventType>(each.Kind, out var kind)) yield return new TypedEvent(kind, each);
            else if (each.Kind != ScenarioDirectorActor.EventKind) Log.ErrorOnce($"No action handles the event \"{each.Kind}\"; it is ignored");
        }
    }

    public override void OnEnter(Animator animator, in StateInfo info) => p_onStateEnter?.Invoke(info, this);
    public override void OnMove(Animator animator, in StateInfo info) => p_onStateMove?.Invoke(info, this);
    public override void OnExit(Animator animator, in StateInfo info) => p_onStateExit?.Invoke(info, this);
}
