namespace Client;

/// <summary>Watches a state of an animator for the <see cref="ActionController"/>, and holds what happens during it.</summary>
public sealed class ActionActor(IEnumerable<ActionEvent> events) : StateBehaviour
{
    /// <param name="action">What happens.</param>
    /// <param name="at">When, how long and with which arguments.</param>
    public readonly record struct TypedEvent(ActorEventProc.ActionEventType action, ActionEvent at);

    static bool isAttached;

    public IReadOnlyList<TypedEvent> p_event { get; } = [.. Known(events)];

    public Action<StateInfo, ActionActor>? p_onStateEnter { get; set; }
    /// <summary>In every frame while the state plays.</summary>
    public Action<StateInfo, ActionActor>? p_onStateMove { get; set; }
    public Action<StateInfo, ActionActor>? p_onStateExit { get; set; }

    /// <summary>Gives one to every state of every animator, once a program.</summary>
    public static void Attach()
    {
        if (isAttached) return;
        isAttached = true;
        Attach(state => new ActionActor(state.Events));
    }

    static IEnumerable<TypedEvent> Known(IEnumerable<ActionEvent> events)
    {
        foreach (var each in events)
        {
            if (Enum.TryParse<ActorEventProc.ActionEventType>(each.Kind, out var kind)) yield return new TypedEvent(kind, each);
            else if (each.Kind != ScenarioDirectorActor.Kind) Log.ErrorOnce($"No action knows the event \"{each.Kind}\"; it is left out");
        }
    }

    public override void OnEnter(Animator animator, in StateInfo info) => p_onStateEnter?.Invoke(info, this);
    public override void OnMove(Animator animator, in StateInfo info) => p_onStateMove?.Invoke(info, this);
    public override void OnExit(Animator animator, in StateInfo info) => p_onStateExit?.Invoke(info, this);
}
