namespace Client;

/// <summary>What an effect wants to do to somebody. He does it himself when the next step begins.</summary>
/// <param name="p_arg1">Who is behind it, as a rule.</param>
public readonly record struct SpellReflect(SpellReflectType p_type, long p_value, object? p_arg1, object? p_arg2, object? p_arg3, object? p_arg4, object? p_arg5);

public enum SpellReflectType
{
    /// <summary>Health drawn from another.</summary>
    SUCK_HP = 0,
    DAMAGE_REFLECT = 1,
    /// <summary>A state by its id, with the caster, levels, rounds, value and further rounds. Negative levels are taken away.</summary>
    ADD_BUFF = 2,
    /// <summary>A state by its id, with levels or whole.</summary>
    REMOVE_BUFF = 3,
    /// <summary>With false as second argument it does not wait to be added up.</summary>
    HP_CHANGE = 4,
    HP_RECOVER_FIX = 5,
    HP_FIX_TO_TEMP = 6,
    HP_TEMP_TO_FIX = 7,
    /// <summary>With the attribute, the effect and its caster.</summary>
    ATTR_CHANGE = 8,
    SELF_DESTRUCT = 9,
    OTHER_DESTRUCT = 10,
    KILL_HP = 11,
}
