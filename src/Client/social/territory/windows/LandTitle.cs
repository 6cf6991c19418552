namespace Client;

static class LandTitle
{
    /// <summary>
    /// Sets up the title bar for a window about a plot. Hides its home button, which would only close the windows but not lead to the town.
    /// </summary>
    internal static void SetUpForPlot(this BaseWndTitle title)
    {
        title.p_showmain = false;
        title.setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }
}
