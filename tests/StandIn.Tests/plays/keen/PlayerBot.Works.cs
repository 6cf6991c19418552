/*
 * Two habits turn stored materials into plants and robots on arrival, with the fields at Order 30
 * and the robots at 40. The robot habit first empties and restarts each maker, and then calls
 * Equip, which hands out the best robots, recycles the spare ones and upgrades those that are
 * worn. Chips are merged before recycling and put into the worn robots afterwards. Many loops
 * simply repeat a request until the server refuses it, so they depend on a refusal to end.
 */
using Client;

namespace StandIn.Tests;

// The Robot Works and the field. The bot builds robots and grows plants.
sealed partial class PlayerBot
{
    sealed class Farming : IHabit
    {
        const int MinRipeningSeconds = 2 * 3600;

        public int Order => 30;

        public async Task Arrive(PlayerBot player)
        {
            // Picks a field if at least one plot is empty or has been growing for 7200 seconds.
            foreach (var field in player.WithRole(static role =>
                role.State<Farm>().Fields.Where(field => Array.Exists(field.Value, plot => plot.Type == 0 || role.Game.Now - plot.StartTime >= MinRipeningSeconds)).Select(static field => field.Key).ToArray()))
            {
                // Collecting comes first, so that the plots it frees can be planted again in the
                // same visit.
                await player.Ask(new farmland_collect_c2s(field));
                // Goes through the bag items numbered 5001 to 5099. Each is planted until the
                // server refuses, and then the next one is tried.
                foreach (var seed in player.WithRole(static role => role.Bag.Items.Where(static item => item.Proto is > 5000 and < 5100).Select(static item => item.Slot).ToArray()))
                    while (await player.Ask(new farmland_plant_c2s(field, seed))) { }
            }
        }
    }

    /// <summary>Builds robots from the town's materials. Equips the best ones, and upgrades them by recycling the others.</summary>
    sealed class Robots : IHabit
    {
        public int Order => 40;

        public async Task Arrive(PlayerBot player)
        {
            // The hall's id is 0 if the town has no building of type 104.
            var (hall, makers) = player.WithRole(static role => (role.Town.Buildings.Find(static building => building.Type == 104)?.Id ?? 0, role.State<Workshop>().Makers.Count));
            // Makers are numbered from 1 in requests, but from 0 in the list, hence the maker - 1
            // below.
            for (var maker = 1; maker <= makers; maker++)
            {
                if (player.WithRole(role => role.State<Workshop>().Makers[maker - 1].EndTime <= role.Game.Now) && await player.Ask(new robot_check_product_options_c2s((byte)maker)))
                    await player.Ask(new robot_choose_product_c2s(player.WithRole(role => BetterOption(role, role.State<Workshop>().Makers[maker - 1].FinishedRobots))));
                // Each robot order uses equal amounts of resources 4, 5 and 6, so the scarcest one
                // sets the amount. With 500, 300 and 900 in stock it is 300, unless MAX_NUM is
                // lower. The stock is read again for each maker.
                var amount = player.WithRole(static role => (int)Math.Min(BuildRules.MAX_NUM, ((int[])[4, 5, 6]).Min(role.Count)));
                if (amount >= BuildRules.MIN_NUM) await player.Ask(new robot_start_make_c2s(hall, (byte)maker, (ushort)amount, (ushort)amount, (ushort)amount));
            }
            await player.Equip();
        }

        /// <summary>
        /// Returns the position of the robot with the most stars, counted from 1. The first wins a
        /// tie: stars of 3, 5 and 5 give 2. The list must not be empty.
        /// </summary>
        static byte BetterOption(Role role, List<BagItem> options) => (byte)(1 + options.Index().MaxBy(option => role.Row(option.Item.Proto)!.starlevel).Index);
    }

    /// <summary>The heroes who get robots: first the team, and then the heroes outside the team with the highest levels.</summary>
    Hero[] RobotOwners()
    {
        // Limits how many heroes share the robots. Since the team is listed first, it keeps its
        // places when this limit cuts the list.
        const int all = 12;
        return [.. Team(TeamSize).Concat(WithRole(static role => role.Company.Heroes.OrderByDescending(static hero => hero.Level).ToArray())).DistinctBy(static hero => hero.Proto).Take(all)];
    }

