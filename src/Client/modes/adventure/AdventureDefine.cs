namespace Client;

public static class AdventureDefine
{
    /// <summary>The size of the reward when all goals of a loan hero are reached.</summary>
    public const int ADVENTURE_ASSISTANT_FIN_NUM = 4;
}
