/*
 * Runs the commander's casts and the buff changes queued for the team. A cast request only leaves
 * a command, which onSkillUpdate picks up once no other skill is running. The skill then advances
 * with each step until its full time is reached, and its end requests the next usable skill from
 * m_activeSkill, so one cast leads to another until none is usable or has targets.
 */
namespace Client;

// The commander's casts start immediately, since nobody has to walk or turn.
public sealed partial class BattleSummoner
{
    public bool GetIsHadActiveSkill() => m_activeSkill.Exists(skill => skill.getIsCanUse());
    public bool GetHadAmuletSkill() => m_amuletSkill is not null;
    public BattleSummonerActiveSkill? GetAmuletSkill() => m_amuletSkill;
    public bool GetIsAmuletSkill(int skillId) => m_amuletSkill?.p_skillProto.m_skillId == skillId;

    /// <summary>Starts the next of the skills that the team has brought along.</summary>
    public bool CastEquipSkills() => m_activeSkill.Find(skill => skill.getIsCanUse()) is { } next && setSkillSetData(next.p_skillProto);

    /// <summary>Casts the amulet's skill. Returns false if there is none, or if it has no targets.</summary>
    public bool CaseTeamSkill()
    {
        p_core.p_screen?.OnBattleCommandRunEnd(p_teamIndex);
        return m_amuletSkill is not null && setSkillSetData(m_amuletSkill.p_skillProto);
    }

    bool setSkillSetData(ActiveSkillData skill)
    {
        // Checked first, so that a refused cast leaves neither a command nor a stuff display
        // behind.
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
        // The command is dropped before the skill is looked up, so one that cannot be cast is not
        // tried again at each step.
        clearSetSkillId();
        // A usable skill from m_activeSkill takes precedence over an amulet skill with the same
        // ID.
        m_skill = m_activeSkill.Find(skill => skill.p_skillProto.m_skillId == command.p_skillId && skill.getIsCanUse()) ?? (GetIsAmuletSkill(command.p_skillId) ? m_amuletSkill : null);
        if (m_skill is null) return;
        (m_skillChooseTarget, m_skillIsfromtype, m_guardTarget) = (command.p_target, command.p_skillfromtype, command.p_beguarder);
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
        // Must be compared before clearBaseSkillStatu, which ends the current skill.
        var wasAmulet = m_skill == m_amuletSkill;
        clearBaseSkillStatu();
        if (wasAmulet)
        {
            // True only for the first living member: if the first of three is dead, the second
            // gets true and the third false.
            var isFirst = true;
            foreach (var member in p_teaminfo.getMembers())
            {
                if (member.isDeadHp) continue;
                member.p_battleEffectMgr.apply_after_team_skill_use(isFirst);
                isFirst = false;
            }
        }
        CastEquipSkills();
    }

    // Reactions: a team can only gain and lose buffs

    public void onUpdateBattleReflect()
    {
        // The count is taken once, so entries added while handling others wait for the next call:
        // if the first of three adds one, three are handled and one remains. The second condition
        // covers a list that empties early, as when the team is down.
        for (var left = m_reflectList.Count; left > 0 && m_reflectList.Count > 0; left--)
        {
            var reflect = m_reflectList[0];
            m_reflectList.RemoveAt(0);
            if (p_isDown) m_reflectList.Clear();
            else if (reflect.p_type == SpellReflectType.REMOVE_BUFF) useRemoveBuffReflect(reflect);
            else if (reflect.p_type == SpellReflectType.ADD_BUFF && !TakesLevels(reflect))
                AddBuff(reflect, new BattleSummonerBuff(this, reflect.p_arg1 as BaseCaster ?? this, BuffOf((int)reflect.p_value), true, null));
        }
    }
}
