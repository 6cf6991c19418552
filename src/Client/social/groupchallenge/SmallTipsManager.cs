namespace Client;

/// <summary>Small notices in the corner, such as an invitation to a team.</summary>
public sealed class SmallTipsManager : BaseManager<SmallTipsManager>
{
    /// <summary>The place changes: what is shown closes at once.</summary>
    public void OnChangeSceneStart() { }

    /// <summary>The new place stands: shows the newest notice that was held back. None is yet.</summary>
    public void OnChangeSceneFin() { }

    /// <summary>The player is in the city for the first time in this session: shows who invites him. Nobody does yet.</summary>
    public void ShowSmallTipsOnFirstJoinGame() { }
}
