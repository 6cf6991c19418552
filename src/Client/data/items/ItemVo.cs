using static Shared.ItemAttrKey;

namespace Client;

/// <summary>
/// An item with its attributes by <see cref="ItemAttrKey"/>. The attributes include the columns of the item's table row. Items that are only for
/// display have no ID.
/// </summary>
public sealed partial class ItemVo
{
    readonly Dictionary<int, object?> m_dataDict = [];

    /// <summary>Fills in the data of an item that the player has.</summary>
    public void initDataByServer(i item)
    {
        init(ITEM_ATTR_ID, item.itemid, false);
        init(ITEM_ATTR_GRADE, item.grade, false);
        init(ITEM_ATTR_PROTO, item.protoid, false);
        init(ITEM_ATTR_COUNT, item.count, false);
        init(ITEM_ATTR_SLOT, item.slot, false);
        init(ITEM_ATTR_LEVEL, item.level, false);
        init(ITEM_ATTR_EXP, item.exp, false);
        init(ITEM_ATTR_RAND_NO, item.rand_no, false);
        init(ITEM_ATTR_PORT, buildicports(item.ic_ports), false);
        init(ITEM_ATTR_MINOR_SKILLIDS, item.minor_skillids, false);
        init(ITEM_ATTR_TBD_SKILLIDS, item.tbd_minor_skillids, false);
        initeffect(item.extra_effects, false);
        initic(item.ic_list);
        initProtoData(item.protoid, false);
    }

    /// <summary>Fills in the data of an item or a resource, for display only.</summary>
    public void initDataByProtoId(int protoid, int count, int level)
    {
        init(ITEM_ATTR_PROTO, protoid, false);
        init(ITEM_ATTR_COUNT, count, false);
        init(ITEM_ATTR_LEVEL, level, false);
        InitPicture(protoid);
    }

    /// <summary>Fills in the data of a robot's chip, for display only.</summary>
    public void initCircuitByProtoId(int protoid, int level, int exp, List<IcPort> ports)
    {
        init(ITEM_ATTR_SLOT, -1, false);
        init(ITEM_ATTR_PROTO, protoid, false);
        init(ITEM_ATTR_LEVEL, level, false);
        init(ITEM_ATTR_EXP, exp, false);
        init(ITEM_ATTR_PORT, ports, false);
        InitPicture(protoid);
    }

    /// <summary>Copies the columns of the item's row in item_proto to the attributes.</summary>
    public void initProtoData(int protoid, bool isreinitproto)
    {
        if (item_proto.Instance.FindById(protoid) is not { } row)
        {
            LoggerHelper.Error($"item_proto has no item {protoid}");
            return;
        }
        init(ITEM_ATTR_NAME, Text(row.name), isreinitproto);
        init(ITEM_ATTR_DES, Text(row.des), isreinitproto);
        init(ITEM_ATTR_SIMPLEDES, Text(row.simple_des), isreinitproto);
        init(ITEM_ATTR_ICON, row.icon, isreinitproto);
        init(ITEM_ATTR_TYPE, row.type, isreinitproto);
        init(ITEM_ATTR_DETAILTYPE, row.detailtype, isreinitproto);
        init(ITEM_ATTR_QUALITY, row.quality, isreinitproto);
        init(ITEM_ATTR_STARLEVEL, row.starlevel, isreinitproto);
        init(ITEM_ATTR_USELEVEL, row.uselevel, isreinitproto);
        init(ITEM_ATTR_MAXPILE, row.maxpile, isreinitproto);
        init(ITEM_ATTR_CANUSE, row.iscanuse, isreinitproto);
        init(ITEM_ATTR_SELL, row.price_type, isreinitproto);
        init(ITEM_ATTR_CANDESTROY, row.iscandestroy, isreinitproto);
        init(ITEM_ATTR_BASEATTRTYPE, new List<int> { row.baseattrtype_1, row.baseattrtype_2, row.baseattrtype_3, row.baseattrtype_4 }, isreinitproto);
        init(ITEM_ATTR_BASEATTRVALUE, new List<int> { row.baseattrvalue_1, row.baseattrvalue_2, row.baseattrvalue_3, row.baseattrvalue_4 }, isreinitproto);
        init(ITEM_ATTR_CANBATCHUSE, row.iscanbatchuse, isreinitproto);
        init(ITEM_ATTR_GAINFROM, row.otherfrom, isreinitproto);
    }

