namespace Client.Tests.Items;

static class Bag
{
    public static ItemVo Add(int proto, int count = 1, int slot = 0, Action<i>? more = null)
    {
        var id = ItemManager.Instance.getAllItem(0).Count + ItemManager.Instance.getAllItem(3).Count + 1;
        var item = ItemManagerTests.Item(id, proto, count, slot > 0 ? slot : ItemDefine.PACKAGE_SLOT_INDEX + id);
        more?.Invoke(item);
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(item));
        return ItemManager.Instance.getItemData(id)!;
    }

    /// <summary>Gives the player an amulet with its first three minor skills.</summary>
    public static ItemVo AddAmulet(int level = 1, byte grade = 0, int proto = 12001, int[]? offered = null) => Add(proto, 1, more: amulet =>
    {
        amulet.level = level;
        amulet.grade = grade;
        amulet.rand_no = "";
        amulet.minor_skillids = [.. amulet_proto.Instance.FindById(proto)!.secondaryskill.Take(3).Select(skill => skill.list[0])];
        amulet.tbd_minor_skillids = offered ?? [];
    });
}
