/*
 * Handles requests that name an item by its slot: wearing robots, using items, choosing from a box
 * and selling. A worn robot is linked to its hero only by number, since the hero's RobotSlots
 * holds the robot's Slot, so Equip and Unequip must keep both sides in step. Use consumes the
 * item, then either hands over to a feature that handles it or gives what the item's row lists.
 * Choose and Sell also read their gains from the row, and take the item before they give anything.
 */
namespace StandIn;

/// <summary>Lets players equip robots, open packs and boxes, and sell items.</summary>
public sealed class Items(Game game) : IFeature
{
    const int HeroBoxType = 1;

    /// <summary>The item ID of a hero's card is the hero's ID plus this number.</summary>
    internal const int HeroCardOffset = 100_000;

    public void Register(Routes on)
    {
        on.Msg<item_equip_c2s>(EquipRobot);
        on.Msg<use_item_c2s>((role, ask) =>
        {
            var item = role.ItemAt(ask.slot);
            Use(role, item, 1);
            role.Send(new use_item_result_s2c(0, item.Id, item.Proto));
        });
        on.Msg<batch_item_c2s>((role, ask) =>
        {
            foreach (var pile in ask.itmes) Use(role, role.ItemAt(pile.slot), pile.count);
        });
        on.Msg<item_custom_box_choose_c2s>(Choose);
        on.Msg<sell_item_c2s>(Sell);
    }

    /// <summary>
    /// Puts a robot on a hero, even if another hero wears it. If the hero already wears this robot in this slot, takes it off. Heroes on an
    /// exploration cannot change robots.
    /// </summary>
    void EquipRobot(Role role, item_equip_c2s ask)
    {
        var hero = role.HeroAtHome(ask.heroid);
        var robot = role.ItemAt(ask.slot);
        Refusal.If(ask.index is not (1 or 2) || role.TypeOf(robot.Proto) != ItemDefine.ItemType.EQUIP, Refusal.Failed);
        // The second slot opens once the hero has at least as many breakthroughs as the table has
        // rows.
        Refusal.If(ask.index == 2 && hero.BreakThroughs < game.Table<hero_break_limit_proto>().Count, Refusal.TooEarly);
        var index = ask.index - 1;
        var wearer = robot.IsWorn ? role.Company.Heroes.Find(each => each.RobotSlots.Contains(robot.Slot)) : null;
        // Called only for its check. The present wearer loses the robot, so this hero must be at
        // home too.
        if (wearer is not null) role.HeroAtHome(wearer.Id);
        // Only the same hero and the same slot mean taking off. A robot in the hero's other slot
        // goes through Equip, which moves it: [s, 0] becomes [0, 0] and then [0, s].
        var gains = wearer == hero && hero.RobotSlots[index] == robot.Slot ? Unequip(role, hero, index) : Equip(role, hero, index, robot, wearer);
        role.Report(PlayerAction.RobotsEquipped);
        role.Send(new item_equip_success_s2c(robot.Slot, hero.Id, gains));
    }

    static kvobject[] Unequip(Role role, Hero hero, int index)
    {
        // Finds the robot before the hero's entry is cleared, since that entry is the link to it.
        var robot = role.ItemAt(hero.RobotSlots[index]);
        var gains = role.Change(hero, each => each.RobotSlots = ReplaceSlot(each.RobotSlots, index, 0));
        role.Change(robot, item => item.Slot = role.FindFreeSlot(item.Proto));
        return gains;
    }

