namespace Client;

/// <summary>A notice that waits until no battle or loading screen is shown.</summary>
public readonly record struct TipsFly(TipsFly.TipsFlyType p_type, string p_tips)
{
    public enum TipsFlyType { EVALUATE = 1 }
}
