namespace Client;

/// <summary>The panel behind a tab of the shop.</summary>
/// <param name="Path">The path of the panel's template.</param>
/// <param name="Arguments">Passed to the panel each time it is shown.</param>
public sealed record ShopPanel(string Path, Func<Node, BaseWnd> Add, object?[] Arguments);

// The panels of the shop, which belong to several features.
public sealed partial class MallManager
{
    readonly Dictionary<OPENMALLTYPE, ShopPanel> panels = [];

    /// <summary>
    /// Adds a tab with a panel to the shop. The panel is created when the player first opens it. Its <see cref="BaseWnd.initWnd"/> runs each time.
    /// </summary>
    /// <param name="template">The template's path below "UI".</param>
    public void AddShopPanel<T>(OPENMALLTYPE sign, string template, params object?[] arguments) where T : BaseWnd, new() =>
        panels[sign] = new ShopPanel(template, static node => node.Add<T>(), arguments);

    internal ShopPanel PanelOf(OPENMALLTYPE sign) => panels[sign];

    /// <summary>Whether the panel is available to this player.</summary>
    public bool IsServed(OPENMALLTYPE sign) => panels.ContainsKey(sign) && sign switch
    {
        OPENMALLTYPE.SPECIALCARD => HaveSpecialCard(),
        OPENMALLTYPE.MONTHCARD => ChargeManager.Instance.IsCardSold,
        _ => true,
    };

    /// <summary>Whether the tab is visible in the shop.</summary>
    public bool IsShown(OPENMALLTYPE sign) => IsServed(sign) && !(sign is OPENMALLTYPE.GIFT or OPENMALLTYPE.CHARGE && IsCloseTest());
}
