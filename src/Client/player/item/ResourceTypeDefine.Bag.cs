namespace Client;

// Resources as the items that the bag shows.
public static partial class ResourceTypeDefine
{
    /// <summary>Adds the whole amount of a resource to the list as one item.</summary>
    public static void AddRes(int type, int val, List<ItemVo> list)
    {
        if (val <= 0) return;
        var all = new ItemVo();
        all.initDataByProtoId(type, val, 0);
        list.Add(all);
    }

    /// <summary>Returns the player's resources that the bag shows.</summary>
    public static List<ItemVo> getRoleRes()
    {
        var list = new List<ItemVo>();
        foreach (var row in res_type_proto.Instance._table)
        {
            if (row.showinbag != 1) continue;
            var type = row.Number;
            AddRes(type, MainCharManager.Instance.getAttrValueInt32(getTabType(type)), list);
        }
        return list;
    }
}
