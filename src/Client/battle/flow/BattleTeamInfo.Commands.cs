using static Shared.BattleDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;
using static Shared.CommonValueDefine;

namespace Client;

// Turns the beads that a player chooses into a hero's command. Choices take effect in the battle's next step, and commands run in the team's turn.
public sealed partial class BattleTeamInfo
{
    readonly List<BattleTeamInfoActionCommand> m_actioncommands = [];
    int m_commandsetformIndex = -1, m_commandsettoIndex = -1;
    /// <summary>The range of beads that was chosen last. Kept until the screen has shown the skill.</summary>
    (int From, int To) m_currentactioncommand;

    public bool GetIsHadCommands() => m_actioncommands.Count > 0;

    /// <summary>
    /// Checks whether a command can use the beads in this range of the board. Returns one of the BATTLE_ACTION_UNIT_USE_RESULT constants.
    /// </summary>
    public int GetChooseIndexState(int fromindex, int toindex)
    {
        var units = GetUnitsFromToIndex(fromindex, toindex);
        if (units.Count == 0 || !CheckUnitsCanConnect(units)) return BATTLE_ACTION_UNIT_USE_RESULT_CANNOT_CONNECT;
        if (GetIsSpecialActionUnit(units, out var parameter))
            return parameter == (long)BATTLE_UNIT_SPECIAL_TYPE.WANNENG ? BATTLE_ACTION_UNIT_USE_RESULT_SINGLE_WANNENG : BATTLE_ACTION_UNIT_USE_RESULT_NORMAL;
        return p_core.getCreatureById(parameter)?.GetSkillDataIsCanCastByUnitNums(units.Count) == true ? BATTLE_ACTION_UNIT_USE_RESULT_NORMAL : BATTLE_ACTION_UNIT_USE_RESULT_NO_TARGET;
    }

    /// <summary>
    /// Chooses a range of beads. The choice comes from the player or from automatic play, and takes effect in the battle's next step.
    /// </summary>
    public void OnUIChooseUnit(int fromindex, int toindex, bool isauto)
    {
        var state = GetChooseIndexState(fromindex, toindex);
        if (state == BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) (m_commandsetformIndex, m_commandsettoIndex) = (fromindex, toindex);
        else OnCanNotUse(state);
    }

    void OnCanNotUse(int result)
    {
        if (OwnScreen is not { } screen) return;
        screen.OnCannotUseChoosedUnits();
        Notify($"BATTLE_ACTION_UNIT_USE_RESULT_{result}");
    }

    /// <summary>Uses the beads that have been chosen since the last step. Returns false if no beads have been chosen.</summary>
    public bool onUpdateChooseCommand(int step)
    {
        if (m_commandsetformIndex < 0) return false;
        var (from, to) = (m_commandsetformIndex, m_commandsettoIndex);
        (m_commandsetformIndex, m_commandsettoIndex) = (-1, -1);
        // Checks the choice again, since the board may have changed in the meantime.
        var state = GetChooseIndexState(from, to);
        if (state == BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) Choose(from, to);
        else OnCanNotUse(state);
        return true;
    }

    void Choose(int fromindex, int toindex)
    {
        OwnScreen?.OnFinChooseUnit();
        if (GetIsSelfTeam()) p_core.SetSelfChooseSkillEnd();
        if (GetIsSpecialActionUnit(GetUnitsFromToIndex(fromindex, toindex), out var heroId))
        {
            UseSpecialUnits(fromindex, toindex, (BATTLE_UNIT_SPECIAL_TYPE)heroId);
            return;
        }
        if (p_core.getCreatureById(heroId) is not { } caster || caster.GetRealCastSkillDataByUnitNums(toindex - fromindex + 1, out _) is not { } skill) return;
        m_currentactioncommand = (fromindex, toindex);
        if (GetIsSelfTeam() && !p_core.GetIsNeedAutoChooseAction) OwnScreen?.onChooseHeroSkill(caster, skill, fromindex, toindex);
        else AddCommandByChooseUnit(caster, skill.p_skillProto, fromindex, toindex, caster.GetAutoTargetBySkill(skill.p_skillProto));
    }

