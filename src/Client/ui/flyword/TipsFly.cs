namespace Client;

/// <summary>A notice that waits until nothing covers it.</summary>
public readonly record struct TipsFly(TipsFly.TipsFlyType p_type, string p_tips)
{
    public enum TipsFlyType { EVALUATE = 1 }
}
