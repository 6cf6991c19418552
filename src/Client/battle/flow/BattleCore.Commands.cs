using static Shared.BattleDefine;

namespace Client;

// The sources of commands: effects insert them, monsters announce them, players choose them, and replays read them from the record.
public sealed partial class BattleCore
{
    readonly List<BattleActionCommand> p_joincommands = [];
    /// <summary>The maximum number of commands that effects insert in each turn. Without it, a skill that triggers itself would never end.</summary>
    const int MaxInsertedCommands = 50;
    int m_joinedSinceTurn;
    readonly List<BattleActionCommand> m_monsterprecommands = [];
    int m_monstercommandIndex;
    bool m_isAutoBattle;

    // For replays: the recorded commands, the recorded amounts of beads and energy on which effects depended, and the index of the next entry in each
    // of these two lists
    readonly List<command_seq> m_actionseqInRound = [];
    readonly List<int> m_extraactionseqInRound = [];
    int m_serverindex, m_extraserverindex;

    public BattleBaseController? GetSelfLastCommandController { get; internal set; }
    public bool GetIsNeedAutoChooseAction => m_isAutoBattle;
    public bool GetIsSeqFinish => m_serverindex >= Math.Min(m_actionseqInRound.Count, ValidCommandCount);
    /// <summary>The number of valid commands in the record. The replay ends after them.</summary>
    public int ValidCommandCount { get; init; } = int.MaxValue;

    /// <summary>Inserts a command that runs before the next turn.</summary>
    public void pushJoinCommand(BattleActionCommand command) => p_joincommands.Add(command);

    /// <summary>Counts a skill that its caster repeats in the same turn. Returns false if effects have already inserted too many commands.</summary>
    internal bool TryCountRepeat() => m_joinedSinceTurn++ < MaxInsertedCommands;

    /// <summary>
    /// Returns the next command that an effect has inserted, or null. Drops the commands of dead fighters, since running one of them would end the
    /// next fighter's turn.
    /// </summary>
    BattleActionCommand? feachJoinActionCommand()
    {
        p_joincommands.RemoveAll(static command => command.p_actioner.isDead);
        if (m_joinedSinceTurn >= MaxInsertedCommands) p_joincommands.Clear();
        if (p_joincommands.Count == 0) return null;
        var first = p_joincommands[0];
        p_joincommands.RemoveAt(0);
        return first;
    }

