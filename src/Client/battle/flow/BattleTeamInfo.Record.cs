using static Client.SpellEffectDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// Checks whether a player could really have given the recorded commands. The record does not contain when the player chose each command, nor the
// commands that never ran because the hero died or the wave ended first. The replay therefore notes all events that affect the board. Afterwards, a
// search looks for a sequence of boards on which all recorded commands were possible.
public sealed partial class BattleTeamInfo
{
    /// <summary>
    /// The maximum number of boards to try, in addition to one for each event. If the search reaches this maximum, the record is accepted. Most
    /// battles need at most a few thousand boards. Battles with many short waves can need more, since many of the player's commands were lost at the
    /// end of a wave.
    /// </summary>
    const int MaxTries = 40_000;

    bool isCheckingRecord;
    readonly List<BoardEvent> boardevents = [];
    PossibleBoard? firstBoard;
    /// <summary>The event that the search is looking at. Null outside the search.</summary>
    BoardEvent? currentEvent;

    /// <summary>
    /// Starts the check of the record. The check is only possible in a replay without a screen, and only if no opposing player's team uses the same
    /// random numbers.
    /// </summary>
    internal void StartRecordCheck() => isCheckingRecord = p_core is { GetIsHadActionCommandBattle: true, p_screen: null, Rules.IsTrial: false } && HasSeparateRandom;

    bool HasSeparateRandom => p_battlerandom.IsAlone || p_core.getTeamInfo(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX) is null or { p_roleId: 0 };

    /// <summary>Stops checking the record. Called by effects that deal beads at unpredictable times.</summary>
    internal void StopRecordCheck() => isCheckingRecord = false;

    /// <summary>Whether the record is still being checked. Stops the check if an effect changes which beads are dealt.</summary>
    bool ContinueRecordCheck() => isCheckingRecord = isCheckingRecord && !GetIsHadSpecialUnit()
        && GetTeamEffect(SPELL_EFFECT_UNITS_RENEWUNITS) is null && GetTeamEffect(SPELL_EFFECT_CHANGE_CREATEUNITS) is null;

    void NoteForBoard(Func<PossibleBoard, IEnumerable<PossibleBoard>> go, bool isForeseen = true, long loses = BoardEvent.Nobodys)
    {
        firstBoard ??= Save(new PossibleBoard([], [], default, 0, 0, [], 0, 0, p_beforemonstermaxactiontimes, 0));
        boardevents.Add(new BoardEvent([.. Living], GetNeedTriggerBreakThrough(), p_core.RecordIndex, isForeseen, go, loses));
    }

    /// <summary>Changes the board. If the record is being checked, the change is only noted for the search.</summary>
    void OnBoard(Action change)
    {
        if (currentEvent is not null || !ContinueRecordCheck()) change();
        else NoteForBoard(board => [Changed(board, change)]);
    }

    PossibleBoard Changed(PossibleBoard board, Action change)
    {
        Load(board);
        change();
        return Save(board);
    }

    /// <summary>Called before the set of heroes who get beads changes, for example when a hero is about to die.</summary>
    internal void NoteHeroChange()
    {
        if (ContinueRecordCheck()) NoteForBoard(static board => [board]);
    }

    /// <summary>Notes that a hero has died. The hero's waiting commands are therefore missing from the record.</summary>
    void LoseCommandsOf(BattleBaseController dead)
    {
        if (!ContinueRecordCheck()) return;
        NoteForBoard(board =>
        {
            if (IsAwaited(board, dead.p_id)) return [];
            long[] left = [.. board.Waiting.Where(whose => whose != dead.p_id)];
            return [board with { Waiting = left, Given = board.Given - (board.Waiting.Length - left.Length) }];
        }, loses: dead.p_id);
    }

    bool IsAwaited(PossibleBoard board, long hero) => Enumerable.Range(0, board.WaitingOfRecord)
        .Any(place => p_core.RecordAt(currentEvent!.Commands, place) is { command_type: (byte)CommandType.NORMAL } record && record.casterid == hero);

