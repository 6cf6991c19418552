namespace Client;

/// <summary>A notice that is not shown during battles or loading screens, but after them.</summary>
public readonly record struct TipsFly(TipsFly.TipsFlyType p_type, string p_tips)
{
    public enum TipsFlyType { EVALUATE = 1 }
}