    static kvobject[] Equip(Role role, Hero hero, int index, BagItem robot, Hero? wearer)
    {
        var old = hero.RobotSlots[index] > 0 ? role.ItemAt(hero.RobotSlots[index]) : null;
        if (wearer is not null) role.Change(wearer, each => each.RobotSlots = ReplaceSlot(each.RobotSlots, Array.IndexOf(each.RobotSlots, robot.Slot), 0));
        // A robot taken from a wearer keeps its slot number. One from the bag gets the lowest
        // number, from EQUIP_SLOT_INDEX upwards, that no worn item has. First throws if none is
        // free.
        if (!robot.IsWorn)
        {
            var worn = role.Bag.Items.Where(item => item.IsWorn).Select(item => item.Slot).ToHashSet();
            role.Change(robot, item => item.Slot = Enumerable.Range(ItemDefine.EQUIP_SLOT_INDEX, ItemDefine.EQUIP_SLOT_ENDEX).First(slot => !worn.Contains(slot)));
        }
        // Puts the old robot back into the bag. There is always room for it, since the new robot has just left its slot in the bag.
        if (old is not null) role.Change(hero, each => each.RobotSlots = ReplaceSlot(each.RobotSlots, index, 0));
        if (old is not null) role.Change(old, item => item.Slot = role.FindFreeSlot(item.Proto));
        return role.Change(hero, each => each.RobotSlots = ReplaceSlot(each.RobotSlots, index, robot.Slot));
    }

    /// <summary>
    /// Builds a new array for the two slots, where 0 means empty: [7, 9] with index 1 and slot 0
    /// gives [7, 0].
    /// </summary>
    static int[] ReplaceSlot(int[] gear, int index, int slot) => index == 0 ? [slot, gear[1]] : [gear[0], slot];

    void Use(Role role, BagItem item, int count)
    {
        var row = role.Row(item.Proto);
        // An item without a row is refused here too, since null does not match the pattern. The
        // code below can therefore rely on the row.
        Refusal.If(count < 1 || row is not { iscanuse: 1, type: (int)ItemDefine.ItemType.COST } || count > 1 && row.iscanbatchuse == 0, Refusal.Failed);
        role.Use(item, count);
        // The first feature that handles the item takes over completely, so use_param is not read
        // and no gains are sent from here.
        if (game.Features.OfType<IItemHandler>().FirstOrDefault(feature => feature.HandlesItem(item.Proto)) is { } feature)
        {
            feature.Use(role, item.Proto, count);
            return;
        }
        // A gain of 5 with a count of 3 gives 15. On overflow, checked throws instead of wrapping
        // to a wrong amount.
        rw[] gains = [.. row!.use_param.Select(gain => new rw(gain.list[0], checked(gain.list[1] * count), 0))];
        role.Give(gains);
        var (resources, items) = (gains.Where(IsResource).ToArray(), gains.Where(gain => !IsResource(gain)).ToArray());
        if (resources.Length > 0) role.Send(new obtain_res_by_using_item_s2c(resources));
        if (items.Length > 0) role.Send(new obtain_item_by_using_item_s2c(items));
    }

    static void Choose(Role role, item_custom_box_choose_c2s ask)
    {
        var box = role.ItemAt(ask.slot);
        var row = role.Row(box.Proto);
        // The client counts choices from 1. If the row is missing, the first test already refuses,
        // so use_param is not read from null.
        Refusal.If(row?.type != (int)ItemDefine.ItemType.CHOOSEBOX || ask.index < 1 || ask.index > row.use_param.Count, Refusal.Failed);
        var choice = row!.use_param[ask.index - 1].list;
        // In a hero box, the choice starts with a hero ID and the reward is one card: 20101 gives
        // item 120101. Other choices hold an ID and a count.
        rw reward = row.detailtype == HeroBoxType ? new(HeroCardOffset + choice[0], 1, 0) : new(choice[0], choice[1], 0);
        role.Use(box);
        role.Give(reward);
        role.Send(new item_custom_box_result_s2c([reward]));
    }

    static void Sell(Role role, sell_item_c2s ask)
    {
        var item = role.ItemAt(ask.slot);
        // A missing row or price list becomes an empty list, which marks the item as not for sale.
        var prices = role.Row(item.Proto)?.price_type ?? [];
        Refusal.If(prices.Count == 0, Refusal.Failed);
        role.Take(item, ask.count);
        rw[] gains = [.. prices.Select(price => new rw(price.list[0], checked(price.list[1] * ask.count), 0))];
        role.Give(gains);
        role.Send(new sell_success_s2c(ask.slot, gains));
    }

    static bool IsResource(rw reward) => reward.protoid <= RoleKey.LastResource;
}
