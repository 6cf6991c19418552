using static Client.SpellEffectDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// A record is held against the boards that its player can have had. It says neither when he chose, nor what he chose in vain because the hero or the
// wave ended first. So the replay notes what concerned the board, and afterwards a way is looked for on which the player could give these commands.
public sealed partial class BattleTeamInfo
{
    /// <summary>
    /// So many boards are tried beside one for each event. Few battles take more than some thousands: those of many short waves, in which an impatient
    /// hand has chosen a lot in vain. What cannot be told by then is believed.
    /// </summary>
    const int MaxTries = 40_000;

    bool isFollowed;
    readonly List<BoardEvent> boardevents = [];
    PossibleBoard? firstBoard;
    /// <summary>While a way is looked for: the moment that is tried.</summary>
    BoardEvent? moment;

    /// <summary>For a record that nobody watches. A rival who is no duellist would draw from the same dice.</summary>
    internal void FollowBoards() => isFollowed = p_core is { GetIsHadActionCommandBattle: true, p_screen: null, Rules.IsTrial: false } && IsRivalApart;

    bool IsRivalApart => p_battlerandom.IsAlone || p_core.getTeamInfo(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX) is null or { p_roleId: 0 };

    /// <summary>Some effects deal units at their own time.</summary>
    internal void LoseSightOfBoard() => isFollowed = false;

    /// <summary>Some change what is dealt for as long as they last.</summary>
    bool CanFollow() => isFollowed = isFollowed && !GetIsHadSpecialUnit()
        && GetTeamEffect(SPELL_EFFECT_UNITS_RENEWUNITS) is null && GetTeamEffect(SPELL_EFFECT_CHANGE_CREATEUNITS) is null;

    void NoteForBoard(Func<PossibleBoard, IEnumerable<PossibleBoard>> go, bool isForeseen = true, long loses = BoardEvent.Nobodys)
    {
        firstBoard ??= Save(new PossibleBoard([], [], default, 0, 0, [], 0, 0, p_beforemonstermaxactiontimes, 0));
        boardevents.Add(new BoardEvent([.. m_members.Where(static member => !member.isDeadHp)], GetNeedTriggerBreakThrough(), p_core.RecordIndex, isForeseen, go, loses));
    }

    /// <summary>Something happens to the board.</summary>
    void OnBoard(Action change)
    {
        if (moment is not null || !CanFollow()) change();
        else NoteForBoard(board => [Changed(board, change)]);
    }

    PossibleBoard Changed(PossibleBoard board, Action change)
    {
        Load(board);
        change();
        return Save(board);
    }

    /// <summary>Something is about to change for whom units are dealt.</summary>
    internal void Foresee()
    {
        if (CanFollow()) NoteForBoard(static board => [board]);
    }

    /// <summary>He has fallen: what he was still to do is in no record.</summary>
    void LoseCommandsOf(BattleBaseController dead)
    {
        if (!CanFollow()) return;
        NoteForBoard(board =>
        {
            if (IsAwaited(board, dead.p_id)) return [];
            long[] left = [.. board.Waiting.Where(whose => whose != dead.p_id)];
            return [board with { Waiting = left, Given = board.Given - (board.Waiting.Length - left.Length) }];
        }, loses: dead.p_id);
    }

    bool IsAwaited(PossibleBoard board, long hero) => Enumerable.Range(0, board.WaitingOfRecord)
        .Any(place => p_core.RecordAt(moment!.Commands, place) is { command_type: (byte)CommandType.NORMAL } record && record.casterid == hero);

    /// <summary>The wave is over, and with it whatever waited.</summary>
    internal void LoseAllCommands()
    {
        if (!CanFollow()) return;
        NoteForBoard(static board => board.WaitingOfRecord > 0 ? [] : [board with { Waiting = [], Given = 0, Run = 0, Max = 0 }], loses: BoardEvent.Everybodys);
    }

    /// <summary>He may choose again, as <see cref="ResetSelfBeforeEnemyActionTimes"/> says.</summary>
    void BeginToChoose()
    {
        if (!CanFollow()) return;
        var (max, isDuel) = (GetAliveMemberNums(), !p_core.getIsPVEBattle);
        NoteForBoard(board => [!isDuel && board.Run < board.Max && board.Waiting.Length > 0 ? board : board with { Given = 0, Run = 0, Max = max }]);
    }

    /// <summary>The break-through takes the place of the round's commands.</summary>
    void SpendPoints()
    {
        m_breakscheme_point = 0;
        if (CanFollow()) NoteForBoard(static board => [board with { Points = 0, Given = board.Max, Run = board.Max }]);
    }

    void GiveActionsBack(int times)
    {
        if (CanFollow()) NoteForBoard(board => [board with { Given = board.Given - times, Run = board.Run - times }]);
    }

