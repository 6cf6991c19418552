using static Shared.ItemDefine;

namespace StandIn;

/// <summary>Shows sample data in the windows for amulets, and in the window in which players choose an item from a box.</summary>
public sealed class SampleBag() : Showcase(new()
{
    [ITEMCHOOSE_WND] = static () => [FirstItem(ItemType.CHOOSEBOX)],
    [AMULET_INFO_WND] = static () => [FirstItem(ItemType.AMULET)],
    [AMULET_REFORM_WND] = static () => [FirstItem(ItemType.AMULET)],
    [AMULET_SKILL_WND] = static () => [FirstItem(ItemType.AMULET)],
    [AMULET_REBUILD_WND] = static () => [FirstItem(ItemType.AMULET)],
    [AMULET_PROTO_WND] = static () => [FirstItem(ItemType.AMULET)],
    [AMULET_CHOOSE_WND] = static () => [0L],
})
{
    static ItemVo FirstItem(ItemType type) => ItemManager.Instance.getItemListByType((int)type)[0];

    public override void Prepare(Role role)
    {
        if (role.Bag.Items.Find(item => role.TypeOf(item.Proto) == ItemType.AMULET) is { } amulet) (amulet.Level, amulet.Grade) = (14, 1);
    }
}
