namespace Client;

public readonly record struct BaseSingleModelEffect(BaseEffect p_effect, BaseSingleModelEffect.SingleModelEffectType p_type)
{
    public enum SingleModelEffectType
    {
        NORMAL = 1,
        RUNNING = 2,
        BATTLE = 3,
        /// <summary>An effect that is only shown on heroes with all breakthroughs.</summary>
        BREAK_FULL = 4,
    }
}
