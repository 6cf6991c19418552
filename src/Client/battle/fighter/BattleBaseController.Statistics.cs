/*
 * Counts the fighter's kills, effect triggers and actions. Kills and actions also announce task
 * changes if the rules have helper goals, and the getters turn the counts into sums or arrays.
 */
namespace Client;

// The fighter's statistics for the battle's report.
public sealed partial class BattleBaseController
{
    /// <summary>
    /// Keyed by the victim's ATTR_PROTOID, in order of first kill.
    /// </summary>
    readonly OrderedDictionary<int, int> m_battle_kill = [];
    readonly OrderedDictionary<int, int> m_battle_effect_trigger = [];

    /// <summary>The damage that the fighter has dealt.</summary>
    public long total_damage { get; private set; }

    public void AddRecordBattleEffectTrigger(int effecttype) => m_battle_effect_trigger[effecttype] = m_battle_effect_trigger.GetValueOrDefault(effecttype) + 1;

    void AddRecordBattleKill(BattleBaseController killed)
    {
        var kind = killed.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID);
        m_battle_kill[kind] = m_battle_kill.GetValueOrDefault(kind) + 1;
        // The kill is already counted here, so the totals include it without helper goals too, and
        // before any task change is published.
        if (!p_core.Rules.HasHelperGoals) return;
        p_core.PublishTaskChange(TaskDefine.TaskType.KILL_MONSTER);
        // A boss publishes both changes.
        if (killed.P_IsBoss) p_core.PublishTaskChange(TaskDefine.TaskType.KILL_BOSS);
    }

    void AddActionTimes()
    {
        m_action_times++;
        if (p_core.Rules.HasHelperGoals) p_core.PublishTaskChange(TaskDefine.TaskType.ACTION_TIMES);
    }

    public int GetAssistHadKillBossNums() => Kills(areBosses: true);
    public int GetAssistHadKillMonsterExceptBossNums() => Kills(areBosses: false);

    /// <summary>
    /// The boss test is compared with areBosses: with kills {5: 2, 7: 3}, where 5 is a boss and 7
    /// is not, true gives 2 and false gives 3. An id without a row counts in neither.
    /// </summary>
    int Kills(bool areBosses) => !p_core.getIsPVEBattle || !P_IsPlayer ? 0
        : m_battle_kill.Sum(kill => creature_proto.Instance.FindById(kill.Key) is { } row && row.type == CreatureDefine.TYPE_BOSS == areBosses ? kill.Value : 0);

    public int GetActionTimes() => m_action_times;
    public battle_kill[] GetBattleKillStatics() => [.. m_battle_kill.Select(kill => new battle_kill(kill.Key, kill.Value))];
    public battle_effect_trigger[] GetBattleEffectTriggerStatics() => [.. m_battle_effect_trigger.Select(trigger => new battle_effect_trigger(trigger.Key, trigger.Value))];
}
