namespace Client;

/// <summary>Shows a text from the game's tables in the label on the same node. The text is set when the label first appears.</summary>
public sealed class AutoSet : Component
{
    public const int ScenarioText = 0;
    public const int GameText = 1;

    /// <summary>The type of component to fill. 0 means a label.</summary>
    [Authored] public int component;

    /// <summary>The table that contains the text's key: <see cref="ScenarioText"/> or <see cref="GameText"/>.</summary>
    [Authored] public int action;

    [Authored] public string args = "";

    protected override void OnStart() => GameInterface.autoSetMgr?.AwakeCall(Node, component, action, args);
}
