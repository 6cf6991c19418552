using System.Globalization;
using static Client.ItemAttrKey;

namespace Client;

/// <summary>
/// An item by its attributes (<see cref="ItemAttrKey"/>): one that the player owns, or a mere picture of one, which has no
/// id. The columns of its row stand among them, so whoever shows it asks one place.
/// </summary>
public sealed partial class ItemVo
{
    readonly Dictionary<int, object?> m_dataDict = [];

    /// <summary>Adds a value under a new key, or takes over the value of one that is there already.</summary>
    public void init(int key, object? value, bool isreinitproto)
    {
        if (isreinitproto)
        {
            if (m_dataDict.ContainsKey(key)) m_dataDict[key] = value;
        }
        else if (!m_dataDict.TryAdd(key, value)) LoggerHelper.Error(" The key had:" + key);
    }

    /// <summary>Changes a value. Another proto brings the columns of its row along.</summary>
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

    /// <summary>A picture, and nothing that the player owns.</summary>
    public bool getIsProtoData() => getValueInt64(ITEM_ATTR_ID) == 0;

    /// <summary>Nothing can be used while the reward popup stands in front.</summary>
    public bool getIsCanUseable() =>
        !getIsProtoData() && getValueInt32(ITEM_ATTR_CANUSE) == 1 && !PopWindowManager.Instance.isOpen("BoxSuccessWnd");

    public bool GetIsSeed() =>
        getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.COST && getValueInt32(ITEM_ATTR_DETAILTYPE) == (int)ItemDefine.Item_Cost_DetailType.Seed;

    /// <summary>A record of its own with the same values; lists are shared.</summary>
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
