using static Client.SpellEffectDefine;

namespace Client;

// Levels and rounds of states that a cast adds or uses.

/// <summary>A kill makes states of the whole team last longer.</summary>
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

/// <summary>The targets' states last a round longer.</summary>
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

/// <summary>As many levels again as the targets have.</summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_DOUBLE_LEVEL)]
public sealed partial class BattleEffectAddBuffDoubleLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var result in results)
        {
            if (result.p_target.p_buffMgr.getBuffById(Arg(0)) is { } buff) Grant(Arg(0), result.p_target, Self, buff.p_reallevel);
        }
    }
}

/// <summary>Levels in tenths: what is left over is a chance of one more.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BYRANDOMLEVEL)]
public sealed partial class BattleEffectAddBuffByRandomLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var (level, rest) = Math.DivRem(Arg(0), 10);
        if (rest != 0 && Roll() <= rest * 100) level++;
        foreach (var result in results) Grant(Arg(1), result.p_target, Self, level);
    }
}

/// <summary>A level for each enemy with a state.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFFLEVEL_BY_ENEMY_WITHBUFF)]
public sealed partial class BattleEffectAddBuffLevelByEnemyWithBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Enemies.Count(enemy => enemy.p_buffMgr.getHadBuff(Arg(0))) is > 0 and var count) Grant(Arg(1), Self, Self, count);
    }
}

/// <summary>Uses levels of a state: each is a chance to cast again.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SERISE_ATTACK)]
public sealed partial class BattleEffectAddBuffLevelAndSeriseAttack : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsAttackSkill || Self.p_buffMgr.getBuffById(Arg(0)) is not { } buff) return;
        var used = Math.Min(Arg(1), buff.p_reallevel);
        Grant(Arg(0), Self, Self, -used);
        if (Roll() < used * Arg(2)) Self.setSeriserSkillId(skill.p_skillProto, null);
    }
}

/// <summary>Uses up a state of the targets: each level draws a share of their health.</summary>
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
            var health = MaxHp(target) * buff.p_reallevel * Arg(1) / Whole;
            Grant(Arg(0), target, Self, -buff.p_reallevel);
            target.addSpellReflectEffect(SpellReflectType.HP_CHANGE, -health, Self);
            drawn += health;
        }
        if (drawn > 0) Self.addSpellReflectEffect(SpellReflectType.SUCK_HP, drawn, Self);
    }
}

/// <summary>By chance. Levels of a state that he has are used up to better it.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_COST_BUFFLEVEL)]
public sealed partial class BattleEffectAddBuffByCostBuffLevel : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var chance = Arg(0);
        if (Self.p_buffMgr.getBuffById(Arg(4)) is { } cost)
        {
            var used = Math.Min(Arg(5), cost.p_reallevel);
            Take(Arg(4), Self, Self, used);
            chance += used * Arg(6);
        }
        if (Roll() > chance) return;
        foreach (var receiver in GetAddBuffTargets(results)) Grant(Arg(2), receiver, Self, Arg(3), more: Arg(7));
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

/// <summary>Hands out a state of his own, level by level.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_SELFBUFF)]
public sealed partial class BattleEffectAddBuffBySelfBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Self.p_buffMgr.getBuffById(Arg(0)) is not { } own) return;
        for (var level = own.p_reallevel; level > 0 && GetTargetController() is { } friend; level--) Grant(Arg(1), friend, Self);
        Take(Arg(0), Self, Self);
    }

    BattleBaseController? GetTargetController() => PickOne(Friends);
}

/// <summary>What the targets still have of their states may act at once, and the states end.</summary>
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
