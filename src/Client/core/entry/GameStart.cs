namespace Client;

/// <summary>The game entry: leads a game session from the launcher to the login and through restarts.</summary>
public sealed partial class GameStart : WoxComponent
{
    public static GameStart Instance { get; private set; } = null!;

    /// <summary>All tables are loaded, and with them the texts.</summary>
    public static bool AreTextsReady { get; private set; }

    protected override void onCreated()
    {
        base.onCreated();
        Node.KeepAcrossScenes = true;
        Instance = this;
    }
}
