namespace Client;

/// <summary>Something that a plot brings.</summary>
public sealed class GTBonusVo(g_t_bonus bonus)
{
    public int p_type { get; } = bonus.type;
    /// <summary>The thing that it is about, if any.</summary>
    public int p_arg { get; } = bonus.arg;
    public int p_value { get; } = bonus.value;
}
