namespace Client;

// Handles a purchase from the click to the delivery. The payment SDK's result does not grant anything: the goods come from the server.
public sealed partial class ChargeManager
{
    const float QuickHeartbeat = 1, UsualHeartbeat = float.NaN;
    /// <summary>
    /// The maximum time, in seconds, for which the screen is blocked until paid goods arrive. Goods that arrive later are still accepted.
    /// </summary>
    const float MaxGoodsWait = 60;

    Action<bool>? m_callBack;
    bool m_waitSDKReturn, m_waitServerReturn;
    /// <summary>The charge ID of the last product that the player tried to buy with real money.</summary>
    int m_chargeid;
    /// <summary>The products whose purchase is still in progress. They cannot be bought again until it has ended.</summary>
    readonly HashSet<int> pendingPurchases = [];

    /// <summary>Whether this edition of the game sells products for money.</summary>
    public bool OpenDocharge() => Edition is PlatformChannelType.Orrin or PlatformChannelType.Brindle or PlatformChannelType.Marl;

    /// <summary>Buys a product.</summary>
    /// <param name="callback">Called once. The argument is whether money was paid.</param>
    /// <param name="goldfunc">Sends the purchase request for a charge ID if the product costs gold. If it is null, products that cost gold are not bought.</param>
    public void doCharge(int chargeid, Action<bool>? callback, Action<int>? goldfunc)
    {
        m_callBack = callback;
        var pack = getChargeProto(chargeid);
        if (pack is { marlusegoldnum: >= 1 } && GetIsHadFreeGold()) BuyForGold(pack, goldfunc);
        else if (!OpenDocharge() || ProductOf(pack) is not { } product) FlyWordManager.Instance.showNotOpen();
        else if (pendingPurchases.Contains(chargeid)) Notify("CHARGE_LATE_STR");
        else BuyForMoney(pack!, product);
    }

    /// <summary>
    /// Buys a product after the player has confirmed the purchase. The game asks for confirmation if the product costs gold, and the platform if it
    /// costs money.
    /// </summary>
    /// <param name="thing">The product's name in the question.</param>
    /// <param name="goldfunc">See <see cref="doCharge"/>.</param>
    public void ConfirmAndCharge(int chargeid, string thing, int amount, Action<int> goldfunc)
    {
        if (GoldPriceOf(chargeid) is > 0 and var price) BuyResonManager.Instance.Confirm(price, BuyResonManager.QuestionFor(thing, price, amount), Charge);
        else Charge();

        void Charge() => doCharge(chargeid, null, goldfunc);
    }

    /// <summary>The product's price in gold, or 0 if it costs money.</summary>
    internal int GoldPriceOf(int chargeid) => GetIsHadFreeGold() ? getChargeProto(chargeid)?.marlusegoldnum ?? 0 : 0;

