namespace Client;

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

    /// <summary>Replaces the old record of the item, if there is one. The new one is added at the end.</summary>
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

// The main shop, as listed by the server.
public sealed partial class MallManager
{
    readonly MallData m_data = new();

    public MallVo? getMallData(int id) => m_data.getDataById(id);

    public void recv_mall_init_s2c(mall_init_s2c msg) => m_data.initData(msg.list);
    public void recv_mall_reinit_s2c(mall_reinit_s2c msg) => Change(() => m_data.initData(msg.list));
    public void recv_mall_update_s2c(mall_update_s2c msg) => Change(() => m_data.updateList(msg.list));
    public void recv_mall_update_goods_s2c(mall_update_goods_s2c msg) => Change(() => m_data.updateData(msg.data));
    public void recv_mall_add_goods_s2c(mall_add_goods_s2c msg) => Change(() => m_data.updateList(msg.list));
    public void recv_mall_delete_goods_s2c(mall_delete_goods_s2c msg) => Change(() => m_data.deleteData(msg.goods_ids));
    public void recv_mall_buy_success_s2c(mall_buy_success_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    static void Change(Action change)
    {
        change();
        Event.MALL_UPDATE.Publish();
    }

    /// <summary>Buys an item of the main shop, if it is available and the player can afford it.</summary>
    internal void Buy(int id, int count)
    {
        if (count < 1) return;
        // Looks up the offer again, since it may have changed or ended while the player was choosing.
        if (getMallData(id) is not { } goods)
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("MALL_BUYALL_STR");
            return;
        }
        var price = goods.Price * count;
        if (goods.IsSoldOut) FlyWordManager.Instance.showSystemTipsWithLanguageKey("MALL_ISBUYALL_STR");
        else if (ItemUtil.getItemNum(goods.p_pricetype) >= price) send_mall_buy_c2s(id, count);
        else if (goods.p_pricetype == ResourceTypeDefine.GOLD) ChargeManager.Instance.OpenNormalBuyResource((long)Math.Ceiling(price));
        else FlyWordManager.Instance.showSystemTips(Text("ITEM_NOTALLMONEY_STR", ItemUtil.getItemName(goods.p_pricetype)));
    }
}
