namespace Client;

/// <summary>The battle session.</summary>
public sealed class BattleManager : BaseManager<BattleManager>
{
    public bool IsInbattleScene { get; set; }

    /// <summary>The battle that runs, as far as actions of creatures concern it.</summary>
    public IActionStage? ActionStage { get; set; }
}
