using static Client.BattleDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// From a chosen run of units to a hero who acts. Choices wait for the next step, commands for the team's turn.
public sealed partial class BattleTeamInfo
{
    readonly List<BattleTeamInfoActionCommand> m_actioncommands = [];
    int m_commandsetformIndex = -1, m_commandsettoIndex = -1;
    /// <summary>The run for which the player has still to confirm the skill.</summary>
    (int From, int To) m_currentactioncommand;

    public bool GetIsHadCommands() => m_actioncommands.Count > 0;

    /// <summary>Whether a run can be used: one of the BATTLE_ACTION_UNIT_USE_RESULT constants.</summary>
    public int GetChooseIndexState(int fromindex, int toindex)
    {
        var units = GetUnitsFromToIndex(fromindex, toindex);
        if (units.Count == 0 || !CheckUnitsCanConnect(units)) return BATTLE_ACTION_UNIT_USE_RESULT_CANNOT_CONNECT;
        if (GetIsSpecialActionUnit(units, out var parameter))
            return parameter == (long)BATTLE_UNIT_SPECIAL_TYPE.WANNENG ? BATTLE_ACTION_UNIT_USE_RESULT_SINGLE_WANNENG : BATTLE_ACTION_UNIT_USE_RESULT_NORMAL;
        return p_core.getCreatureById(parameter)?.GetSkillDataIsCanCastByUnitNums(units.Count) == true ? BATTLE_ACTION_UNIT_USE_RESULT_NORMAL : BATTLE_ACTION_UNIT_USE_RESULT_NO_TARGET;
    }

