namespace Client;

/// <summary>The limits and texts for a window in which the player chooses how many of an item to use.</summary>
public sealed class MultiUseVo
{
    /// <summary>Whether there is a limit for the item's total use. 0 limits the total to 100, including <see cref="p_currentNum"/>.</summary>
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
