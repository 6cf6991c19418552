namespace Client;

/// <summary>The battle session.</summary>
public sealed class BattleManager : BaseManager<BattleManager>
{
    public bool IsInbattleScene { get; set; }

    /// <summary>The battle that runs, as far as actions of creatures concern it.</summary>
    public IActionStage? ActionStage { get; set; }

    /// <summary>Another place is shown while the battle still runs.</summary>
    public void OnInterruptLeaveBattle() => IsInbattleScene = false;
}
