namespace Client;

/// <summary>
/// Changes blows or cures. Its row ends with pairs: what changes, by <see cref="DamageAdjustDefine"/>, and by how much. A kind says where the
/// pairs begin and how often they count for a blow, 0 for not at all.
/// </summary>
[EffectKind]
public abstract partial class DamageChangeEffect
{
    protected virtual int PairStart => 0;

    protected abstract int Times(SpellResult hit);

    public sealed override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale) =>
        PairFrom(PairStart, damageadjusttype) is not 0 and var amount ? amount * Times(result) : 0;

    protected static int Once(bool isMet) => isMet ? 1 : 0;

    /// <summary>Once for each level of the state that carries it.</summary>
    protected int ByLevel(bool isMet) => isMet ? Level : 0;

    /// <summary>The other targets of the same cast.</summary>
    protected static IEnumerable<BattleBaseController> OthersThan(SpellResult hit) => hit.p_allskilltargets.Select(slot => slot.RealTarget).Where(target => target != hit.p_target);
}
