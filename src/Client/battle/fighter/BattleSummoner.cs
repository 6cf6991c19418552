using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// The commander of a team, who has no figure. The commander owns the skills that belong to no hero: passive skills, skills that the team has brought
/// into the battle and uses once, and the amulet's skill, which needs energy.
/// </summary>
public sealed partial class BattleSummoner : BaseCaster
{
    readonly List<BattleSummonerActiveSkill> m_activeSkill = [];
    readonly List<BattleSummonerDeActiveSkill> m_deactiveSkills = [];
    readonly BattleSummonerActiveSkill? m_amuletSkill;
    readonly List<int> m_chooseAddSkillIds = [];
    int m_energynums;
    /// <summary>
    /// The highest amount of energy that the team can have gathered so far. Only needed to check whether the casts in a battle's record were possible.
    /// </summary>
    int m_gathered;
    /// <summary>The energy that the amulet's skill has used.</summary>
    int m_spent;

    public BattleSummoner(BattleCore core, int teamIndex, int[] team_skillids, int amulet_skillid) : base(core, BATTLE_CASTER.TEAM_SUMMONER, teamIndex, teamIndex)
    {
        foreach (var id in team_skillids)
        {
            if (skill_proto.Instance.FindById(id) is null) LoggerHelper.Error($"team {teamIndex} has the skill {id}, which has no row in skill_proto");
            else if (BaseSkillData.createSkillProtoData(id, 1) is BeActiveSkillData passive)
                m_deactiveSkills.Add(new BattleSummonerDeActiveSkill(passive, teamIndex));
            else m_activeSkill.Add(new BattleSummonerActiveSkill(id, teamIndex));
        }
        if (amulet_skillid != 0) m_amuletSkill = new BattleSummonerActiveSkill(amulet_skillid, teamIndex);
    }

    public bool p_isDown { get; set; }
    public Vector3Ext p_teamdir { get; private set; }
    public bool IsInRound => m_skill is not null || m_skillSetCommand is not null || m_reflectList.Count > 0;

    UICenterManager? AmuletScreen => m_amuletSkill is not null && p_teaminfo.GetIsSelfTeam() ? p_core.p_screen : null;

    public void onJoinWorld()
    {
        setEnemyTeamIndex(p_core.getOpposeTeam(p_teamIndex));
        foreach (var skill in m_deactiveSkills) applySingleDeActiveSkills(skill, false);
        if (p_core.getTeamInfo(p_enemyTeamIndex) is { } enemies) p_teamdir = ((enemies.location - p_teaminfo.location) with { y = 0 }).normalized;
    }

    /// <summary>Applies the skills that the player has chosen between the waves.</summary>
    public void onReStartBattle()
    {
        foreach (var id in m_chooseAddSkillIds)
        {
            if (BaseSkillData.createSkillProtoData(id, 1) is not BeActiveSkillData passive) continue;
            // Adds the skill to the list from which revived heroes receive their passive skills.
            m_deactiveSkills.Add(new BattleSummonerDeActiveSkill(passive, p_teamIndex));
            applySingleDeActiveSkills(m_deactiveSkills[^1], true);
        }
        m_chooseAddSkillIds.Clear();
        m_gathered += MissingCommandEnergy;
    }

    public void AddChooseTeamSkill(int skillId) => m_chooseAddSkillIds.Add(skillId);

    public void procClearToNext()
    {
        p_buffMgr.clearAll(true);
        clearReflect();
    }

    public void onUpdate(int step)
    {
        p_buffMgr.updateDeleteBuffs();
        onSkillUpdate(step);
    }

    void applySingleDeActiveSkills(BattleSummonerDeActiveSkill skill, bool withcompute)
    {
        var team = skill.IsForOwnTeam ? p_teamIndex : skill.p_skillProto.p_deactiveType == SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA ? p_enemyTeamIndex : 0;
        foreach (var member in p_core.getTeamInfo(team)?.getMembers() ?? []) Apply(skill, member, withcompute);
    }

    /// <summary>Applies the passive skills to a member who joins during the battle.</summary>
    public void applyDeActiveSkillsOnMemberRelive(BattleBaseController member)
    {
        foreach (var skill in m_deactiveSkills)
        {
            if (skill.IsForOwnTeam) Apply(skill, member, true);
        }
    }

    void Apply(BattleSummonerDeActiveSkill skill, BattleBaseController member, bool withcompute)
    {
        member.p_battleDeActiveSkillManager.setEffectsWithoutAttrsCompute(this, skill, true);
        if (withcompute) member.p_battleAttrsMgr.apply_changed(false);
    }

    public void OnCostUnits(int costnums) => AddEnergyNum(costnums);

    public void OnSomeMemberDead()
    {
        AddEnergyNum(GetDeadAddValue());
        m_gathered += MissingCommandEnergy;
    }

    public int GetCurEnergyNums() => m_energynums;
    public bool GetIsCanCastSummonerSkill() => m_amuletSkill is not null && m_energynums >= BATTLE_TEAM_SKILL_COST_ENERGY_NUM;

