namespace StandIn;

/// <summary>Prepares a field that is half ripe, and opens it as soon as it has loaded.</summary>
public sealed class SampleFarm : IWindowSetup
{
    const int Half = 2, Hours = 12 * 3600;

    public bool Leads(string window) => window == WndNameDefine.FARMLAND_WND;

    public void Prepare(Role role)
    {
        // New fields have no crops until somebody looks at them.
        role.Game.Get<Farming>().Shown(role);
        foreach (var plots in role.State<Farm>().Fields.Values)
        {
            foreach (var plot in plots.Take(Half)) plot.Since -= Hours;
            (plots[^1].HasPests, plots[^1].HadPests) = (true, true);
        }
    }

    public void Open(StandInHost host, string window, string arguments) { }

    public bool IsThere(string window, string arguments)
    {
        if (PopWindowManager.Instance.IsFullyOpen(window)) return true;
        // The camera does not move to the field before loading has ended.
        if (UICenterManager.Instance.p_mainWnd is not { Node.ActiveInHierarchy: true } || LoadingManager.Instance.ActiveTypes.Any()) return false;
        if (BuildingCityManager.Instance.GetAllBuildings().Find(static building => building is BuildingFarm { IsFinishedLoad: true }) is { } field && !PopWindowManager.Instance.isOpen(window))
            PopWindowManager.Instance.open(window, [field.GetBuildingData()]);
        return false;
    }
}
