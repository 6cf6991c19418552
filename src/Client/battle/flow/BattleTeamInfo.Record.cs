using static Client.SpellEffectDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// Checks whether a player could really have given the recorded commands. The record does not show when the player chose each command. Commands that
// never ran, because the hero died or the wave ended first, are missing from the record. The replay therefore notes all events that affect the board.
// Afterwards, a search looks for a sequence of boards on which all recorded commands were possible.
public sealed partial class BattleTeamInfo
{
    /// <summary>
    /// The number of command boards after which the check of a record gives up and accepts the record. The check tries possible boards to find out
    /// whether the player could have given the recorded commands. Most battles need at most a few thousand boards. Battles with many short waves can
    /// need more.
    /// </summary>
    const int MaxTries = 40_000;

    bool isCheckingRecord;
    readonly List<BoardEvent> boardevents = [];
    PossibleBoard? firstBoard;
    /// <summary>The event that is being examined while the recorded commands are checked after a replay. Null at all other times.</summary>
    BoardEvent? currentEvent;

    /// <summary>
    /// Starts to check whether the player could have given the recorded commands. The check is only possible in a replay without a screen, and only
    /// if no opposing player's team uses the same random numbers.
    /// </summary>
    internal void StartRecordCheck() =>
        isCheckingRecord = p_core is { GetIsHadActionCommandBattle: true, p_screen: null, Rules.IsTrial: false } && HasSeparateRandom;

    bool HasSeparateRandom => p_battlerandom.HasOwnGenerator || p_core.getTeamInfo(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX) is null or { p_roleId: 0 };

    /// <summary>
    /// Stops checking whether the player could have given the recorded commands. Called when the beads on the board can no longer be predicted.
    /// </summary>
    internal void StopRecordCheck() => isCheckingRecord = false;

    /// <summary>
    /// If an effect changes which beads are dealt, stops the check of the player's recorded commands. Returns whether the check continues.
    /// </summary>
    bool ContinueRecordCheck() => isCheckingRecord = isCheckingRecord && !GetIsHadSpecialUnit()
        && GetTeamEffect(SPELL_EFFECT_UNITS_RENEWUNITS) is null && GetTeamEffect(SPELL_EFFECT_CHANGE_CREATEUNITS) is null;

    void AddBoardEvent(Func<PossibleBoard, IEnumerable<PossibleBoard>> go, bool isForeseen = true, long loses = BoardEvent.NoHero)
    {
        firstBoard ??= Save(new PossibleBoard([], [], default, 0, 0, [], 0, 0, p_beforemonstermaxactiontimes, 0));
        boardevents.Add(new BoardEvent([.. Living], GetNeedTriggerBreakThrough(), p_core.RecordIndex, isForeseen, go, loses));
    }

    /// <summary>
    /// While a battle's record is being checked, the player's real board is unknown. In this case, the change is stored, and applied later to each
    /// possible board.
    /// </summary>
    void ChangeBoard(Action change)
    {
        if (currentEvent is not null || !ContinueRecordCheck()) change();
        else AddBoardEvent(board => [BoardAfterChange(board, change)]);
    }

    PossibleBoard BoardAfterChange(PossibleBoard board, Action change)
    {
        Load(board);
        change();
        return Save(board);
    }

    /// <summary>Called before a hero starts or stops getting beads: when a hero joins the battle or is about to die.</summary>
    internal void RecordHeroChange()
    {
        if (ContinueRecordCheck()) AddBoardEvent(static board => [board]);
    }

    /// <summary>
    /// Stores the death of a hero for the check of the battle's record. The death explains why commands that the hero had not carried out yet are
    /// missing from the record.
    /// </summary>
    void RecordDeath(BattleBaseController dead)
    {
        if (!ContinueRecordCheck()) return;
        AddBoardEvent(board =>
        {
            if (IsCommandExpected(board, dead.p_id)) return [];
            long[] left = [.. board.Waiting.Where(whose => whose != dead.p_id)];
            return [board with { Waiting = left, Given = board.Given - (board.Waiting.Length - left.Length) }];
        }, loses: dead.p_id);
    }

    bool IsCommandExpected(PossibleBoard board, long hero) => Enumerable.Range(0, board.RecordedWaitingCount)
        .Any(index => p_core.RecordAt(currentEvent!.Commands, index) is { command_type: (byte)CommandType.NORMAL } record && record.casterid == hero);