    void InitPicture(int protoid)
    {
        if (protoid > ResourceTypeDefine.MAXVALUE) initProtoData(protoid, false);
        else InitResource(protoid);
    }

    void InitResource(int resource)
    {
        if (res_type_proto.Instance.FindById(resource) is not { } row)
        {
            LoggerHelper.Error($"res_type_proto has no resource {resource}");
            return;
        }
        var description = Text(row.des);
        init(ITEM_ATTR_NAME, Text(row.name), false);
        init(ITEM_ATTR_DES, description, false);
        init(ITEM_ATTR_SIMPLEDES, description, false);
        init(ITEM_ATTR_ICON, row.icon, false);
        init(ITEM_ATTR_QUALITY, row.quality, false);
        init(ITEM_ATTR_TYPE, ItemDefine.ItemType.RES, false);
    }

    /// <summary>
    /// Adds an attribute to the item. If isreinitproto is true, changes the attribute instead, but only if the item already has it.
    /// </summary>
    public void init(int key, object? value, bool isreinitproto)
    {
        if (isreinitproto)
        {
            if (m_dataDict.ContainsKey(key)) m_dataDict[key] = value;
        }
        else if (!m_dataDict.TryAdd(key, value)) LoggerHelper.Error(" The key had:" + key);
    }

    /// <summary>
    /// Changes an attribute. If the attribute is the ID of the item's table row, all attributes that come from the row are updated, too.
    /// </summary>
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

    static void ChangeAddedAttributes(List<kvobject> attributes, IEnumerable<Pair<int>> changes)
    {
        foreach (var change in changes) attributes.Find(attribute => attribute.key == change.first)?.value = change.second;
    }

    public object? get(int key) => m_dataDict.GetValueOrDefault(key);

    public int getValueInt32(int key) => get(key) is int value ? value : Convert.ToInt32(get(key), CultureInfo.InvariantCulture);

    public long getValueInt64(int key) => get(key) is long value ? value : Convert.ToInt64(get(key), CultureInfo.InvariantCulture);

    public string? getValueString(int key) => get(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    /// <summary>Whether the item is only for display, and does not belong to the player.</summary>
    public bool getIsProtoData() => getValueInt64(ITEM_ATTR_ID) == 0;

    public bool GetIsSeed() =>
        getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.COST && getValueInt32(ITEM_ATTR_DETAILTYPE) == (int)ItemDefine.Item_Cost_DetailType.Seed;

    /// <summary>Returns a copy of the item. Lists are shared with the original.</summary>
    public ItemVo CloneItem()
    {
        var copy = new ItemVo();
        foreach (var (key, value) in m_dataDict) copy.m_dataDict.Add(key, value);
        return copy;
    }

    // Chips in a robot, and their effects on the robot's attributes

    public List<IcPort> buildicports(ic_port[] ic_ports) => [.. ic_ports.Select(port => new IcPort(port.port_effect_key, port.port_type))];

    public void initeffect(ik[] extra_effects, bool first) =>
        init(ITEM_ATTR_EFFECT, extra_effects.Select(effect => new KeyValStruct(effect.key, effect.value)).ToList(), first);

    public void initic(ic[] ic_list) => init(ITEM_ATTR_ICLIST, ic_list.Select(ToCircuit).OrderBy(circuit => circuit.index).ToList(), false);

    public void updateics(ic ic)
    {
        if (get(ITEM_ATTR_ICLIST) is not List<RobotIcs> circuits) return;
        var old = circuits.FindIndex(circuit => circuit.index == ic.index);
        if (old >= 0) circuits.RemoveAt(old);
        circuits.Add(ToCircuit(ic));
        circuits.Sort((a, b) => a.index.CompareTo(b.index));
    }

    public void updateicport(ic_port[] ic_ports) => update(ITEM_ATTR_PORT, buildicports(ic_ports));

    public void updateeffect(ik[] extra_effects) => initeffect(extra_effects, true);

    /// <summary>Creates an item for a chip, so that windows can display the chip like any other item.</summary>
    public ItemVo GetItemFromIc(ic ic) => ItemManager.Instance.GetItemfromIcport(ToCircuit(ic));

    RobotIcs ToCircuit(ic ic) => new(ic.index, ic.color, ic.protoid, ic.level, ic.exp, buildicports(ic.ports));
}
