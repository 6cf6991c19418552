using static Shared.ItemAttrKey;

namespace Client;

// Handles the servers' messages about items. The player's items are only changed here.
public sealed partial class ItemManager
{
    public void recv_init_onhands_item_s2c(init_onhands_item_s2c msg)
    {
        foreach (var item in msg.items) m_data.addItemData(item);
    }

    public void recv_add_item_s2c(add_item_s2c msg)
    {
        if (m_data.addItemData(msg.item_attr) is not { } item) return;
        Event.ITEM_ADD.Publish(item);
        GuideManager.Instance.TriggerEvent(GuideTriggerType.GetNewItem, item.getValueInt32(ITEM_ATTR_PROTO));
        if (IsCircuit(item)) Event.CIRCUIT_UPDATE.Publish();
    }

    public void recv_update_item_s2c(update_item_s2c msg)
    {
        if (Update(msg.itemid, msg.attrs) is { } item && IsCircuit(item)) Event.CIRCUIT_UPDATE.Publish();
    }

    public void recv_update_item_list_s2c(update_item_list_s2c msg)
    {
        foreach (var changed in msg.item_attrs) Update(changed.itemid, changed.attrs);
    }

    public void recv_delete_item_s2c(delete_item_s2c msg)
    {
        if (Delete(msg.itemid) is { } item && IsCircuit(item)) Event.CIRCUIT_UPDATE.Publish();
    }

    public void recv_batch_delete_item_s2c(batch_delete_item_s2c msg)
    {
        foreach (var id in msg.itemids) Delete(id);
        Event.CIRCUIT_UPDATE.Publish();
    }

    public void recv_item_ic_update_s2c(item_ic_update_s2c msg)
    {
        m_data.updateic(msg.itemid, msg.ic_data);
        Event.BASE_CHANGEICPORT.Publish(msg.itemid, msg.ic_data);
    }

    public void recv_item_ic_port_update_s2c(item_ic_port_update_s2c msg)
    {
        m_data.updateicport(msg.itemid, msg.ic_ports);
        Event.BASE_CHANGEICPORT.Publish(msg.itemid, msg.ic_ports);
    }

    public void recv_item_extra_effects_update_s2c(item_extra_effects_update_s2c msg)
    {
        m_data.updateeffect(msg.itemid, msg.extra_effects);
        Event.ITEM_ATTRCHANGE.Publish(msg.itemid, msg.extra_effects);
    }

    public void recv_item_equip_success_s2c(item_equip_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("equip_on.mp3");
        Event.ITEM_EQUIP.Publish();
        RobotManage.EquipSuc(msg.equipslot);
    }

    public void recv_use_item_result_s2c(use_item_result_s2c msg)
    {
        if (msg.errno != 0) FlyWordManager.Instance.showSystemError(msg.errno, true);
        else Notify("ITEM_USE_SUCCESS_TIP_STR");
    }

    public void recv_obtain_res_by_using_item_s2c(obtain_res_by_using_item_s2c msg) => NotifyGains(msg.resource);

    /// <summary>Shows received resources in a short message, without a window.</summary>
    internal static void NotifyGains(rw[] gains) =>
        Notify("ITEM_LANGUAGE_OBTAIN_RES_STR", string.Concat(gains.Select(static gain => $"<{gain.protoid}>{gain.count}")));

    public void recv_obtain_item_by_using_item_s2c(obtain_item_by_using_item_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_USE_ITEM, msg.items)]);

    public void recv_sell_success_s2c(sell_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_item_custom_box_result_s2c(item_custom_box_result_s2c msg) => ShowRewards(msg.rewards);

    // These methods are empty, so that scripts can replace them.
    public void recv_equip_enhance_fail_s2c(equip_enhance_fail_s2c msg) { }
    public void recv_equip_compose_success_s2c(equip_compose_success_s2c msg) { }

    public void recv_robot_exclusive_plz_choose_s2c(robot_exclusive_plz_choose_s2c msg)
    {
        BuildManager.Instance.InitExclusive(msg.exclusive_options);
        OpenSpecialWnd([.. msg.exclusive_options.Select(ToItemVo)]);
    }

    public void recv_robot_exclusive_choose_suc_s2c(robot_exclusive_choose_suc_s2c msg)
    {
        BuildManager.Instance.ChooseCompleteSuc(msg.index);
        BuildManager.Instance.DestroySpecial();
    }

    public void recv_robot_exclusive_retry_suc_s2c(robot_exclusive_retry_suc_s2c msg)
    {
        var robot = ToItemVo(msg.exclusive_option);
        BuildManager.Instance.ExchangeSpecial(msg.index, robot);
        Event.ROBOT_UPDATESPECIALCON.Publish(msg.index, robot);
    }

    public void send_use_item_c2s(int slot) => ItemPacket.send_use_item_c2s(slot, 0);

    public void send_batch_item_c2s(int slot, int count) => ItemPacket.send_batch_item_c2s([new sitem(slot, (short)count)], 0);

    public void send_item_equip_c2s(long heroId, int slot, int index) => ItemPacket.send_item_equip_c2s(slot, heroId, (byte)index);

    internal static ItemVo ToItemVo(i item)
    {
        var record = new ItemVo();
        record.initDataByServer(item);
        return record;
    }

    static bool IsCircuit(ItemVo item) => item.getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.ITEM_CLASS_IC;

    ItemVo? Update(long id, kvobject[] attrs)
    {
        var item = m_data.updateItemData(id, attrs);
        if (item is not null) Event.ITEM_UPDATE.Publish(id, attrs, item.getValueInt32(ITEM_ATTR_PROTO));
        return item;
    }

    ItemVo? Delete(long id)
    {
        var item = m_data.deleteItemData(id);
        if (item is not null) Event.ITEM_DELETE.Publish(id, item.getValueInt32(ITEM_ATTR_PROTO));
        return item;
    }
}