    /// <summary>Whoever defends next has cast the dice of the boards anew.</summary>
    internal void TakeNewDice()
    {
        if (!IsRivalApart) LoseSightOfBoard();
        var dice = p_battlerandom.State;
        if (!p_battlerandom.IsAlone && CanFollow()) NoteForBoard(board => [board with { Dice = dice }], isForeseen: false);
    }

    void UseUnitsOf(command_seq record)
    {
        if (!CanFollow()) return;
        HashSet<long> able = [.. m_members.Where(static member => member.GetSkillDataIsCanCastByUnitNums(1)).Select(static member => member.p_id)];
        var runs = record.command_type == (byte)CommandType.NORMAL ? 1 : 0;
        NoteForBoard(board => board.Waiting switch
        {
            [] => UseNow(record, board with { Given = board.Given + 1, Run = board.Run + runs }, able),
            [PossibleBoard.Recorded, .. var others] => [board with { Waiting = others, Run = board.Run + runs }],
            _ => [],
        }, isForeseen: false, BoardEvent.RunsOne);
    }

    /// <summary>Units of which nothing goes together may be dealt anew, and are by themselves when nobody has a target.</summary>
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

    /// <summary>Takes the units of a command off the board, if they are its hero's, or all of them with all points.</summary>
    bool Use(command_seq record)
    {
        if (record.toindex >= m_attackactionunits.Count) return false;
        var isPossible = record.command_type == (byte)CommandType.BREAK_THROUGH
            ? record.fromindex == 0 && record.toindex == m_attackactionunits.Count - 1 && record.casterid == m_breakscheme_point
            : GetUnitsFromToIndex(record.fromindex, record.toindex).TrueForAll(unit => unit.P_IsControllerUnit(record.casterid));
        if (isPossible) OnCostConnectUnit(record.fromindex, record.toindex, record.command_type);
        return isPossible;
    }

    // Looking for the way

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
    /// How many commands of the record its player can have given; all of them, or those before the first that fits no board. Ways on which little was
    /// chosen in vain, and which lead far, are tried first.
    /// </summary>
    internal int CountPossibleCommands()
    {
        var count = firstBoard is null ? int.MaxValue : FollowFrom(firstBoard);
        moment = null;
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
            moment = boardevents[way.Event];
            furthest = Math.Max(furthest, way.Event);
            if (way.IsTried)
            {
                foreach (var other in ChoicesFrom(way.Board, way.Event)) Add(way.Event, other);
                continue;
            }
            if (moment.IsForeseen && way.Board.Given < way.Board.Max) open.Enqueue(way with { IsTried = true }, PriorityOf(way.Event, way.Board) + otherWeight);
            foreach (var next in moment.Go(way.Board)) Add(way.Event + 1, next);
        }
        return open.Count > 0 ? int.MaxValue : Math.Max(0, boardevents[furthest].Commands - 1);

        void Add(int number, PossibleBoard board)
        {
            if (known.Add((number, board.Key))) open.Enqueue((number, board, false), PriorityOf(number, board));
        }

        static int PriorityOf(int number, PossibleBoard board) => lostWeight * board.Lost - number;
    }

    /// <summary>He has dealt anew, has chosen what the record has next, or something that was lost.</summary>
    IEnumerable<PossibleBoard> ChoicesFrom(PossibleBoard board, int number)
    {
        Load(board);
        if (GetIsCanRestUnits())
        {
            OnResetUnits();
            yield return Save(board);
            Load(board);
        }
        if (p_core.RecordAt(moment!.Commands, board.WaitingOfRecord) is { } next && Use(next)) yield return Given(Save(board), PossibleBoard.Recorded);
        for (var from = 0; from < board.Units.Length; from++)
        {
            var hero = board.Units[from].p_unit_param;
            if (!CanBeLost(number, board.WaitingOfRecord, hero)) continue;
            for (var to = from; to < board.Units.Length && board.Units[to].p_unit_param == hero; to++) yield return Lost(from, to, CommandType.NORMAL, hero);
        }
        if (board.Waiting.Length == 0 && moment.EarnsPoints && board.Points >= BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE && CanBeLost(number, 0, BoardEvent.Everybodys))
            yield return Lost(0, board.Units.Length - 1, CommandType.BREAK_THROUGH, PossibleBoard.Together);

        PossibleBoard Lost(int from, int to, CommandType type, long whose) =>
            Given(Changed(board, () => OnCostConnectUnit(from, to, (int)type)), whose) with { Lost = board.Lost + 1 };

        static PossibleBoard Given(PossibleBoard board, long whose) => board with { Waiting = [.. board.Waiting, whose], Given = board.Given + 1 };
    }

    /// <summary>What a hero was told then ended before the record goes on behind it.</summary>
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
