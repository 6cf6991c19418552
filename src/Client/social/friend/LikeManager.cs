namespace Client;

/// <summary>What others like of the player. Nobody can say so yet.</summary>
public sealed partial class LikeManager : BaseManager<LikeManager>
{
    public int getLikeCount() => 0;
}
