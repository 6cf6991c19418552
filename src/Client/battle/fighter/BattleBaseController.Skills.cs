using static Shared.BattleDefine;

namespace Client;

// Chooses the fighter's skills. Heroes pay for skills with beads, and more beads make the skill stronger. Monsters announce a skill and wait until it
// is ready.
public sealed partial class BattleBaseController
{
    readonly List<BattleHeroActiveSkillData> m_skillDatas;
    BattleHeroActiveSkillData? m_preSkillData;
    int m_skillcoolCd;
    int m_nextfixskillId;

    [ForScripts] public List<BattleHeroActiveSkillData> getAllActiveSkillDatas() => m_skillDatas;

    /// <summary>Whether there is a target for any of the fighter's skills now.</summary>
    public bool CanCast()
    {
        foreach (var skill in m_skillDatas)
        {
            if (HasTargets(skill.p_skillProto)) return true;
        }
        return false;
    }

    public ActiveSkillData getNormalSkillData() => getHeroNormalSkillData().p_skillProto;
    public BattleHeroActiveSkillData getHeroNormalSkillData() => m_skillDatas[0];
    public BattleHeroActiveSkillData getSkill(int skillId) => m_skillDatas.Find(skill => skill.p_skillProto.m_skillId == skillId) ?? MakeTemporarySkill(skillId);

    public BattleHeroActiveSkillData getCommandSkillBySkillData(ActiveSkillData skill) =>
        new(skill, p_id, !m_skillDatas.Exists(own => own.p_skillProto.m_skillId == skill.m_skillId));

    /// <summary>Returns the skill before any effect changes it.</summary>
    public BattleHeroActiveSkillData GetOrigionSkillDataByUnitNums(int unitnums) =>
        m_skillDatas[Math.Min(Math.Min(unitnums, BATTLE_SKILL_MAX_NUMS), m_skillDatas.Count) - 1];

    public BattleHeroActiveSkillData GetSkillDataByUnitNums(int unitnums) => ReSetChooseSkillData(GetOrigionSkillDataByUnitNums(unitnums));

    /// <summary>Returns the skill as the hero will cast it, for display. The effects that strengthen the skill are not used up.</summary>
    public BattleHeroActiveSkillData OnlySHowReSetChooseSkillData(BattleHeroActiveSkillData skill)
    {
        skill = ReSetChooseSkillData(skill);
        return FindEffect<BattleEffectUnitAddWhenCastByBuffLevel>(SpellEffectDefine.SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL)?.ChangeSkill(skill) ?? skill;
    }

    public BattleHeroActiveSkillData GetOnlyShowSkillDataByUnitNums(int unitnums) => OnlySHowReSetChooseSkillData(GetOrigionSkillDataByUnitNums(unitnums));

    /// <summary>Lets effects replace the skill with a stronger version.</summary>
    public BattleHeroActiveSkillData ReSetChooseSkillData(BattleHeroActiveSkillData skill)
    {
        skill = StrengthenSkill(skill);
        return FindEffect<BattleEffectAdditionSpecialSkill>(SpellEffectDefine.SPELL_EFFECT_ADDITION_SPECIAL_SKILL)?.ChangeSkill(skill) ?? skill;
    }