    /// <summary>Notes that the end of the wave cancels all waiting commands.</summary>
    internal void LoseAllCommands()
    {
        if (!ContinueRecordCheck()) return;
        NoteForBoard(static board => board.WaitingOfRecord > 0 ? [] : [board with { Waiting = [], Given = 0, Run = 0, Max = 0 }], loses: BoardEvent.Everybodys);
    }

    /// <summary>Notes that the player can choose commands again. Follows the same rules as <see cref="ResetSelfBeforeEnemyActionTimes"/>.</summary>
    void BeginToChoose()
    {
        if (!ContinueRecordCheck()) return;
        var (max, isDuel) = (GetAliveMemberNums(), !p_core.getIsPVEBattle);
        NoteForBoard(board => [!isDuel && board.Run < board.Max && board.Waiting.Length > 0 ? board : board with { Given = 0, Run = 0, Max = max }]);
    }

    /// <summary>Spends the points of a break-through, which replaces all other commands of the round.</summary>
    void SpendPoints()
    {
        m_breakscheme_point = 0;
        if (ContinueRecordCheck()) NoteForBoard(static board => [board with { Points = 0, Given = board.Max, Run = board.Max }]);
    }

    void GiveActionsBack(int times)
    {
        if (ContinueRecordCheck()) NoteForBoard(board => [board with { Given = board.Given - times, Run = board.Run - times }]);
    }

    /// <summary>
    /// Records the new state of the random number generator for beads. It has changed because the next wave's defenders were created.
    /// </summary>
    internal void TakeNewDice()
    {
        if (!HasSeparateRandom) StopRecordCheck();
        var dice = p_battlerandom.State;
        if (!p_battlerandom.IsAlone && ContinueRecordCheck()) NoteForBoard(board => [board with { Dice = dice }], isForeseen: false);
    }

    void UseUnitsOf(command_seq record)
    {
        if (!ContinueRecordCheck()) return;
        HashSet<long> able = [.. m_members.Where(static member => member.GetSkillDataIsCanCastByUnitNums(1)).Select(static member => member.p_id)];
        var runs = record.command_type == (byte)CommandType.NORMAL ? 1 : 0;
        NoteForBoard(board => board.Waiting switch
        {
            [] => UseNow(record, board with { Given = board.Given + 1, Run = board.Run + runs }, able),
            [PossibleBoard.Recorded, .. var others] => [board with { Waiting = others, Run = board.Run + runs }],
            _ => [],
        }, isForeseen: false, BoardEvent.RunsOne);
    }

    /// <summary>
    /// Returns the boards that are possible after a command of the record. Before the command, the board may have been replaced: by the player if no
    /// beads were connected, or automatically if no hero with beads had a target. Such replacements are therefore tried, too.
    /// </summary>
    List<PossibleBoard> UseNow(command_seq record, PossibleBoard board, HashSet<long> able)
    {
        const int often = 200;
        List<PossibleBoard> ways = [];
        for (var times = 0; times < often; times++)
        {
            Load(board);
            if (Use(record)) ways.Add(Save(board));
            Load(board);
            if (!GetIsCanRestUnits() && m_attackactionunits.Exists(unit => able.Contains(unit.p_unit_param))) break;
            OnResetUnits();
            board = Save(board);
        }
        return ways;
    }

    /// <summary>
    /// Removes the beads of a command from the board, and returns whether that was possible. The beads must belong to the command's hero. A
    /// break-through must use the whole board, and exactly the points that the player had.
    /// </summary>
    bool Use(command_seq record)
    {
        if (record.toindex >= m_attackactionunits.Count) return false;
        var isPossible = record.command_type == (byte)CommandType.BREAK_THROUGH
            ? record.fromindex == 0 && record.toindex == m_attackactionunits.Count - 1 && record.casterid == m_breakscheme_point
            : GetUnitsFromToIndex(record.fromindex, record.toindex).TrueForAll(unit => unit.P_IsControllerUnit(record.casterid));
        if (isPossible) OnCostConnectUnit(record.fromindex, record.toindex, record.command_type);
        return isPossible;
    }

    // Searching for boards that fit the record

