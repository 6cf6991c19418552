namespace Client;

/// <summary>Creates items that are only displayed, and shows them in a row of cells.</summary>
static class ItemRow
{
    /// <summary>Converts the rewards in a table row to items. Each reward consists of an item's ID and the amount.</summary>
    public static List<ItemVo> Items(List<IntegerList>? rewards) => rewards?.ConvertAll(static reward => Item(reward.list[0], reward.list[1])) ?? [];

    public static List<ItemVo> Items(rw[] rewards) => [.. rewards.Select(static reward => Item(reward.protoid, reward.count))];

    /// <summary>Creates an item or a resource that is only displayed.</summary>
    public static ItemVo Item(int protoId, int count) => Item(protoId, count, level: 0);

    public static ItemVo Item(int protoId, int count, int level)
    {
        var item = new ItemVo();
        item.initDataByProtoId(protoId, count, level);
        return item;
    }

    /// <summary>Adds a cell for each item.</summary>
    /// <param name="row">The position of the first cell, and the distance between cells.</param>
    public static void Show(List<ItemVo> items, Template? cell, Node parent, (int First, int Step) row, float scale = 1, bool hasCounts = true)
    {
        if (cell is null) return;
        foreach (var (i, item) in items.Index())
        {
            var node = cell.Create(parent);
            node.LocalScale = new Vector3(scale);
            node.LocalPosition = new Vector3(row.First + i * row.Step, 0, 0);
            var cellOfItem = node.Add<BaseItemCell>();
            cellOfItem.is_needShowCount = hasCounts;
            cellOfItem.SetData(item);
        }
    }
}
