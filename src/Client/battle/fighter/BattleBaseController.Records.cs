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

    public long LastRoundLoseHp => m_lastRoundLostHp;
    public long LastRoundStartHp => m_lastRoundStartHp;
    public long StartBattleHp => m_startHp;

    /// <summary>Whether the fighter was already hurt before the battle. Bonuses can raise the maximum health later, so it cannot be compared then.</summary>
    public bool HasOldDamage { get; }

    public void RecordOnBigRoundEnd()
    {
        var health = p_data.getCurHp();
        m_lastRoundLostHp = Math.Max(0, m_lastRoundStartHp - health);
        m_lastRoundStartHp = health;
    }

    // The number of follow-up attacks in a row
    public void AddSeriattackTimes(int times) => m_seriattactTimes += times;
    public int GetSeriseAttackTimes() => m_seriattactTimes;
    public void ClearSeriattackTimes() => m_seriattactTimes = 0;

    /// <param name="skillIndex">The number of beads that the skill costs.</param>
    public void RecordLastSkillTargets(int skillIndex, long targetId) => m_lastskilltargets[skillIndex] = targetId;
    public long GetLastSkillTargets(int skillIndex) => m_lastskilltargets.GetValueOrDefault(skillIndex);

    public void ChangeSelfCount(int changevalue) => m_effectcount += changevalue;
    public int GetSelfCount() => m_effectcount;

    /// <summary>Changes the fighter's form. 0 is the normal form.</summary>
    public void ChangeSelfModel(int selfmodel) => m_selfmode = selfmodel;
    public int GetSelfModel() => m_selfmode;
    public bool GetIsMeetModel(int model) => model == 0 || model == m_selfmode;

    // The health that the fighter has lost to its own effects
    public void RecordSelfCostHp(long costHp) => m_recordSelfCostHp += costHp;
    public long GetRecordSelfCostHp() => m_recordSelfCostHp;
    public void CleanRecordSelfCostHp() => m_recordSelfCostHp = 0;

    // Statistics for the battle's report

    readonly OrderedDictionary<int, int> m_battle_kill = [];
    readonly OrderedDictionary<int, int> m_battle_effect_trigger = [];

    public long total_damage { get; private set; }

    public void AddRecordBattleEffectTrigger(int effecttype) => m_battle_effect_trigger[effecttype] = m_battle_effect_trigger.GetValueOrDefault(effecttype) + 1;

    void AddRecordBattleKill(BattleBaseController killed)
    {
        var kind = killed.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID);
        m_battle_kill[kind] = m_battle_kill.GetValueOrDefault(kind) + 1;
        if (!p_core.Rules.HasHelperGoals) return;
        p_core.PublishTaskChange(TaskDefine.TaskType.KILL_MONSTER);
        if (killed.P_IsBoss) p_core.PublishTaskChange(TaskDefine.TaskType.KILL_BOSS);
    }

    void AddActionTimes()
    {
        m_action_times++;
        if (p_core.Rules.HasHelperGoals) p_core.PublishTaskChange(TaskDefine.TaskType.ACTION_TIMES);
    }

    public int GetAssistHadKillBossNums() => CountKills(areBosses: true);
    public int GetAssistHadKillMonsterExceptBossNums() => CountKills(areBosses: false);

    int CountKills(bool areBosses) => !p_core.getIsPVEBattle || !P_IsPlayer ? 0
        : m_battle_kill.Sum(kill => creature_proto.Instance.FindById(kill.Key) is { } row && row.type == CreatureDefine.TYPE_BOSS == areBosses ? kill.Value : 0);

    public int GetActionTimes() => m_action_times;
    public battle_kill[] GetBattleKillStatics() => [.. m_battle_kill.Select(kill => new battle_kill(kill.Key, kill.Value))];
    public battle_effect_trigger[] GetBattleEffectTriggerStatics() => [.. m_battle_effect_trigger.Select(trigger => new battle_effect_trigger(trigger.Key, trigger.Value))];
}
