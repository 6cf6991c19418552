using static Client.SpellEffectDefine;

namespace Client;

// Effects that change damage depending on earlier events in the battle

/// <summary>Changes damage by an amount that grows with each round of the wave. The growth starts after a certain round and has a limit.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_WAVEROUND)]
public sealed partial class BattleEffectDamageChangeByWaveRound : DamageChangeEffect
{
    protected override int PairStart => 2;

    protected override int Times(SpellResult hit) => Math.Max(0, Math.Min(Arg(1), Core.p_currentWaveroundNum - Arg(0))) * Level;
}

/// <summary>Changes the damage of the owner's hits, or of other fighters' hits, in odd or in even rounds.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_ROUNDS)]
public sealed partial class BattleEffectDamageChangeByRounds : DamageChangeEffect
{
    const int OwnHits = 1, HitsOfOthers = 2;
    const int OddRounds = 1, EvenRounds = 2;

    protected override int PairStart => 2;

    protected override int Times(SpellResult hit)
    {
        var isInTime = Arg(1) == (Core.p_currentWaveroundNum % 2 == 1 ? OddRounds : EvenRounds);
        return LevelIf(isInTime && Arg(0) == (hit.p_caster == Self ? OwnHits : HitsOfOthers));
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_ENERGY)]
public sealed partial class BattleEffectDamageChangeByEnergy : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => GetEnergyNums();

    int GetEnergyNums() =>
        Core.RecordOrReplay(p_creature.p_teamIndex, p_creature.p_teaminfo.p_summoner.GetCurEnergyNums()) % BattleDefine.BATTLE_TEAM_SKILL_COST_ENERGY_NUM;
}

/// <summary>
/// Changes damage by amounts that decrease with each attack. The effect has three values for each change: the adjustment type, the amount, and the
/// decrease per attack.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGEADD_REDUCE_AFTERSKILL)]
public sealed partial class BattleEffectDamageAddReduceAfterSkill
{
    int m_reducetimes;

    public override int get_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale)
    {
        for (var i = 0; i + 2 < p_values.Count; i += 3)
        {
            if (p_values[i] == damageadjusttype) return Math.Max(0, p_values[i + 1] - m_reducetimes * p_values[i + 2]);
        }
        return 0;
    }

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not { p_skillProto.IsDeBuffSkill: true }) return;
        m_reducetimes++;
        Buff?.resumeDurationValue(1);
    }
}

/// <summary>
/// Changes the damage or healing of skills that the owner casts on itself, if the owner's previous two skills were different from each other.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_DIF_SKILL_SAMEWAVE)]
public sealed partial class BattleEffectDamageChangeDifSkillSameWave : DamageChangeEffect
{
    bool m_issametolast = true;
    BattleHeroActiveSkillData? m_lastskill;

    public override void on_start_battle() => ResetState();
    public override void on_restart_battle() => ResetState();

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_issametolast = m_lastskill is null || skill is null || IsSameSkill(m_lastskill, skill);
        m_lastskill = skill;
    }

    protected override int Times(SpellResult hit) => Once(!m_issametolast && hit.p_caster == Self && hit.p_target == Self);

    void ResetState() => (m_issametolast, m_lastskill) = (true, null);
}

/// <summary>Changes the damage that the owner deals or takes, from the start of each wave until the owner is hit for the first time.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_UNBEDAMAGE_SAMEWAVE)]
public sealed partial class BattleEffectDamageChangeUnBeDamageSameWave : DamageChangeEffect
{
    bool m_hadbedamage;

    public override void on_start_battle() => m_hadbedamage = false;
    public override void on_restart_battle() => m_hadbedamage = false;

    public override void after_use_spellresult_target_deacive(SpellFrameResult result) =>
        m_hadbedamage |= IsFighter(result.p_caster) && result is { p_skillData.IsDeBuffSkill: true, IsResultMiss: false, IsLastCalDamage: true };

    protected override int Times(SpellResult hit) => Once(!m_hadbedamage);
}

