using static Shared.BattleDefine;

namespace Client;

public sealed class BattleBaseControllerCommand(ActiveSkillData skilldata, BattleBaseController? target, DAMAGE_FROM_TYPE damagetype, BattleBaseController? beguarder, int serisetimes)
{
    public ActiveSkillData p_skillData = skilldata;
    /// <summary>The skill's target. Null if the skill chooses its own.</summary>
    public BattleBaseController? p_target = target;
    public BattleBaseController? p_beguarder = beguarder;
    public DAMAGE_FROM_TYPE p_skillfromtype = damagetype;
    /// <summary>How many more times the skill is repeated.</summary>
    public int p_serisetimes = serisetimes;

    public int p_costunitnums { get; private set; }
    public bool p_ignorebecontroller { get; private set; }
    public int p_skillId => p_skillData.m_skillId;

    public void SetCostUnitNums(int costunitnums) => p_costunitnums = costunitnums;

    /// <summary>Sets whether the command runs even if the fighter is paralysed.</summary>
    public void SetIgnoreBeController(bool ignorebecontroller) => p_ignorebecontroller = ignorebecontroller;

    [ForScripts] public bool GetIgnoreBeController() => p_ignorebecontroller;

    public bool getIsGainCommand() => active_skill_proto.Instance.FindById(p_skillId)?.effect_type == SkillDefine.SKILL_EFFECT_TYPE_BUFF;
}

public sealed class BattleActionCommand(BattleBaseController actioner, BattleBaseControllerCommand command)
{
    public BattleActionCommand(BattleBaseController actioner, ActiveSkillData skillData, BattleBaseController? target)
        : this(actioner, new BattleBaseControllerCommand(skillData, target, DAMAGE_FROM_TYPE.DIRECT_SELF, null, 0)) { }

    public BattleBaseController p_actioner = actioner;
    public BattleBaseControllerCommand p_command = command;

    public bool getIsGainCommand() => p_command.getIsGainCommand();
    [ForScripts] public bool getIsSelfCommand() => p_command.p_target == p_actioner;
    [ForScripts] public bool getIsHadFixTarget() => p_command.p_target is not null;
}

public sealed class BattleTeamInfoActionCommand
{
    public enum BattleTeamInfoActionCommandType { NORMAL = 1, BREAK_THROUGH = 2, TEAM_SKILL = 3 }

    public BattleTeamInfoActionCommand(BattleTeamInfoActionCommandType commandtype, int costunitnums, BattleActionCommand? command)
    {
        p_commandtype = commandtype;
        p_costunitnums = costunitnums;
        p_command = command;
        command?.p_command.SetCostUnitNums(costunitnums);
    }

    public BattleTeamInfoActionCommandType p_commandtype { get; }
    /// <summary>
    /// The number of beads that the command uses. For a breakthrough (an attack by the whole team), this is the number of points that the attack
    /// costs.
    /// </summary>
    public int p_costunitnums { get; }
    /// <summary>The hero's command. Null for a breakthrough and for the amulet's skill.</summary>
    public BattleActionCommand? p_command { get; }
    /// <summary>The command's entry for the battle's record. It is only added when the command runs.</summary>
    public command_seq? p_record { get; init; }

    public bool GetIsNeedRunActionTimes => p_commandtype == BattleTeamInfoActionCommandType.NORMAL;
    public bool GetIsBreakThrough => p_commandtype == BattleTeamInfoActionCommandType.BREAK_THROUGH;
}
