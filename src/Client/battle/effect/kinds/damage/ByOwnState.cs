using static Client.SpellEffectDefine;

namespace Client;

// Effects that change damage, and that use up the buff they belong to or change its level

/// <summary>
/// Changes the damage of the owner's next skill, by a fixed amount for each level of the buff that has this effect. This skill uses up the buff.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_CONSUME_BUFF)]
public sealed partial class BattleEffectDamageChangeByConsumeBuff : DamageChangeEffect
{
    int m_addlevel;

    public override void before_cacl_spellresult() => m_addlevel = Buff?.p_reallevel ?? 0;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Buff is { } buff) RemoveBuff(buff.p_buffid, Self, Self);
    }

    protected override int Times(SpellResult hit) => m_addlevel;
}

/// <summary>
/// Changes the damage that the owner deals or takes. Each kill by the owner adds a level to the buff that has this effect, and each turn of the owner
/// removes a level.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL_BEAFFECT_KILL)]
public sealed partial class BattleEffectDamageChangeByBuffLevelBeAffectKill : DamageChangeEffect
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (caster == Self) ChangeOwnLevel(1);
    }

    public override void on_round_out() => ChangeOwnLevel(-1);

    protected override int Times(SpellResult hit) => Once(Buff is not null);
}

/// <summary>
/// Changes the damage that the owner deals or takes, by a fixed amount for each level of the buff that has this effect. Each attack on the owner
/// removes a level.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL_BEAFFECT_BEATTACK)]
public sealed partial class BattleEffectDamageChangeByBuffLevelBeAffectBeAttack : DamageChangeEffect
{
    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill)
    {
        if (skill is { p_skillProto.IsDeBuffSkill: true }) ChangeOwnLevel(-1);
    }

    public override void on_self_dead() => ChangeOwnLevel(-1);

    protected override int Times(SpellResult hit) => Buff?.p_reallevel ?? 0;
}
