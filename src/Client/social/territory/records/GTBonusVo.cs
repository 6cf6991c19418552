namespace Client;

/// <summary>A bonus for guards on a plot, such as more rewards.</summary>
public sealed class GTBonusVo(g_t_bonus bonus)
{
    public int p_type { get; } = bonus.type;
    /// <summary>The ID of the item to which the bonus applies. 0 if the bonus is not about an item.</summary>
    public int p_arg { get; } = bonus.arg;
    public int p_value { get; } = bonus.value;
}