    /// <summary>Stores the end of a wave for the check of the battle's record. The end of a wave cancels all waiting commands.</summary>
    internal void RecordWaveEnd()
    {
        if (!ContinueRecordCheck()) return;
        AddBoardEvent(static board => board.RecordedWaitingCount > 0 ? [] : [board with { Waiting = [], Given = 0, Run = 0, Max = 0 }], loses: BoardEvent.AllHeroes);
    }

    /// <summary>
    /// Stores the moment from which the player can choose commands again, for the check of the battle's record. The counts of commands are reset
    /// under the same conditions as in <see cref="ResetSelfBeforeEnemyActionTimes"/>.
    /// </summary>
    void RecordChoiceStart()
    {
        if (!ContinueRecordCheck()) return;
        var (max, isDuel) = (GetAliveMemberNums(), !p_core.getIsPVEBattle);
        AddBoardEvent(board => [!isDuel && board.Run < board.Max && board.Waiting.Length > 0 ? board : board with { Given = 0, Run = 0, Max = max }]);
    }

    /// <summary>Spends the points of a breakthrough, which replaces all other commands of the round.</summary>
    void SpendPoints()
    {
        m_breakscheme_point = 0;
        if (ContinueRecordCheck()) AddBoardEvent(static board => [board with { Points = 0, Given = board.Max, Run = board.Max }]);
    }

    void RecordReturnedActions(int times)
    {
        if (ContinueRecordCheck()) AddBoardEvent(board => [board with { Given = board.Given - times, Run = board.Run - times }]);
    }

    /// <summary>
    /// Records the new state of the random number generator for beads. It has changed because the next wave's defenders were created.
    /// </summary>
    internal void RecordRandomState()
    {
        if (!HasSeparateRandom) StopRecordCheck();
        var dice = p_battlerandom.State;
        if (!p_battlerandom.HasOwnGenerator && ContinueRecordCheck()) AddBoardEvent(board => [board with { Dice = dice }], isForeseen: false);
    }

    void AddRecordedCommand(command_seq record)
    {
        if (!ContinueRecordCheck()) return;
        HashSet<long> able = [.. m_members.Where(static member => member.GetSkillDataIsCanCastByUnitNums(1)).Select(static member => member.p_id)];
        var runs = record.command_type == (byte)CommandType.NORMAL ? 1 : 0;
        AddBoardEvent(board => board.Waiting switch
        {
            [] => BoardsAfter(record, board with { Given = board.Given + 1, Run = board.Run + runs }, able),
            [PossibleBoard.Recorded, .. var others] => [board with { Waiting = others, Run = board.Run + runs }],
            _ => [],
        }, isForeseen: false, BoardEvent.RunsCommand);
    }

    /// <summary>
    /// Returns all boards that are possible after a recorded command. The record does not show whether all beads were replaced before the command,
    /// either by the player or automatically. The method therefore tries the command without and with such replacements.
    /// </summary>
    List<PossibleBoard> BoardsAfter(command_seq record, PossibleBoard board, HashSet<long> able)
    {
        const int often = 200;
        List<PossibleBoard> ways = [];
        for (var times = 0; times < often; times++)
        {
            Load(board);
            if (TryUseBeads(record)) ways.Add(Save(board));
            Load(board);
            if (!GetIsCanRestUnits() && m_attackactionunits.Exists(unit => able.Contains(unit.p_unit_param))) break;
            OnResetUnits();
            board = Save(board);
        }
        return ways;
    }

    /// <summary>
    /// Removes the beads of a recorded command from the board. Returns false if the command was not possible on this board. A hero's command can only
    /// use the hero's own beads. A breakthrough (an attack by the whole team) must use all beads, and all points that the player has earned with
    /// joined beads.
    /// </summary>
    bool TryUseBeads(command_seq record)
    {
        if (record.toindex >= m_attackactionunits.Count) return false;
        var isPossible = record.command_type == (byte)CommandType.BREAK_THROUGH
            ? record.fromindex == 0 && record.toindex == m_attackactionunits.Count - 1 && record.casterid == m_breakscheme_point
            : GetUnitsFromToIndex(record.fromindex, record.toindex).TrueForAll(unit => unit.P_IsControllerUnit(record.casterid));
        if (isPossible) OnCostConnectUnit(record.fromindex, record.toindex, record.command_type);
        return isPossible;
    }

    // Searching for command boards on which the player could have given the recorded commands

    void Load(PossibleBoard board)
    {
        m_attackactionunits.Clear();
        m_attackactionunitpools.Clear();
        foreach (var unit in board.Units) m_attackactionunits.Add(unit.Copy());
        foreach (var unit in board.Pool) m_attackactionunitpools.Add(unit.Copy());
        p_battlerandom.State = board.Dice;
        m_breakscheme_point = board.Points;
        m_fixunitlimitIndex = board.LimitedDeals;
    }

