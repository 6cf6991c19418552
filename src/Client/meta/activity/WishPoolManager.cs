namespace Client;

/// <summary>The wishing pool. Nobody has wished yet.</summary>
public sealed class WishPoolManager : BaseManager<WishPoolManager>
{
    /// <summary>The player's next wish costs nothing.</summary>
    public bool GetIsFree() => false;
}
