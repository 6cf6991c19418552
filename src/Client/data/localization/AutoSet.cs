namespace Client;

/// <summary>A label's companion: fills it by a key when it first appears.</summary>
public sealed class AutoSet : Component
{
    public const int ScenarioText = 0;
    public const int GameText = 1;

    /// <summary>0 for a label.</summary>
    [Authored] public int component;

    /// <summary>Which table the key belongs to.</summary>
    [Authored] public int action;

    [Authored] public string args = "";

    protected override void OnStart() => GameInterface.autoSetMgr?.AwakeCall(Node, component, action, args);
}
