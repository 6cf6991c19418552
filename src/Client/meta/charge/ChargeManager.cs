using System.Globalization;

namespace Client;

/// <summary>
/// What can be bought by a charge id. This file: prices, and what the player owns; the others: a purchase, the list of products, the first purchase,
/// cards and packs.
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
        MallManager.Instance.SetCounter<MonthCardPanel>(OPENMALLTYPE.MONTHCARD, "Mall/MonthCardPanel");
        SellPacks();
    }

    bool isInitPrice;
    bool isCheckLimit;

    internal static PlatformChannelType Edition => PlatformManager.Instance.CurPlatform?.ChannelType ?? PlatformChannelType.All;

    /// <summary>The id of a product's row in any table of products.</summary>
    internal static string KeyOfProduct(int chargeid) => $"{(int)Edition}_{chargeid}";

    /// <summary>The row of a pack in this edition; none for an unknown one.</summary>
    public recharge_protoItem? getChargeProto(int chargeid) => recharge_proto.Instance.Find(KeyOfProduct(chargeid));

    /// <summary>Asks, once a session, what packs cost in the shop's own currency.</summary>
    public void initLocalItemPrice()
    {
        if (isInitPrice) return;
        isInitPrice = true;
        initStoreGoods();
    }

    /// <summary>What the shop calls a pack; none for one without a number there.</summary>
    internal static string? ProductOf(recharge_protoItem? pack) =>
        int.TryParse(pack?.store_id, CultureInfo.InvariantCulture, out var number) ? string.Format(CultureInfo.InvariantCulture, Setting(AppConfig.CONFIG_OF_STORE_PRE_FIX), number) : null;

    /// <summary>One kit alone knows them; the other editions have them in the table.</summary>
    static void initStoreGoods()
    {
        if (PlatformManager.Instance.CurPlatform is not PlatformOrrin) return;
        string[] products = [.. recharge_proto.Instance._table.Select(ProductOf).OfType<string>().Distinct()];
        if (products.Length > 0) OrrinSDK.initLocalPrice(string.Join(@"\t", products));
    }

    /// <summary>Editions that keep gold that was given apart from gold that was bought.</summary>
    public bool GetIsHadFreeGold() => PaysWithGold(Edition);

    /// <summary>There, gold buys what has a price in gold; elsewhere money buys everything.</summary>
    internal static bool PaysWithGold(PlatformChannelType edition) => edition is PlatformChannelType.Marl or PlatformChannelType.Test;

    /// <summary>What a pack costs in the store of this edition, or in dollars where the edition does not know.</summary>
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
