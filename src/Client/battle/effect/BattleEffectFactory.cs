using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>
/// Says which effects of effect_proto a class stands for, by a number of <see cref="SpellEffectDefine"/>. A partial class
/// without parameters gets its constructor with it. What kinds share stands in an abstract class without a number.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class EffectKindAttribute(int type = SpellEffectDefine.SPELL_EFFECT_NULL) : Attribute
{
    public int Type => type;
}

/// <summary>Makes effects by their numbers. A class joins by its <see cref="EffectKindAttribute"/>.</summary>
static class BattleEffectFactory
{
    delegate BattleBaseEffect Maker(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier);

    static readonly Dictionary<int, Maker> makers = typeof(BattleBaseEffect).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.GetCustomAttribute<EffectKindAttribute>() is not null)
        .ToDictionary(type => type.GetCustomAttribute<EffectKindAttribute>()!.Type, MakerOf);

    /// <summary>The numbers that have a name are for classes, all others for scripts.</summary>
    static readonly HashSet<int> named = [.. typeof(SpellEffectDefine).GetFields().Select(field => (int)field.GetRawConstantValue()!)];

    /// <summary>Gets to know all classes, which the first effect would wait for.</summary>
    public static void Prepare() => RuntimeHelpers.RunClassConstructor(typeof(BattleEffectFactory).TypeHandle);

    public static BattleBaseEffect? Create(int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
    {
        if (makers.TryGetValue(type, out var maker)) return maker(effectId, type, args, caster, target, carrier);
        return named.Contains(type) ? null : HostCallLuaManager.LuaCreateBattleEffect.Call<BattleBaseEffect>(effectId, type, args, caster, target, carrier);
    }

    static Maker MakerOf(Type type)
    {
        ParameterExpression[] parameters = [.. typeof(Maker).GetMethod("Invoke")!.GetParameters().Select(each => Expression.Parameter(each.ParameterType, each.Name))];
        return Expression.Lambda<Maker>(Expression.New(type.GetConstructors()[0], parameters), parameters).Compile();
    }
}
