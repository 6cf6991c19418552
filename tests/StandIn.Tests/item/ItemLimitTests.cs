namespace StandIn.Tests;

public sealed class ItemLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    static BagItem GiveItem(Role role, ItemDefine.ItemType type)
    {
        var row = role.Game.Table<item_proto>()._table.First(row => row.type == (int)type);
        role.Give(row.Number, 1);
        return role.Bag.Items.Find(item => item.Proto == row.Number)!;
    }

    [Fact]
    public Task Amulet_needs_its_level_for_the_next_grade() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isEarly) =>
    {
        var (amulet, next) = (GiveItem(role, ItemDefine.ItemType.AMULET), role.Game.Table<amulet_grade_proto>());
        amulet.Level = next.FindById(amulet.Grade + 1)!.level - (isEarly ? 1 : 0);
        return new amulet_upgrade_c2s(amulet.Slot);
    });

    [Fact]
    public Task Heroes_wear_robots_only() => AssertRefusedAtLimit(Refusal.Failed, static (role, isAmulet) =>
        new item_equip_c2s(GiveItem(role, isAmulet ? ItemDefine.ItemType.AMULET : ItemDefine.ItemType.EQUIP).Slot, role.Company.Heroes[0].Id, 1));

    [Fact]
    public Task Robots_only_are_taken_apart() => AssertRefusedAtLimit(Refusal.Failed, static (role, isAmulet) =>
        new robot_decompose_c2s([GiveItem(role, isAmulet ? ItemDefine.ItemType.AMULET : ItemDefine.ItemType.EQUIP).Slot]));

    [Fact]
    public Task Portrait_must_be_owned() => AssertRefusedAtLimit(Refusal.NotEnoughItems, static (role, isForeign) =>
    {
        var icon = role.Wardrobe.Icons.Keys.First();
        if (isForeign) role.Wardrobe.Icons.Remove(icon);
        return new icon_change_c2s(icon);
    });

    [Fact]
    public Task Frame_must_be_owned_and_not_have_expired() => AssertRefusedAtLimit(Refusal.NotEnoughItems, static (role, isOver) =>
    {
        role.Wardrobe.Frames[Role.DefaultFrame] = role.Game.Now + (isOver ? -1 : 60);
        return new frame_change_c2s(Role.DefaultFrame);
    });

    [Fact]
    public Task Steps_are_sold_so_many_times_a_day() => AssertRefusedAtLimit(Refusal.DailyLimitReached, static (role, isOneMore) =>
    {
        var prices = role.Game.Table<move_point_mall_proto>().Count;
        role.Today<Supplies.SuppliesToday>().Steps = isOneMore ? prices - 1 : prices - 2;
        return new move_point_buy_c2s();
    });
}
