namespace Client;

public enum GameState
{
    LOADING = 0,
    LOGIN = 1,
    GAMING = 2,
    STOP = 3,
    RESTART = 4,
}

/// <summary>The state and the managers of a game session. The properties of the managers are generated from managers.txt.</summary>
public static partial class Global
{
    public static GameState gameState;

    /// <summary>Whether managers can be created: from the first script of a session until all its managers are cleaned up.</summary>
    public static bool isSessionOpen = true;

    /// <summary>All managers in the order of their creation. Null between two sessions.</summary>
    public static List<IBaseManager>? m_managerList;
}
