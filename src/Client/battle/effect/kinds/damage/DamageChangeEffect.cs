namespace Client;

/// <summary>
/// Base class for effects that change damage or heals. The effect's values end with pairs, each of which has a type from
/// <see cref="DamageAdjustDefine"/> and an amount. Subclasses define the index of the first pair, and a factor for the amounts, which can be
/// different for each hit.
/// </summary>
[EffectKind]
public abstract partial class DamageChangeEffect
{
    protected virtual int PairStart => 0;

    protected abstract int Times(SpellResult hit);

    public sealed override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) =>
        ValueForKey(PairStart, damageadjusttype) is not 0 and var amount ? amount * Times(result) : 0;

    protected static int Once(bool isMet) => isMet ? 1 : 0;

    protected int LevelIf(bool isMet) => isMet ? Level : 0;

    protected static IEnumerable<BattleBaseController> OtherTargetsOf(SpellResult hit) =>
        hit.p_allskilltargets.Select(slot => slot.RealTarget).Where(target => target != hit.p_target);
}
