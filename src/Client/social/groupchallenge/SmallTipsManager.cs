namespace Client;

/// <summary>Small notices in the corner, such as an invitation to a team.</summary>
public sealed class SmallTipsManager : BaseManager<SmallTipsManager>
{
    /// <summary>The place changes: what is shown closes at once.</summary>
    public void OnChangeSceneStart() { }
}
