using static Client.BattleDefine;

namespace Client;

/// <summary>
/// The commander of a team, who has no figure. The commander owns the skills that belong to no hero: passive ones, those that the team has brought
/// along and uses once, and the amulet's, which needs energy.
/// </summary>
public sealed partial class BattleSummoner : BaseCaster
{
    readonly List<BattleSummonerActiveSkill> m_activeSkill = [];
    readonly List<BattleSummonerDeActiveSkill> m_deactiveSkills = [];
    readonly BattleSummonerActiveSkill? m_amuletSkill;
    readonly List<int> m_chooseAddSkillIds = [];
    int m_energynums;
    /// <summary>
    /// For checking a record: the most energy that the player can have gathered so far, and the energy that the amulet's skill has used.
    /// </summary>
    int m_gathered, m_spent;

    public BattleSummoner(BattleCore core, int teamIndex, int[] team_skillids, int amulet_skillid) : base(core, BATTLE_CASTER.TEAM_SUMMONER, teamIndex, teamIndex)
    {
        foreach (var id in team_skillids)
        {
            if (skill_proto.Instance.FindById(id) is null) LoggerHelper.Error($"team {teamIndex} has the skill {id}, which has no row in skill_proto");
            else if (BaseSkillData.createSkillProtoData(id, 1) is BeActiveSkillData passive) m_deactiveSkills.Add(new BattleSummonerDeActiveSkill(passive, teamIndex));
            else m_activeSkill.Add(new BattleSummonerActiveSkill(id, teamIndex));
        }
        if (amulet_skillid != 0) m_amuletSkill = new BattleSummonerActiveSkill(amulet_skillid, teamIndex);
    }

    public bool p_isDown { get; set; }
    public Vector3Ext p_teamdir { get; private set; }
    /// <summary>Whether the battle has to wait for the commander.</summary>
    public bool IsInRound => m_skill is not null || m_skillSetCommand is not null || m_reflectList.Count > 0;

    UICenterManager? AmuletScreen => m_amuletSkill is not null && p_teaminfo.GetIsSelfTeam() ? p_core.p_screen : null;

    // The battle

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
            // Adds the skill to the list from which revived heroes receive it.
            m_deactiveSkills.Add(new BattleSummonerDeActiveSkill(passive, p_teamIndex));
            applySingleDeActiveSkills(m_deactiveSkills[^1], true);
        }
        m_chooseAddSkillIds.Clear();
        m_gathered += EnergyOfLostCommands;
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

    // Passive skills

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

    // Energy

    public void OnCostUnits(int costnums) => AddEnergyNum(costnums);

    public void OnSomeMemberDead()
    {
        AddEnergyNum(GetDeadAddValue());
        m_gathered += EnergyOfLostCommands;
    }

    public int GetCurEnergyNums() => m_energynums;
    public bool GetIsCanCastSummonerSkill() => m_amuletSkill is not null && m_energynums >= BATTLE_TEAM_SKILL_COST_ENERGY_NUM;

    // A living member can change how much energy the team gains and holds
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

    // Checking a record

    /// <summary>
    /// The energy from commands that are missing in the record because their hero died or the wave ended. Their beads have filled the amulet all the
    /// same.
    /// </summary>
    const int EnergyOfLostCommands = 2 * BATTLE_TEAM_SKILL_COST_ENERGY_NUM;

    public void OnRecordOfUnits(int costnums) => m_gathered += costnums;

    /// <summary>Whether the player can have had the energy for one more cast. The energy counts as used from then on.</summary>
    public bool HadEnergy() => (m_spent += BATTLE_TEAM_SKILL_COST_ENERGY_NUM) <= m_gathered;

    /// <summary>Gives back the energy for skills that were not cast before the end of the wave.</summary>
    public void TakeBackUnusedSkills(int times)
    {
        if (times > 0) AddEnergyNum(times * BATTLE_TEAM_SKILL_COST_ENERGY_NUM);
    }

    public void OnCostEnergyByUsedSkill()
    {
        m_energynums -= BATTLE_TEAM_SKILL_COST_ENERGY_NUM;
        AmuletScreen?.OnSkillUsedCostEnergy();
    }
}
