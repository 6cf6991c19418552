using static Shared.TaskDefine;

namespace Client;

// The goals of the hero whom the player has borrowed for this battle (the loan hero).
public sealed partial class BattleCore
{
    const int FullHealth = 1000;

    /// <summary>The loan hero's goals, set by the code that starts the battle.</summary>
    public IReadOnlyList<quest_protoItem> AssistTasks { get; init; } = [];

    public BattleBaseController? GetAssistantController() =>
        getTeamInfo(BattleDefine.BATTLE_TEAM_ATTACK_INDEX)?.getMembers().Find(static member => member.GetIsAssistant());

    public int GetAssistHadKillBossNums() => GetAssistantController()?.GetAssistHadKillBossNums() ?? 0;
    public int GetAssistHadKillMonsterExceptBossNums() => GetAssistantController()?.GetAssistHadKillMonsterExceptBossNums() ?? 0;
    public int GetAssistActionTimes() => GetAssistantController()?.GetActionTimes() ?? 0;

    /// <summary>Returns the number of heroes with this prototype ID in the borrowed hero's team. The borrowed hero is not counted.</summary>
    public int GetAssistAssignNums(int heroprotoId) => GetAssistantController() is not { } helper ? 0
        : helper.p_teaminfo.getMembers().Count(member => member != helper && member.p_data.getValueInt32(ATTR_PROTOID) == heroprotoId);

    /// <summary>Whether a goal has been reached. Without a borrowed hero, most goals are never reached, even if the required number is 0.</summary>
    public bool GetAssistTaskFin(quest_protoItem protodata) =>
        (GetAssistantController() is not null || (TaskType)protodata.desType is TaskType.KILL_BOSS or TaskType.KILL_MONSTER or TaskType.ASSIGN_HERO or TaskType.ACTION_TIMES)
        && GetAssistTaskValue(protodata) >= (IsAboutHealth(protodata) ? 1 : protodata.maxval);

    /// <summary>
    /// Returns the progress towards one of the borrowed hero's goals. A goal that requires a certain health is either met (1) or not met (0).
    /// </summary>
    public int GetAssistTaskValue(quest_protoItem protodata)
    {
        var wanted = protodata.param.FirstOrDefault();
        var helper = GetAssistantController();
        return (TaskType)protodata.desType switch
        {
            TaskType.KILL_BOSS => GetAssistHadKillBossNums(),
            TaskType.KILL_MONSTER => GetAssistHadKillMonsterExceptBossNums(),
            TaskType.ASSIGN_HERO => GetAssistAssignNums(wanted),
            TaskType.ACTION_TIMES => GetAssistActionTimes(),
            TaskType.BATTLEEND_HP_MORE => helper is not null && helper.p_data.getCurHpPrecnet() >= wanted ? 1 : 0,
            TaskType.ASSIST_MIN_ALIVE_HP_BIGGER_EQUAL => helper is not null && LowestHealth(helper.p_teaminfo) >= wanted ? 1 : 0,
            TaskType.ASSIST_USE_SKILL_IN_LAST_ROUND => helper?.GetAssistUseSkillInLastRound() ?? 0,
            _ => helper?.GetAssistantTaskValue(protodata.desType) ?? 0,
        };
    }

    static bool IsAboutHealth(quest_protoItem task) => (TaskType)task.desType is TaskType.BATTLEEND_HP_MORE or TaskType.ASSIST_MIN_ALIVE_HP_BIGGER_EQUAL;

    /// <summary>Returns the lowest health among the living members, in thousandths of the maximum, or -1 if all members are dead.</summary>
    static int LowestHealth(BattleTeamInfo team) =>
        team.Living.Select(static member => Math.Min(FullHealth, member.p_data.getCurHpPrecnet())).DefaultIfEmpty(-1).Min();

    internal void PublishTaskChange(TaskType type)
    {
        if (p_screen is not null) Event.ON_BATTLE_TARGET_CHANGE.Publish((int)type);
    }
}
