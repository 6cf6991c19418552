namespace Client;

/// <summary>The limits and texts for a window in which the player chooses how many of an item to use.</summary>
public sealed class MultiUseVo
{
    /// <summary>If this is 0, at most 100 can be used in total, including <see cref="p_currentNum"/>.</summary>
    public int p_type;
    public int p_currentNum;
    public string? p_titleStr;
    public int p_useLimitNum;
    /// <summary>The notice when the limit is reached.</summary>
    public string? p_useLimtStr;
    public int p_haveNum;
    public string? p_haveNumStr;
    public bool p_willCloseWnd = true;
}
