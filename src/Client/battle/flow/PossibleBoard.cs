namespace Client;

/// <summary>A board that a player can have had, with the dice that fill it up.</summary>
/// <param name="Waiting">Whose commands he had given by then that have not run: a hero's id, or one of the constants.</param>
/// <param name="Given">How many he has given since he could last begin to choose, of <paramref name="Max"/>; so many <paramref name="Run"/> have run.</param>
/// <param name="Lost">How many commands he has given in vain.</param>
sealed record PossibleBoard(BattleActionUnit[] Units, BattleActionUnit[] Pool, (int, int, int) Dice, byte Points, int FixedTurns, long[] Waiting, int Given, int Run, int Max, int Lost)
{
    /// <summary>The record's next command, and a break-through that never came.</summary>
    public const long Recorded = 0, Together = -1;

    public int WaitingOfRecord => Waiting.Count(static whose => whose == Recorded);

    /// <summary>Equal for boards from which all goes on alike.</summary>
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

/// <summary>Something that concerned a player's board, and how the battle stood then.</summary>
/// <param name="Living">For whom units are dealt.</param>
/// <param name="EarnsPoints">Joined units count.</param>
/// <param name="Commands">How many of the record had run.</param>
/// <param name="IsForeseen">The player may have chosen ahead before it.</param>
/// <param name="Go">What became of a board.</param>
/// <param name="Loses">Whose waiting commands it ends: a hero's id, or one of the constants.</param>
sealed record BoardEvent(BattleBaseController[] Living, bool EarnsPoints, int Commands, bool IsForeseen, Func<PossibleBoard, IEnumerable<PossibleBoard>> Go, long Loses)
{
    public const long Nobodys = 0, Everybodys = -1, RunsOne = -2;
}
