using static Client.SpellEffectDefine;

namespace Client;

// Effects that change the levels and rounds of buffs after a skill

[EffectKind(SPELL_EFFECT_ADD_BUFFROUND_AFTER_KILL)]
public sealed partial class BattleEffectAddBuffRoundAfterKill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Arg(0) != 1 || !skill.p_skillProto.IsDeBuffSkill || !results.Exists(result => result.IsResultKill)) return;
        foreach (var member in CasterOf(results).p_teaminfo.getMembers())
        {
            foreach (var buff in ListFrom(2).SelectMany(member.p_buffMgr.getBuffsByBuffId)) buff.addBuffDuration(Arg(1), 0);
        }
    }
}

[EffectKind(SPELL_EFFECT_ADD_BUFF_ROUND_BY_BUFFLIST)]
public sealed partial class BattleEffectAddBuffRoundByBuffList
{
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        foreach (var result in allSpellResults)
        {
            foreach (var id in p_values) result.p_target.p_buffMgr.getBuffById(id)?.addBuffDuration(1, 0);
        }
    }
}

[EffectKind(SPELL_EFFECT_ADD_BUFF_DOUBLE_LEVEL)]
public sealed partial class BattleEffectAddBuffDoubleLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var result in results)
        {
            if (result.p_target.p_buffMgr.getBuffById(Arg(0)) is { } buff) GiveBuff(Arg(0), result.p_target, Self, buff.p_reallevel);
        }
    }
}

/// <summary>
/// Gives the targets a buff with a partly random level. For example, 23 in the effect's values means level 2, with a chance of 3 in 10 for level 3.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BYRANDOMLEVEL)]
public sealed partial class BattleEffectAddBuffByRandomLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var (level, rest) = Math.DivRem(Arg(0), 10);
        if (rest != 0 && Roll() <= rest * 100) level++;
        foreach (var result in results) GiveBuff(Arg(1), result.p_target, Self, level);
    }
}

/// <summary>Gives the owner a buff with as many levels as there are enemies who have a certain buff.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFFLEVEL_BY_ENEMY_WITHBUFF)]
public sealed partial class BattleEffectAddBuffLevelByEnemyWithBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Enemies.Count(enemy => enemy.p_buffMgr.getHadBuff(Arg(0))) is > 0 and var count) GiveBuff(Arg(1), Self, Self, count);
    }
}

/// <summary>Uses up levels of a buff. Each used level raises the chance of repeating the skill.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SERISE_ATTACK)]
public sealed partial class BattleEffectAddBuffLevelAndSeriseAttack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsAttackSkill || Self.p_buffMgr.getBuffById(Arg(0)) is not { } buff) return;
        var used = Math.Min(Arg(1), buff.p_reallevel);
        GiveBuff(Arg(0), Self, Self, -used);
        if (Roll() < used * Arg(2)) Self.setSeriserSkillId(skill.p_skillProto, null);
    }
}

/// <summary>Removes a buff from the targets. For each removed level, the owner drains a share of the target's maximum health.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SUCK_HP)]
public sealed partial class BattleEffectAddBuffLevelAndSuckHp : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var drawn = 0L;
        foreach (var result in results)
        {
            var target = result.p_target;
            if (target.p_buffMgr.getBuffById(Arg(0)) is not { } buff) continue;
            var health = MaxHp(target) * buff.p_reallevel * Arg(1) / PerMille;
            GiveBuff(Arg(0), target, Self, -buff.p_reallevel);
            target.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -health, Self);
            drawn += health;
        }
        if (drawn > 0) Self.addSpellReflectEffect(SpellReflectType.SUCK_HP, drawn, Self);
    }
}

/// <summary>Has a chance of giving a buff. Uses up levels of a different buff to raise this chance.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_COST_BUFFLEVEL)]
public sealed partial class BattleEffectAddBuffByCostBuffLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var chance = Arg(0);
        if (Self.p_buffMgr.getBuffById(Arg(4)) is { } cost)
        {
            var used = Math.Min(Arg(5), cost.p_reallevel);
            RemoveBuff(Arg(4), Self, Self, used);
            chance += used * Arg(6);
        }
        if (Roll() > chance) return;
        foreach (var receiver in GetAddBuffTargets(results)) GiveBuff(Arg(2), receiver, Self, Arg(3), more: Arg(7));
        Self.OnSpecialEffectTriggerTimes(EffectType, 1);
    }

    List<BattleBaseController> GetAddBuffTargets(List<SpellResult> results) => Arg(1) switch
    {
        1 => TargetsOf(results),
        2 => Friends,
        3 => [Self],
        4 when PickOne(Friends.FindAll(friend => friend != Self)) is { } friend => [friend],
        _ => [],
    };
}

/// <summary>Removes a buff from the owner. For each removed level, a random team member gets another buff.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_SELFBUFF)]
public sealed partial class BattleEffectAddBuffBySelfBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Self.p_buffMgr.getBuffById(Arg(0)) is not { } own) return;
        for (var level = own.p_reallevel; level > 0 && GetTargetController() is { } friend; level--) GiveBuff(Arg(1), friend, Self);
        RemoveBuff(Arg(0), Self, Self);
    }

    BattleBaseController? GetTargetController() => PickOne(Friends);
}

/// <summary>
/// Has a chance of ending certain buffs of the targets that were hit. If a buff ends this way, the effects of all its remaining rounds are applied
/// immediately.
/// </summary>
[EffectKind(SPELL_EFFECT_REDUCE_AND_TRIGGER_BUFFROUND_AFTERHIT)]
public sealed partial class BattleEffectReduceAndTriggerBuffRoundAfterHit : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var ids = ListFrom(1);
        foreach (var result in results)
        {
            if (result.getIsMiss || result.p_target.isDeadHp) continue;
            foreach (var buff in result.p_target.p_buffMgr.getAllBuffs())
            {
                if (ids.Contains(buff.p_buffid) && Roll() <= Arg(0)) buff.ImmeditilyReduceAddEffectRound();
            }
        }
    }
}