    static void BuyForGold(recharge_protoItem pack, Action<int>? goldfunc)
    {
        if (goldfunc is null) return;
        goldfunc(pack.chargeid);
        // Only reports the purchase to the analytics service if the player has enough gold. Otherwise, the server will refuse the purchase.
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_PAY_GOLD) >= pack.marlusegoldnum)
            MarlSDK.track_event("af_purchase_package", $"{pack.chargeid}");
    }

    void BuyForMoney(recharge_protoItem pack, string product)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHARGE);
        m_waitSDKReturn = m_waitServerReturn = true;
        m_chargeid = pack.chargeid;
        pendingPurchases.Add(pack.chargeid);
        PlatformManager.Instance.CurPlatform.pay(pack.chargeid.ToString(CultureInfo.InvariantCulture), product, onChargeReturn, pack.us_price);
    }

    public void onChargeReturn(bool success, string msg)
    {
        m_waitSDKReturn = false;
        proc_callback(success);
        if (success)
        {
            Notify("CHARGE_SUCCESS");
            if (m_waitServerReturn) WaitForGoods(m_chargeid);
            triggerChargeWaitHide();
            return;
        }
        // Ignores the failure if the purchase has already ended. For example, the goods may have arrived although the SDK never answered, and its
        // timeout now reports a failure. A message about this failure could make the player pay again.
        if (!pendingPurchases.Contains(m_chargeid))
        {
            triggerChargeWaitHide();
            return;
        }
        EndWaiting(m_chargeid);
        FlyWordManager.Instance.showSystemTips($"{Text("CHARGE_FAILD")}:{msg}");
    }

    void WaitForGoods(int chargeid)
    {
        Global.httpClietnMgr.SetHttpHeartTime(QuickHeartbeat);
        GameStart.Instance.DelayCall(MaxGoodsWait, () =>
        {
            if (!Global.isSessionOpen || Instance != this || m_chargeid != chargeid || !m_waitServerReturn || m_waitSDKReturn) return;
            m_waitServerReturn = false;
            triggerChargeWaitHide();
            Global.httpClietnMgr.SetHttpHeartTime(UsualHeartbeat);
            Notify("CHARGE_LATE_STR");
        });
    }

    public void proc_callback(bool result) => CallOnce(ref m_callBack, result);

    /// <summary>Unblocks the screen once both the payment SDK and the server have responded.</summary>
    public void triggerChargeWaitHide()
    {
        if (!m_waitSDKReturn && !m_waitServerReturn) LoadingManager.Instance.HideLoading(LoadingType.CHARGE);
    }

    /// <param name="chargeid">The product that was delivered, or whose purchase has failed.</param>
    void EndWaiting(int chargeid)
    {
        m_waitServerReturn = false;
        pendingPurchases.Remove(chargeid);
        triggerChargeWaitHide();
        Global.httpClietnMgr.SetHttpHeartTime(UsualHeartbeat);
    }

    public void recv_charge_success_s2c(charge_success_s2c msg)
    {
        if (msg.change_gold > 0)
        {
            PopWindowManager.Instance.OpenIfRegistered(WndNameDefine.CHARGE_SUC_WND, msg.chargeid, msg.change_gold);
            WorldManager.Instance.send_fetch_http_msg_c2s();
        }
        LoggerHelper.Info($"recv_charge_success_s2c id:{msg.chargeid}");
        EndWaiting(msg.chargeid);
        Event.UPDATE_GIFT.Publish(msg.chargeid);
        charge_log(msg.chargeid);
    }

    public void recv_charge_error_s2c(charge_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError((int)msg.errno, true);
        LoggerHelper.Error($"recv_charge_error_s2c:{msg.errno}");
        EndWaiting(m_chargeid);
    }

    /// <summary>Reports a purchase to the publisher. Errors are only logged.</summary>
    public void charge_log(int chargeid)
    {
        if (chargeid == 0) return;
        try
        {
            if (getChargeProto(chargeid) is { } pack) PlatformManager.Instance.CurPlatform.pay_complete(chargeid, pack);
        }
        catch (Exception e)
        {
            LoggerHelper.Except(e);
        }
    }

    public void recv_gold_less_s2c(gold_less_s2c msg) => OpenNormalBuyResource(msg.need_count);
    public void recv_charge_gold_less_s2c(charge_gold_less_s2c msg) => OpenPayBuyResource(msg.need_count);

    public void OpenNormalBuyResource(long needprice) => OpenShortageWindow(WndNameDefine.NORMALCHARGE_WND, ATTR_SELF_GOLD, needprice);

    public void OpenPayBuyResource(long needprice) => OpenShortageWindow(WndNameDefine.PAYCHARGE_WND, ATTR_SELF_PAY_GOLD, needprice);

    static void OpenShortageWindow(string wndName, int purse, long needprice)
    {
        GuideManager.Instance.OnUnaffordable();
        var owned = MainCharManager.Instance.getAttrValueInt64(purse);
        PopWindowManager.Instance.open(wndName, [owned, needprice - owned]);
    }
}
