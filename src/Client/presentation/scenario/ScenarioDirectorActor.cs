namespace Client;

/// <summary>The events in a scene of a battle. See <see cref="SADirectorController.ActionEventType"/>.</summary>
public sealed class ScenarioDirectorActor(IEnumerable<Engine.ActionEvent> events) : DirectedState(events)
{
    public static void Attach() => Attach(static events => new ScenarioDirectorActor(events));
}
