using static Shared.ItemAttrKey;

namespace Client;

/// <summary>
/// All items of the player by ID: those in the bag, and those that heroes are wearing. The lists that the methods return are copies.
/// </summary>
public sealed class ItemData
{
    readonly OrderedDictionary<long, ItemVo> m_data = [];

    /// <summary>Adds an item. Returns null if there already is an item with the same ID.</summary>
    public ItemVo? addItemData(i item)
    {
        if (m_data.ContainsKey(item.itemid))
        {
            LoggerHelper.Warning("Have had this item Id:" + item.itemid);
            return null;
        }
        var added = new ItemVo();
        added.initDataByServer(item);
        m_data.Add(item.itemid, added);
        return added;
    }

    public ItemVo? updateItemData(long itemId, kvobject[] attrs)
    {
        if (FindOrLog(itemId) is not { } item) return null;
        foreach (var attr in attrs) item.update((int)attr.key, attr.value);
        return item;
    }

    public ItemVo? deleteItemData(long itemId)
    {
        var item = FindOrLog(itemId);
        m_data.Remove(itemId);
        return item;
    }

    public void updateic(long itemid, ic ic) => FindOrLog(itemid)?.updateics(ic);

    public void updateicport(long itemid, ic_port[] ic_ports) => FindOrLog(itemid)?.updateicport(ic_ports);

    public void updateeffect(long itemid, ik[] extra_effects) => FindOrLog(itemid)?.updateeffect(extra_effects);

    public ItemVo? getItemData(long itemId) => m_data.GetValueOrDefault(itemId);

    public ItemVo? getItemDataBySlot(int slot) => m_data.Values.FirstOrDefault(item => item.getValueInt32(ITEM_ATTR_SLOT) == slot);

    public int getItemNumByProto(int protoId) =>
        m_data.Values.Where(item => item.getValueInt32(ITEM_ATTR_PROTO) == protoId).Sum(item => item.getValueInt32(ITEM_ATTR_COUNT));

    public List<ItemVo> getItemsDataByProto(int protoId) => Where(item => item.getValueInt32(ITEM_ATTR_PROTO) == protoId);

    public List<ItemVo> getItemListByType(int type) => Where(item => item.getValueInt32(ITEM_ATTR_TYPE) == type);

    public List<ItemVo> getItemListByDetailType(int type, int detailType) =>
        Where(item => item.getValueInt32(ITEM_ATTR_TYPE) == type && item.getValueInt32(ITEM_ATTR_DETAILTYPE) == detailType);

    /// <summary>Returns the shards of heroes if the type is HERO_CHIP. For any other type, returns all items that are not shards.</summary>
    /// <param name="type">An <see cref="ItemDefine.ItemTabIndex"/>.</param>
    public List<ItemVo> getAllItem(int type)
    {
        var isShards = type == (int)ItemDefine.ItemTabIndex.HERO_CHIP;
        return Where(item => TypeOf(item) == ItemDefine.ItemType.HERO_CHIP == isShards);
    }

    /// <summary>Returns the items on the bag's general tab. Robots, shards, chips and amulets have their own tabs.</summary>
    public List<ItemVo> getItemListNormal() =>
    [
        .. m_data.Values.Where(item => TypeOf(item) is not (ItemDefine.ItemType.EQUIP or ItemDefine.ItemType.HERO_CHIP or ItemDefine.ItemType.ITEM_CLASS_IC or ItemDefine.ItemType.AMULET))
            .OrderBy(item => item.getValueInt32(ITEM_ATTR_PROTO)),
    ];

    /// <summary>
    /// Returns the items that meet all conditions. The argument isIncludeEquiped has no effect: items that heroes are wearing are always included.
    /// </summary>
    public List<ItemVo> getItemByKeys(List<ItemFindCondition> conditions, bool isIncludeEquiped) =>
        Where(item => conditions.TrueForAll(condition => item.get(condition.key)?.Equals(condition.value) == true));

    /// <summary>Returns the robot models that the player owns, with the number of robots of each model.</summary>
    public List<RobotRankCellData> getRankdata() =>
    [
        .. from item in m_data.Values
           where TypeOf(item) == ItemDefine.ItemType.EQUIP
           group item by item.getValueInt32(ITEM_ATTR_PROTO) into kind
           let first = kind.First()
           select new RobotRankCellData
           {
               p_protoid = kind.Key,
               p_count = kind.Count(),
               p_namestr = first.getValueString(ITEM_ATTR_NAME) ?? "",
               p_desstr = first.getValueString(ITEM_ATTR_DES) ?? "",
               p_iconstr = first.getValueString(ITEM_ATTR_ICON) ?? "",
               p_startcount = first.getValueInt32(ITEM_ATTR_STARLEVEL),
           },
    ];

    static ItemDefine.ItemType TypeOf(ItemVo item) => (ItemDefine.ItemType)item.getValueInt32(ITEM_ATTR_TYPE);

    List<ItemVo> Where(Func<ItemVo, bool> isWanted) => [.. m_data.Values.Where(isWanted)];

    ItemVo? FindOrLog(long itemId)
    {
        if (m_data.TryGetValue(itemId, out var item)) return item;
        LoggerHelper.Error(" Don not have this Item " + itemId);
        return null;
    }
}

/// <summary>A condition for finding items: an attribute and the value that it must have. The value's type must match, too.</summary>
public sealed record ItemFindCondition(int key, object value);