    /// <summary>The player's choice, or the automatic one. It takes effect with the next step.</summary>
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
        FlyWordManager.Instance.showSystemTipsWithLanguageKey($"BATTLE_ACTION_UNIT_USE_RESULT_{result}");
    }

    /// <summary>Begins a step. True when a choice took effect.</summary>
    public bool onUpdateChooseCommand(int step)
    {
        if (m_commandsetformIndex < 0) return false;
        var (from, to) = (m_commandsetformIndex, m_commandsettoIndex);
        (m_commandsetformIndex, m_commandsettoIndex) = (-1, -1);
        // The board may have changed in between.
        var state = GetChooseIndexState(from, to);
        if (state == BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) Choose(from, to);
        else OnCanNotUse(state);
        return true;
    }

    void Choose(int fromindex, int toindex)
    {
        OwnScreen?.OnFinChooseUnit();
        if (GetIsSpecialActionUnit(GetUnitsFromToIndex(fromindex, toindex), out var heroId))
        {
            if (heroId == (long)BATTLE_UNIT_SPECIAL_TYPE.BREAKSCHEME) SetChooseBreakThrough(fromindex, toindex);
            return;
        }
        if (p_core.getCreatureById(heroId) is not { } caster) return;
        if (caster.GetRealCastSkillDataByUnitNums(toindex - fromindex + 1, out _) is not { } skill) return;
        m_currentactioncommand = (fromindex, toindex);
        if (GetIsSelfTeam() && !p_core.GetIsNeedAutoChooseAction) OwnScreen?.onChooseHeroSkill(caster, skill, fromindex, toindex);
        else AddCommandByChooseUnit(caster, skill.p_skillProto, fromindex, toindex, caster.GetAutoTargetBySkill(skill.p_skillProto));
    }

    /// <summary>The player has confirmed. A death may have changed the board since he chose: then it is no longer his run.</summary>
    public void AddCommandByChooseUnit(BattleBaseController caster, ActiveSkillData skill)
    {
        var (from, to) = m_currentactioncommand;
        var units = to < m_attackactionunits.Count ? GetUnitsFromToIndex(from, to) : [];
        if (units.Count > 0 && !GetIsSpecialActionUnit(units, out var heroId) && heroId == caster.p_id) AddCommandByChooseUnit(caster, skill, from, to, caster.GetAutoTargetBySkill(skill));
        else OnCanNotUse(BATTLE_ACTION_UNIT_USE_RESULT_CANNOT_CONNECT);
    }

    /// <summary>Uses the run and queues the hero's command.</summary>
    public void AddCommandByChooseUnit(BattleBaseController caster, ActiveSkillData skill, int fromindex, int toindex, BattleBaseController? target)
    {
        var unitnums = toindex - fromindex + 1;
        OnUseConnectUnit(fromindex, toindex, CommandType.NORMAL);
        var record = new command_seq((byte)CommandType.NORMAL, caster.p_id, (ushort)fromindex, (ushort)toindex, target?.p_id ?? 0);
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.NORMAL, unitnums, new BattleActionCommand(caster, skill, target)) { p_record = record });
    }

    void OnUseConnectUnit(int fromindex, int toindex, CommandType type)
    {
        OnCostConnectUnit(fromindex, toindex, (int)type);
        AddHadSetActionTimes();
        p_summoner.OnCostUnits(toindex - fromindex + 1);
        if (GetIsSelfTeam()) p_core.OnSelfOneCommandChooseEnd();
        OwnScreen?.onSelfPreSetActionEnd();
    }

    /// <summary>The whole board for one blow of all, the harder the more points are there.</summary>
    void SetChooseBreakThrough(int fromindex, int toindex)
    {
        OnUseConnectUnit(fromindex, toindex, CommandType.BREAK_THROUGH);
        var record = new command_seq((byte)CommandType.BREAK_THROUGH, m_breakscheme_point, (ushort)fromindex, (ushort)toindex, 0);
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.BREAK_THROUGH, m_breakscheme_point, null) { p_record = record });
    }

    /// <summary>The amulet's skill. It costs energy and no action.</summary>
    public void AddTeamSkillCommand()
    {
        p_summoner.OnCostEnergyByUsedSkill();
        AddChooseCommand(new BattleTeamInfoActionCommand(CommandType.TEAM_SKILL, 0, null) { p_record = new command_seq { command_type = (byte)CommandType.TEAM_SKILL } });
    }

    /// <summary>The opponent acts at once when he can. The player's commands wait for his turn, so that a replay runs them alike.</summary>
    void AddChooseCommand(BattleTeamInfoActionCommand teamcommand)
    {
        m_actioncommands.Add(teamcommand);
        p_core.p_screen?.AddBattleCommand(teamcommand);
        if (!GetIsSelfTeam() && p_core.GetIsCanDoTeamActionImmetily) DoTeamActionCommand();
    }

    /// <summary>Runs the next command. False when there is none.</summary>
    public bool DoTeamActionCommand()
    {
        if (P_GetIsFinAction) return false;
        if (GetIsSelfTeam() && p_core.GetIsHadActionCommandBattle)
        {
            if (p_core.replayCommandFetch() is { } record && IsPossible(record)) return DoTeamCommandAction(OfRecord(record));
            p_core.onForceDown();
            return false;
        }
        if (m_actioncommands.Count == 0) return false;
        var command = m_actioncommands[0];
        m_actioncommands.RemoveAt(0);
        return DoTeamCommandAction(GetIsSelfTeam() ? AsItIsNow(command) : command);
    }

    /// <summary>A record may come from anywhere: nobody has more points than there are, nor breaks through twice in a wave.</summary>
    bool IsPossible(command_seq record)
    {
        if (record.command_type != (byte)CommandType.BREAK_THROUGH) return true;
        var isTest = p_core.BattleType == BattleManager.BattleType.TESTBATTLE;
        var isOpen = isTest ? m_testbattlebreaktimes < MostInTest : p_core.getIsPVEBattle && !m_hadtriggerbreakthrough;
        if (isOpen && record.casterid >= (isTest ? 0 : BATTLE_BREAK_SCHEME_MIN_VALUE) && record.casterid <= BATTLE_BREAK_SCHEME_MAX_VALUE) return true;
        LoggerHelper.Error($"a replay has a break-through of {record.casterid} points, which cannot be in wave {p_core.p_battledata.p_currentdefendwave}");
        return false;
    }

    /// <summary>A hero's command of a replay.</summary>
    BattleTeamInfoActionCommand OfRecord(command_seq record)
    {
        if (record.command_type == (byte)CommandType.TEAM_SKILL) return new(CommandType.TEAM_SKILL, 0, null);
        if (record.command_type == (byte)CommandType.BREAK_THROUGH) return new(CommandType.BREAK_THROUGH, (int)record.casterid, null);
        if (record.command_type != (byte)CommandType.NORMAL) throw new NotSupportedException($"a replay has a command of type {record.command_type}");
        var unitnums = record.toindex - record.fromindex + 1;
        return Command(p_core.getCreatureById(record.casterid), unitnums, _ => p_core.getCreatureById(record.targetid), record);
    }

    /// <summary>Skill and target are found when the hero acts, not when he was chosen: a replay cannot know them earlier.</summary>
    BattleTeamInfoActionCommand AsItIsNow(BattleTeamInfoActionCommand command)
    {
        if (command.p_command is not { p_actioner: var caster }) return command;
        return Command(caster, command.p_costunitnums, caster.GetAutoTargetBySkill, command.p_record);
    }

    static BattleTeamInfoActionCommand Command(BattleBaseController? caster, int unitnums, Func<ActiveSkillData, BattleBaseController?> targetOf, command_seq? record)
    {
        var skill = caster?.GetRealCastSkillDataByUnitNums(unitnums, out _)?.p_skillProto;
        return new(CommandType.NORMAL, unitnums, skill is null ? null : new BattleActionCommand(caster!, skill, targetOf(skill))) { p_record = record };
    }

    /// <summary>The action is spent also when the hero cannot act.</summary>
    bool DoTeamCommandAction(BattleTeamInfoActionCommand command)
    {
        if (command.p_commandtype == CommandType.TEAM_SKILL)
        {
            if (GetIsSelfTeam()) p_core.DoRecordCommand(command);
            p_summoner.CaseTeamSkill();
            return true;
        }
        if (command.GetIsBreakThrough)
        {
            if (GetIsSelfTeam()) p_core.DoRecordCommand(command);
            p_core.CastTeamBreakThrough(p_index, command);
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
        // The player's next command waits until nothing acts.
        return GetIsSelfTeam() || DoTeamActionCommand();
    }

    void OnSomeOneDeadRemoveCommands(BattleBaseController dead)
    {
        var removed = m_actioncommands.FindAll(command => command.GetIsBreakThrough ? GetAliveMemberNums() == 0 : command.p_command?.p_actioner == dead);
        if (removed.Count == 0) return;
        m_actioncommands.RemoveAll(removed.Contains);
        DeleteHadSetActionTimes(removed.Count);
        p_core.p_screen?.OnBattleCommandRemoveOnSomeDead(removed);
    }

    /// <summary>Somebody who lives can cast for some number of units. Without one the team's turn is over.</summary>
    public bool GetCanAnybodyCast()
    {
        foreach (var member in m_members)
        {
            if (member.isDeadHp) continue;
            foreach (var skill in member.getAllActiveSkillDatas())
            {
                if (member.HasTargets(skill.p_skillProto)) return true;
            }
        }
        return false;
    }

    public void EndRound() => p_roundhadRunactiontimes = p_roundactiontimes;
}
