using static Client.SpellEffectDefine;

namespace Client;

// Effects that change a fighter's command before it is carried out.

/// <summary>Casts skills as if more beads had been used. Each command uses up a level of the buff that has this effect.</summary>
[EffectKind(SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL)]
public sealed partial class BattleEffectUnitAddWhenCastByBuffLevel
{
    public void ChangeCommandSkillData(BattleBaseControllerCommand command)
    {
        var (old, changed) = (command.p_skillData, ChangeActiveSkill(command.p_skillData));
        if (!changed.IsNeedAssign || changed.m_effect_type != old.m_effect_type) command.p_target = null;
        command.p_skillData = changed;
        ChangeOwnLevel(-1);
    }

    /// <summary>Returns the skill as it will be cast, for display only.</summary>
    public BattleHeroActiveSkillData ChangeSkill(BattleHeroActiveSkillData skill) => new(ChangeActiveSkill(skill.p_skillProto), p_creature.p_id, true);

    ActiveSkillData ChangeActiveSkill(ActiveSkillData skill)
    {
        var units = skill.m_cost_magic + skill.m_overmaxnum + Arg(0);
        if (units < SkillDefine.SKILL_MAX_UNITS) return skill;
        var strongest = p_creature.GetSkillDataByUnitNums(units).p_skillProto;
        return strongest.HasExtraUnitBonus ? strongest.WithExtraUnits(units - SkillDefine.SKILL_MAX_UNITS) : skill;
    }
}

/// <summary>
/// Strengthens the owner's next skill that uses three or more beads. Each level of the buff with the ID Arg(0) counts as one more bead for this
/// skill. The skill uses up the buff.
/// </summary>
[EffectKind(SPELL_EFFECT_ADD_UNIT_EFFECT_REMOVEBUFF)]
public sealed partial class BattleEffectAddUnitEffectRemoveBuff
{
    public void ChangeCommandSkillData(BattleBaseControllerCommand command)
    {
        if (!command.p_skillData.IsThirdSkill || Self.p_buffMgr.getBuffById(Arg(0)) is not { } buff || !command.p_skillData.HasExtraUnitBonus) return;
        var units = Math.Min(Arg(1), buff.p_reallevel + command.p_costunitnums);
        if (units <= Math.Max(command.p_costunitnums, SkillDefine.SKILL_MAX_UNITS)) return;
        command.p_skillData = Self.GetSkillDataByUnitNums(units).p_skillProto.WithExtraUnits(units - SkillDefine.SKILL_MAX_UNITS);
        RemoveBuff(Arg(0), Self, Self);
    }
}

[EffectKind(SPELL_EFFECT_CHANGE_SKILL)]
public sealed partial class BattleEffectChangeSkill
{
    public void ChangeCommandSkillData(BattleBaseControllerCommand command)
    {
        if (command.p_skillData.m_cost_magic == Arg(0) && Roll() <= Arg(2)) command.p_skillData = Self.GetSkillDataByUnitNums(Arg(1)).p_skillProto;
    }
}

/// <summary>Has a chance of adding effects to one of the owner's skills.</summary>
[EffectKind(SPELL_EFFECT_ADD_SPECIAL_SKILL_EFFECT)]
public sealed partial class BattleEffectAddSpeicalSkillEffect
{
    public void ChangeCommandSkillData(BattleBaseControllerCommand command)
    {
        if (command.p_skillId != Arg(0) || Roll() > Arg(1)) return;
        command.p_skillData = command.p_skillData.Copy();
        command.p_skillData.AddEffect(p_values[2..]);
    }
}

/// <summary>Base class for effects that cast an additional skill before the one that was commanded.</summary>
[EffectKind]
public abstract partial class SkillBeforeSkillEffect : AfterSkillEffect
{
    ActiveSkillData? m_usedskill;

    public abstract int GetResetSkillId();

    public void SetHadResetSkill(ActiveSkillData skill) => m_usedskill = skill;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (m_usedskill is not { } waiting) return;
        m_usedskill = null;
        Self.setSeriserSkillId(waiting, null);
    }
}

/// <summary>Casts an additional skill before the commanded one if the owner has little health and the target meets a condition.</summary>
[EffectKind(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL)]
public sealed partial class BattleEffectResetSkillBeforeSkill : SkillBeforeSkillEffect
{
    public bool GetCanTrigger(BattleBaseController? target) =>
        GetBattleEffectCondition(Arg(2), target, null) != 0 && Self.p_data.getCurHp() * PerMille <= MaxHp(Self) * Arg(0);

    public override int GetResetSkillId() => Arg(1);
}

/// <summary>Casts an additional skill before the commanded one if all enemies together have enough levels of a buff.</summary>
[EffectKind(SPELL_EFFECT_RESET_SKILL_BEFORE_SKILL_BY_ENEMY_BUFF_LEVEL)]
public sealed partial class BattleEffectResetSkillBeforeSkillByEnemyBuffLevel : SkillBeforeSkillEffect
{
    public bool GetCanTrigger() => Enemies.Sum(enemy => enemy.p_buffMgr.getBuffLevelByBuffId(Arg(0))) >= Arg(1);

    public override int GetResetSkillId() => Arg(2);
}

/// <summary>Has a chance of casting an additional skill before the owner's first skill in a wave.</summary>
[EffectKind(SPELL_EFFECT_RESET_SKILL_BEFORE_WAVE_FIRST_SKILL)]
public sealed partial class BattleEffectResetSkillBeforeWaveFirstSkill : SkillBeforeSkillEffect
{
    bool m_wavehadcastskill;

    public override void on_one_wave_end() => m_wavehadcastskill = false;

    public bool GetCanTrigger()
    {
        if (m_wavehadcastskill) return false;
        m_wavehadcastskill = true;
        return Roll() <= Arg(0);
    }

    public override int GetResetSkillId() => Arg(1);
}

/// <summary>Has a chance of replacing the owner's skill with the normal attack.</summary>
[EffectKind(SPELL_EFFECT_SKILL_CHANGE)]
public sealed partial class BattleEffectSkillChange
{
    public bool GetIsCanTrigger(ActiveSkillData skill) => !skill.IsNormalSkill && Roll() <= Arg(0);

    public BattleHeroActiveSkillData GetChangeSkill() => Self.getHeroNormalSkillData();
}
