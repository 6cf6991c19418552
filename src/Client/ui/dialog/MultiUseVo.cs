namespace Client;

/// <summary>The limits and texts for a window in which the player chooses how many of an item to use.</summary>
public sealed class MultiUseVo
{
    /// <summary>
    /// If this is 0, the player can use at most 100 of the item in total, including the <see cref="p_currentNum"/> already used. Other values set no
    /// such limit.
    /// </summary>
    public int p_type;
    public int p_currentNum;
    public string? p_titleStr;
    public int p_useLimitNum;
    /// <summary>The notice to show when the player has selected the maximum number of items.</summary>
    public string? p_useLimtStr;
    public int p_haveNum;
    public string? p_haveNumStr;
    public bool p_willCloseWnd = true;
}
