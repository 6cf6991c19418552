using BattleType = Client.BattleManager.BattleType;

namespace StandIn;

/// <summary>A mode that has battles: it says who may fight, what that costs, and what comes of it.</summary>
public interface IBattleMode
{
    /// <summary>Whether battles of this type are the mode's own. One mode may lead several.</summary>
    bool Leads(BattleType type);

    /// <summary>The battle that the role stands before without having been offered one.</summary>
    Stage? AwaitedBy(Role role) => null;

    /// <summary>Who may fight: they are offered, and nobody else is taken.</summary>
    IEnumerable<Combatant> Team(Role role, Stage stage) => Combatant.Own(role);

    /// <summary>The player has sent his team off. Here the mode takes its price, counts tries and spreads the news, or refuses. Another try at the same battle does not come here.</summary>
    void Begin(Role role, Battle battle) { }

    /// <summary>The battle has been fought. Own heroes are already as it has left them.</summary>
    BattleEnd End(Role role, Battle battle, BattleOutcome outcome);
}

/// <summary>What comes of a battle.</summary>
/// <param name="IsWon">As the player is told.</param>
/// <param name="Rewards">What he gets.</param>
/// <param name="Counts">Whether it is a victory or a defeat for those who count them.</param>
public readonly record struct BattleEnd(bool IsWon, rw[] Rewards, bool Counts = true);
