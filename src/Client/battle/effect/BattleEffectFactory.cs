using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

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
static class BattleEffectFactory
{
    delegate BattleBaseEffect Maker(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier);

    static readonly Dictionary<int, Maker> makers = typeof(BattleBaseEffect).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.GetCustomAttribute<EffectKindAttribute>() is not null)
        .ToDictionary(type => type.GetCustomAttribute<EffectKindAttribute>()!.Type, MakerOf);

    /// <summary>The effect types that have a constant. Classes implement these types, and scripts implement all others.</summary>
    static readonly HashSet<int> builtInTypes = [.. typeof(SpellEffectDefine).GetFields().Select(field => (int)field.GetRawConstantValue()!)];

    /// <summary>Finds all effect classes in advance, so that the first effect is not delayed.</summary>
    public static void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(BattleEffectFactory).TypeHandle);

    public static BattleBaseEffect? Create(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
    {
        if (makers.TryGetValue(type, out var maker)) return maker(effectId, type, args, caster, target, carrier);
        return builtInTypes.Contains(type) ? null : HostCallLuaManager.LuaCreateBattleEffect.Call<BattleBaseEffect>(effectId, type, args, caster, target, carrier);
    }

    static Maker MakerOf(Type type)
    {
        ParameterExpression[] parameters = [.. typeof(Maker).GetMethod("Invoke")!.GetParameters().Select(each => Expression.Parameter(each.ParameterType, each.Name))];
        return Expression.Lambda<Maker>(Expression.New(type.GetConstructors()[0], parameters), parameters).Compile();
    }
}