    async Task Equip()
    {
        foreach (var hero in RobotOwners())
        {
            // The bag is read again for each hero, so a robot given to an earlier hero is no
            // longer among the unworn ones.
            var (worn, best) = WithRole(role => (hero.RobotSlots[0] == 0 ? null
                : role.ItemAt(hero.RobotSlots[0]), role.Bag.Items.Where(item => !item.IsWorn && role.TypeOf(item.Proto) == ItemDefine.ItemType.EQUIP).MaxBy(item => StarsOf(role, item))));
            // Swaps only for strictly more stars, so robots of equal rank stay where they are. An
            // empty slot counts as 0 stars.
            if (best is not null && WithRole(role => StarsOf(role, best) > (worn is null ? 0 : StarsOf(role, worn))))
                await Ask(new item_equip_c2s(best.Slot, hero.Id, 1));
        }
        var rest = WithRole(static role => role.Bag.Items.Where(item => !item.IsWorn && role.TypeOf(item.Proto) == ItemDefine.ItemType.EQUIP).Select(static item => item.Slot).ToArray());
        // Up to TeamSize spare robots are kept. Once there are more, all of them are recycled, not
        // just the surplus.
        if (rest.Length > TeamSize)
        {
            await MergeChips();
            await Ask(new robot_decompose_c2s(rest));
        }
        foreach (var robot in RobotOwners().Where(static hero => hero.RobotSlots[0] > 0).Select(static hero => hero.RobotSlots[0]).ToArray())
        {
            // Pays the full exp of the current level in one request and then reads the new level.
            // Ends when the table has no row for the level, or when the server refuses.
            while (WithRole(role => role.Game.Table<robot_level_proto>().FindById(role.ItemAt(robot).Level)?.exp) is { } price && await Ask(new robot_add_exp_c2s(robot, price))) { }
            await FillChipSlots(robot);
        }

        static int StarsOf(Role role, BagItem robot) => role.Row(robot.Proto)!.starlevel;
    }

    /// <summary>Merges chips of the same colour, to make room in the bag. A robot can only be recycled if there is space for its chips.</summary>
    async Task MergeChips()
    {
        // Only colours with at least 7 chips are merged, so smaller groups stay available for
        // FillChipSlots.
        const int few = 6;
        // Sorts each colour by level, so the lowest chip becomes the first argument and the others
        // the second. Seven chips are passed as 1 and 6.
        foreach (var chips in WithRole(static role => role.Bag.Items.Select(item => (Chip: item, Row: role.Game.Table<robot_ic_proto>().FindById(item.Proto))).Where(static each => each.Row is not null)
            .GroupBy(static each => each.Row!.color, static each => each.Chip).Where(static same => same.Count() > few)
                .Select(static same => same.OrderBy(static chip => chip.Level).Select(static chip => chip.Slot).ToArray()).ToArray()))
            await Ask(new robot_ic_add_exp_in_bag_c2s(chips[0], chips[1..]));
    }

    /// <summary>Puts a chip into each slot. If the slot already has one, upgrades it with the spare chips of the same colour.</summary>
    async Task FillChipSlots(int robot)
    {
        // Slots count from 1 in requests and in Chips, but Circuits counts from 0.
        for (byte slot = 1; slot <= WithRole(role => role.ItemAt(robot).Circuits.Count); slot++)
        {
            // Items that are not chips have no row in this table, so their colour is null and they
            // do not match.
            int[] chips = WithRole(role => role.Bag.Items.Where(item => role.Game.Table<robot_ic_proto>().FindById(item.Proto)?.color == role.ItemAt(robot).Circuits[slot - 1])
                .Select(static item => item.Slot).ToArray());
            if (chips.Length == 0) continue;
            // An empty slot takes just one chip. The others stay in the bag, where a later slot of
            // the same colour can still find them.
            if (WithRole(role => !role.ItemAt(robot).Chips.ContainsKey(slot))) await Ask(new robot_inlay_ic_c2s(robot, slot, chips[0]));
            else await Ask(new robot_ic_add_exp_on_robot_c2s(robot, slot, chips));
        }
    }
}
