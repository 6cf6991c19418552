namespace Client;

/// <summary>What a buff or a skill does in a battle: one kind of effect with its values, for one caster and one owner.</summary>
public abstract class BattleBaseEffect(int effectId, int type, List<int> args, object? caster, object? target, object? carrier)
{
    public int p_effectId = effectId;
    public int EffectType = type;
    public List<int> p_values = args;
    public object? p_caster = caster;
    public object? p_creature = target;
    public object? p_carrier = carrier;
}