    // The effect of a living team member that changes how much energy the team gains and holds. Null if there is none
    BattleEffectTeamChangeEnergyValue? EnergyEffect => p_core.getTeamAllController(p_teamIndex)
        .Select(member => member.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_TEAM_CHANGE_ENERGY_VALUE)).OfType<BattleEffectTeamChangeEnergyValue>().FirstOrDefault();

    public int GetDeadAddValue() => EnergyEffect?.GetDeadAddValue() ?? BATTLE_TEAM_DEAD_ADD_ENERGY_NUM;
    public int GetMaxEnergyValue() => EnergyEffect is { } effect ? BATTLE_TEAM_SKILL_COST_ENERGY_NUM + effect.GetMaxAddValue() : BATTLE_TEAM_SKILL_MAX_ENERGY_NUM;

    public void AddEnergyNum(int addnum)
    {
        m_gathered += Math.Max(0, addnum);
        m_energynums = Math.Min(m_energynums + addnum, GetMaxEnergyValue());
        if (addnum < 1) AmuletScreen?.OnSkillUsedCostEnergy();
        else AmuletScreen?.OnAddEnergyNums();
    }

    // Checks whether the recorded moves of a player are possible

    /// <summary>
    /// When the record of a battle is checked, this energy is added after each death and each wave, because some commands are missing from the
    /// record. The amulet gains energy as soon as the player gives a command. However, a command is only recorded when it runs, and a command never
    /// runs if its hero dies or the wave ends first.
    /// </summary>
    const int MissingCommandEnergy = 2 * BATTLE_TEAM_SKILL_COST_ENERGY_NUM;

    public void OnUnitsRecorded(int costnums) => m_gathered += costnums;

    /// <summary>
    /// Counts one more cast of the amulet's skill. Returns whether the team could have gathered enough energy for all casts so far.
    /// </summary>
    public bool TryCountCast() => (m_spent += BATTLE_TEAM_SKILL_COST_ENERGY_NUM) <= m_gathered;

    /// <summary>Gives back the energy for skills that were not cast before the end of the wave.</summary>
    public void RefundUnusedSkills(int times)
    {
        if (times > 0) AddEnergyNum(times * BATTLE_TEAM_SKILL_COST_ENERGY_NUM);
    }

    public void OnCostEnergyByUsedSkill()
    {
        m_energynums -= BATTLE_TEAM_SKILL_COST_ENERGY_NUM;
        AmuletScreen?.OnSkillUsedCostEnergy();
    }

    // Casts by the commander. They start immediately, since there is no figure that has to walk or turn

    public bool GetIsHadActiveSkill() => m_activeSkill.Exists(skill => skill.getIsCanUse());
    public bool GetHadAmuletSkill() => m_amuletSkill is not null;
    public BattleSummonerActiveSkill? GetAmuletSkill() => m_amuletSkill;
    public bool GetIsAmuletSkill(int skillId) => m_amuletSkill?.p_skillProto.m_skillId == skillId;

    /// <summary>Starts the next unused skill that the team has brought into the battle.</summary>
    public bool CastEquipSkills() => m_activeSkill.Find(skill => skill.getIsCanUse()) is { } next && setSkillSetData(next.p_skillProto);

    /// <summary>Casts the amulet's skill. Returns false if there is no such skill, or if it has no targets.</summary>
    public bool CaseTeamSkill()
    {
        p_core.p_screen?.OnBattleCommandRunEnd(p_teamIndex);
        return m_amuletSkill is not null && setSkillSetData(m_amuletSkill.p_skillProto);
    }

    bool setSkillSetData(ActiveSkillData skill)
    {
        if (!HasTargets(skill)) return false;
        setTeamPreSetSkillCommand(skill);
        if (skill_proto.Instance.FindById(skill.m_skillId) is { stuffId: not 0 } row) p_core.addStuffShow(row.stuffId);
        return true;
    }

    void onSkillUpdate(int step)
    {
        if (m_skill is null && m_skillSetCommand is { } command) setSkillStatu(command);
        if (m_skill is not null) skillingUpdate(step);
    }

    void setSkillStatu(BattleBaseControllerCommand command)
    {
        clearSetSkillId();
        m_skill = m_activeSkill.Find(skill => skill.p_skillProto.m_skillId == command.p_skillId && skill.getIsCanUse()) ?? (GetIsAmuletSkill(command.p_skillId) ? m_amuletSkill : null);
        if (m_skill is null) return;
        m_skillChooseTarget = command.p_target;
        m_skillIsfromtype = command.p_skillfromtype;
        m_guardTarget = command.p_beguarder;
        if (setCastSkillStatu()) skillPlayGo();
        else clearBaseSkillStatu();
    }

    protected override void onSpelledSkill(BattleActiveSkillData skill) => ((BattleSummonerActiveSkill)skill).setUsed();

    protected override void skillingUpdate(int step)
    {
        base.skillingUpdate(step);
        if (m_curSkillTime >= m_fullSkillTime) onSkillCastEnd();
    }

    void onSkillCastEnd()
    {
        var wasAmulet = m_skill == m_amuletSkill;
        clearBaseSkillStatu();
        if (wasAmulet)
        {
            foreach (var (index, member) in p_teaminfo.Living.Index()) member.p_battleEffectMgr.apply_after_team_skill_use(index == 0);
        }
        CastEquipSkills();
    }

    // Changes that effects make to the team as a whole: adding and removing buffs

    public void onUpdateBattleReflect()
    {
        for (var left = m_reflectList.Count; left > 0 && m_reflectList.Count > 0; left--)
        {
            var reflect = m_reflectList[0];
            m_reflectList.RemoveAt(0);
            if (p_isDown) m_reflectList.Clear();
            else if (reflect.p_type == SpellReflectType.REMOVE_BUFF) useRemoveBuffReflect(reflect);
            else if (reflect.p_type == SpellReflectType.ADD_BUFF && !TryRemoveLevels(reflect))
                AddBuff(reflect, new BattleSummonerBuff(this, reflect.p_arg1 as BaseCaster ?? this, BuffOf((int)reflect.p_value), true, null));
        }
    }
}
