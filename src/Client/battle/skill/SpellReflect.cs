namespace Client;

/// <summary>A change that an effect requests for a fighter. The fighter carries it out at the beginning of the next step.</summary>
/// <param name="p_arg1">Usually the caster.</param>
public readonly record struct SpellReflect(SpellReflectType p_type, long p_value, object? p_arg1, object? p_arg2, object? p_arg3, object? p_arg4, object? p_arg5);

public enum SpellReflectType
{
    /// <summary>Adds health that was drained from another fighter.</summary>
    SUCK_HP = 0,
    DAMAGE_REFLECT = 1,
    /// <summary>
    /// Adds a buff by its ID. Arguments: the caster, levels, rounds, value and additional rounds. If the number of levels is negative, removes levels
    /// of the buff instead.
    /// </summary>
    ADD_BUFF = 2,
    /// <summary>Removes levels of the buff with the given ID, or the whole buff.</summary>
    REMOVE_BUFF = 3,
    /// <summary>
    /// Changes the health. Normally, all changes of a step are added up and applied together. If p_arg2 of the <see cref="SpellReflect"/> is false,
    /// this change is applied separately.
    /// </summary>
    HP_CHANGE = 4,
    HP_RECOVER_FIX = 5,
    HP_FIX_TO_TEMP = 6,
    HP_TEMP_TO_FIX = 7,
    /// <summary>
    /// Changes an attribute. In <see cref="SpellReflect"/>, p_arg1 is the attribute, and p_arg2 is the effect that changes the attribute.
    /// </summary>
    ATTR_CHANGE = 8,
    SELF_DESTRUCT = 9,
    OTHER_DESTRUCT = 10,
    KILL_HP = 11,
}
