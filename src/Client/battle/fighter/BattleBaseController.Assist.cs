using static Shared.TaskDefine;

namespace Client;

// Counts the progress of a loan hero (a hero whom the player has borrowed) towards the hero's goals. Other fighters have no goals.
public sealed partial class BattleBaseController
{
    const int GoalCount = 3, CountWithBonus = 4;

    IReadOnlyList<quest_protoItem> m_assisquests = [];
    readonly OrderedDictionary<int, int> m_assistaskdatas = [];
    readonly Dictionary<(int Wave, int Round), List<int>> m_wave_skills = [];
    readonly List<int> m_hadcastskillIds = [];

    public bool GetIsAssistant() => p_data.getValueInt32(AttrKeyDefine.ATTR_HERO_TYPE) == CreatureDefine.HEROTYPE_ASSIST;

    void InitAssistantData()
    {
        if (GetIsAssistant()) m_assisquests = p_core.AssistTasks;
    }

    public quest_protoItem? GetCanStatisticsQuest(int questtype) => m_assisquests.FirstOrDefault(quest => quest.desType == questtype);

    public int GetAssistantTaskValue(int tastdestype) => m_assistaskdatas.GetValueOrDefault(tastdestype);

    /// <summary>Returns the number of goals that were reached. Reaching all three counts as a fourth goal.</summary>
    public int GetAssistantFinNum() => m_assisquests.Count(p_core.GetAssistTaskFin) is var done && done == GoalCount ? CountWithBonus : done;

    /// <summary>Returns a list in which the type of each goal is followed by its progress.</summary>
    public List<int> GetSendAssisQuests() => [.. m_assistaskdatas.SelectMany(static task => new[] { task.Key, task.Value })];

    public void AddAssistantTaskData(int tasktype, int addnum)
    {
        if (addnum < 1) return;
        m_assistaskdatas[tasktype] = GetAssistantTaskValue(tasktype) + addnum;
        p_core.PublishTaskChange((TaskType)tasktype);
    }

    /// <summary>Adds to the count of a goal, if the hero has a goal of this type.</summary>
    /// <param name="count">A function that receives the goal's first parameter and returns the number to add.</param>
    void Count(TaskType type, Func<int, int> count)
    {
        if (GetCanStatisticsQuest((int)type) is { } quest) AddAssistantTaskData((int)type, count(quest.param.FirstOrDefault()));
    }

    void AddRecordBattleWaveSkills(int skillId)
    {
        if (m_assisquests.Count == 0) return;
        if (GetCanStatisticsQuest((int)TaskType.ASSIST_SKILL_KIND_COUNT) is { param: var wanted } && (wanted.Count == 0 || wanted.Contains(skillId)) && !m_hadcastskillIds.Contains(skillId))
        {
            m_hadcastskillIds.Add(skillId);
            AddAssistantTaskData((int)TaskType.ASSIST_SKILL_KIND_COUNT, 1);
        }
        if (!m_wave_skills.TryGetValue(CurrentWaveAndRound, out var cast)) m_wave_skills[CurrentWaveAndRound] = cast = [];
        if (cast.Contains(skillId)) return;
        cast.Add(skillId);
        if (!p_core.p_battledata.getIsHadNextWave()) Count(TaskType.ASSIST_USE_SKILL_IN_BOSS_WAVE, static _ => 1);
    }

    /// <summary>Returns the number of different skills that the hero used in the round that decided the battle.</summary>
    public int GetAssistUseSkillInLastRound() =>
        p_core.WinFaction == BattleCore.AttackStatu.FIGHTING ? 0 : m_wave_skills.GetValueOrDefault(CurrentWaveAndRound)?.Count ?? 0;

    (int, int) CurrentWaveAndRound => (p_core.p_battledata.p_currentdefendwave, p_core.p_currentWaveroundNum);

    /// <summary>Called when a buff of the hero has been removed or has lost levels.</summary>
    public void OnResumeAssignBuff(int buffId, int resumelevel) =>
        Count(TaskType.ASSIST_CONSUME_BUFF_LEVEL_BY_ID, wanted => wanted == buffId ? resumelevel : 0);

    public void OnDisapperaEnemyBuff(int disapperanum) => Count(TaskType.ASSIST_DISPERSE_ENEMY_BUFF_COUNT, _ => disapperanum);

    public void OnHitTargetHadBuff(List<SpellResult> results) =>
        Count(TaskType.ASSIST_ATTACK_TARGET_WITH_BUFF_TIMES, wanted => results.Count(result => result.p_target.p_buffMgr.getHadBuff(wanted)));

    public void OnSpecialEffectTriggerTimes(int effecttype, int triggertimeas) =>
        Count(TaskType.ASSIST_TRIGGER_BUFF_WITH_EFFECT_TIMES, wanted => wanted == effecttype ? triggertimeas : 0);

    /// <summary>Called when an enemy has died, before the enemy's buffs are removed.</summary>
    void OnSomeOneDead(BattleBaseController dead) =>
        Count(TaskType.ASSIST_KILL_MONSTER_BY_BUFF_TIMES, wanted => dead.p_buffMgr.getBuffsByBuffId(wanted).Exists(buff => buff.p_caster == this) ? 1 : 0);

    void OnSelfDeadForAssistantStatic()
    {
        foreach (var enemy in p_core.getTeamInfo(p_enemyTeamIndex)?.getMembers() ?? []) enemy.OnSomeOneDead(this);
    }

    public void OnBattleEndForAssistantStatic()
    {
        Hold(TaskType.BATTLEEND_HP_MORE);
        Hold(TaskType.ASSIST_MIN_ALIVE_HP_BIGGER_EQUAL);
        if (p_core.WinFaction != BattleCore.AttackStatu.FACTION_ATTACK) return;
        Count(TaskType.ASSIST_USE_SKILL_IN_LAST_ROUND, _ => GetAssistUseSkillInLastRound());
        Count(TaskType.ASSIST_WIN_WITH_BUFF, wanted => p_buffMgr.getHadBuff(wanted) ? 1 : 0);

        void Hold(TaskType type)
        {
            if (GetCanStatisticsQuest((int)type) is { } quest && p_core.GetAssistTaskFin(quest)) AddAssistantTaskData((int)type, 1);
        }
    }
}
