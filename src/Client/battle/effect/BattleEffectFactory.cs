namespace Client;

/// <summary>
/// Registers a class for an effect type of <see cref="SpellEffectDefine"/>. Abstract base classes have no type. If a class is partial and has no
/// constructor parameters, its constructor is generated.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class EffectKindAttribute(int type = SpellEffectDefine.SPELL_EFFECT_NULL) : Attribute
{
    public int Type => type;
}

/// <summary>Creates effects by type. Classes register with an <see cref="EffectKindAttribute"/>.</summary>
static partial class BattleEffectFactory
{
    /// <summary>The effect types that have a constant. Classes implement these types, and scripts implement all others.</summary>
    static readonly HashSet<int> builtInTypes = [.. typeof(SpellEffectDefine).GetFields().Select(field => (int)field.GetRawConstantValue()!)];

    public static BattleBaseEffect? Create(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
    {
        if (New(effectId, type, args, caster, target, carrier) is { } effect) return effect;
        return builtInTypes.Contains(type) ? null : HostCallLuaManager.LuaCreateBattleEffect.Call<BattleBaseEffect>(effectId, type, args, caster, target, carrier);
    }
}
