namespace Client;

/// <summary>A notice that is held back during battles and loading screens.</summary>
public readonly record struct TipsFly(TipsFly.TipsFlyType p_type, string p_tips)
{
    public enum TipsFlyType { EVALUATE = 1 }
}
