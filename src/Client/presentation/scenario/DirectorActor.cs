namespace Client;

/// <summary>The events of a state in a cut-scene. See <see cref="DirectorController.ActionEventType"/>.</summary>
public sealed class DirectorActor(IEnumerable<Engine.ActionEvent> events) : DirectedState(events)
{
    public static void Attach() => Attach(static events => new DirectorActor(events));
}
