namespace Client;

/// <summary>Buying resources.</summary>
public sealed partial class BuyResonManager : BaseManager<BuyResonManager>
{
    /// <summary>The resource that the player last wanted more of.</summary>
    public int Asked { get; private set; }

    public void OpenResonByType(int restype)
    {
        Asked = restype;
        PopWindowManager.Instance.OpenOrTell(WndNameDefine.BUY_RESON_WND_NAME, restype);
    }

    /// <summary>Leads to more of any resource: gold is sold on a page of the shop.</summary>
    public void GetMore(int restype)
    {
        if (restype != ResourceTypeDefine.GOLD)
        {
            OpenResonByType(restype);
            return;
        }
        if (MallManager.Instance.IsCloseTest())
        {
            FlyWordManager.Instance.showNotOpen();
            return;
        }
        var windows = PopWindowManager.Instance;
        if (windows.isOpen(WndNameDefine.MALLINFO_WND)) windows.hide(WndNameDefine.MALLINFO_WND, false);
        windows.OpenOrTell(WndNameDefine.MALL_WND, (int)OPENMALLTYPE.CHARGE);
    }
}
