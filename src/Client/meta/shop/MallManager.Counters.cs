namespace Client;

/// <summary>What a sign of the shop leads to.</summary>
/// <param name="Path">The template of its panel.</param>
/// <param name="Arguments">What the panel gets each time it is shown.</param>
public sealed record MallCounter(string Path, Func<Node, BaseWnd> Add, object?[] Arguments);

// The counters of the shop, which belong to several features.
public sealed partial class MallManager
{
    readonly Dictionary<OPENMALLTYPE, MallCounter> counters = [];

    /// <summary>
    /// Puts a panel behind a sign of the shop, which hangs there from then on. The panel is made when the player first
    /// comes to it; its <see cref="BaseWnd.initWnd"/> runs each time he does.
    /// </summary>
    /// <param name="template">Its path below "UI".</param>
    public void SetCounter<T>(OPENMALLTYPE sign, string template, params object?[] arguments) where T : BaseWnd, new() =>
        counters[sign] = new MallCounter(template, static node => node.Add<T>(), arguments);

    internal MallCounter CounterOf(OPENMALLTYPE sign) => counters[sign];

    /// <summary>Whether the sign leads anywhere for this player.</summary>
    public bool IsServed(OPENMALLTYPE sign) => counters.ContainsKey(sign) && sign switch
    {
        OPENMALLTYPE.SPECIALCARD => HaveSpecialCard(),
        OPENMALLTYPE.MONTHCARD => ChargeManager.Instance.IsCardSold,
        _ => true,
    };

    /// <summary>Whether the sign hangs in the shop.</summary>
    public bool IsShown(OPENMALLTYPE sign) => IsServed(sign) && !(sign is OPENMALLTYPE.GIFT or OPENMALLTYPE.CHARGE && IsCloseTest());
}
