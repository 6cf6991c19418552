namespace Client;

/// <summary>
/// Holds what happens during a scene that plays by itself. In the file of its states that is an event DIRECT: its numbers are the frame, at 30 a
/// second, and what to do; its text has the rest, with commas.
/// </summary>
public sealed class ScenarioDirectorActor(IEnumerable<Engine.ActionEvent> events) : StateBehaviour
{
    public const string Kind = "DIRECT";

    public readonly record struct ActionEvent(int trigger_frame, int action, string[] args);

    static bool isAttached;

    public IReadOnlyList<ActionEvent> p_event { get; } = [.. events.Where(static each => each.Kind == Kind).Select(static each => new ActionEvent(each.Args[0], each.Args[1], each.Text.Split(',')))];

    /// <summary>Gives one to every state of every animator, once a program.</summary>
    public static void Attach()
    {
        if (isAttached) return;
        isAttached = true;
        Attach(state => new ScenarioDirectorActor(state.Events));
    }
}