    /// <summary>
    /// Queues the skill of the beads that the player has chosen. If these beads are no longer on the board, for example after a death, the choice is
    /// dropped.
    /// </summary>
    public void AddCommandByChooseUnit(BattleBaseController caster, ActiveSkillData skill)
    {
        var (from, to) = m_currentactioncommand;
        var units = to < m_attackactionunits.Count ? GetUnitsFromToIndex(from, to) : [];
        if (units.Count > 0 && !GetIsSpecialActionUnit(units, out var heroId) && heroId == caster.p_id)
            AddCommandByChooseUnit(caster, skill, from, to, caster.GetAutoTargetBySkill(skill));
        else OnCanNotUse(BATTLE_ACTION_UNIT_USE_RESULT_CANNOT_CONNECT);
    }

    public void AddCommandByChooseUnit(BattleBaseController caster, ActiveSkillData skill, int fromindex, int toindex, BattleBaseController? target)
    {
        if (GetIsSelfTeam()) p_core.GetSelfLastCommandController = caster;
        UseUnits(fromindex, toindex, CommandType.NORMAL);
        var record = new command_seq((byte)CommandType.NORMAL, caster.p_id, (ushort)fromindex, (ushort)toindex, target?.p_id ?? 0);
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.NORMAL, toindex - fromindex + 1, new BattleActionCommand(caster, skill, target)) { p_record = record });
    }

    void UseUnits(int fromindex, int toindex, CommandType type)
    {
        OnCostConnectUnit(fromindex, toindex, (int)type);
        AddHadSetActionTimes();
        p_summoner.OnCostUnits(toindex - fromindex + 1);
        if (GetIsSelfTeam()) p_core.OnSelfOneCommandChooseEnd();
        OwnScreen?.onSelfPreSetActionEnd();
    }

    /// <summary>Queues the amulet's skill, which costs energy but no action.</summary>
    public void AddTeamSkillCommand()
    {
        p_summoner.OnCostEnergyByUsedSkill();
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.TEAM_SKILL, 0, null) { p_record = new command_seq { command_type = (byte)CommandType.TEAM_SKILL } });
    }

    /// <summary>
    /// Queues a command. The opponent's command runs immediately if possible. The player's command waits for the team's turn, because a replay also
    /// runs the player's commands in the team's turn. An earlier start could lead to a different result.
    /// </summary>
    void AddChooseCommand(BattleTeamInfoActionCommand teamcommand)
    {
        m_actioncommands.Add(teamcommand);
        p_core.p_screen?.AddBattleCommand(teamcommand);
        if (!GetIsSelfTeam() && p_core.GetIsCanDoTeamActionImmetily) DoTeamActionCommand();
    }

    public bool DoTeamActionCommand()
    {
        if (P_GetIsFinAction) return false;
        if (GetIsSelfTeam() && p_core.GetIsHadActionCommandBattle)
        {
            if (p_core.replayCommandFetch() is { } record && CommandOf(record) is { } known) return DoTeamCommandAction(known);
            p_core.onForceDown();
            return false;
        }
        if (m_actioncommands.Count == 0) return false;
        var command = m_actioncommands[0];
        m_actioncommands.RemoveAt(0);
        return DoTeamCommandAction(GetIsSelfTeam() ? UpdateSkillAndTarget(command) : command);
    }

    /// <summary>Converts a recorded command to a command of the team. Returns null if the team could not have given the recorded command.</summary>
    BattleTeamInfoActionCommand? CommandOf(command_seq record)
    {
        var unitnums = record.toindex - record.fromindex + 1;
        var caster = getMemberById(record.casterid);
        var isRun = unitnums >= 1 && unitnums <= GameUtils.getCommanValue(COMMON_FOUR_UNITS_LIMIT_VALUE);
        switch ((CommandType)record.command_type)
        {
            case CommandType.TEAM_SKILL when p_core.Rules.IsTrial || p_core.p_screen is not null || p_summoner.TryCountCast(): return new(CommandType.TEAM_SKILL, 0, null);
            case CommandType.BREAK_THROUGH when isRun && CouldBreakThrough(record.casterid):
                AddRecordedCommand(record);
                p_summoner.OnUnitsRecorded(unitnums);
                return new(CommandType.BREAK_THROUGH, (int)record.casterid, null);
            case CommandType.NORMAL when caster is not null && isRun:
                AddRecordedCommand(record);
                p_summoner.OnUnitsRecorded(unitnums);
                return CreateCommand(caster, unitnums, _ => p_core.getCreatureById(record.targetid), record);
        }
        LoggerHelper.Error($"the record of a battle has an impossible command: type {record.command_type}, caster {record.casterid}, {unitnums} units");
        return null;
    }

    /// <summary>
    /// Chooses the skill again when the hero acts. The record of a battle contains the beads but not the skill, so a replay can only choose the skill
    /// at this time. The original battle must do the same to have the same result. The hero keeps the chosen target while the target is alive.
    /// </summary>
    BattleTeamInfoActionCommand UpdateSkillAndTarget(BattleTeamInfoActionCommand command)
    {
        if (command.p_command is not { p_actioner: var caster, p_command.p_target: var chosen }) return command;
        return CreateCommand(caster, command.p_costunitnums, skill => skill.IsNeedAssign && chosen is { isDeadHp: false } ? chosen : caster.GetAutoTargetBySkill(skill), command.p_record);
    }

    static BattleTeamInfoActionCommand CreateCommand(BattleBaseController? caster, int unitnums, Func<ActiveSkillData, BattleBaseController?> targetOf, command_seq? record)
    {
        var skill = caster?.GetRealCastSkillDataByUnitNums(unitnums, out _)?.p_skillProto;
        return new(CommandType.NORMAL, unitnums, skill is null ? null : new BattleActionCommand(caster!, skill, targetOf(skill))) { p_record = record };
    }

    /// <summary>Runs a command. Uses up one of the team's actions even if the hero cannot act.</summary>
    bool DoTeamCommandAction(BattleTeamInfoActionCommand command)
    {
        if (!command.GetIsNeedRunActionTimes)
        {
            if (GetIsSelfTeam()) p_core.DoRecordCommand(command);
            if (command.GetIsBreakThrough) p_core.CastTeamBreakThrough(p_index, command);
            else p_summoner.CaseTeamSkill();
            return true;
        }
        p_core.SetLastActionTeamIndex(p_index);
        AddHadRunActionTimes();
        SetActionCostUnitNums(command.p_costunitnums);
        if (GetIsSelfTeam()) p_core.DoRecordCommand(command);
        if (command.p_command is { } action && action.p_actioner.CheckAndDoWhenRunCommand(action))
        {
            p_core.SetNewRounderFromTeamAction(command);
            OwnScreen?.OnSelfRunCommand(command);
            return true;
        }
        OwnScreen?.OnSelfCannotRunCommand(command);
        p_core.p_screen?.OnBattleCommandRunEnd(p_index);
        // The hero could not carry out this command. The opponent's team immediately continues with its next command. For the player's team, the
        // result is true, so that the caller waits for the battle's next step.
        return GetIsSelfTeam() || DoTeamActionCommand();
    }

    void OnSomeOneDeadRemoveCommands(BattleBaseController dead)
    {
        var removed = m_actioncommands.FindAll(command => command.p_command?.p_actioner == dead || command.GetIsBreakThrough && GetAliveMemberNums() == 0);
        if (removed.Count == 0) return;
        m_actioncommands.RemoveAll(removed.Contains);
        DeleteHadSetActionTimes(removed.Count);
        p_core.p_screen?.OnBattleCommandRemoveOnSomeDead(removed);
    }

    /// <summary>Whether any living member has a skill for which there is a target now. If not, the team's turn is over.</summary>
    public bool CanAnyoneCast() => m_members.Exists(static member => !member.isDeadHp && member.CanCast());

    public void EndRound() => p_roundhadRunactiontimes = p_roundactiontimes;
}
