namespace StandIn;

/// <summary>A game mode with battles. It decides which heroes can fight, what a battle costs and which rewards it brings.</summary>
public interface IBattleMode
{
    /// <summary>Whether the mode handles battles of this type. A mode can handle several types.</summary>
    bool Handles(BattleType type);

    /// <summary>
    /// Returns the battle that the role can start without an offer from the server, such as the fight at the current site of an exploration. Null if
    /// there is none.
    /// </summary>
    Stage? PendingBattleOf(Role role) => null;

    /// <summary>Returns the heroes that the player can choose from. A battle with any other hero is refused.</summary>
    IEnumerable<Combatant> Team(Role role, Stage stage) => Combatant.OwnHeroes(role);

    /// <summary>
    /// Called when the player starts a battle. Charges the player for it, counts the attempt and notifies other players, or refuses the battle. Not
    /// called when the player retries a lost battle.
    /// </summary>
    void Begin(Role role, Battle battle) { }

    /// <summary>Called after a battle. The player's own heroes already have their new health and wounds.</summary>
    BattleEnd End(Role role, Battle battle, BattleOutcome outcome);
}

/// <param name="IsWon">Whether the client shows a victory.</param>
/// <param name="Rewards">The player's rewards.</param>
/// <param name="Counts">Whether the battle counts for tasks, as a victory or a defeat.</param>
public readonly record struct BattleEnd(bool IsWon, rw[] Rewards, bool Counts = true);
