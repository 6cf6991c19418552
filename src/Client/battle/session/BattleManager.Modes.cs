namespace Client;

// The modes that battles belong to.
public sealed partial class BattleManager
{
    static readonly BattleMode usual = new();

    readonly Dictionary<BattleType, BattleMode> modes = [];

    /// <summary>Sets how battles of a type are prepared and left.</summary>
    public void SetMode(BattleType type, BattleMode mode) => modes[type] = mode;

    public BattleMode ModeOf(BattleType type) => modes.GetValueOrDefault(type, usual);

    /// <summary>The mode of the current battle.</summary>
    public BattleMode Mode => ModeOf(p_battleType);
    public BattleRules Rules => BattleRules.Of(p_battleType);
}
