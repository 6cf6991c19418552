namespace Client;

/// <summary>The events of an animation state in a cut-scene. Their types are in <see cref="DirectorController.ActionEventType"/>.</summary>
public sealed class DirectorActor(IEnumerable<Engine.ActionEvent> events) : DirectedState(events)
{
    public static void Attach() => Attach(static events => new DirectorActor(events));
}
