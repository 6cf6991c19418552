namespace Shared;

public static class AdventureDefine
{
    /// <summary>The number of hero shards that the player gets if a borrowed hero reaches all goals.</summary>
    public const int ADVENTURE_ASSISTANT_FIN_NUM = 4;
}
