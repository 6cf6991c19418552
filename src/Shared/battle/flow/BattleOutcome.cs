namespace Shared;

/// <summary>Fights whole battles. The client implements this, so that the servers can use its battles without knowing the client.</summary>
public interface IBattleSource
{
    /// <summary>Fights a battle in which both sides choose automatically.</summary>
    BattleOutcome Fight(BattleData data, BattleType type, IEnumerable<quest_protoItem> goals);

    /// <summary>Fights a battle in which the player's team follows the record in the data.</summary>
    BattleOutcome Replay(BattleData data, BattleType type, IEnumerable<quest_protoItem> goals);
}

/// <param name="rounds">The number of full rounds (in which both teams act) in all waves together.</param>
/// <param name="steps">The number of steps, each of which takes 33 ms.</param>
/// <param name="checksum">Two battles in which everything happened in the same way have the same checksum.</param>
public abstract record BattleOutcome(bool IsWon, int rounds, int steps, ulong checksum, BattleData Data)
{
    /// <summary>The final health by fighter ID, including fighters who never joined the battle.</summary>
    public abstract IReadOnlyDictionary<long, long> Left { get; }

    public abstract IReadOnlyDictionary<long, long> Damage { get; }

    /// <summary>The goals that the borrowed hero has reached, as IDs of rows in quest_proto.</summary>
    public abstract int[] ReachedGoals { get; }

    /// <summary>The player's fighters, including those who only took the place of others.</summary>
    public abstract FighterResult[] Team { get; }

    /// <summary>Describes the last rounds for the log.</summary>
    public abstract string LastRounds { get; }

    /// <summary>
    /// Compares the fighters' final health with the final health that a player's client has reported. Returns the differences, or an empty text if
    /// there are none.
    /// </summary>
    public abstract string DifferenceFrom(IEnumerable<battle_result_hero_info> report);
}

/// <param name="Left">The remaining health, without bonuses that only last for the battle.</param>
public readonly record struct FighterResult(long Id, long Left, long Max, byte[] Wounds);