    PossibleBoard Save(PossibleBoard before) => before with
    {
        Units = [.. m_attackactionunits], Pool = [.. m_attackactionunitpools], Dice = p_battlerandom.State, Points = m_breakscheme_point, LimitedDeals = m_fixunitlimitIndex,
    };

    /// <summary>
    /// Returns the number of recorded commands before the first one that the player could not have given. Returns <see cref="int.MaxValue"/> if there
    /// is no such command.
    /// </summary>
    internal int CountPossibleCommands()
    {
        var count = firstBoard is null ? int.MaxValue : SearchFrom(firstBoard);
        currentEvent = null;
        return count;
    }

    int SearchFrom(PossibleBoard first)
    {
        const int lostWeight = 4, otherWeight = 4;
        PriorityQueue<(int Event, PossibleBoard Board, bool IsTried), int> open = new();
        HashSet<(int, ulong)> known = [];
        var furthest = 0;
        Add(0, first);
        for (var tries = -boardevents.Count; tries < MaxTries && open.TryDequeue(out var candidate, out _); tries++)
        {
            if (candidate.Event == boardevents.Count) return int.MaxValue;
            currentEvent = boardevents[candidate.Event];
            furthest = Math.Max(furthest, candidate.Event);
            if (candidate.IsTried)
            {
                foreach (var other in ChoicesFrom(candidate.Board, candidate.Event)) Add(candidate.Event, other);
                continue;
            }
            if (currentEvent.IsForeseen && candidate.Board.Given < candidate.Board.Max)
                open.Enqueue(candidate with { IsTried = true }, PriorityOf(candidate.Event, candidate.Board) + otherWeight);
            foreach (var next in currentEvent.Go(candidate.Board)) Add(candidate.Event + 1, next);
        }
        return open.Count > 0 ? int.MaxValue : Math.Max(0, boardevents[furthest].Commands - 1);

        void Add(int number, PossibleBoard board)
        {
            if (known.Add((number, board.Key))) open.Enqueue((number, board, false), PriorityOf(number, board));
        }

        static int PriorityOf(int number, PossibleBoard board) => lostWeight * board.Lost - number;
    }

    /// <summary>
    /// Returns the boards that are possible after the player's next choice. The player could replace all beads, give the next recorded command, or
    /// give a command that is missing from the record because it never ran.
    /// </summary>
    IEnumerable<PossibleBoard> ChoicesFrom(PossibleBoard board, int number)
    {
        Load(board);
        if (GetIsCanRestUnits())
        {
            OnResetUnits();
            yield return Save(board);
            Load(board);
        }
        if (p_core.RecordAt(currentEvent!.Commands, board.RecordedWaitingCount) is { } next && TryUseBeads(next))
            yield return Given(Save(board), PossibleBoard.Recorded);
        for (var from = 0; from < board.Units.Length; from++)
        {
            var hero = board.Units[from].p_unit_param;
            if (!CanBeLost(number, board.RecordedWaitingCount, hero)) continue;
            for (var to = from; to < board.Units.Length && board.Units[to].p_unit_param == hero; to++) yield return Lost(from, to, CommandType.NORMAL, hero);
        }
        if (board.Waiting.Length == 0 && currentEvent.EarnsPoints && board.Points >= BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE && CanBeLost(number, 0, BoardEvent.AllHeroes))
            yield return Lost(0, board.Units.Length - 1, CommandType.BREAK_THROUGH, PossibleBoard.BreakThrough);

        PossibleBoard Lost(int from, int to, CommandType type, long whose) =>
            Given(BoardAfterChange(board, () => OnCostConnectUnit(from, to, (int)type)), whose) with { Lost = board.Lost + 1 };

        static PossibleBoard Given(PossibleBoard board, long whose) => board with { Waiting = [.. board.Waiting, whose], Given = board.Given + 1 };
    }

    /// <summary>Whether a hero's command may be missing from the record because a later event cancelled the command before it ran.</summary>
    /// <param name="number">The index of the first event after the command.</param>
    /// <param name="recordedBefore">The number of earlier recorded commands that were still waiting to run.</param>
    bool CanBeLost(int number, int recordedBefore, long hero)
    {
        foreach (var later in boardevents.Skip(number))
        {
            if (later.CancelledHero == BoardEvent.AllHeroes || later.CancelledHero == hero) return true;
            if (later.CancelledHero == BoardEvent.RunsCommand && recordedBefore-- == 0) return false;
        }
        return true;
    }
}
