/*
 * Stores the purchase counts that decide the next price, and opens the reward window when a
 * purchase succeeds. Counts and successes come in separate messages, so a success message doesn't
 * change a count here.
 */
namespace Client;

// Handles the server's messages about purchases. The new amounts come as attributes of the player.
public sealed partial class BuyResonManager
{
    public void recv_res_supply_init_s2c(res_supply_init_s2c msg) => m_buyphysicialtimes = msg.physical_bought_times;

    public void recv_res_supply_physical_bought_times_update_s2c(res_supply_physical_bought_times_update_s2c msg)
    {
        // Must be stored before the event, because BuyActiveWnd reads the count again when it
        // handles it.
        m_buyphysicialtimes = msg.physical_bought_times;
        Event.PHYSICAL_BOUGHT_TIMES.Publish();
    }

    public void recv_res_supply_buy_physical_success_s2c(res_supply_buy_physical_success_s2c msg) => Show(ItemRow.Item(ResourceTypeDefine.PHYSICAL, msg.add_physical));

    public void recv_res_supply_buy_s2c(res_supply_buy_s2c msg)
    {
        var item = ItemRow.Item(msg.type, msg.count);
        Event.BUYRESOURCESUC.Publish(item);
        Show(item);
    }

    public void recv_move_point_init_s2c(move_point_init_s2c msg) => m_buymovepointtimes = msg.bought_times;

    public void recv_move_point_update_bought_times_s2c(move_point_update_bought_times_s2c msg)
    {
        m_buymovepointtimes = msg.bought_times;
        Event.MOVEPOINT_BOUGHT_TIMES.Publish();
    }

    public void recv_move_point_buy_success_s2c(move_point_buy_success_s2c msg) => Show(ItemRow.Item(ResourceTypeDefine.MOVE_POINT, msg.add_move_point));

    /// <summary>
    /// Opens the common reward window with a single item, whose count is the amount that the server
    /// reported and not the one from the client's tables.
    /// </summary>
    static void Show(ItemVo item)
    {
        var data = new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, null);
        data.AddItemList([item]);
        PopWindowManager.Instance.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [data]);
    }
}
