namespace Client;

/// <summary>
/// The events of an animation state in a scripted scene during a battle. Their types are in <see cref="SADirectorController.ActionEventType"/>.
/// </summary>
public sealed class ScenarioDirectorActor(IEnumerable<Engine.ActionEvent> events) : DirectedState(events)
{
    public static void Attach() => Attach(static events => new ScenarioDirectorActor(events));
}
