namespace Client;

static class LandTitle
{
    /// <summary>The bar of a window about a plot. A house in it would promise the town, but only the windows would close.</summary>
    internal static void OverLand(this BaseWndTitle title)
    {
        title.p_showmain = false;
        title.setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL, 0, 0);
    }
}
