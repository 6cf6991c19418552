namespace Client;

public enum GameState
{
    LOADING = 0,
    LOGIN = 1,
    GAMING = 2,
    STOP = 3,
    RESTART = 4,
}

/// <summary>
/// Where a game session keeps its state and its managers. The managers' fields are written from managers.txt.
/// </summary>
public static partial class Global
{
    public static GameState gameState;

    /// <summary>Managers may be made: from the first script of a session until all its managers are cleaned.</summary>
    public static bool isSessionOpen = true;

    /// <summary>Every manager in the order in which it was made; none between a clean-up and the next start.</summary>
    public static List<IBaseManager>? m_managerList;
}
