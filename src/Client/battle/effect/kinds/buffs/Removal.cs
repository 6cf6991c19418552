using static Client.SpellEffectDefine;

namespace Client;

// Effects that remove, steal or spread buffs

/// <summary>Removes a buff at the end of the owner's turn, if the owner already had the buff before attacking in this turn.</summary>
[EffectKind(SPELL_EFFECT_DELETE_BUFF_ATTER_ROUNDOUT_WITHATTACK)]
public sealed partial class BattleEffectDeleteBuffAfterRoundOutWithAttack : AfterSkillEffect
{
    bool m_isbeforehadbuff;
    bool m_ishadattackother;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill) =>
        (m_isbeforehadbuff, m_ishadattackother) = (p_creature.p_buffMgr.getHadBuff(Arg(0)), false);

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill) => m_ishadattackother = true;

    public override void on_round_out()
    {
        if (!m_isbeforehadbuff || !m_ishadattackother) return;
        m_ishadattackother = false;
        RemoveBuff(Arg(0), p_creature, p_creature);
    }
}

[EffectKind(SPELL_EFFECT_CLEAR_SPECIFIED_BUFFS_AFTERSKILL)]
public sealed partial class BattleEffectDeleteBuffsAfterSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var id in p_values) RemoveBuff(id, CasterOf(results), CasterOf(results));
    }
}

[EffectKind(SPELL_EFFECT_CLEAR_SPECIFIED_BUFFS_BEATTACK)]
public sealed partial class BattleEffectDeleteBuffsBeAttack
{
    public override void after_use_spellresult_target_deacive(SpellFrameResult result)
    {
        if (result.IsResultMiss || !result.IsLastCalDamage) return;
        foreach (var id in p_values) RemoveBuff(id, result.p_target, result.p_target);
    }
}

/// <summary>Removes buffs from a whole team when the owner's turn begins, or when the owner dies.</summary>
[EffectKind(SPELL_EFFECT_REMOVE_ALLBUFF_BY_CONDITION)]
public sealed partial class BattleEffectRemoveAllBuffByCondition
{
    const int TurnStart = 1, OwnerDeath = 2;

    public override void on_round_in()
    {
        if (Arg(1) == TurnStart) DoRemoveBuffs();
    }

    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller == Self && Arg(1) == OwnerDeath) DoRemoveBuffs();
    }

    void DoRemoveBuffs()
    {
        if (Roll() >= Arg(0)) return;
        foreach (var member in GetAllTargets())
        {
            foreach (var id in p_values.Skip(3)) RemoveBuff(id, member, Self);
        }
    }

    List<BattleBaseController> GetAllTargets() => Arg(2) switch { 1 or 3 => Friends, 2 => Enemies, _ => [] };
}

/// <summary>
/// Removes the buff that has this effect from all members of one or both teams. This happens at the end of a full round (in which both teams act) if
/// every member of the owner's team who has the buff is low on health.
/// </summary>
[EffectKind(SPELL_EFFECT_REMOVEALL_SPECIALBUFF_BYCONDITION)]
public sealed partial class BattleEffectRemoveAllSpecialBuffByCondition
{
    const int OwnTeam = 1, OtherTeam = 2;

    public override void on_big_round_out()
    {
        if (Buff is not { } buff || !IsConditionMet(Friends.FindAll(friend => friend.p_buffMgr.getHadBuff(buff.p_buffid)))) return;
        Core.teamMembersForeach(member => RemoveBuff(buff.p_buffid, member, Self), Arg(2) switch
        {
            OwnTeam => Self.p_teamIndex,
            OtherTeam => Self.p_enemyTeamIndex,
            _ => BattleCore.TEAM_INDEX_NULL,
        });
    }

    bool IsConditionMet(List<BattleBaseController> carriers) => Arg(0) switch
    {
        1 => carriers.Select(carrier => carrier.p_data.getCurHpPrecnet()).DefaultIfEmpty().Max() <= Arg(1),
        2 => carriers.Select(carrier => carrier.p_data.getCurHp()).DefaultIfEmpty().Max() == Arg(1),
        _ => false,
    };
}

[EffectKind(SPELL_EFFECT_REMOVE_BUFF_WHEN_CRITICAL)]
public sealed partial class BattleEffectRemoveBuffWhenCritical
{
    public override void after_use_spellresult_caster_active_and_deactive(SpellFrameResult result)
    {
        if (result.IsResultCritical) RemoveBuff(Arg(0), Self, Self);
    }
}

