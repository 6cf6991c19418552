namespace Client;

/// <summary>The player's resources as items for the bag.</summary>
[PartOf(nameof(ResourceTypeDefine))]
public static class PlayerResources
{
    extension(ResourceTypeDefine)
    {
        /// <summary>Adds a resource to a list of items, as a single item with the given amount.</summary>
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
                ResourceTypeDefine.AddRes(type, MainCharManager.Instance.getAttrValueInt32(ResourceTypeDefine.getTabType(type)), list);
            }
            return list;
        }
    }
}
