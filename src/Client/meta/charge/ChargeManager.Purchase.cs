using System.Globalization;

namespace Client;

// One purchase, from the tap to the goods. The kit's word grants nothing: they come from the servers.
public sealed partial class ChargeManager
{
    const float QuickHeartbeat = 1, UsualHeartbeat = float.NaN;
    /// <summary>So long the screen waits for goods that are paid. They may still come later.</summary>
    const float Patience = 60;

    Action<bool>? m_callBack;
    bool m_waitSDKReturn, m_waitServerReturn;
    /// <summary>What was bought for money last, and all that has neither come nor failed: it is not sold again before.</summary>
    int m_chargeid;
    readonly HashSet<int> awaited = [];

    /// <summary>The edition takes money.</summary>
    public bool OpenDocharge() => Edition is PlatformChannelType.Orrin or PlatformChannelType.Brindle or PlatformChannelType.Marl;

    /// <summary>Buys a product.</summary>
    /// <param name="callback">Hears once whether money was paid.</param>
    /// <param name="goldfunc">Asks the servers for it where gold pays: gets the charge id. Without one nothing happens there.</param>
    public void doCharge(int chargeid, Action<bool>? callback, Action<int>? goldfunc)
    {
        m_callBack = callback;
        var pack = getChargeProto(chargeid);
        if (pack is { marlusegoldnum: >= 1 } && GetIsHadFreeGold()) BuyForGold(pack, goldfunc);
        else if (!OpenDocharge() || ProductOf(pack) is not { } product) FlyWordManager.Instance.showNotOpen();
        else if (awaited.Contains(chargeid)) FlyWordManager.Instance.showSystemTipsWithLanguageKey("CHARGE_LATE_STR");
        else BuyForMoney(pack!, product);
    }

    /// <summary>Buys a product at whose button one tap would cost much. Gold is paid once the player has been asked; for money the edition asks.</summary>
    /// <param name="thing">What the question calls it, and how much of it there is.</param>
    /// <param name="goldfunc">As for <see cref="doCharge"/>.</param>
    public void AskAndCharge(int chargeid, string thing, int amount, Action<int> goldfunc)
    {
        if (GoldFor(chargeid) is > 0 and var price) BuyResonManager.Instance.Confirm(price, BuyResonManager.QuestionFor(thing, price, amount), Charge);
        else Charge();

        void Charge() => doCharge(chargeid, null, goldfunc);
    }

    /// <summary>What a product costs in gold; 0 where it takes money.</summary>
    internal int GoldFor(int chargeid) => GetIsHadFreeGold() ? getChargeProto(chargeid)?.marlusegoldnum ?? 0 : 0;

    static void BuyForGold(recharge_protoItem pack, Action<int>? goldfunc)
    {
        if (goldfunc is null) return;
        goldfunc(pack.chargeid);
        // The answer has not come: this is what the player had before.
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_PAY_GOLD) >= pack.marlusegoldnum) MarlSDK.track_event("af_purchase_package", $"{pack.chargeid}");
    }

    void BuyForMoney(recharge_protoItem pack, string product)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHARGE);
        (m_waitSDKReturn, m_waitServerReturn, m_chargeid) = (true, true, pack.chargeid);
        awaited.Add(pack.chargeid);
        PlatformManager.Instance.CurPlatform.pay(pack.chargeid.ToString(CultureInfo.InvariantCulture), product, onChargeReturn, pack.us_price);
    }

    /// <summary>The kit knows whether money was paid.</summary>
    public void onChargeReturn(bool success, string msg)
    {
        m_waitSDKReturn = false;
        proc_callback(success);
        if (success)
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("CHARGE_SUCCESS");
            if (m_waitServerReturn) WaitForGoods(m_chargeid);
            triggerChargeWaitHide();
            return;
        }
        // Its goods have come, or it has failed before: what a silent kit is taken to say would only make the player pay again.
        if (!awaited.Contains(m_chargeid))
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
        GameStart.Instance.DelayCall(Patience, () =>
        {
            if (!Global.isSessionOpen || Instance != this || m_chargeid != chargeid || !m_waitServerReturn || m_waitSDKReturn) return;
            m_waitServerReturn = false;
            triggerChargeWaitHide();
            Global.httpClietnMgr.SetHttpHeartTime(UsualHeartbeat);
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("CHARGE_LATE_STR");
        });
    }

    public void proc_callback(bool result)
    {
        var callback = m_callBack;
        m_callBack = null;
        callback?.Invoke(result);
    }

    /// <summary>The screen is free again once neither the kit nor the servers are awaited.</summary>
    public void triggerChargeWaitHide()
    {
        if (!m_waitSDKReturn && !m_waitServerReturn) LoadingManager.Instance.HideLoading(LoadingType.CHARGE);
    }

    /// <param name="chargeid">What has come, or never will.</param>
    void EndWaiting(int chargeid)
    {
        m_waitServerReturn = false;
        awaited.Remove(chargeid);
        triggerChargeWaitHide();
        Global.httpClietnMgr.SetHttpHeartTime(UsualHeartbeat);
    }

    public void recv_charge_success_s2c(charge_success_s2c msg)
    {
        if (msg.change_gold > 0)
        {
            PopWindowManager.Instance.OpenIfKnown(WndNameDefine.CHARGE_SUC_WND, msg.chargeid, msg.change_gold);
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

    /// <summary>Reports a purchase to the publisher. That may fail without harm.</summary>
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
}
