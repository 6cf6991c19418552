using System.Text.Json.Nodes;
using System.Text.Json;

namespace Client;

/// <summary>
/// Purchases in an app store. When the store reports a paid order, the order is saved on the device until the charge server has checked its receipt.
/// This way, the order is not lost if the game is restarted.
/// </summary>
public sealed partial class IAPHelper : Component
{
    public const string SAVE_KEY_ORDER_INFO = "SAVE_KEY_ORDER_INFO";
    public const string platform = "ios";
    public const string typestr = "formal";

    const string stringSeparators1 = "###";
    const string CancelOperation = "2";
    const float RequestTimeoutSeconds = 10;
    const float ReceiptTimeoutSeconds = 60;
    const float RetryPause = 5;
    const int CheckMilliseconds = 5000;

    /// <summary>The orders that the charge server has not confirmed, by ID.</summary>
    readonly OrderedDictionary<string, string> orderInfo = [];
    readonly HashSet<string> orderReq = [];

    public static IAPHelper? instance { get; private set; }

    protected override void OnStart()
    {
        instance = this;
        loadOrderInfo();
    }

    /// <summary>Starts checking the saved orders that the charge server has not confirmed yet, one every few seconds.</summary>
    public void reset() => Global.schedulerMgr.register(onUpdate, CheckMilliseconds, true);

    /// <summary>
    /// Called by the store when an order has been paid. The text contains the order's ID in the game, its ID in the store, and the receipt.
    /// </summary>
    public void ProvideContentWithOrder(string s)
    {
        var id = s.Split(stringSeparators1)[0];
        if (!orderInfo.TryAdd(id, s)) return;
        saveOrderInfo();
        processOrder(s);
    }

    [ForScripts] public void ProvideContent(string s) => Log.Error("a purchase without an order is not supported");

    /// <summary>Called when the player or the store has cancelled an order.</summary>
    [ForScripts] public void payfaild(string s) => cancelOrder(s, "");

    public void processOrder(string s)
    {
        var parts = s.Split(stringSeparators1);
        if (parts.Length < 3)
        {
            LoggerHelper.Error($"an order has {parts.Length} parts instead of 3");
            RemoveOrder(parts[0]);
            return;
        }
        var order = parts[0];
        var store = parts[1];
        var receipt = parts[2];
        orderReq.Add(order);
        sendToGmLoop(MakeUrl("submit", ("orderid", order), ("pf_orderid", store), ("type", typestr)), receipt, order, store);
    }

    void sendToGmLoop(string url, string receiptData, string orderId, string pf_orderId) => SendReceipt(url, receiptData, (isSound, mayRetry) =>
    {
        if (!isSound && mayRetry) RetryLater(() => sendToGmLoop(url, receiptData, orderId, pf_orderId));
        else processComplete(orderId, isSound, pf_orderId);
    });

    void processComplete(string orderId, bool result, string pf_orderid)
    {
        if (result) EndPurchase(true);
        else cancelOrder(orderId, pf_orderid);
        RemoveOrder(orderId);
    }

    void cancelOrder(string orderId, string pforderid)
    {
        var url = MakeUrl("record-update", ("orderid", orderId), ("op", CancelOperation), ("pf_orderid", pforderid), ("type", typestr), ("time", $"{TimeUtils.GetTime()}"));
        FetchWithRetry(url, _ => EndPurchase(false));
    }

    /// <summary>Sends a receipt to the charge server. The callback receives whether it is valid and, if not, whether to try again.</summary>
    static void SendReceipt(string url, string receipt, Action<bool, bool> callback) => WebLoader.Instance.fetch(
        WebCall.PostForm(url, ("receipt_data", receipt)), answer => processPostResult(answer.Text, callback), _ => callback(false, true), ReceiptTimeoutSeconds);

    static void processPostResult(string text, Action<bool, bool> callback)
    {
        var reply = ParseReply(text);
        switch (reply?["result"]?.ToString(), reply?["reason"]?.ToString())
        {
            case ("ok", _) or ("error", "0"): callback(true, false); break;
            case (null, _) or ("error", null): callback(false, true); break;
            case ("error", _): callback(false, false); break;
            // With any other result, the server has not decided yet, so the callback is not called. The order is checked again the next time the
            // program starts.
        }
    }

    /// <summary>Sends a request, and repeats it once after a failure. The callback receives null if both attempts fail.</summary>
    static void FetchWithRetry(string url, Action<JsonObject?> callback, bool isSecond = false)
    {
        WebLoader.Instance.loadText(url, answer =>
        {
            if (ParseReply(answer.Text) is { } reply && reply.ContainsKey("result")) callback(reply);
            else Failed("cannot be read");
        }, error => Failed(error ?? "no answer in time"), RequestTimeoutSeconds);

        void Failed(string reason)
        {
            LoggerHelper.Info($"{url.Split('?')[0]}: {reason}");
            if (isSecond) callback(null);
            else FetchWithRetry(url, callback, isSecond: true);
        }
    }

