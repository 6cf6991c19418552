namespace Client;

/// <summary>The tabs of the shop's window.</summary>
public enum OPENMALLTYPE { MALL = 0, GIFT = 1, CHARGE = 2, MONTHCARD = 3, SPECIALCARD = 4 }

/// <summary>Manages the shop's window and the shops of all game modes.</summary>
public sealed partial class MallManager : BaseManager<MallManager>
{
    public MallManager()
    {
        RegisterShop(MallType.Mall, ResourceTypeDefine.GOLD, 0, () => m_data.getAllData().Where(static goods => goods.p_pricetype == ResourceTypeDefine.GOLD));
        RegisterShop(MallType.Friend, ResourceTypeDefine.FRIEND_POINT, 0, () => m_data.getAllData().Where(static goods => goods.p_pricetype == ResourceTypeDefine.FRIEND_POINT));
        AddShopPanel<MallPanel>(OPENMALLTYPE.MALL, "Mall/MallPanel");
        AddShopPanel<ChargePanel>(OPENMALLTYPE.CHARGE, "Mall/ChargePanel");
        AddShopPanel<SpecilCardPanel>(OPENMALLTYPE.SPECIALCARD, "Mall/SpecilCardPanel");
        regist<MallWnd>(WndNameDefine.MALL_WND);
        regist<MallInfoWnd>(WndNameDefine.MALLINFO_WND);
        regist<CommonChargeWnd>(WndNameDefine.COMMON_CHARGE_WND);
    }

    /// <summary>Whether the game is in a closed test, in which nothing is sold.</summary>
    public bool IsCloseTest() => common_data_proto.Instance.Find(CommonValueDefine.COMMON_ISCLOSETEST)?.value[0] == 1;

    /// <summary>Whether this edition of the game follows the same rules for accounts and legal terms as the edition for the publisher Marl.</summary>
    public bool isMarlPlatForm() =>
        PlatformManager.Instance.CurPlatform?.ChannelType is PlatformChannelType.Marl or PlatformChannelType.Test or PlatformChannelType.GooglePlayTest;

    public void showLegal1() => ShowLegalNotice(1);
    public void showLegal2() => ShowLegalNotice(2);

    static void ShowLegalNotice(int notice) =>
        PopWindowManager.Instance.open(WndNameDefine.TERMINFO_WND, [Text($"MARLLEGALTITLE{notice}_STR"), Text($"MARLLEGALINFO{notice}_STR")]);

    // Each edition of the game has its own rows for packs. These methods return the row for the current edition.

