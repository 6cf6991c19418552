using static Client.ItemAttrKey;

namespace Client;

public sealed partial class ItemVo
{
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

    /// <summary>Fills in the data of an item or a resource that is only displayed.</summary>
    public void initDataByProtoId(int protoid, int count, int level)
    {
        init(ITEM_ATTR_PROTO, protoid, false);
        init(ITEM_ATTR_COUNT, count, false);
        init(ITEM_ATTR_LEVEL, level, false);
        InitPicture(protoid);
    }

    /// <summary>Fills in the data of a chip in a robot, which is only displayed.</summary>
    public void initCircuitByProtoId(int protoid, int level, int exp, List<IcPort> ports)
    {
        init(ITEM_ATTR_SLOT, -1, false);
        init(ITEM_ATTR_PROTO, protoid, false);
        init(ITEM_ATTR_LEVEL, level, false);
        init(ITEM_ATTR_EXP, exp, false);
        init(ITEM_ATTR_PORT, ports, false);
        InitPicture(protoid);
    }

    /// <summary>Copies the columns of the item's table row.</summary>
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
}