    static JsonObject? ParseReply(string text)
    {
        try
        {
            return JsonNode.Parse(text) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    void onUpdate(int duration, int curTime)
    {
        if (orderInfo.FirstOrDefault(order => !orderReq.Contains(order.Key)) is { Value: { } waiting }) processOrder(waiting);
    }

    void RemoveOrder(string orderId)
    {
        orderReq.Remove(orderId);
        orderInfo.Remove(orderId);
        saveOrderInfo();
    }

    void loadOrderInfo()
    {
        foreach (var order in StringUtils.GetStringArray(SAVE_KEY_ORDER_INFO)) orderInfo[order.Split(stringSeparators1)[0]] = order;
    }

    void saveOrderInfo()
    {
        StringUtils.SetStringArray(SAVE_KEY_ORDER_INFO, [.. orderInfo.Values]);
        Preferences.Save();
    }

    void RetryLater(Action action) => StartCoroutine(RunAfterDelay(action));

    static System.Collections.IEnumerator RunAfterDelay(Action action)
    {
        yield return new Wait(RetryPause);
        action();
    }

    /// <summary>Returns the URL of a request to the charge server. The signature depends on the sequence of the parameters.</summary>
    static string MakeUrl(string path, params (string Name, string Value)[] values) =>
        $"{Setting(AppConfig.CONFIG_OF_CHARGE_SERVER)}{path}?{string.Join('&', values.Select(each => $"{each.Name}={Uri.EscapeDataString(each.Value)}"))}"
            + $"&sign={PurchaseSign.Make([.. values.Select(each => each.Value)])}";

    // The purchase in progress, and the saved state of the latest purchase.

    public const string SAVE_KEY = "KEY_IOS_IAP_STATE";
    public const string LAST_RECEIPT_DATA_KEY = "KEY_IOS_LAST_RECEIPT";

    const string stringSeparators = @"\t";
    const string ReceiptSeparator = "#####";

    /// <summary>The store's own prices, by product.</summary>
    readonly Dictionary<string, string> productInfo = [];

    string m_lastGoodId = "", m_chargeId = "", m_roleid = "", m_serverid = "", m_account = "";
    Action<bool>? mCallBack;

    /// <summary>Called by the store with a product and its price.</summary>
    [ForScripts] public void ShowProductList(string s)
    {
        if (s.Split(stringSeparators) is [var product, var price]) productInfo[product] = price;
    }

    [ForScripts] public string? getProductPrice(string goodsid) => productInfo.GetValueOrDefault(goodsid);

    /// <summary>Asks the charge server for an order. The purchase cannot continue after that, because this platform has no app store.</summary>
    public void Buy(string goodid, string chargeId, Action<bool> callback)
    {
        mCallBack = callback;
        FetchWithRetry(MakeUrl("record", ("serverid", LoginManager.Instance.CurServerVo?.serverID ?? ""), ("account", LoginData.Instance.getCurAccount() ?? ""),
            ("roleid", $"{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}"), ("chargeid", chargeId), ("productid", goodid),
            ("platform", platform), ("type", typestr), ("time", $"{TimeUtils.GetTime()}")), _ => EndPurchase(false));
    }

    /// <summary>Stores a receipt until the charge server has checked it.</summary>
    public void saveLastReceiptData(string url, string data) => Preferences.Store(LAST_RECEIPT_DATA_KEY, url + ReceiptSeparator + data);

    /// <summary>Sends the stored receipt again, if there is one.</summary>
    public void checkLastReceiptData()
    {
        if (Preferences.GetString(LAST_RECEIPT_DATA_KEY).Split(ReceiptSeparator) is [var url, var data]) retrySendToGm(url, data);
        else clearLastReceiptData();
    }

    public void clearLastReceiptData() => Preferences.Store(LAST_RECEIPT_DATA_KEY, null);

    public void retrySendToGm(string url, string receiptData) => SendReceipt(url, receiptData, (isValid, mayRetry) =>
    {
        if (!isValid) LoggerHelper.Error("iap error url:" + url.Split('?')[0]);
        if (mayRetry)
        {
            RetryLater(() => retrySendToGm(url, receiptData));
            return;
        }
        clearLastReceiptData();
        m_chargeId = "";
        EndPurchase(isValid);
    });

    public void saveLastState() => Preferences.Store(SAVE_KEY, string.Join('#', m_lastGoodId, m_chargeId, m_roleid, m_serverid, m_account));

    /// <summary>Loads the saved state of the latest purchase. Returns false, and changes nothing, if there is no valid state.</summary>
    public bool loadLastState()
    {
        if (Preferences.GetString(SAVE_KEY).Split('#') is not [var good, var charge, var role, var server, var account]) return false;
        m_lastGoodId = good;
        m_chargeId = charge;
        m_roleid = role;
        m_serverid = server;
        m_account = account;
        return true;
    }

    [ForScripts] public void clearLastState() => Preferences.Store(SAVE_KEY, null);

    void EndPurchase(bool isPaid) => CallOnce(ref mCallBack, isPaid);
}
