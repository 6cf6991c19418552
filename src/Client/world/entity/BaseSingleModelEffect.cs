namespace Client;

/// <summary>An effect that a model carries with it.</summary>
public readonly record struct BaseSingleModelEffect(BaseEffect p_effect, BaseSingleModelEffect.SingleModelEffectType p_type)
{
    public enum SingleModelEffectType
    {
        NORMAL = 1,
        RUNNING = 2,
        BATTLE = 3,
        /// <summary>Of a hero that has taken every break.</summary>
        BREAK_FULL = 4,
    }
}
