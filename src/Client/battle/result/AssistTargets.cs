using static Client.AttrKeyDefine;

namespace Client;

/// <summary>How far the targets have come that a lent hero brings along.</summary>
public static class AssistTargets
{
    const int Bosses = 80001, Monsters = 80002, Friends = 80003, Actions = 80004, OwnHealth = 80005, TeamHealth = 80006, LastSkills = 80008;
    const int Whole = 1000;

    public static BattleBaseController? Helper(BattleCore battle) =>
        battle.getTeamInfo(BattleDefine.BATTLE_TEAM_ATTACK_INDEX)?.getMembers().Find(static member => member.p_data.getValueInt32(ATTR_HERO_TYPE) == CreatureDefine.HEROTYPE_ASSIST);

    /// <summary>Targets of health hold or do not hold; all others count up to their goal.</summary>
    public static bool IsFin(BattleCore battle, quest_protoItem target) =>
        Helper(battle) is not null && Value(battle, target) >= (target.desType is OwnHealth or TeamHealth ? 1 : target.maxval);

    public static int Value(BattleCore battle, quest_protoItem target)
    {
        if (Helper(battle) is not { } helper) return 0;
        var wanted = target.param.FirstOrDefault();
        BattleBaseController[] team = [.. battle.getTeamInfo(helper.p_teamIndex)!.getMembers()];
        return target.desType switch
        {
            Bosses => Kills(battle, helper, areBosses: true),
            Monsters => Kills(battle, helper, areBosses: false),
            Friends => team.Count(member => member != helper && member.p_data.getValueInt32(ATTR_PROTOID) == wanted),
            Actions => helper.GetActionTimes(),
            OwnHealth => Health(helper) >= wanted ? 1 : 0,
            TeamHealth => team.Where(static member => !member.isDeadHp).Select(Health).DefaultIfEmpty(-1).Min() >= wanted ? 1 : 0,
            LastSkills => helper.p_assistRecord?.GetAssistUseSkillInLastRound() ?? 0,
            _ => helper.p_assistRecord?.GetAssistantTaskValue(target.desType) ?? 0,
        };
    }

    static int Kills(BattleCore battle, BattleBaseController helper, bool areBosses) => !battle.getIsPVEBattle || !helper.P_IsPlayer ? 0
        : helper.GetBattleKillStatics().Where(kill => creature_proto.Instance.Find($"{kill.kill_protoid}")?.type == CreatureDefine.TYPE_BOSS == areBosses).Sum(static kill => kill.kill_times);

    static long Health(BattleBaseController member) => member.p_data.getValueInt64(ATTR_HPMAX) is > 0 and var most ? member.p_data.getCurHp() * Whole / most : 0;
}
