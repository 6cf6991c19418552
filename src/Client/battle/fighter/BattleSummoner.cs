using static Client.BattleDefine;

namespace Client;

/// <summary>
/// The commander of a team. He has no figure. He owns the skills that are no hero's: what always helps or hinders, what the team brings
/// along and uses once, and the amulet's, for which he gathers energy.
/// </summary>
public sealed partial class BattleSummoner : BaseCaster
{
    readonly List<BattleSummonerActiveSkill> m_activeSkill = [];
    readonly List<BattleSummonerDeActiveSkill> m_deactiveSkills = [];
    readonly BattleSummonerActiveSkill? m_amuletSkill;
    readonly List<int> m_chooseAddSkillIds = [];
    int m_energynums;
    /// <summary>All energy that was ever gathered, as far as a record tells, and what the amulet's skill has taken of it.</summary>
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
    /// <summary>The battle waits for him.</summary>
    public bool IsInRound => m_skill is not null || m_skillSetCommand is not null || m_reflectList.Count > 0;

    UICenterManager? AmuletScreen => m_amuletSkill is not null && p_teaminfo.GetIsSelfTeam() ? p_core.p_screen : null;

    // The battle

    public void onJoinWorld()
    {
        setEnemyTeamIndex(p_core.getOpposeTeam(p_teamIndex));
        foreach (var skill in m_deactiveSkills) applySingleDeActiveSkills(skill, false);
        if (p_core.getTeamInfo(p_enemyTeamIndex) is { } enemies) p_teamdir = ((enemies.location - p_teaminfo.location) with { y = 0 }).normalized;
    }

    /// <summary>What the player has chosen between the waves joins in.</summary>
    public void onReStartBattle()
    {
        foreach (var id in m_chooseAddSkillIds)
        {
            if (BaseSkillData.createSkillProtoData(id, 1) is not BeActiveSkillData passive) continue;
            // Revived heroes receive it from this list.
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

    // Skills that are always there

    void applySingleDeActiveSkills(BattleSummonerDeActiveSkill skill, bool withcompute)
    {
        var team = skill.IsForOwnTeam ? p_teamIndex : skill.p_skillProto.p_deactiveType == SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA ? p_enemyTeamIndex : 0;
        foreach (var member in p_core.getTeamInfo(team)?.getMembers() ?? []) Apply(skill, member, withcompute);
    }

    /// <summary>Somebody has joined the team in the midst of the battle.</summary>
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

    // A living member may change how much there is to gain and to hold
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

    // A record

    /// <summary>Commands whose hero fell first, or whose wave ended, are in no record. Their units had filled the amulet all the same.</summary>
    const int EnergyOfLostCommands = 2 * BATTLE_TEAM_SKILL_COST_ENERGY_NUM;

    public void OnRecordOfUnits(int costnums) => m_gathered += costnums;

    /// <summary>For a record: the player can have had the energy for one more cast, which is spent now.</summary>
    public bool HadEnergy() => (m_spent += BATTLE_TEAM_SKILL_COST_ENERGY_NUM) <= m_gathered;

    /// <summary>The wave has ended before they were cast.</summary>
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
