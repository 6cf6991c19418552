using static Client.BattleDefine;

namespace Client;

// Where commands come from: effects squeeze them in, monsters announce them, players choose them, replays know them.
public sealed partial class BattleCore
{
    readonly List<BattleActionCommand> p_joincommands = [];
    /// <summary>So many follow one turn. A skill that brings itself again each time would go on for ever.</summary>
    const int MaxJoined = 50;
    int m_joinedSinceTurn;
    readonly List<BattleActionCommand> m_monsterprecommands = [];
    int m_monstercommandIndex;
    bool m_isAutoBattle;

    // A replay's record and how far it has been played
    readonly List<command_seq> m_actionseqInRound = [];
    readonly List<int> m_extraactionseqInRound = [];
    int m_serverindex, m_extraserverindex;

    public BattleBaseController? GetSelfLastCommandController { get; internal set; }
    public bool GetIsNeedAutoChooseAction => m_isAutoBattle;
    public bool GetIsSeqFinish => m_serverindex >= Math.Min(m_actionseqInRound.Count, BelievedCommands);
    /// <summary>So many commands of the record are true. The replay ends with them.</summary>
    public int BelievedCommands { get; init; } = int.MaxValue;

    /// <summary>It runs before anybody's turn.</summary>
    public void pushJoinCommand(BattleActionCommand command) => p_joincommands.Add(command);

    /// <summary>The fallen keep out: their turn would end that of whoever acts next.</summary>
    BattleActionCommand? feachJoinActionCommand()
    {
        p_joincommands.RemoveAll(static command => command.p_actioner.isDead);
        if (m_joinedSinceTurn >= MaxJoined) p_joincommands.Clear();
        if (p_joincommands.Count == 0) return null;
        var first = p_joincommands[0];
        p_joincommands.RemoveAt(0);
        return first;
    }

    // Monsters

    /// <summary>Every monster whose announced skill is ready casts it, by their places.</summary>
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
            // Something else than the skill itself has stopped it: another one takes its place.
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

    /// <summary>The opposing player's team always chooses by itself.</summary>
    bool ChooseEnemyPlayerCommand()
    {
        var team = getTeamInfo(BATTLE_TEAM_DEFENCE_INDEX)!;
        if (!team.CanAnyoneCast()) team.EndRound();
        if (team.P_GetIsFinAction) return false;
        team.DoAutoChooseUnit();
        return true;
    }

    [ForScripts] public int GetMinMonsterSkillCd() => getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).Select(monster => monster.GetMonsterLeftSkillCd()).DefaultIfEmpty(int.MaxValue).Min();
    [ForScripts] public ActiveSkillData? GetMonsterHadSetSkillData(long creatureId) => getCreatureById(creatureId)?.GetMonsterPreSkillData();
    [ForScripts] public int GetMonsterSkillCd(long creatureId) => getCreatureById(creatureId)?.GetMonsterLeftSkillCd() ?? 0;

    // The player

    void SetSelfChooseSkillStatu()
    {
        if (m_selfruncommandStatu != BattleSelfRunCommandStatu.CHOOSE_SKILL)
        {
            m_selfruncommandStatu = BattleSelfRunCommandStatu.CHOOSE_SKILL;
            p_screen?.onPrepareSelfOneCommandStart();
        }
        getSelfTeamInfo().CheckAndDoAuto();
    }

    /// <summary>The player has taken a choice back.</summary>
    public void SetSelfChooseSkillUnDo() => m_selfruncommandStatu = BattleSelfRunCommandStatu.CHOOSE_SKILL;

    public void OnSelfOneCommandChooseEnd()
    {
        m_selfruncommandStatu = BattleSelfRunCommandStatu.RUNING_COMMAND;
        p_screen?.onPrepareSelfOneCommandSetFin();
    }

    /// <summary>How a screen answers <see cref="IBattleUI.onChooseHeroSkill"/>. Until then the hero has no command.</summary>
    public void AddOneSelfCommandFromUIChoose(BattleBaseController caster, ActiveSkillData skill) => getSelfTeamInfo().AddCommandByChooseUnit(caster, skill);

    /// <summary>
    /// The player lets his team choose by itself, at once if it is waiting for him. At any other time nobody may have a target, and a board
    /// dealt anew for that would be one that his record cannot explain.
    /// </summary>
    public void setIsAuto(bool isautobattle)
    {
        m_isAutoBattle = isautobattle;
        if (isautobattle && IsInSelfChooseSkillCommand && IsWaitingForChoice) getSelfTeamInfo().CheckAndDoAuto();
    }

    public int GetTeamCanActionTimes(int teamIndex) => getTeamInfo(teamIndex)?.P_RoundActionTimes ?? 0;
    public int GetTeamLeftActionTimes(int teamIndex) => getTeamInfo(teamIndex)?.P_LeftRoundActionTimes ?? 0;

    // The record

    /// <summary>Notes what the player's team does, with the target that it has now.</summary>
    public void DoRecordCommand(BattleTeamInfoActionCommand command)
    {
        if (GetIsHadActionCommandBattle || command.p_record is not { } record) return;
        record.targetid = command.p_command?.p_command.p_target?.p_id ?? 0;
        p_battledata.recordRoundAction(record);
    }

    /// <summary>How many commands have run.</summary>
    internal int RecordIndex => m_serverindex;

    /// <summary>What the player chose so many choices after a place in the record.</summary>
    internal command_seq? RecordAt(int index, int choices)
    {
        for (var i = index; i < m_actionseqInRound.Count; i++)
        {
            if (m_actionseqInRound[i].command_type != (byte)BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.TEAM_SKILL && choices-- == 0) return m_actionseqInRound[i];
        }
        return null;
    }

    public command_seq? replayCommandFetch() => GetIsSeqFinish ? null : m_actionseqInRound[m_serverindex++];

    /// <summary>No board and no amulet holds as much.</summary>
    const int MaxOfTeam = 2 * BATTLE_TEAM_SKILL_MAX_ENERGY_NUM;

    /// <summary>What an effect reads of a team's board or energy. The player's is noted: a replay has neither.</summary>
    public int ReadOfTeam(int teamIndex, int value)
    {
        if (teamIndex != BATTLE_TEAM_ATTACK_INDEX) return value;
        if (GetIsHadActionCommandBattle) return Math.Clamp(replayExtraCommandFetch(), 0, MaxOfTeam);
        p_battledata.recordCommandExtraArgs(value);
        return value;
    }

    /// <summary>What an effect read of the player's board, which a replay lacks; 0 at the end.</summary>
    public int replayExtraCommandFetch() => m_extraserverindex < m_extraactionseqInRound.Count ? m_extraactionseqInRound[m_extraserverindex++] : 0;
}