/// <summary>
/// Changes the damage that the owner deals or takes, from the start of each wave until a skill is cast on the owner for the first time.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BYSELF_FIRST_BEATTACK)]
public sealed partial class BattleEffectDamageChangeBySelfFirstBeAttack : DamageChangeEffect
{
    bool m_hadbeattackinthiswave;

    public override void on_after_be_skill_use(SpellResult result, BattleHeroActiveSkillData? skill) => m_hadbeattackinthiswave = true;
    public override void on_one_wave_end() => m_hadbeattackinthiswave = false;

    protected override int Times(SpellResult hit) => Once(!m_hadbeattackinthiswave);
}

/// <summary>Changes the damage if the owner's previous skill with the same number of beads had the same target.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SAMETARGET)]
public sealed partial class BattleEffectDamageChangeBySameTarget : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Once(Self.GetLastSkillTargets(hit.p_skillData.p_skillProto.m_cost_magic) == hit.p_target.p_id);
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_FIRST_ATTACK)]
public sealed partial class BattleEffectDamageChangeFirstAttack : DamageChangeEffect
{
    readonly List<long> m_hadattacktargets = [];

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) =>
        m_hadattacktargets.AddRange(allSpellResults.Select(result => result.p_target.p_id).Distinct().Where(id => !m_hadattacktargets.Contains(id)).ToArray());

    protected override int Times(SpellResult hit) => Once(!m_hadattacktargets.Contains(hit.p_target.p_id));
}

/// <summary>Changes the damage of a skill if it is the first one in the wave with this number of beads.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_WAVE_FIRST_SKILL)]
public sealed partial class BattleEffectDamageChangeWaveFirstSkill : DamageChangeEffect
{
    readonly List<int> m_hadcastskillindexs = [];

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not null && !m_hadcastskillindexs.Contains(skill.p_skillProto.m_cost_magic)) m_hadcastskillindexs.Add(skill.p_skillProto.m_cost_magic);
    }

    public override void on_one_wave_end() => m_hadcastskillindexs.Clear();

    protected override int Times(SpellResult hit) => Once(!m_hadcastskillindexs.Contains(hit.p_skillData.p_skillProto.m_cost_magic));
}

/// <summary>
/// Changes damage depending on how often the owner has been attacked in this full round (in which both teams act). The effect's values begin with a
/// list of steps, which ends with -1. Each step has three numbers: the number of attacks from which it applies, the factor for the change of damage,
/// and the increase of this factor with each further attack.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_BEATTACK_TIMES)]
public sealed partial class BattleEffectDamageChangeByBeAttackTimes : DamageChangeEffect
{
    int m_hadbeattacktimes_thisround;

    protected override int PairStart => StepCount * 3 + 1;

    int StepCount
    {
        get
        {
            var count = 0;
            while (count * 3 < p_values.Count && p_values[count * 3] != EndOfList) count++;
            return count;
        }
    }

    public override void on_big_round_in(bool ismaintarget) => m_hadbeattacktimes_thisround = 0;

    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is { p_skillProto.IsDeBuffSkill: true }) m_hadbeattacktimes_thisround += allSpellResults.Count(result => result.p_target == Self);
    }

    protected override int Times(SpellResult hit) => TieredValue(m_hadbeattacktimes_thisround + 1, p_values.GetRange(0, StepCount * 3), 0);
}

/// <summary>Changes damage by an amount for each death in the current wave. Deaths on both sides count.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_BATTLEDEADNUMS)]
public sealed partial class BattleEffectDamageChangeByBattleDeadNums : DamageChangeEffect
{
    int m_allteamnum;

    public override void on_start_battle() => m_allteamnum = Count(team => team.getAllMembersWithSubstitu());
    public override void on_restart_battle() => on_start_battle();

    protected override int Times(SpellResult hit) => Math.Max(0, m_allteamnum - Count(team => team.GetAliveMemberNums() + team.getSubstituteMembers().Count));

    int Count(Func<BattleTeamInfo, int> count) => count(Self.p_teaminfo) + (Core.getTeamInfo(Self.p_enemyTeamIndex) is { } enemies ? count(enemies) : 0);
}
