namespace Client;

/// <summary>
/// Manages everything that is sold by charge ID. This file has the prices, the others have purchases, the product list, the first purchase, cards and
/// packs.
/// </summary>
public sealed partial class ChargeManager : BaseManager<ChargeManager>
{
    readonly ChargePacket m_packet;
    readonly ChargeData m_data = new();

    public ChargeManager()
    {
        m_packet = new ChargePacket(this);
        regist<NormalChargeWnd>(WndNameDefine.NORMALCHARGE_WND);
        regist<PayChargeWnd>(WndNameDefine.PAYCHARGE_WND);
        regist<ChargeSucWnd>(WndNameDefine.CHARGE_SUC_WND);
        regist<FirstChargeWnd>(WndNameDefine.FIRST_CHARGE_WND_NAME);
        MallManager.Instance.AddShopPanel<MonthCardPanel>(OPENMALLTYPE.MONTHCARD, "Mall/MonthCardPanel");
        SellPacks();
    }

    bool isInitPrice;
    bool isCheckLimit;

    internal static PlatformChannelType Edition => PlatformManager.Instance.CurPlatform?.ChannelType ?? PlatformChannelType.All;

    /// <summary>The ID of a product's row in all product tables.</summary>
    internal static string KeyOfProduct(int chargeid) => $"{(int)Edition}_{chargeid}";

    /// <summary>The product's row in this edition, or null if it is unknown.</summary>
    public recharge_protoItem? getChargeProto(int chargeid) => recharge_proto.Instance.Find(KeyOfProduct(chargeid));

    /// <summary>Requests the prices in the store's local currency, once per session.</summary>
    public void initLocalItemPrice()
    {
        if (isInitPrice) return;
        isInitPrice = true;
        initStoreGoods();
    }

    /// <summary>The product's ID in the store, or null if it has none.</summary>
    internal static string? ProductOf(recharge_protoItem? pack) =>
        int.TryParse(pack?.store_id, CultureInfo.InvariantCulture, out var number) ? string.Format(CultureInfo.InvariantCulture, Setting(AppConfig.CONFIG_OF_STORE_PRE_FIX), number) : null;

    /// <summary>
    /// Requests local prices from the store. Only the Orrin edition's SDK provides them. The other editions have prices in the table.
    /// </summary>
    static void initStoreGoods()
    {
        if (PlatformManager.Instance.CurPlatform is not PlatformOrrin) return;
        string[] products = [.. recharge_proto.Instance._table.Select(ProductOf).OfType<string>().Distinct()];
        if (products.Length > 0) OrrinSDK.initLocalPrice(string.Join(@"\t", products));
    }

    /// <summary>Whether the edition counts free gold and purchased gold separately.</summary>
    public bool GetIsHadFreeGold() => PaysWithGold(Edition);

    /// <summary>Whether the edition sells products for gold if they have a gold price. All other editions take money for everything.</summary>
    internal static bool PaysWithGold(PlatformChannelType edition) => edition is PlatformChannelType.Marl or PlatformChannelType.Test;

    /// <summary>Returns the price in this edition's store, or in dollars if the store does not provide one.</summary>
    public string getDefaultPrice(recharge_protoItem? pack)
    {
        if (pack is null) return "";
        return PlatformManager.Instance.CurPlatform?.getItemLocalPriceStr(pack) is { Length: > 0 } price ? price : string.Create(CultureInfo.InvariantCulture, $"${pack.us_price}");
    }

    public string getChargeCost(int chargeid) => getDefaultPrice(getChargeProto(chargeid));

    public bool getIsInChargeSendGoldAct() => m_data.getIsInChargeSendGoldAct();
    public int getChargeSendGoldActLeftTime() => m_data.getChargeSendGoldActLeftTime();
    public bool getNewLimitIsCharged(int chargeid) => m_data.getNewLimitIsCharged(chargeid);

    // For scripts.
    int m_chooseChargeId = -1, m_chooseTabIndex = 1, m_additionparams = -1;

    [ForScripts] public void onOpenChargeWnd(int chooseChargeId, int chooseTabIndex, int additionparames) =>
        (m_chooseChargeId, m_chooseTabIndex, m_additionparams) = (chooseChargeId, chooseTabIndex, additionparames);

    [ForScripts] public void setCheckedLimit() => isCheckLimit = true;
    [ForScripts] public bool getIsCheckedLimit() => isCheckLimit;
}
