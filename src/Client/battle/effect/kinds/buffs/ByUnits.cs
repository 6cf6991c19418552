using static Client.SpellEffectDefine;

namespace Client;

// Effects that give buffs depending on how many beads a skill has used

/// <summary>For each bead of the skill, has a chance of giving a buff to a random enemy.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_COSTUNITS)]
public sealed partial class BattleEffectAddBuffByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var enemies = Enemies;
        for (var unit = 0; unit < skill.p_costunitnums && enemies.Count > 0; unit++)
        {
            if (Roll() < Arg(0)) GiveBuff(Arg(1), PickOne(enemies)!, Self);
        }
    }
}

/// <summary>Gives the caster a buff if the skill has used the given number of beads. Three means three or more.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_COSTUNITS)]
public sealed partial class BattleEffectAddBuffToCasterByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var isMet = skill.p_costunitnums == Arg(0) || Arg(0) == SkillDefine.SKILL_MAX_UNITS && skill.p_costunitnums > Arg(0);
        if (isMet && p_caster is BattleBaseController caster) GiveBuff(Arg(1), caster, Self);
    }
}

/// <summary>Gives the caster a buff if the skill has used as many beads as the team's previous command.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_SAME_COSTUNITS)]
public sealed partial class BattleEffectAddBuffToCasterBySameCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (results[0].p_damagefromType != BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF || skill.p_costunitnums < 1 || p_caster is not BattleBaseController caster)
            return;
        if (Self.p_teaminfo.p_lastcostunitnums == Self.p_teaminfo.p_thiscostunitnums) GiveBuff(Arg(0), caster, Self);
    }
}

/// <summary>If one of the owner's skills uses more than three beads, each additional bead can give a buff to a random team member.</summary>
[EffectKind(SPELL_EFFECT_EXTRA_UNIT_ADD_BUFF)]
public sealed partial class BattleEffectExtraUnitAddBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        for (var unit = ExtraUnits(skill); unit > 0; unit--)
        {
            if (Roll() <= Arg(0) && PickOne(Friends) is { } friend) GiveBuff(Arg(1), friend, Self);
        }
    }
}

[EffectKind(SPELL_EFFECT_CHANGEBUFFLEVEL_BY_COSTUNITS)]
public sealed partial class BattleEffectChangeBuffLevelByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_costunitnums > 0) GiveBuff(Arg(1), Self, Self, Arg(0) == 1 ? skill.p_costunitnums : -skill.p_costunitnums);
    }
}

/// <summary>Gives the team's commander a buff when a wave begins. Skills of three or more beads extend it.</summary>
[EffectKind(SPELL_EFFECT_TEAM_ADDBUFF_CHANGE_BUFF_ROUND)]
public sealed partial class BattleEffectTeamAddBuffChangeBuffRound : AfterSkillEffect
{
    BattleSummoner Commander => p_creature.p_teaminfo.p_summoner;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (ismaintarget && Core.p_currentWaveroundNum == 1) GiveBuff(Arg(0), Commander, Commander);
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_costunitnums >= SkillDefine.SKILL_MAX_UNITS && Commander.p_buffMgr.getHadBuff(Arg(0))) GiveBuff(Arg(0), Commander, Commander, rounds: 1);
    }
}
