namespace Client;

/// <summary>
/// A command board that the player may have had at some point of a recorded battle, and the state of the random number generator that deals new
/// beads. Used to check whether the player could have given the recorded commands.
/// </summary>
/// <param name="Waiting">The commands that the player had given and that had not run yet. Each entry is the ID of the command's hero or one of the
/// constants below.</param>
/// <param name="Given">The number of commands that the player has given in the current round. The player can give up to <paramref name="Max"/>
/// commands. <paramref name="Run"/> is the number of commands that have already run.</param>
/// <param name="Lost">The number of commands that never ran, for example because the hero died first.</param>
sealed record PossibleBoard(BattleActionUnit[] Units, BattleActionUnit[] Pool, (int, int, int) Dice, byte Points, int LimitedDeals, long[] Waiting, int Given, int Run, int Max, int Lost)
{
    /// <summary>An entry of <see cref="Waiting"/> for a command that is in the battle's record.</summary>
    public const long Recorded = 0;
    /// <summary>
    /// An entry of <see cref="Waiting"/> for an attack by the whole team that never ran, and is therefore missing from the battle's record.
    /// </summary>
    public const long BreakThrough = -1;

    public int RecordedWaitingCount => Waiting.Count(static whose => whose == Recorded);

    /// <summary>
    /// A hash of everything that determines which commands are possible from now on. If several boards have the same hash after the same event, the
    /// search continues with only one of them.
    /// </summary>
    public ulong Key
    {
        get
        {
            var key = Fnv.Start;
            foreach (var unit in Units) key = Fnv.Fold(Fnv.Fold(key, unit.p_unit_param), unit.p_state);
            foreach (var unit in Pool) key = Fnv.Fold(key, unit.p_unit_param);
            foreach (var whose in Waiting) key = Fnv.Fold(key, whose);
            var (a, b, c) = Dice;
            foreach (var number in (ReadOnlySpan<int>)[Units.Length, Pool.Length, a, b, c, Points, LimitedDeals, Given, Run, Max]) key = Fnv.Fold(key, number);
            return key;
        }
    }
}

/// <summary>
/// An event that affected a player's command board, and the state of the battle at that time. Used to check whether the player could have given the
/// recorded commands.
/// </summary>
/// <param name="Living">The heroes who were alive. Only living heroes get new beads.</param>
/// <param name="EarnsPoints">Whether the player could earn points for an attack by the whole team.</param>
/// <param name="Commands">The number of recorded commands that had already run.</param>
/// <param name="IsForeseen">Whether the player may have given commands shortly before the event. If so, the check also tries such commands.</param>
/// <param name="Go">Receives a board from before the event, and returns the boards that are possible after the event.</param>
/// <param name="CancelledHero">The ID of the hero whose waiting commands the event cancels, or one of the constants below. RunsCommand means that the
/// event cancels no commands, but runs the next recorded command.</param>
sealed record BoardEvent(BattleBaseController[] Living, bool EarnsPoints, int Commands, bool IsForeseen, Func<PossibleBoard, IEnumerable<PossibleBoard>> Go, long CancelledHero)
{
    public const long NoHero = 0, AllHeroes = -1, RunsCommand = -2;
}
