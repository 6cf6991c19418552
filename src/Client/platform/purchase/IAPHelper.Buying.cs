namespace Client;

// The purchase in progress, and the saved state of the last one.
public sealed partial class IAPHelper
{
    public const string SAVE_KEY = "KEY_IOS_IAP_STATE";

    const string stringSeparators = @"\t";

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

    /// <summary>Asks the charge server for an order. This edition has no store, so the purchase ends there.</summary>
    public void Buy(string goodid, string chargeId, Action<bool> callback)
    {
        mCallBack = callback;
        AskTwice(Address("record", ("serverid", LoginManager.Instance.CurServerVo?.serverID ?? ""), ("account", LoginData.Instance.getCurAccount() ?? ""),
            ("roleid", $"{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}"), ("chargeid", chargeId), ("productid", goodid),
            ("platform", platform), ("type", typestr), ("time", $"{TimeUtils.GetTime()}")), _ => EndPurchase(false));
    }

    public void saveLastState() => Preferences.Store(SAVE_KEY, string.Join('#', m_lastGoodId, m_chargeId, m_roleid, m_serverid, m_account));

    /// <summary>Loads the saved state of the last purchase. Returns false, and changes nothing, if there is no valid one.</summary>
    public bool loadLastState()
    {
        if (Preferences.GetString(SAVE_KEY).Split('#') is not [var good, var charge, var role, var server, var account]) return false;
        (m_lastGoodId, m_chargeId, m_roleid, m_serverid, m_account) = (good, charge, role, server, account);
        return true;
    }

    [ForScripts] public void clearLastState() => Preferences.Store(SAVE_KEY, null);

    void EndPurchase(bool isPaid)
    {
        CallOnce(ref mCallBack, isPaid);
    }
}
