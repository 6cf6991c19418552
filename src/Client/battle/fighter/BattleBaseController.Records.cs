namespace Client;

// Values that effects remember about a fighter.
public sealed partial class BattleBaseController
{
    readonly long m_startHp;
    long m_lastRoundStartHp;
    long m_lastRoundLostHp;
    int m_seriattactTimes;
    readonly Dictionary<int, long> m_lastskilltargets = [];
    int m_effectcount;
    int m_selfmode;
    long m_recordSelfCostHp;

    /// <summary>The health that was lost in the last big round.</summary>
    public long LastRoundLoseHp => m_lastRoundLostHp;
    public long LastRoundStartHp => m_lastRoundStartHp;
    public long StartBattleHp => m_startHp;

    public void RecordOnBigRoundEnd()
    {
        var health = p_data.getCurHp();
        m_lastRoundLostHp = Math.Max(0, m_lastRoundStartHp - health);
        m_lastRoundStartHp = health;
    }

    // Attacks in a row
    public void AddSeriattackTimes(int times) => m_seriattactTimes += times;
    public int GetSeriseAttackTimes() => m_seriattactTimes;
    public void ClearSeriattackTimes() => m_seriattactTimes = 0;

    /// <param name="skillIndex">The number of beads that the skill costs.</param>
    public void RecordLastSkillTargets(int skillIndex, long targetId) => m_lastskilltargets[skillIndex] = targetId;
    public long GetLastSkillTargets(int skillIndex) => m_lastskilltargets.GetValueOrDefault(skillIndex);

    public void ChangeSelfCount(int changevalue) => m_effectcount += changevalue;
    public int GetSelfCount() => m_effectcount;

    /// <summary>Changes the fighter's form. 0 is the normal one.</summary>
    public void ChangeSelfModel(int selfmodel) => m_selfmode = selfmodel;
    public int GetSelfModel() => m_selfmode;
    public bool GetIsMeetModel(int model) => model == 0 || model == m_selfmode;

    // Health that the fighter has paid for own effects
    public void RecordSelfCostHp(long costHp) => m_recordSelfCostHp += costHp;
    public long GetRecordSelfCostHp() => m_recordSelfCostHp;
    public void CleanRecordSelfCostHp() => m_recordSelfCostHp = 0;
}
