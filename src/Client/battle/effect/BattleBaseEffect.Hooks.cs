namespace Client;

/// <summary>The hooks of <see cref="BattleBaseEffect"/> that are called for all effects of a fighter. The names must match the methods.</summary>
public enum EffectHook
{
    on_big_round_in, on_big_round_out, on_round_in, on_round_out, on_some_one_round_out, on_round_update,
    before_cacl_spellresult, before_skill_use_deactive, after_skill_use_deactive, after_team_skill_use, apply_on_any_after_skill_use, on_after_be_skill_use,
    apply_effected, apply_when_anyone_buff_effect, apply_effect_when_duration_add, apply_when_buff_duration_change, apply_bespelled_effect,
    apply_damage_effect, suffer_damage_effect, after_use_spellresult_caster_active_and_deactive, after_use_spellresult_target_deacive,
    on_someone_dead, on_self_dead, apply_on_be_cure, apply_on_hp_change,
    on_start_battle, on_restart_battle, on_one_wave_end, on_goto_next_wave, apply_on_battle_end, onUpdate,
    apply_on_buff_level_change, apply_on_buff_remove, get_damage_adjust_value, get_team_damage_adjust_value,
}

// Finds out which hooks a type of effect overrides.
public abstract partial class BattleBaseEffect
{
    /// <summary>The hooks of each type of effect. Concurrent, since battles run on several threads.</summary>
    static readonly System.Collections.Concurrent.ConcurrentDictionary<Type, ulong> known = [];

    ulong hooks;

    /// <summary>Whether the effect has been removed from its owner. Hook calls that are still running skip it.</summary>
    internal bool IsGone { get; set; }

    internal bool HasHook(EffectHook hook)
    {
        if (hooks == 0) hooks = HooksOf(GetType());
        return (hooks >> (int)hook & 1) != 0;
    }

    /// <summary>Returns the hooks that a type overrides, as bits. The highest bit is always set, so that 0 means "not determined yet".</summary>
    static ulong HooksOf(Type type)
    {
        if (known.TryGetValue(type, out var found)) return found;
        found = 1UL << 63;
        foreach (var hook in Enum.GetValues<EffectHook>())
        {
            if (type.GetMethod(hook.ToString())!.DeclaringType != typeof(BattleBaseEffect)) found |= 1UL << (int)hook;
        }
        return known[type] = found;
    }
}

/// <summary>
/// Enumerates the effects that take part in a hook, in their order. A hook may remove effects: the enumeration uses the initial list and skips
/// removed ones.
/// </summary>
readonly struct HookedEffects(BattleBaseEffect[] effects, EffectHook hook)
{
    public Enumerator GetEnumerator() => new(effects, hook);

    public struct Enumerator(BattleBaseEffect[] effects, EffectHook hook)
    {
        int place = -1;

        public readonly BattleBaseEffect Current => effects[place];

        public bool MoveNext()
        {
            while (++place < effects.Length)
            {
                if (!effects[place].IsGone && effects[place].HasHook(hook)) return true;
            }
            return false;
        }
    }
}
