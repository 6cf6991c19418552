namespace Client;

static class LandTitle
{
    /// <summary>
    /// Sets up the title bar for a window about a plot. It has no home button, which would close the windows instead of leading to the town.
    /// </summary>
    internal static void SetUpForPlot(this BaseWndTitle title)
    {
        title.p_showmain = false;
        title.setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL, 0, 0);
    }
}
