namespace StandIn;

/// <summary>Prepares a field on which half of the plots are ripe, and opens its window as soon as the field has loaded.</summary>
public sealed class SampleFarm : IWindowSetup
{
    const int RipePlots = 2, HalfDay = Season.Day / 2;

    public bool CanOpen(string window) => window == WndNameDefine.FARMLAND_WND;

    public void Prepare(Role role)
    {
        // Requests the farm once, since new fields are only sown at the first request.
        role.Game.Get<Farming>().ViewOf(role);
        foreach (var plots in role.State<Farm>().Fields.Values)
        {
            foreach (var plot in plots.Take(RipePlots)) plot.StartTime -= HalfDay;
            (plots[^1].HasPests, plots[^1].HadPests) = (true, true);
        }
    }

    public void Open(StandInHost host, string window, string arguments) { }

    public bool Advance(string window, string arguments)
    {
        if (PopWindowManager.Instance.IsFullyOpen(window)) return true;
        // Waits until the town has loaded, since the camera cannot move to the field before that.
        if (UICenterManager.Instance.p_mainWnd is not { Node.ActiveInHierarchy: true } || LoadingManager.Instance.ActiveTypes.Any()) return false;
        if (BuildingCityManager.Instance.GetAllBuildings().Find(static building => building is BuildingFarm { IsFinishedLoad: true }) is { } field && !PopWindowManager.Instance.isOpen(window))
            PopWindowManager.Instance.open(window, [field.GetBuildingData()]);
        return false;
    }
}
