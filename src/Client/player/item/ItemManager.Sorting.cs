using static Client.ItemAttrKey;

namespace Client;

public enum OrderType
{
    ATTR_LEVEL = 0,
    ATTR_START = 1,
    ATTR_GETTIME = 2,
    ATTR_PROTOID = 3,
    COUNT = 4,
}

public sealed partial class ItemManager
{
    /// <param name="asce">True for high levels, high stars and the oldest items first, false for the opposite. Low proto IDs always come first.</param>
    public void sortItem(List<ItemVo> list, OrderType type, bool asce)
    {
        var direction = asce ? -1 : 1;
        list.Sort((a, b) =>
        {
            foreach (var key in KeysOf(type))
            {
                var order = ValueOf(a, key).CompareTo(ValueOf(b, key));
                if (order != 0) return key switch { OrderType.ATTR_PROTOID => order, OrderType.ATTR_GETTIME => -direction * order, _ => direction * order };
            }
            return 0;
        });
    }

    static ReadOnlySpan<OrderType> KeysOf(OrderType type) => type switch
    {
        OrderType.ATTR_LEVEL => [OrderType.ATTR_LEVEL, OrderType.ATTR_START, OrderType.ATTR_PROTOID, OrderType.ATTR_GETTIME],
        OrderType.ATTR_START => [OrderType.ATTR_START, OrderType.ATTR_LEVEL, OrderType.ATTR_PROTOID, OrderType.ATTR_GETTIME],
        OrderType.ATTR_PROTOID => [OrderType.ATTR_PROTOID, OrderType.ATTR_LEVEL, OrderType.ATTR_GETTIME, OrderType.ATTR_START],
        _ => [OrderType.ATTR_GETTIME, OrderType.ATTR_LEVEL, OrderType.ATTR_START, OrderType.ATTR_PROTOID],
    };

    static long ValueOf(ItemVo item, OrderType key) => key switch
    {
        OrderType.ATTR_LEVEL => item.getValueInt32(ITEM_ATTR_LEVEL),
        OrderType.ATTR_START => item.getValueInt32(ITEM_ATTR_STARLEVEL),
        OrderType.ATTR_GETTIME => item.getValueInt64(ITEM_ATTR_ID),
        _ => item.getValueInt32(ITEM_ATTR_PROTO),
    };
}
