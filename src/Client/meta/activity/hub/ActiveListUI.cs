using static Shared.ChargeDefine;
using static Client.Event;

namespace Client;

/// <summary>
/// The buttons in the upper right corner of the main screen: for the shop, for the reward that players get for their first purchase, and for the
/// activities.
/// </summary>
public sealed class ActiveListUI : WoxComponent
{
    const int Distance = 88;

    readonly List<ActiveTopVo> alllist = [];
    readonly List<ActiveTopBtn> AllClickBtns = [];
    Node m_cellGo = null!;

    /// <param name="list">The first element is the hidden node that is copied for each button.</param>
    public void setData(object?[] list)
    {
        m_cellGo = (Node)list[0]!;
        UpdateData();
        UpdateUI();
        RunNowAndOn(UpdateTips, FIRST_CHARGEEVENT, MONTHCARD, SPECIALCARD_UPDATE);
        AtEnd(MainCharManager.Instance.Follow(AttrKeyDefine.ATTR_LEVEL, UpdateTips));
    }

    /// <summary>Updates the badges of all buttons. Removes the button for the first purchase once its reward has been claimed.</summary>
    public void UpdateTips()
    {
        if (OfferState == FirstChargeState.HADGETFIRSTCHARGE && alllist.Exists(static button => button.p_type == ActiveTopType.Firstcharge))
        {
            UpdateData();
            UpdateUI();
        }
        Show(ActiveTopType.Active, ActivityManager.Instance.GetActivityTipsShow());
        Show(ActiveTopType.Firstcharge, OfferState == FirstChargeState.HAVEFIRSTCHARGE);
        Show(ActiveTopType.Shop, ChargeManager.Instance.getMonthCardType() == MonthCardType.CANREWARD || MallManager.Instance.getSpecialCardType() == (int)MonthCardType.CANREWARD);
    }

    static FirstChargeState OfferState => (FirstChargeState)ChargeManager.Instance.getFirstChargeState();

    /// <summary>Returns the button that the tutorial points at.</summary>
    /// <param name="type">The number of an <see cref="ActiveTopType"/>.</param>
    public UIWidget? GetTopActivityUI(int type) =>
        AllClickBtns.Find(button => button.Node.Active && button.GetData().p_type == (ActiveTopType)type)?.GetGuideArea();

    void Show(ActiveTopType type, bool hasNews)
    {
        foreach (var button in AllClickBtns) button.UpdateTips(type, hasNews);
    }

    void UpdateData()
    {
        alllist.Clear();
        alllist.Add(new(ActiveTopType.Shop, "shangcheng", "MALL_TITLE_STR", static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, (int)OPENMALLTYPE.MALL, (int)MallType.Mall)));
        if (ChargeManager.FirstPurchaseReward is not null && OfferState != FirstChargeState.HADGETFIRSTCHARGE)
            alllist.Add(new(ActiveTopType.Firstcharge, "libao", "MALL_TAB_GIFT_STR", static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.FIRST_CHARGE_WND_NAME)));
        alllist.Add(new(ActiveTopType.Active, "fuli", "TASK_TAB_3", static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ACTIVITY_ENTRY_WND)));
    }

    /// <summary>Fills the row of buttons from right to left, and reuses existing buttons.</summary>
    void UpdateUI()
    {
        foreach (var button in AllClickBtns) button.Node.Active = false;
        for (var i = 0; i < alllist.Count; i++)
        {
            if (i == AllClickBtns.Count) AllClickBtns.Add(MakeButton(i));
            AllClickBtns[i].setData(alllist[i]);
            AllClickBtns[i].Node.Active = true;
        }
    }

    ActiveTopBtn MakeButton(int index)
    {
        var node = m_cellGo.Clone(Node);
        node.LocalPosition = m_cellGo.LocalPosition - new Vector3(Distance * index, 0, 0);
        return node.Add<ActiveTopBtn>();
    }
}

public enum ActiveTopType { Firstcharge = 1, Shop = 2, Active = 3 }

public sealed record ActiveTopVo(ActiveTopType p_type, string p_iconname, string p_namekey, Action? p_clickAction);

[Template("MainUI/MainActivity")]
public sealed partial class ActiveTopBtn : WoxComponent
{
    [Node("iconsp")] UISprite icon;
    [Node] UILabel nameLb;
    [Node] Node tips;

    ActiveTopVo m_data = null!;

    public ActiveTopVo GetData() => m_data;

    public UIWidget GetGuideArea() => Node.Get<UIWidget>()!;

    public void setData(ActiveTopVo vo)
    {
        m_data = vo;
        (icon.SpriteName, nameLb.Text) = (vo.p_iconname, Text(vo.p_namekey));
    }

    public void UpdateTips(ActiveTopType type, bool isshow)
    {
        if (m_data.p_type == type) tips.Active = isshow;
    }

    protected override void onCreated()
    {
        tips.Active = false;
        Node.OnClick(() => m_data.p_clickAction?.Invoke());
    }
}
