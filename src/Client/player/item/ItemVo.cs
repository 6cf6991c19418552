using static Client.ItemAttrKey;

namespace Client;

/// <summary>
/// An item with its attributes by <see cref="ItemAttrKey"/>, which include the columns of its table row. Items that are only for display have no ID.
/// </summary>
public sealed partial class ItemVo
{
    readonly Dictionary<int, object?> m_dataDict = [];

    /// <summary>Adds a value. If isreinitproto is true, replaces an existing value instead.</summary>
    public void init(int key, object? value, bool isreinitproto)
    {
        if (isreinitproto)
        {
            if (m_dataDict.ContainsKey(key)) m_dataDict[key] = value;
        }
        else if (!m_dataDict.TryAdd(key, value)) LoggerHelper.Error(" The key had:" + key);
    }

    /// <summary>Changes a value. A new proto ID also updates the columns of the table row.</summary>
    public void update(int key, object? value)
    {
        if (!m_dataDict.TryGetValue(key, out var old))
        {
            LoggerHelper.Error(" The key not had:" + key);
            return;
        }
        if (key == ITEM_ATTR_ADD_ATTRS) ChangeAddedAttributes((List<kvobject>)old!, (IEnumerable<Pair<int>>)value!);
        else m_dataDict[key] = value;
        if (key == ITEM_ATTR_PROTO) initProtoData(getValueInt32(key), true);
    }

    public object? get(int key) => m_dataDict.GetValueOrDefault(key);

    public int getValueInt32(int key) => get(key) is int value ? value : Convert.ToInt32(get(key), CultureInfo.InvariantCulture);

    public long getValueInt64(int key) => get(key) is long value ? value : Convert.ToInt64(get(key), CultureInfo.InvariantCulture);

    public string? getValueString(int key) => get(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    /// <summary>Whether the item is only for display and the player does not have it.</summary>
    public bool getIsProtoData() => getValueInt64(ITEM_ATTR_ID) == 0;

    /// <summary>Whether the player can use the item now. Never true while the reward popup is open.</summary>
    public bool getIsCanUseable() =>
        !getIsProtoData() && getValueInt32(ITEM_ATTR_CANUSE) == 1 && !PopWindowManager.Instance.isOpen("BoxSuccessWnd");

    public bool GetIsSeed() =>
        getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.COST && getValueInt32(ITEM_ATTR_DETAILTYPE) == (int)ItemDefine.Item_Cost_DetailType.Seed;

    /// <summary>Returns a copy of the item. Lists are shared with the original.</summary>
    public ItemVo CloneItem()
    {
        var copy = new ItemVo();
        foreach (var (key, value) in m_dataDict) copy.m_dataDict.Add(key, value);
        return copy;
    }

    static void ChangeAddedAttributes(List<kvobject> attributes, IEnumerable<Pair<int>> changes)
    {
        foreach (var change in changes) attributes.Find(attribute => attribute.key == change.first)?.value = change.second;
    }
}
