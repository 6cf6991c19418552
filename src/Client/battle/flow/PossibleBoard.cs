namespace Client;

/// <summary>
/// A board that the player could have had at some point of the battle, and the state of the random number generator that deals new beads.
/// </summary>
/// <param name="Waiting">The owners of the commands that the player had given and that had not run yet: heroes' IDs, or the constants below.</param>
/// <param name="Given">The number of commands that the player has given since the counters last restarted. The maximum is <paramref name="Max"/>, and
/// <paramref name="Run"/> of them have run.</param> <param name="Lost">The number of commands that never ran, for example because the hero died
/// first.</param>
sealed record PossibleBoard(BattleActionUnit[] Units, BattleActionUnit[] Pool, (int, int, int) Dice, byte Points, int FixedTurns, long[] Waiting, int Given, int Run, int Max, int Lost)
{
    /// <summary>
    /// Special values in place of a hero's ID among the waiting commands: the next command of the record, and a break-through that never ran.
    /// </summary>
    public const long Recorded = 0, Together = -1;

    public int WaitingOfRecord => Waiting.Count(static whose => whose == Recorded);

    /// <summary>
    /// A hash of everything that determines which commands are possible from now on. Of several boards with the same hash after the same event, only
    /// one is searched.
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
            foreach (var number in (ReadOnlySpan<int>)[Units.Length, Pool.Length, a, b, c, Points, FixedTurns, Given, Run, Max]) key = Fnv.Fold(key, number);
            return key;
        }
    }
}

/// <summary>An event that affected a player's board, and the state of the battle at that time.</summary>
/// <param name="Living">The heroes who got beads.</param> <param name="EarnsPoints">Whether joined beads earned points.</param>
/// <param name="Commands">The number of recorded commands that had run.</param> <param name="IsForeseen">Whether the player may have made choices
/// before the event.</param> <param name="Go">Receives a board from before the event, and returns the boards that are possible after it.</param>
/// <param name="Loses">The owner of the waiting commands that the event cancels: a hero's ID, or one of the constants.</param>
sealed record BoardEvent(BattleBaseController[] Living, bool EarnsPoints, int Commands, bool IsForeseen, Func<PossibleBoard, IEnumerable<PossibleBoard>> Go, long Loses)
{
    public const long Nobodys = 0, Everybodys = -1, RunsOne = -2;
}
