namespace StandIn.Tests;

// Empties the mailbox, and uses items from the bag.
sealed partial class PlayerBot
{
    sealed class Unpacking : IHabit
    {
        static readonly int[] speedUps = [1003, 1002, 1001];

        public int Order => 21;

        public async Task Arrive(PlayerBot player)
        {
            foreach (var kind in player.WithRole(static role => role.State<Mailbox>().Letters.Select(static letter => letter.Type).Distinct().ToArray()))
            {
                await player.Ask(new mail_obtain_all_c2s(kind));
                await player.Ask(new mail_delete_all_c2s(kind));
            }
            foreach (var (slot, count) in player.WithRole(static role => role.Bag.Items.Where(item => role.Row(item.Proto) is { iscanuse: 1, iscanbatchuse: 1 })
                .Select(static item => (item.Slot, item.Count)).ToArray()))
                await player.Ask(new batch_item_c2s([new sitem(slot, (short)count)], 0));
        }

        /// <summary>Uses speed-ups for the building that takes longest.</summary>
        public async Task Leave(PlayerBot player)
        {
            foreach (var kind in speedUps)
            {
                while (player.WithRole(role => LongestUpgrade(role, role.Row(kind)!.use_param[0].list[0])) is not 0 and var building
                    && player.WithRole(role => role.Bag.Items.Find(item => item.Proto == kind)?.Slot) is { } slot)
                    if (!await player.Ask(new building_speedup_by_item_c2s(building, slot, 1))) break;
            }
        }

        static int LongestUpgrade(Role role, int seconds) =>
            role.Town.Buildings.Where(building => building.WorkType == (byte)BuildingDefine.BuildingCountTimeType.UPGRADING && building.WorkEndTime - role.Game.Now > seconds)
                .MaxBy(static building => building.WorkEndTime)?.Id ?? 0;
    }
}
