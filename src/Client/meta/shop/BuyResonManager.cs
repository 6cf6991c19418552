namespace Client;

public sealed partial class BuyResonManager : BaseManager<BuyResonManager>
{
    int m_buyphysicialtimes, m_buymovepointtimes;

    public BuyResonManager()
    {
        regist<BuyResourceWnd>(WndNameDefine.BUY_RESON_WND_NAME);
        regist<BuyActiveWnd>(WndNameDefine.BUY_ACTIVE_WND_NAME);
        InitMeals();
    }

    public void OpenResonByType(int restype) =>
        PopWindowManager.Instance.open(restype == ResourceTypeDefine.ACHIEVEPOINT ? WndNameDefine.BUY_ACTIVE_WND_NAME : WndNameDefine.BUY_RESON_WND_NAME, [restype]);

    /// <summary>
    /// Opens the window where the player can get more of a resource. For gold, this is the shop. For movement points, this is a window with a few
    /// cheaper purchases per day, as long as any of them are left today.
    /// </summary>
    public void OpenGetMoreWindow(int restype)
    {
        if (restype == ResourceTypeDefine.MOVE_POINT && NextPurchaseOf(restype) is not null)
        {
            PopWindowManager.Instance.open(WndNameDefine.BUY_ACTIVE_WND_NAME, [restype]);
            return;
        }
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
        windows.OpenOrNotify(WndNameDefine.MALL_WND, (int)OPENMALLTYPE.CHARGE);
    }

    public int getBuyphySicalTimes(int type) => type == ResourceTypeDefine.MOVE_POINT ? m_buymovepointtimes : m_buyphysicialtimes;

    public object[] getCellByType(int resonType) => [.. resource_supply_proto.Instance._table.Where(row => row.type == resonType)];

    /// <summary>
    /// Returns the price and the amount of today's next purchase. Null if there are no purchases left. The last row of each table only marks the end
    /// and cannot be bought.
    /// </summary>
    public (int Price, int Amount)? NextPurchaseOf(int restype)
    {
        var next = getBuyphySicalTimes(restype) + 1;
        return restype switch
        {
            ResourceTypeDefine.PHYSICAL when next < physical_supply_proto.Instance.Count && physical_supply_proto.Instance.FindById(next) is { } row => (row.price, row.physical),
            ResourceTypeDefine.MOVE_POINT when next < move_point_mall_proto.Instance.Count && move_point_mall_proto.Instance.FindById(next) is { } row =>
                (row.price, common_data_proto.Instance.Find(CommonValueDefine.COMMON_BUYMOVEPOINT)!.value[0]),
            _ => null,
        };
    }

    public void BuyNext(int restype)
    {
        if (!IsDialogOpen) ConfirmNextPurchase(restype);
    }

    public void Confirm(int restype, int price, int amount, Action buy) => Confirm(price, QuestionFor(ItemUtil.getItemName(restype), price, amount), buy);

    /// <summary>Asks the player before gold is spent, or shows how much is missing.</summary>
    public void Confirm(int price, string question, Action pay)
    {
        if (!IsDialogOpen) ShowConfirmation(price, question, pay);
    }

    public static string QuestionFor(string thing, int price, int amount) => Text("BUY_GOLDTIPS_STR", price, amount, thing);

    /// <summary>Whether a dialog is already open. This check prevents a double click from opening a second dialog.</summary>
    static bool IsDialogOpen => PopWindowManager.Instance.isOpen(WndNameDefine.COMMON_DIALOG);

    void ConfirmNextPurchase(int restype)
    {
        if (NextPurchaseOf(restype) is not var (price, amount)) Notify("BUY_MAXTIMES_STR");
        else ShowConfirmation(price, QuestionFor(ItemUtil.getItemName(restype), price, amount), () =>
        {
            // The price changes at the start of a new day. If that has happened while the question was open, asks again.
            if (NextPurchaseOf(restype) != (price, amount)) ConfirmNextPurchase(restype);
            else if (restype == ResourceTypeDefine.MOVE_POINT) send_move_point_buy_c2s();
            else send_res_supply_buy_physical_c2s();
        });
    }

    static void ShowConfirmation(int price, string question, Action pay)
    {
        if (MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) < price) ChargeManager.Instance.OpenNormalBuyResource(price);
        else DialogManager.Instance.ShowCommonDialog(new DialogArgs { info = question, btnLeftFunc = _ => pay() });
    }

    public void recv_res_supply_init_s2c(res_supply_init_s2c msg) => m_buyphysicialtimes = msg.physical_bought_times;

    public void recv_res_supply_physical_bought_times_update_s2c(res_supply_physical_bought_times_update_s2c msg)
    {
        m_buyphysicialtimes = msg.physical_bought_times;
        Event.PHYSICAL_BOUGHT_TIMES.Publish();
    }

    public void recv_res_supply_buy_physical_success_s2c(res_supply_buy_physical_success_s2c msg) =>
        Show(ItemRow.Item(ResourceTypeDefine.PHYSICAL, msg.add_physical));

    public void recv_res_supply_buy_s2c(res_supply_buy_s2c msg)
    {
        var item = ItemRow.Item(msg.type, msg.count);
        Event.BUYRESOURCESUC.Publish(item);
        Show(item);
    }

    public void recv_move_point_init_s2c(move_point_init_s2c msg) => m_buymovepointtimes = msg.bought_times;

    public void recv_move_point_update_bought_times_s2c(move_point_update_bought_times_s2c msg)
    {
        m_buymovepointtimes = msg.bought_times;
        Event.MOVEPOINT_BOUGHT_TIMES.Publish();
    }

    public void recv_move_point_buy_success_s2c(move_point_buy_success_s2c msg) => Show(ItemRow.Item(ResourceTypeDefine.MOVE_POINT, msg.add_move_point));

    static void Show(ItemVo item)
    {
        var data = new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, null);
        data.AddItemList([item]);
        PopWindowManager.Instance.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [data]);
    }
}
