namespace Client;

/// <summary>How many of something may be used at once, and what the count box says about it.</summary>
public sealed class MultiUseVo
{
    /// <summary>0: no more than 100 in all, <see cref="p_currentNum"/> included.</summary>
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