    public group_purchase_protoItem? getGroupProto(int chargeid) => group_purchase_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));
    public time_restrict_gift_protoItem? getTimeProto(int chargeid) => time_restrict_gift_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));
    public trigger_gift_protoItem? getTriggerProto(int chargeid) => trigger_gift_proto.Instance.Find(ChargeManager.KeyOfProduct(chargeid));

    /// <param name="Function">The ID of the game feature that must be unlocked before the shop can be used. 0 if the shop is never locked.</param>
    sealed record ModeShop(int Currency, int Function, Func<IEnumerable<MallVo>> Goods);

    readonly Dictionary<MallType, ModeShop> modeShops = [];

    /// <summary>Registers the shop of a game mode.</summary>
    /// <param name="function">The ID of the game feature that must be unlocked before the shop can be used. 0 if the shop is never locked.</param>
    /// <param name="goods">Creates the items each time, so that their locks and limits are up to date.</param>
    /// <param name="events">The events after which open shops update their items.</param>
    public void RegisterShop(MallType kind, int currency, int function, Func<IEnumerable<MallVo>> goods, params Event[] events)
    {
        modeShops[kind] = new ModeShop(currency, function, goods);
        Subscriptions.Add(static () => Event.MALL_UPDATE.Publish(), events);
    }

    public List<MallVo> getAllMallData(MallType kind) => modeShops.TryGetValue(kind, out var shelf) ? [.. shelf.Goods()] : [];

    public void SortMallData(List<MallVo> list) => list.Sort(static (a, b) => a.p_id.CompareTo(b.p_id));

    public int getMallType(MallType kind) => modeShops.GetValueOrDefault(kind)?.Currency ?? ResourceTypeDefine.GOLD;

    public string getMallTabStr(int type) => Text($"MALLPANEL_TAB_{type}");

    public bool testIsopen(int type) =>
        modeShops.GetValueOrDefault((MallType)type) is not { Function: > 0 and var function } || FunctionOpenManager.Instance.getFuncIsopen(function);

    // The panels of the shop. Each is added by the feature to which it belongs.

    readonly Dictionary<OPENMALLTYPE, ShopPanel> panels = [];

    /// <summary>
    /// Adds a tab with a panel to the shop. The panel is created when the player first opens it. Its <see cref="BaseWnd.initWnd"/> runs each time the
    /// panel is shown.
    /// </summary>
    /// <param name="template">The template's path below "UI".</param>
    public void AddShopPanel<T>(OPENMALLTYPE sign, string template, params object?[] arguments) where T : BaseWnd, new() =>
        panels[sign] = new ShopPanel(template, static node => node.Add<T>(), arguments);

    internal ShopPanel PanelOf(OPENMALLTYPE sign) => panels[sign];

    public bool IsAvailable(OPENMALLTYPE sign) => panels.ContainsKey(sign) && sign switch
    {
        OPENMALLTYPE.SPECIALCARD => HaveSpecialCard(),
        OPENMALLTYPE.MONTHCARD => ChargeManager.Instance.IsCardForSale,
        _ => true,
    };

    /// <summary>Whether the shop shows the given tab. In a closed test, the tabs for packs and gold are hidden, since nothing is sold.</summary>
    public bool IsShown(OPENMALLTYPE sign) => IsAvailable(sign) && !(sign is OPENMALLTYPE.GIFT or OPENMALLTYPE.CHARGE && IsCloseTest());

    // The main shop, as listed by the server.

    readonly MallData m_data = new();

    public MallVo? getMallData(int id) => m_data.getDataById(id);

    public void recv_mall_init_s2c(mall_init_s2c msg) => m_data.initData(msg.list);
    public void recv_mall_reinit_s2c(mall_reinit_s2c msg) => UpdateGoods(() => m_data.initData(msg.list));
    public void recv_mall_update_s2c(mall_update_s2c msg) => UpdateGoods(() => m_data.updateList(msg.list));
    public void recv_mall_update_goods_s2c(mall_update_goods_s2c msg) => UpdateGoods(() => m_data.updateData(msg.data));
    public void recv_mall_add_goods_s2c(mall_add_goods_s2c msg) => UpdateGoods(() => m_data.updateList(msg.list));
    public void recv_mall_delete_goods_s2c(mall_delete_goods_s2c msg) => UpdateGoods(() => m_data.deleteData(msg.goods_ids));
    public void recv_mall_buy_success_s2c(mall_buy_success_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    static void UpdateGoods(Action change)
    {
        change();
        Event.MALL_UPDATE.Publish();
    }

    internal void Buy(int id, int count)
    {
        if (count < 1) return;
        // Looks up the offer again. It may have changed or ended while the player was choosing the number.
        if (getMallData(id) is not { } goods)
        {
            Notify("MALL_BUYALL_STR");
            return;
        }
        var price = goods.Price * count;
        if (goods.IsSoldOut) Notify("MALL_ISBUYALL_STR");
        else if (ItemUtil.getItemNum(goods.p_pricetype) >= price) send_mall_buy_c2s(id, count);
        else if (goods.p_pricetype == ResourceTypeDefine.GOLD) ChargeManager.Instance.OpenNormalBuyResource((long)Math.Ceiling(price));
        else Notify("ITEM_NOTALLMONEY_STR", ItemUtil.getItemName(goods.p_pricetype));
    }

    // The special monthly card, which gives the player a reward every day.

    SpecialCard m_specialCard;

    public bool HaveSpecialCard() => m_specialCard.left_day > 0;
    public SpecialCard getSpecialCard() => m_specialCard;
    public int getSpecialCardType() => m_specialCard.state;

    public void recv_exclusive_mc_init_s2c(exclusive_mc_init_s2c msg) => SetCard(msg.left_day, msg.state);
    public void recv_exclusive_mc_update_s2c(exclusive_mc_update_s2c msg) => SetCard(msg.left_day, msg.state);
    public void recv_exclusive_mc_recv_suc_s2c(exclusive_mc_recv_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);
    public void recv_exclusive_mc_use_maker_suc_s2c(exclusive_mc_use_maker_suc_s2c msg) => Notify("SPECIALCARD_USESUC_STR");

    void SetCard(int days, byte state)
    {
        m_specialCard = new SpecialCard(days, state);
        Event.SPECIALCARD_UPDATE.Publish(m_specialCard);
    }
}

public enum MallType { Mall = 0, HONOR = 1, Guild = 2, Group = 3, Friend = 4, Expedition = 5, FoodShop = 6, Flexible = 7 }

/// <summary>The panel behind a tab of the shop.</summary>
/// <param name="Path">The path of the panel's template.</param>
/// <param name="Arguments">Passed to the panel each time it is shown.</param>
public sealed record ShopPanel(string Path, Func<Node, BaseWnd> Add, object?[] Arguments);

/// <summary>The items of the main shop, in the order in which they were received.</summary>
public sealed class MallData
{
    readonly List<MallVo> m_malllist = [];

    public void initData(mall_goods[] list)
    {
        m_malllist.Clear();
        updateList(list);
    }

    public void updateList(mall_goods[] list) => Array.ForEach(list, updateData);

    /// <summary>Adds the new version of an item at the end of the list. If the list already contains the item, removes the old version.</summary>
    public void updateData(mall_goods goods)
    {
        deleteData([goods.id]);
        if (mall_proto.Instance.FindById(goods.id) is { } row) m_malllist.Add(new MallVo(goods, row));
        else LoggerHelper.Error($"the shop sells {goods.id}, which has no row in mall_proto");
    }

    public void deleteData(int[] ids) => m_malllist.RemoveAll(goods => ids.Contains(goods.p_id));

    public List<MallVo> getAllData() => m_malllist;
    public MallVo? getDataById(int id) => m_malllist.Find(goods => goods.p_id == id);
}

/// <summary>The special monthly card, which gives the player a reward every day.</summary>
/// <param name="left_day">Above 0 while the player has the card.</param>
/// <param name="state">1 if today's reward can be claimed.</param>
public readonly record struct SpecialCard(int left_day, byte state)
{
    public bool CanClaim => state == 1;
}
