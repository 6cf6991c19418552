using static Shared.ChargeDefine;

namespace Client;

/// <summary>Manages all products that have a charge ID: gold, cards and packs.</summary>
public sealed partial class ChargeManager : BaseManager<ChargeManager>
{
    readonly ChargeData m_data = new();

    public ChargeManager()
    {
        regist<NormalChargeWnd>(WndNameDefine.NORMALCHARGE_WND);
        regist<PayChargeWnd>(WndNameDefine.PAYCHARGE_WND);
        regist<ChargeSucWnd>(WndNameDefine.CHARGE_SUC_WND);
        regist<FirstChargeWnd>(WndNameDefine.FIRST_CHARGE_WND_NAME);
        MallManager.Instance.AddShopPanel<MonthCardPanel>(OPENMALLTYPE.MONTHCARD, "Mall/MonthCardPanel");
        InitPacks();
    }

    bool isInitPrice;
    bool isCheckLimit;

    internal static PlatformChannelType Edition => PlatformManager.Instance.CurPlatform?.ChannelType ?? PlatformChannelType.All;

    /// <summary>Returns the ID of a product's row for the current edition. The ID is the same in all product tables.</summary>
    internal static string KeyOfProduct(int chargeid) => $"{(int)Edition}_{chargeid}";

    /// <summary>Returns the product's row for this edition, or null if the product is unknown.</summary>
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
    /// Requests prices in the local currency from the store. Only the Orrin edition's SDK provides them. All other editions use the prices in the
    /// table.
    /// </summary>
    static void initStoreGoods()
    {
        if (PlatformManager.Instance.CurPlatform is not PlatformOrrin) return;
        string[] products = [.. recharge_proto.Instance._table.Select(ProductOf).OfType<string>().Distinct()];
        if (products.Length > 0) OrrinSDK.initLocalPrice(string.Join(@"\t", products));
    }

    /// <summary>
    /// Whether free and purchased gold are counted separately. This is the case in the editions of the game that sell products for gold.
    /// </summary>
    public bool GetIsHadFreeGold() => ChargeRules.PaysWithGold(Edition);

    /// <summary>Returns the product's price in this edition's store, or in dollars if the store does not provide one.</summary>
    public string getDefaultPrice(recharge_protoItem? pack)
    {
        if (pack is null) return "";
        return PlatformManager.Instance.CurPlatform?.getItemLocalPriceStr(pack) is { Length: > 0 } price ? price : string.Create(CultureInfo.InvariantCulture, $"${pack.us_price}");
    }

    public string getChargeCost(int chargeid) => getDefaultPrice(getChargeProto(chargeid));

    public bool getIsInChargeSendGoldAct() => m_data.getIsInChargeSendGoldAct();
    public int getChargeSendGoldActLeftTime() => m_data.getChargeSendGoldActLeftTime();
    public bool getNewLimitIsCharged(int chargeid) => m_data.getNewLimitIsCharged(chargeid);

    // Values that only scripts use
    int m_chooseChargeId = -1, m_chooseTabIndex = 1, m_additionparams = -1;

    [ForScripts] public void onOpenChargeWnd(int chooseChargeId, int chooseTabIndex, int additionparames)
    {
        m_chooseChargeId = chooseChargeId;
        m_chooseTabIndex = chooseTabIndex;
        m_additionparams = additionparames;
    }

    [ForScripts] public void setCheckedLimit() => isCheckLimit = true;
    [ForScripts] public bool getIsCheckedLimit() => isCheckLimit;

    const long OrderStep = 100_000_000, MyCardOffset = 300_000_000;

    public List<int> getChargeIds() => m_data.getChargeIds();

    public void recv_charge_recharge_wnd_s2c(charge_recharge_wnd_s2c msg) => UpdateCharges(msg.chargeids);
    public void recv_charge_recharge_wnd_update_s2c(charge_recharge_wnd_update_s2c msg) => UpdateCharges(msg.chargeids);

    void UpdateCharges(int[] ids)
    {
        m_data.updateChargeIds(ids);
        Event.CHARGE_UPDATE.Publish();
    }

    /// <summary>The gold packs on sale, in the server's order.</summary>
    public List<ChargeCellKey> getNormalCharge() => [.. ProductsOnSale(ChargeType.NORMAL).Select(KeyOf)];

