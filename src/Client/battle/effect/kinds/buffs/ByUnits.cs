using static Client.SpellEffectDefine;

namespace Client;

// States by how many units of the board a cast has taken.

/// <summary>Each unit may hit an enemy.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_BY_COSTUNITS)]
public sealed partial class BattleEffectAddBuffByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var enemies = Enemies;
        for (var unit = 0; unit < skill.p_costunitnums && enemies.Count > 0; unit++)
        {
            if (Roll() < Arg(0)) Grant(Arg(1), PickOne(enemies)!, Self);
        }
    }
}

/// <summary>Just so many units; three stands for three and more.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_COSTUNITS)]
public sealed partial class BattleEffectAddBuffToCasterByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var isMet = skill.p_costunitnums == Arg(0) || Arg(0) == SkillDefine.SKILL_MAX_UNITS && skill.p_costunitnums > Arg(0);
        if (isMet && p_caster is BattleBaseController caster) Grant(Arg(1), caster, Self);
    }
}

/// <summary>As many units as the team's last command took.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_CASTER_BY_SAME_COSTUNITS)]
public sealed partial class BattleEffectAddBuffToCasterBySameCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (results[0].p_damagefromType != BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF || skill.p_costunitnums < 1 || p_caster is not BattleBaseController caster) return;
        if (Self.p_teaminfo.p_lastcostunitnums == Self.p_teaminfo.p_thiscostunitnums) Grant(Arg(0), caster, Self);
    }
}

/// <summary>Each unit beyond three may help one of the team.</summary>
[EffectKind(SPELL_EFFECT_EXTRA_UNIT_ADD_BUFF)]
public sealed partial class BattleEffectExtraUnitAddBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        for (var unit = ExtraUnits(skill); unit > 0; unit--)
        {
            if (Roll() <= Arg(0) && PickOne(Friends) is { } friend) Grant(Arg(1), friend, Self);
        }
    }
}

/// <summary>A state of his own gains or loses a level for each unit.</summary>
[EffectKind(SPELL_EFFECT_CHANGEBUFFLEVEL_BY_COSTUNITS)]
public sealed partial class BattleEffectChangeBuffLevelByCostUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_costunitnums > 0) Grant(Arg(1), Self, Self, Arg(0) == 1 ? skill.p_costunitnums : -skill.p_costunitnums);
    }
}

/// <summary>The team has a state from the beginning of each wave, and three units or more keep it.</summary>
[EffectKind(SPELL_EFFECT_TEAM_ADDBUFF_CHANGE_BUFF_ROUND)]
public sealed partial class BattleEffectTeamAddBuffChangeBuffRound : AfterSkillEffect
{
    BattleSummoner Commander => p_creature.p_teaminfo.p_summoner;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (ismaintarget && Core.p_currentWaveroundNum == 1) Grant(Arg(0), Commander, Commander);
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_costunitnums >= SkillDefine.SKILL_MAX_UNITS && Commander.p_buffMgr.getHadBuff(Arg(0))) Grant(Arg(0), Commander, Commander, rounds: 1);
    }
}
