using static Shared.ItemAttrKey;

namespace Client;

public enum OrderType
{
    ATTR_LEVEL = 0,
    ATTR_START = 1,
    ATTR_GETTIME = 2,
    ATTR_PROTOID = 3,
    COUNT = 4,
}

public sealed partial class ItemManager : BaseManager<ItemManager>
{
    readonly ItemData m_data = new();

    /// <param name="asce">True to sort levels and stars from high to low, and items from old to new. False for the opposite order. IDs in item_proto
    /// are always sorted from low to high.</param>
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

    public ItemVo? getItemData(long itemId) => m_data.getItemData(itemId);

    public ItemVo? getItemDataBySlot(int slot) => m_data.getItemDataBySlot(slot);

    public int getItemNumByProto(int protoId) => m_data.getItemNumByProto(protoId);

    public List<ItemVo> getItemDataByProto(int protoId) => m_data.getItemsDataByProto(protoId);

    /// <summary>Returns the items of a type in the order in which they were received. Chips are sorted by colour.</summary>
    public List<ItemVo> getItemListByType(int type)
    {
        var list = m_data.getItemListByType(type);
        if (type == (int)ItemDefine.ItemType.ITEM_CLASS_IC) list.Sort(CompareCircuits);
        return list;
    }

    public List<ItemVo> getItemListByDetailType(int type, int detailType) => m_data.getItemListByDetailType(type, detailType);

    public List<ItemVo> getAllItem(int type) => m_data.getAllItem(type);

    public List<ItemVo> getItemListNormal() => m_data.getItemListNormal();

    public List<ItemVo> getItemByKeys(List<ItemFindCondition> conditions, bool isIncludeEquiped) => m_data.getItemByKeys(conditions, isIncludeEquiped);

    public List<RobotRankCellData> getRankdata() => m_data.getRankdata();

    public List<ItemVo> getResListNormal() => ResourceTypeDefine.getRoleRes();

    /// <param name="type">The type of food, as an <see cref="ItemDefine.Item_FoodType"/>.</param>
    public List<ItemVo> getCityItemByType(int type) => getItemListByDetailType((int)ItemDefine.ItemType.FOOD, type);

    /// <summary>Removes from the list all items that are not in the bag, such as items that heroes are wearing.</summary>
    [ForScripts] public void getItemInBag(List<ItemVo> list) =>
        list.RemoveAll(item => item.getValueInt32(ITEM_ATTR_SLOT) is < ItemDefine.PACKAGE_SLOT_INDEX or > ItemDefine.PACKAGE_SLOT_ENDEX);

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    [ForScripts] public object? getHeroAttrsWithItem(ItemVo? item) => null;

    /// <summary>Whether a robot was made for this hero.</summary>
    public bool IsSpecialEquip(BaseData herodata, int itemproto) =>
        robot_proto.Instance.FindById(itemproto)?.heroproto is > 0 and var hero && hero == herodata.getValueInt32(AttrKeyDefine.ATTR_PROTOID);

    /// <summary>Creates an item for a chip in a robot, so that windows can display the chip like any other item.</summary>
    public ItemVo GetItemfromIcport(RobotIcs circuit)
    {
        var item = new ItemVo();
        item.initCircuitByProtoId(circuit.protoid, circuit.level, circuit.exp, circuit.ports);
        return item;
    }

    /// <summary>
    /// Sorts chips by colour (red, green, blue), then by the ID of their table row, and then by level. High IDs and levels come first.
    /// </summary>
    static int CompareCircuits(ItemVo a, ItemVo b)
    {
        var (protoA, protoB) = (a.getValueInt32(ITEM_ATTR_PROTO), b.getValueInt32(ITEM_ATTR_PROTO));
        var byColour = ColourOf(protoA).CompareTo(ColourOf(protoB));
        if (byColour != 0) return byColour;
        return protoA != protoB ? protoB.CompareTo(protoA) : b.getValueInt32(ITEM_ATTR_LEVEL).CompareTo(a.getValueInt32(ITEM_ATTR_LEVEL));
    }

    static int ColourOf(int proto) => robot_ic_proto.Instance.FindById(proto)?.color ?? 0;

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
