namespace Client;

/// <summary>A bonus of a plot.</summary>
public sealed class GTBonusVo(g_t_bonus bonus)
{
    public int p_type { get; } = bonus.type;
    /// <summary>The ID of the item that the bonus affects. 0 if there is none.</summary>
    public int p_arg { get; } = bonus.arg;
    public int p_value { get; } = bonus.value;
}
