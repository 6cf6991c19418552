/*
 * Two habits that turn stock into use: Farming harvests each field and plants it again, and Robots
 * keeps the makers busy and hands finished robots to heroes without one. Both read the state anew
 * between requests, because each accepted request may spend what the next one needs.
 */
using Client;

namespace StandIn.Tests;

// Robots and the field.
sealed partial class KeenPlayer
{
    sealed class Farming : IHabit
    {
        public int Order => 30;

        public async Task Arrive(KeenPlayer player)
        {
            foreach (var field in player.See(static role => role.State<Farm>().Fields.Keys.ToArray()))
            {
                await player.Ask(new farmland_collect_c2s(field));
                // Seeds are the items from 5001 to 5099. The same slot is planted over and over
                // until the servers refuse, and then the next slot has its turn.
                foreach (var seed in player.See(static role => role.Bag.Items.Where(static item => item.Proto is > 5000 and < 5100).Select(static item => item.Slot).ToArray()))
                    while (await player.Ask(new farmland_plant_c2s(field, seed))) { }
            }
        }
    }

    /// <summary>Whatever the quarry and its like bring goes into robots, and the best are worn.</summary>
    sealed class Robots : IHabit
    {
        public int Order => 40;

        public async Task Arrive(KeenPlayer player)
        {
            var (hall, makers) = player.See(static role => (role.Town.Buildings.Find(static building => building.Type == 104)?.Id ?? 0, role.State<Workshop>().Makers.Count));
            for (var maker = 1; maker <= makers; maker++)
            {
                if (await player.Ask(new robot_check_product_options_c2s((byte)maker))) await player.Ask(new robot_choose_product_c2s(1));
                // The scarcest of the three materials sets the amount, as equal parts of each go
                // in: with 900, 300 and 500 it is 300, unless MAX_NUM is lower. Below MIN_NUM the
                // maker is not started.
                var amount = player.See(static role => (int)Math.Min(BuildManager.MAX_NUM, ((int[])[4, 5, 6]).Min(role.Count)));
                if (amount >= BuildManager.MIN_NUM) await player.Ask(new robot_start_make_c2s(hall, (byte)maker, (ushort)amount, (ushort)amount, (ushort)amount));
            }
            // Heroes with an empty first slot and robots nobody wears are paired one to one. Zip
            // stops at the shorter list, so three heroes and two robots make two pairs.
            foreach (var (hero, robot) in player.See(static role => role.Company.Heroes.Where(static hero => hero.Gear[0] == 0)
                .Zip(role.Bag.Items.Where(item => !item.IsWorn && role.TypeOf(item.Proto) == ItemDefine.ItemType.EQUIP), static (hero, item) => (hero.Id, item.Slot)).ToArray())) await player.Ask(new item_equip_c2s(robot, hero, 1));
        }
    }
}
