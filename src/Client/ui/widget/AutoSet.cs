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

    /// <summary>For templates that name a key in place of a text.</summary>
    public static void Fill(Node node, string key)
    {
        var filler = node.Add<AutoSet>();
        (filler.action, filler.args) = (GameText, key);
    }

    protected override void OnStart() => GameInterface.autoSetMgr?.AwakeCall(Node, component, action, args);
}
