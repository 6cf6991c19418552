using static Client.SpellEffectDefine;

namespace Client;

// Effects that change skills, change how long monsters wait between skills, or cast additional skills

[EffectKind(SPELL_EFFECT_ADDITION_SPECIAL_SKILL)]
public sealed partial class BattleEffectAdditionSpecialSkill
{
    public BattleHeroActiveSkillData ChangeSkill(BattleHeroActiveSkillData skill)
    {
        if (skill.p_skillProto.m_skillId != Arg(0)) return skill;
        var changed = skill.p_skillProto.Copy();
        changed.addSkillAdd(Arg(1));
        return new BattleHeroActiveSkillData(changed, Self.p_id, true);
    }
}

/// <summary>Changes one of the owner's passive skills, as defined by a row of skilladd_proto.</summary>
[EffectKind(SPELL_EFFECT_ADDITION_SPECIAL_DESKILL)]
public sealed partial class BattleEffectAdditionSpecialDeSkill
{
    public int ChangeSkillId() => Arg(0);

    public void ChangeSkill(BattleDeActiveSkillData skill) => skill.p_skillProto.addSkillAdds([Arg(1)]);
}

/// <summary>
/// If a monster has enough levels of a buff, it casts another skill instead of the announced one. The effect's values define this skill and the one
/// after it.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_SKILL_AND_NEXT_FIX_MONSTER)]
public sealed partial class BattleEffectChangeSkillAndNextFixMonster
{
    public bool GetIsCanChangeSkill() => Self.p_buffMgr.getBuffById(Arg(0)) is { } buff && buff.p_reallevel >= Arg(1);
    public int GetChangeSkillId() => Arg(2);
    public int GetNextFixSkillId() => Arg(3);
}

/// <summary>Each time the monster casts a skill, sets its next skill to the one in the effect's values.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_SKILL_FIX_MONSTER)]
public sealed partial class BattleEffectChangeSkillFixMonster
{
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) => Self.SetNextFixSkill(Arg(0));
}

/// <summary>Changes how many rounds a monster has to wait before it can use its next skill.</summary>
[EffectKind(SPELL_EFFECT_SKILL_CD_CHANGE)]
public sealed partial class BattleEffectSkillCdChange
{
    public override void apply_effected(bool isMainTarget)
    {
        if (!Self.P_IsPlayer) Self.ChangeSkillCoolCd(Arg(0));
    }
}

/// <summary>
/// When an enemy of the owner casts a skill, all targets of this skill except the owner must wait longer before they can use their own next skill.
/// The waiting time has a maximum.
/// </summary>
[EffectKind(SPELL_EFFECT_SKILL_CD_ADD_MONSTER)]
public sealed partial class BattleEffectSkillCdAddMonster
{
    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (allSpellResults.Count == 0 || allSpellResults[0].p_caster.p_teamIndex != Self.p_enemyTeamIndex) return;
        foreach (var result in allSpellResults)
        {
            if (result.p_target != Self) result.p_target.ChangeSkillCoolCd(Math.Min(Arg(0), Math.Max(0, Arg(1) - result.p_target.GetMonsterLeftSkillCd())));
        }
    }
}

/// <summary>
/// Strengthens the owner's next skill that uses a certain number of beads. The more levels the buff with this effect has, the stronger the skill
/// becomes. The skill uses up the buff.
/// </summary>
[EffectKind(SPELL_EFFECT_SKILLPERCENT_CHANGE_BY_RESUMEBUFF)]
public sealed partial class BattleEffectSkillPercentChangeByResumeBuff
{
    public int GetSkillPercentAdd(ActiveSkillData skill) => AppliesTo(skill) && Buff is { } buff ? Arg(1) * buff.p_reallevel : 0;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not null && AppliesTo(skill.p_skillProto) && Buff is { } buff) RemoveBuff(buff.p_buffid, Self, Self);
    }

    bool AppliesTo(ActiveSkillData skill) => skill.m_cost_magic == Arg(0);
}

/// <summary>Casts a skill in a certain round of each wave. If this skill has no targets, casts another one instead.</summary>
[EffectKind(SPELL_EFFECT_AUTO_SKILL_IN_SPECIALROUND)]
public sealed partial class BattleEffectAutoSkillInSpecialRound
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (Core.p_currentWaveroundNum != Arg(0)) return;
        var skill = ActiveSkillData.Of(Arg(1));
        if (Self.getSkillTargetsList(skill, null, true).Count == 0) skill = ActiveSkillData.Of(Arg(2));
        QueueFirst(Self, skill, null, BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF);
    }
}

[EffectKind(SPELL_EFFECT_CAST_SKILL)]
public sealed partial class BattleEffectCastSkill
{
    const int BattleStart = 1, RoundStart = 2, EvenIfStunned = 2;

    public override void on_start_battle() => DoAction(BattleStart);
    public override void on_restart_battle() => DoAction(BattleStart);
    public override void on_big_round_in(bool ismaintarget) => DoAction(RoundStart);

    void DoAction(int moment)
    {
        if (Arg(1) != moment || GetBattleEffectCondition(Arg(3), null, null) == 0 || Roll() > Arg(4)) return;
        QueueFirst(Self, ActiveSkillData.Of(Arg(0)), null, BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF, Arg(2) == EvenIfStunned);
    }
}