/// <summary>After a skill, has a chance of removing buffs or debuffs from the caster or from targets that were hit.</summary>
[EffectKind(SPELL_EFFECT_DISPERSE)]
public sealed partial class BattleEffectDisperse : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        var takenFromEnemies = 0;
        foreach (var target in GetAllTargets(results))
        {
            if (Roll() > Arg(3)) continue;
            if (Arg(1) == BuffDefine.BUFF_TYPE_DEBUFF) RemoveDebuffs(target.p_buffMgr);
            if (Arg(1) != BuffDefine.BUFF_TYPE_BUFF) continue;
            var taken = RemoveHelpfulBuffs(target.p_buffMgr);
            if (target.p_teamIndex == Self.p_enemyTeamIndex) takenFromEnemies += taken;
        }
        if (takenFromEnemies > 0) Self.OnDisapperaEnemyBuff(takenFromEnemies);
    }

    int RemoveHelpfulBuffs(BattleBuffManager states) => Arg(2) == 0 ? states.removeAllAddbuffs(Self) : states.removeAddbuffNums(Arg(2), Self);

    void RemoveDebuffs(BattleBuffManager states)
    {
        if (Arg(2) == 0) states.removeAllDebuffs(Self);
        else states.removeAllDebuffNums(Arg(2), Self);
    }

    List<BattleBaseController> GetAllTargets(List<SpellResult> results) =>
        Arg(0) switch { 1 => HitTargetsOf(results), 2 => [CasterOf(results)], _ => HitTargetsOf(results[..1]) };
}

/// <summary>Damages the fighter who removes the buff that has this effect.</summary>
[EffectKind(SPELL_EFFECT_DISPERSE_BE_DODAMAGE)]
public sealed partial class BattleEffectDisperseBeDoDamage
{
    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser)
    {
        if (disperser is { isDeadHp: false }) ChangeHealth(disperser, MaxHp(disperser) * Arg(0) / -PerMille, Self);
    }
}

/// <summary>Steals buffs from the targets that are hit. Each stolen buff goes to a random member of the owner's team.</summary>
[EffectKind(SPELL_EFFECT_STEAL_BUFF)]
public sealed partial class BattleEffectStealBuff : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        foreach (var target in HitTargetsOf(results))
        {
            foreach (var buff in ChooseRandomBuffs(target.p_buffMgr.GetAllCanBeStealBuffs()))
            {
                if (Friends.Count == 0) return;
                GiveBuff(buff.p_buffid, GetTarget(), Self, buff.getLevel(), buff.getLeftRound(), buff.getDecDurationValue());
                RemoveBuff(buff.p_buffid, target, null);
            }
        }
    }

    List<BattleBuff> ChooseRandomBuffs(List<BattleBuff> all) =>
        all.Count <= Arg(0) ? all : [.. BattleRandom.getRandomList(all.Count).Take(Arg(0)).Select(index => all[index])];

    BattleBaseController GetTarget() => BattleRandom.GetRandonOneFromList(Friends);
}

/// <summary>
/// The effect's values are a list of buffs, of which the owner has one at a time. After each skill, a random buff from the list replaces it. -1 in
/// the list means no buff.
/// </summary>
[EffectKind(SPELL_EFFECT_SWITCH_BUFF)]
public sealed partial class BattleEffectSwitchBuff : AfterSkillEffect
{
    const int NoBuff = -1;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var id in p_values)
        {
            if (id != NoBuff && Self.p_buffMgr.getHadBuff(id)) RemoveBuff(id, Self, Self);
        }
        if (PickOne(p_values) is not (0 or NoBuff) and var next) GiveBuff(next, Self, Self);
    }
}

/// <summary>Spreads a buff of the targets to their whole team.</summary>
[EffectKind(SPELL_EFFECT_INFECTION)]
public sealed partial class BattleEffectInfection : AfterSkillEffect
{
    const int WhenHit = 1, WhenCritical = 2, WhenKilled = 3, Always = 4;

    /// <summary>The buffs that the targets had before the hits. They are saved because fighters lose their buffs when they die.</summary>
    readonly List<BattleEffectInfectionBuff> m_addbuffs = [];

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_addbuffs.Clear();
        if (Arg(0) == WhenKilled) m_addbuffs.AddRange(TargetsOf(allSpellResults).Select(InfectionOf).OfType<BattleEffectInfectionBuff>());
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!skill.p_skillProto.IsDeBuffSkill) return;
        foreach (var state in getAllCanInfectController(results))
        {
            foreach (var friend in Core.getTeamAllController(state.p_controller.p_teamIndex))
            {
                if (friend != state.p_controller) GiveBuff(Arg(1), friend, p_creature, state.p_buffLevel, state.p_buffDuration);
            }
        }
    }

    List<BattleEffectInfectionBuff> getAllCanInfectController(List<SpellResult> results) =>
        [.. results.Select(BuffToSpread).OfType<BattleEffectInfectionBuff>().Where(_ => Roll() <= Arg(2))];

    BattleEffectInfectionBuff? BuffToSpread(SpellResult result) => Arg(0) switch
    {
        WhenHit when !result.getIsMiss => InfectionOf(result.p_target),
        WhenCritical when result.IsResultCritical => InfectionOf(result.p_target),
        WhenKilled when result.IsResultKill => m_addbuffs.Find(state => state.p_controller == result.p_target),
        Always => InfectionOf(result.p_target),
        _ => null,
    };

    BattleEffectInfectionBuff? InfectionOf(BattleBaseController target) =>
        target.p_buffMgr.getOneBuffByBuffId(Arg(1)) is { } buff ? new(target, buff.p_reallevel, buff.getLeftRound()) : null;
}

/// <summary>A buff to spread, with the fighter who has it, its levels and its remaining rounds.</summary>
public sealed record BattleEffectInfectionBuff(BattleBaseController p_controller, int p_buffLevel, int p_buffDuration);
