namespace Client;

/// <summary>The battle session.</summary>
public sealed class BattleManager : BaseManager<BattleManager>
{
    public enum BattleType
    {
        /// <summary>The battle that tells the story's beginning.</summary>
        PLOAT = 253,
    }

    public bool IsInbattleScene { get; set; }

    /// <summary>A battle is being fought, or has been halted in its midst.</summary>
    public bool IsInbattle { get; set; }

    public BattleType p_battleType { get; set; }

    /// <summary>The player is asked whether to leave the battle.</summary>
    public bool IsQuitAsked { get; private set; }

    public void OnQuitBattle() => IsQuitAsked = true;

    /// <summary>The battle that runs, as far as actions of creatures concern it.</summary>
    public IActionStage? ActionStage { get; set; }

    /// <summary>Another place is shown while the battle still runs.</summary>
    public void OnInterruptLeaveBattle() => IsInbattleScene = false;
}
