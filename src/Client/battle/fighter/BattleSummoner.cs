using static Client.BattleDefine;

namespace Client;

/// <summary>The commander of a team. He has no figure and gathers the energy of the team's own skill.</summary>
public sealed class BattleSummoner(BattleCore core, int teamIndex) : BaseCaster(core, BATTLE_CASTER.TEAM_SUMMONER, teamIndex, teamIndex)
{
    int m_energynums;

    public bool p_isDown { get; set; }
    public Vector3Ext p_teamdir { get; private set; }
    /// <summary>The battle waits for him.</summary>
    public bool IsInRound => m_skill is not null || m_skillSetCommand is not null || m_reflectList.Count > 0;

    public void onJoinWorld()
    {
        setEnemyTeamIndex(p_core.getOpposeTeam(p_teamIndex));
        if (p_core.getTeamInfo(p_enemyTeamIndex) is { } enemies) p_teamdir = ((enemies.location - p_teaminfo.location) with { y = 0 }).normalized;
    }

    public void procClearToNext()
    {
        p_buffMgr.clearAll(true);
        clearReflect();
    }

    public void onUpdate(int step) => p_buffMgr.updateDeleteBuffs();

    public void OnCostUnits(int costnums) => AddEnergyNum(costnums);
    public void OnSomeMemberDead() => AddEnergyNum(BATTLE_TEAM_DEAD_ADD_ENERGY_NUM);
    public void AddEnergyNum(int addnum) => m_energynums = Math.Min(m_energynums + addnum, BATTLE_TEAM_SKILL_MAX_ENERGY_NUM);
    public int GetCurEnergyNums() => m_energynums;
}
