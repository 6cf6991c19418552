namespace Client;

static class LandTitle
{
    /// <summary>
    /// Sets up the title bar of a window about a plot. Hides the home button, which would only close the windows and not lead to the town.
    /// </summary>
    internal static void SetUpForPlot(this BaseWndTitle title)
    {
        title.p_showmain = false;
        title.setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }
}
