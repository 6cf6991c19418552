namespace Client;

// Whose battle it is.
public sealed partial class BattleManager
{
    static readonly BattleMode usual = new();

    readonly Dictionary<BattleType, BattleMode> modes = [];

    /// <summary>From now on the mode decides how such battles are prepared and left.</summary>
    public void SetMode(BattleType type, BattleMode mode) => modes[type] = mode;

    public BattleMode ModeOf(BattleType type) => modes.GetValueOrDefault(type, usual);

    /// <summary>Of the battle that runs.</summary>
    public BattleMode Mode => ModeOf(p_battleType);
    public BattleRules Rules => BattleRules.Of(p_battleType);
}
