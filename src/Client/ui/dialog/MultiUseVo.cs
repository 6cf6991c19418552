namespace Client;

/// <summary>The limits and texts for a window in which the player chooses how many of an item to use.</summary>
public sealed class MultiUseVo
{
    /// <summary>
    /// The type of the limit. 0 if a player can use at most 100 of this item in total. <see cref="p_currentNum"/> is then the number that the player
    /// has already used. Any other value means that there is no such limit.
    /// </summary>
    public int p_type;
    public int p_currentNum;
    public string? p_titleStr;
    public int p_useLimitNum;
    /// <summary>The message that is shown when the player tries to select more items than the maximum.</summary>
    public string? p_useLimtStr;
    public int p_haveNum;
    public string? p_haveNumStr;
    public bool p_willCloseWnd = true;
}