    void Load(PossibleBoard board)
    {
        m_attackactionunits.Clear();
        m_attackactionunitpools.Clear();
        foreach (var unit in board.Units) m_attackactionunits.Add(unit.Copy());
        foreach (var unit in board.Pool) m_attackactionunitpools.Add(unit.Copy());
        (p_battlerandom.State, m_breakscheme_point, m_fixunitlimitIndex) = (board.Dice, board.Points, board.FixedTurns);
    }

    PossibleBoard Save(PossibleBoard before) => before with
    {
        Units = [.. m_attackactionunits], Pool = [.. m_attackactionunitpools], Dice = p_battlerandom.State, Points = m_breakscheme_point, FixedTurns = m_fixunitlimitIndex,
    };

    /// <summary>
    /// Returns the number of recorded commands before the first one that the player could not have given, or <see cref="int.MaxValue"/> if there is
    /// no such command. The search prefers boards on which few commands were lost and many recorded ones were possible.
    /// </summary>
    internal int CountPossibleCommands()
    {
        var count = firstBoard is null ? int.MaxValue : FollowFrom(firstBoard);
        currentEvent = null;
        return count;
    }

    int FollowFrom(PossibleBoard first)
    {
        const int lostWeight = 4, otherWeight = 4;
        PriorityQueue<(int Event, PossibleBoard Board, bool IsTried), int> open = new();
        HashSet<(int, ulong)> known = [];
        var furthest = 0;
        Add(0, first);
        for (var tries = -boardevents.Count; tries < MaxTries && open.TryDequeue(out var way, out _); tries++)
        {
            if (way.Event == boardevents.Count) return int.MaxValue;
            currentEvent = boardevents[way.Event];
            furthest = Math.Max(furthest, way.Event);
            if (way.IsTried)
            {
                foreach (var other in ChoicesFrom(way.Board, way.Event)) Add(way.Event, other);
                continue;
            }
            if (currentEvent.IsForeseen && way.Board.Given < way.Board.Max) open.Enqueue(way with { IsTried = true }, PriorityOf(way.Event, way.Board) + otherWeight);
            foreach (var next in currentEvent.Go(way.Board)) Add(way.Event + 1, next);
        }
        return open.Count > 0 ? int.MaxValue : Math.Max(0, boardevents[furthest].Commands - 1);

        void Add(int number, PossibleBoard board)
        {
            if (known.Add((number, board.Key))) open.Enqueue((number, board, false), PriorityOf(number, board));
        }

        static int PriorityOf(int number, PossibleBoard board) => lostWeight * board.Lost - number;
    }

    /// <summary>
    /// Returns one board for each thing that the player could have done at this point: replace the board, give the next command of the record, or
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
        if (p_core.RecordAt(currentEvent!.Commands, board.WaitingOfRecord) is { } next && Use(next)) yield return Given(Save(board), PossibleBoard.Recorded);
        for (var from = 0; from < board.Units.Length; from++)
        {
            var hero = board.Units[from].p_unit_param;
            if (!CanBeLost(number, board.WaitingOfRecord, hero)) continue;
            for (var to = from; to < board.Units.Length && board.Units[to].p_unit_param == hero; to++) yield return Lost(from, to, CommandType.NORMAL, hero);
        }
        if (board.Waiting.Length == 0 && currentEvent.EarnsPoints && board.Points >= BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE && CanBeLost(number, 0, BoardEvent.Everybodys))
            yield return Lost(0, board.Units.Length - 1, CommandType.BREAK_THROUGH, PossibleBoard.Together);

        PossibleBoard Lost(int from, int to, CommandType type, long whose) =>
            Given(Changed(board, () => OnCostConnectUnit(from, to, (int)type)), whose) with { Lost = board.Lost + 1 };

        static PossibleBoard Given(PossibleBoard board, long whose) => board with { Waiting = [.. board.Waiting, whose], Given = board.Given + 1 };
    }

    /// <summary>Whether a hero's command could have been cancelled before it ran.</summary>
    bool CanBeLost(int number, int recordedBefore, long hero)
    {
        foreach (var later in boardevents.Skip(number))
        {
            if (later.Loses == BoardEvent.Everybodys || later.Loses == hero) return true;
            if (later.Loses == BoardEvent.RunsOne && recordedBefore-- == 0) return false;
        }
        return true;
    }
}