    /// <summary>Adds the commands of all monsters whose announced skill is ready, in the order of their positions.</summary>
    void AddMonsterCommand()
    {
        foreach (var monster in getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).OrderBy(monster => monster.p_locationIndex))
        {
            if (!monster.GetIsMonsterCanCastSkill() || monster.GetMonsterNeedCastSkillData() is not { } skill) continue;
            var command = new BattleTeamInfoActionCommand(BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.NORMAL, skill.m_cost_magic, new BattleActionCommand(monster, skill, null));
            m_monsterprecommands.Add(command.p_command!);
            if (!skill.IsNormalSkill) playSkillRoundActionEffect(monster);
            p_screen?.AddBattleCommand(command);
        }
    }

    BattleActionCommand? FeachMonsterRoundActionCommand()
    {
        while (m_monstercommandIndex < m_monsterprecommands.Count)
        {
            var command = m_monsterprecommands[m_monstercommandIndex++];
            if (command.p_actioner.CheckAndDoWhenRunCommand(command)) return command;
            closeSkillRoundActionEffect(command.p_actioner);
            // The monster itself can act, but a buff has cancelled the command. The monster therefore loses the announced skill and chooses a new
            // one.
            if (command.p_actioner.getAttackStatuWhenRunCommand(command.p_command) == 0) command.p_actioner.PreSetSkillData(true);
            p_screen?.OnBattleCommandRunEnd(BATTLE_TEAM_DEFENCE_INDEX);
        }
        return null;
    }

    bool ChooseMonsterCommand()
    {
        if (FeachMonsterRoundActionCommand() is not { } command) return false;
        setNewRounder(command, true);
        return true;
    }

    /// <summary>Chooses a command for the opposing player's team, which always plays automatically.</summary>
    bool ChooseEnemyPlayerCommand()
    {
        var team = getTeamInfo(BATTLE_TEAM_DEFENCE_INDEX)!;
        if (!team.CanAnyoneCast()) team.EndRound();
        if (team.P_GetIsFinAction) return false;
        team.DoAutoChooseUnit();
        return true;
    }

    [ForScripts] public int GetMinMonsterSkillCd() =>
        getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).Select(monster => monster.GetMonsterLeftSkillCd()).DefaultIfEmpty(int.MaxValue).Min();
    [ForScripts] public ActiveSkillData? GetMonsterHadSetSkillData(long creatureId) => getCreatureById(creatureId)?.GetMonsterPreSkillData();
    [ForScripts] public int GetMonsterSkillCd(long creatureId) => getCreatureById(creatureId)?.GetMonsterLeftSkillCd() ?? 0;

    void SetSelfChooseSkillStatu()
    {
        if (m_selfruncommandStatu != BattleSelfRunCommandStatu.CHOOSE_SKILL)
        {
            m_selfruncommandStatu = BattleSelfRunCommandStatu.CHOOSE_SKILL;
            p_screen?.onPrepareSelfOneCommandStart();
        }
        getSelfTeamInfo().CheckAndDoAuto();
    }

    /// <summary>Called when the player cancels the choice of a skill.</summary>
    public void SetSelfChooseSkillUnDo() => m_selfruncommandStatu = BattleSelfRunCommandStatu.CHOOSE_SKILL;

    /// <summary>Called when the player has chosen beads. Empty, so that scripts can add to it.</summary>
    public void SetSelfChooseSkillEnd() { }

    public void OnSelfOneCommandChooseEnd()
    {
        m_selfruncommandStatu = BattleSelfRunCommandStatu.RUNING_COMMAND;
        p_screen?.onPrepareSelfOneCommandSetFin();
    }

    /// <summary>
    /// Adds the player's choice to the team's commands. A screen must call this in response to <see cref="IBattleUI.onChooseHeroSkill"/>, since the
    /// hero has no command before that.
    /// </summary>
    public void AddOneSelfCommandFromUIChoose(BattleBaseController caster, ActiveSkillData skill) => getSelfTeamInfo().AddCommandByChooseUnit(caster, skill);

    /// <summary>
    /// Switches automatic play on or off. Chooses beads immediately only if the battle is waiting for the player. At other times, the heroes may have
    /// no targets, so that no bead can be used. Automatic play would replace all beads in this case, and the battle would no longer match its record.
    /// </summary>
    public void setIsAuto(bool isautobattle)
    {
        m_isAutoBattle = isautobattle;
        if (isautobattle && IsInSelfChooseSkillCommand && IsWaitingForChoice) getSelfTeamInfo().CheckAndDoAuto();
    }

    public int GetTeamCanActionTimes(int teamIndex) => getTeamInfo(teamIndex)?.P_RoundActionTimes ?? 0;
    public int GetTeamLeftActionTimes(int teamIndex) => getTeamInfo(teamIndex)?.P_LeftRoundActionTimes ?? 0;

    public void DoRecordCommand(BattleTeamInfoActionCommand command)
    {
        if (GetIsHadActionCommandBattle || command.p_record is not { } record) return;
        record.targetid = command.p_command?.p_command.p_target?.p_id ?? 0;
        p_battledata.recordRoundAction(record);
    }

    /// <summary>The number of recorded commands that have run.</summary>
    internal int RecordIndex => m_serverindex;

    /// <summary>
    /// Returns one of the player's choices from the record. The search starts at <c>index</c>, and first skips the number of choices given by
    /// <c>choices</c>. Casts of the amulet's skill do not count as choices.
    /// </summary>
    internal command_seq? RecordAt(int index, int choices)
    {
        for (var i = index; i < m_actionseqInRound.Count; i++)
        {
            if (m_actionseqInRound[i].command_type != (byte)BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.TEAM_SKILL && choices-- == 0)
                return m_actionseqInRound[i];
        }
        return null;
    }

    public command_seq? replayCommandFetch() => GetIsSeqFinish ? null : m_actionseqInRound[m_serverindex++];

    /// <summary>The maximum that a replay accepts for a recorded amount of beads or energy. No team can ever have this much.</summary>
    const int MaxRecordedValue = 2 * BATTLE_TEAM_SKILL_MAX_ENERGY_NUM;

    /// <summary>
    /// Effects call this method with a number that depends on a team's beads or energy. In the original battle, returns this number, and records it
    /// if the team is the player's. In a replay, the beads and energy of the player's team are unknown, so the method returns the recorded number for
    /// this team.
    /// </summary>
    public int RecordOrReplay(int teamIndex, int value)
    {
        if (teamIndex != BATTLE_TEAM_ATTACK_INDEX) return value;
        if (GetIsHadActionCommandBattle) return Math.Clamp(replayExtraCommandFetch(), 0, MaxRecordedValue);
        p_battledata.recordCommandExtraArgs(value);
        return value;
    }

    /// <summary>Returns the next number that <see cref="RecordOrReplay"/> recorded in the original battle, or 0 if there are no more.</summary>
    public int replayExtraCommandFetch() => m_extraserverindex < m_extraactionseqInRound.Count ? m_extraactionseqInRound[m_extraserverindex++] : 0;
}
