namespace Client;

/// <summary>What happens in a cut-scene; see <see cref="DirectorController.ActionEventType"/>.</summary>
public sealed class DirectorActor(IEnumerable<Engine.ActionEvent> events) : DirectedState(events)
{
    public static void Attach() => Attach(static events => new DirectorActor(events));
}
