namespace Client;

/// <summary>A command in a team's queue.</summary>
public sealed class BattleTeamInfoActionCommand
{
    public enum BattleTeamInfoActionCommandType { NORMAL = 1, BREAK_THROUGH = 2, TEAM_SKILL = 3 }

    public BattleTeamInfoActionCommand(BattleTeamInfoActionCommandType commandtype, int costunitnums, BattleActionCommand? command)
    {
        (p_commandtype, p_costunitnums, p_command) = (commandtype, costunitnums, command);
        command?.p_command.SetCostUnitNums(costunitnums);
    }

    public BattleTeamInfoActionCommandType p_commandtype { get; }
    /// <summary>The number of beads, or the points of a break-through.</summary>
    public int p_costunitnums { get; }
    /// <summary>Null, except for a hero's skill.</summary>
    public BattleActionCommand? p_command { get; }
    /// <summary>The command's entry for the battle's record. It is only added when the command runs.</summary>
    public command_seq? p_record { get; init; }

    public bool GetIsNeedRunActionTimes => p_commandtype == BattleTeamInfoActionCommandType.NORMAL;
    public bool GetIsBreakThrough => p_commandtype == BattleTeamInfoActionCommandType.BREAK_THROUGH;
}
