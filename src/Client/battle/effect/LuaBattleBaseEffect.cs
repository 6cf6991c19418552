namespace Client;

/// <summary>An effect whose behaviour is a script. The script knows it as "self".</summary>
public sealed class LuaBattleBaseEffect : BattleBaseEffect
{
    readonly ScriptBinding? script;

    public LuaBattleBaseEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier)
        : base(effectId, type, args, caster, target, carrier)
    {
        script = ScriptBinding.Bind(this, luascript);
        script?.Run("Init");
    }

    public LuaTable? m_scriptEnv => script?.Environment;
}

public static partial class LuaUtils
{
    public static LuaBattleBaseEffect CreateBattleEffect(string luascript, int effectId, int type, List<int> args, BaseCaster? caster, BattleBaseController target, EffectCarrier carrier) =>
        new(luascript, effectId, type, args, caster, target, carrier);
}
