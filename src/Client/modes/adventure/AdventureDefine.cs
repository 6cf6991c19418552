namespace Client;

public static class AdventureDefine
{
    /// <summary>All hopes of a helper have come true.</summary>
    public const int ADVENTURE_ASSISTANT_FIN_NUM = 4;
}