    BattleHeroActiveSkillData StrengthenSkill(BattleHeroActiveSkillData skill)
    {
        if (p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_SKILL_STRENGTHEN) is not { } stronger) return skill;
        var id = skill.p_skillProto.m_skillId;
        for (var steps = stronger.get_value([]); steps > 0 && active_skill_proto.Instance.FindById(id)?.strength_skill is > 0 and var next; steps--) id = next;
        var made = new ActiveSkillData();
        made.initDataByServer(id, skill.p_skillProto.m_skilllevel, [.. skill.p_skillProto.m_skilladdtion]);
        return new BattleHeroActiveSkillData(made, p_id, true);
    }

    public bool GetSkillDataIsCanCastByUnitNums(int unitnums) => m_skillDatas.Count > 0 && HasTargets(GetSkillDataByUnitNums(unitnums).p_skillProto);

    /// <summary>
    /// Returns the skill that the hero can cast with a number of beads. If the skill for this number has no target, returns the strongest of the
    /// weaker skills that have one, or null if there is none.
    /// </summary>
    /// <param name="realunitnums">The number of beads that the returned skill uses.</param>
    public BattleHeroActiveSkillData? GetRealCastSkillDataByUnitNums(int unitnums, out int realunitnums) =>
        FindCastableSkill(GetSkillDataByUnitNums, unitnums, out realunitnums);

    /// <summary>Returns the skill that the hero would cast, for display. Includes the changes that effects will make in the hero's turn.</summary>
    public BattleHeroActiveSkillData? GetOnlyShowRealCastSkillDataByUnitNums(int unitnums, out int realunitnums) =>
        FindCastableSkill(GetOnlyShowSkillDataByUnitNums, unitnums, out realunitnums);

    BattleHeroActiveSkillData? FindCastableSkill(Func<int, BattleHeroActiveSkillData> skillOf, int unitnums, out int realunitnums)
    {
        var skill = skillOf(unitnums);
        realunitnums = unitnums;
        if (HasTargets(skill.p_skillProto))
            return unitnums <= SkillDefine.SKILL_MAX_UNITS ? skill : WithMoreUnits(skill.p_skillProto, unitnums - SkillDefine.SKILL_MAX_UNITS);
        var less = Math.Min(unitnums, SkillDefine.SKILL_MAX_UNITS) - 1;
        if (less > 0) return FindCastableSkill(skillOf, less, out realunitnums);
        realunitnums = 0;
        return null;
    }

    BattleHeroActiveSkillData WithMoreUnits(ActiveSkillData skill, int over)
    {
        var stronger = P_IsPlayer ? skill.WithExtraUnits(over) : skill.Copy();
        stronger.m_overmaxnum = over;
        return new BattleHeroActiveSkillData(stronger, p_id, true);
    }

    /// <summary>Sets the fighter's next command. Returns false if the fighter cannot carry it out.</summary>
    public bool setSkillSetCommand(BattleBaseControllerCommand command)
    {
        if (getAttackStatu(command) != 0 || command.p_target is not { isDeadHp: false } && !HasTargets(command.p_skillData)) return false;
        setPreSetSkillCommand(command);
        return true;
    }

    void procCastSetSkill(bool isSerise)
    {
        if (m_skillSetCommand is { } command) Statu.proc(new UseSkillOrder(command, isSerise));
    }

    public int getAttackStatu(int skillId) => isDeadHp ? ErrorMsgDefine.ERROR_SKILL_CAST_ISDEAD : 0;

    public int getAttackStatu(BattleBaseControllerCommand? command)
    {
        var statu = getAttackStatu(command?.p_skillId ?? 0);
        return statu == ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_STUN && command is { p_ignorebecontroller: true } ? 0 : statu;
    }

    public BattleBaseController? GetAutoTargetBySkill(ActiveSkillData skill) =>
        skill.IsNeedAssign && p_teaminfo.GetIsSelfTeam() ? p_core.GetChooseTarget() : null;

    /// <summary>Queues another cast directly after the current one.</summary>
    public bool setSeriserSkillId(ActiveSkillData skill, BattleBaseController? target) => Queue(skill, target, DAMAGE_FROM_TYPE.SERISER_ATTACK, 0);

    bool setWannengSeriserSkill() => m_skillserisetimes > 0 && Queue(m_skill!.p_skillProto, null, DAMAGE_FROM_TYPE.WANNENGSERISER, m_skillserisetimes - 1);

    bool Queue(ActiveSkillData skill, BattleBaseController? target, DAMAGE_FROM_TYPE from, int times)
    {
        if (!HasTargets(skill) || GetCanDoAttackStatu(skill.m_skillId) != 0 || !p_core.TryCountRepeat()) return false;
        m_seriserskillSetCommands.Add(new BattleBaseControllerCommand(skill, target, from, null, times));
        return true;
    }

    /// <summary>Replaces the skill with a random one of its alternatives, if there are any.</summary>
    protected override void ReSetSkillData()
    {
        var others = m_skill!.p_skillProto.m_skillreplace;
        if (others.Count == 0) return;
        var drawn = BattleRandom.uniform(others.Sum(other => other.list[1]));
        foreach (var other in others)
        {
            drawn -= other.list[1];
            if (drawn > 0) continue;
            m_skill = getCommandSkillBySkillData(MakeTemporarySkill(other.list[0]).p_skillProto);
            return;
        }
    }

    /// <summary>Chooses the monster's next skill, and announces it to the player.</summary>
    /// <param name="isfirst">False if the monster has just cast a skill.</param>
    public void PreSetSkillData(bool isfirst)
    {
        if (m_skillDatas.Count == 0) return;
        m_preSkillData = ReSetChooseSkillData(m_nextfixskillId != 0 ? MakeTemporarySkill(m_nextfixskillId) : m_skillDatas[BattleRandom.uniform(m_skillDatas.Count) - 1]);
        m_nextfixskillId = 0;
        m_skillcoolCd = m_preSkillData.p_skillProto.m_cost_magic;
        if (p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_SKILL_CD_CHANGE_AFTER_CHOOSE_SKILL))
            m_skillcoolCd = Math.Max(1, p_battleEffectMgr.getEffectsAccValue(SpellEffectDefine.SPELL_EFFECT_SKILL_CD_CHANGE_AFTER_CHOOSE_SKILL) + m_skillcoolCd);
        if (isfirst) UpdateSkillCdShow(isfirst);
        else p_creature?.SetSkillUsed();
    }

    void UpdateSkillCdShow(bool isfirst)
    {
        if (P_IsBoss) p_core.p_screen?.OnBossSkillCdChange(isfirst);
        p_creature?.OnSkillCdUpdate(isfirst);
    }

    /// <summary>
    /// Called in each full round (in which both teams act). Reduces the monster's paralysis or, if the monster is not paralysed, the cooldown of its
    /// skill.
    /// </summary>
    public void OnMonsterInBigRound()
    {
        if (FindEffect<BattleEffectParalysis>(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS) is { } bond) bond.ResumeValue();
        else ChangeSkillCoolCd(-1);
    }

    public void ChangeSkillCoolCd(int change)
    {
        m_skillcoolCd = Math.Max(0, m_skillcoolCd + change);
        UpdateSkillCdShow(false);
    }

    public ActiveSkillData? GetMonsterPreSkillData() => m_preSkillData?.p_skillProto;

    /// <summary>Returns the skill that the monster really casts. An effect can replace the announced one.</summary>
    public ActiveSkillData? GetMonsterNeedCastSkillData()
    {
        if (m_preSkillData is not { p_skillProto.IsSpecialSkill: true }
            && FindEffect<BattleEffectChangeSkillAndNextFixMonster>(SpellEffectDefine.SPELL_EFFECT_CHANGE_SKILL_AND_NEXT_FIX_MONSTER) is { } other && other.GetIsCanChangeSkill())
        {
            m_preSkillData = MakeTemporarySkill(other.GetChangeSkillId());
            SetNextFixSkill(other.GetNextFixSkillId());
        }
        return GetMonsterPreSkillData();
    }

    public void SetNextFixSkill(int skillId) => m_nextfixskillId = skillId;
    public int GetMonsterLeftSkillCd() => m_skillcoolCd;
    [ForScripts] public int GetMonsterTotalSkillCd() => m_preSkillData?.p_skillProto.m_cost_magic ?? 0;
    public bool GetIsMonsterShowSkillTip() => m_preSkillData is not null && m_skillcoolCd <= 1;
    public bool GetIsMonsterCanCastSkill() => m_preSkillData is not null && m_skillcoolCd == 0;

    BattleHeroActiveSkillData MakeTemporarySkill(int skillId) => new(ActiveSkillData.Of(skillId), p_id, true);
}
