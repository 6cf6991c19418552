namespace Client;

/// <summary>The battle session.</summary>
public sealed class BattleManager : BaseManager<BattleManager>
{
    public bool IsInbattleScene { get; set; }
}