    /// <summary>The month card, or null if it is not on sale.</summary>
    [ForScripts] public ChargeCellKey? getMonthCharge() => ProductsOnSale(ChargeType.MONTH).Select(KeyOf).FirstOrDefault();

    /// <summary>
    /// Returns the smallest gold pack on sale with more gold than needed. If there is none, returns the first gold pack in the table.
    /// </summary>
    public ChargeCellKey? getreCommendCharge(int needgold) =>
        ProductsOnSale(ChargeType.NORMAL).Where(pack => pack.getgoldnum > needgold).OrderBy(static pack => pack.getgoldnum).ThenBy(static pack => pack.givegoldnum).Select(KeyOf).FirstOrDefault()
            ?? recharge_proto.Instance._table.Where(static pack => pack.type == (int)ChargeType.NORMAL).Select(KeyOf).FirstOrDefault();

    /// <summary>Sorts the game's own products by their order number, and those of other stores by price.</summary>
    public int CompareChargeData(ChargeCellKey one, ChargeCellKey two) => OrderOf(one).CompareTo(OrderOf(two));

    IEnumerable<recharge_protoItem> ProductsOnSale(ChargeType type) =>
        m_data.getChargeIds().Select(getChargeProto).OfType<recharge_protoItem>().Where(pack => pack.type == (int)type);

    static ChargeCellKey KeyOf(recharge_protoItem pack) => new(ChargePlatFromType.NORMAL, pack.chargeid);

    long OrderOf(ChargeCellKey entry) => entry.p_type switch
    {
        ChargePlatFromType.NORMAL => (getChargeProto(entry.p_chargeid)?.order ?? 0) * OrderStep,
        ChargePlatFromType.MYCARD => (mycard_recharge_proto.Instance.Find(string.Create(CultureInfo.InvariantCulture, $"{(int)Edition}{entry.p_chargeid}"))?.price ?? 0) + MyCardOffset,
        _ => 0,
    };

    /// <summary>The remaining seconds of the first-purchase offer, as last sent by the server.</summary>
    int lefttime;
    /// <summary>The time when the server sent <see cref="lefttime"/>.</summary>
    int sendmestime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public int getFirstChargeState() => m_data.getfirstChargeState();
    public bool getFirstChargeIsGet() => getFirstChargeState() == (int)FirstChargeState.HADGETFIRSTCHARGE;

    /// <summary>Null in editions without products.</summary>
    internal static first_charge_protoItem? FirstPurchaseReward => first_charge_proto.Instance.FindById((int)Edition);

    public bool getTipVisible() => getFirstChargeState() == (int)FirstChargeState.HAVEFIRSTCHARGE;

    public int getFirstChageFirstTime() => lefttime + sendmestime - Now;

    /// <summary>Opens the window about the first purchase, once per account on this device.</summary>
    public void TestFirstCharge()
    {
        var key = $"{SettingManager.Instance.getUserId()}{SettingDefine.FIRSTCARD_SHOW_STR}";
        if (FirstPurchaseReward is null || getFirstChargeState() != (int)FirstChargeState.NOFIRSTCHARGE || Preferences.GetInt(key) != 0) return;
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME)) PopWindowManager.Instance.open(WndNameDefine.FIRST_CHARGE_WND_NAME);
        Preferences.Store(key, 1);
    }

    /// <summary>Opens the shop at the gold packs, or at the gift packs in editions that take no money.</summary>
    internal static void OpenShop() =>
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, Instance.OpenDocharge() ? OPENMALLTYPE.CHARGE : OPENMALLTYPE.GIFT);

    public void recv_charge_free_first_rewards_init_s2c(charge_free_first_rewards_init_s2c msg) => (lefttime, sendmestime) = (msg.left_sec, Now);

    public void recv_charge_first_state_s2c(charge_first_state_s2c msg)
    {
        m_data.initfirstChargeState(msg.state);
        PublishFirstCharge();
    }

    public void recv_charge_first_state_update_s2c(charge_first_state_update_s2c msg)
    {
        m_data.updatefirstChargeState(msg.state);
        PublishFirstCharge();
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIRSTCHARGE);
    }

    static void PublishFirstCharge()
    {
        Event.FIRST_CHARGEEVENT.Publish();
        UICenterManager.Instance.UpdateBtnVisible(MainUIDefine.FIRSTCHARGE);
    }

    public void recv_charge_first_rewards_s2c(charge_first_rewards_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
}

public sealed record ChargeCellKey(ChargePlatFromType p_type, int p_chargeid);
