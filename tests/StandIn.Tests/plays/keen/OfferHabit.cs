namespace StandIn.Tests;

// Offers: buys the month card with spare gold, and claims the rewards for spending gold.
sealed partial class PlayerBot
{
    sealed class Offers : IHabit
    {
        const int Card = 1001, Reserve = 300;
        static readonly int[] spendingGoals = [200, 500, 1000, 2500], bought = [100, 300, 600, 1000];

        public bool IsDaily => true;

        public async Task Arrive(PlayerBot player)
        {
            if (player.WithRole(static role => role.Count(ResourceTypeDefine.GOLD) >= role.Product(Card)!.marlusegoldnum + Reserve && role.IsOnSale(role.Product(Card)!)))
                await player.Ask(new group_purchase_buy_c2s(Card));
            foreach (var level in player.WithRole(static role => role.Game.Table<level_pack_proto>()._table.Select(static row => row.Number).Where(level => role[RoleKey.Level] >= level)
                .Except(role.State<LevelParcels.BoughtParcels>().Levels).ToArray())) await player.Ask(new level_pack_receive_c2s(level));
            await player.Ask(new card_receive_mcard_c2s());
            await player.Ask(new charge_first_rewards_c2s());
            foreach (var goal in player.WithRole(static role => spendingGoals.Where(goal => role.During<Spending.Spent>(EventCalendar.Spending).Amount >= goal).ToArray()))
                await player.Ask(new acc_cost_recv_c2s(goal));
            foreach (var goal in player.WithRole(static role => bought.Where(goal => role.During<Rebates.Purchased>(EventCalendar.Rebates).Amount >= goal).ToArray()))
                await player.Ask(new acc_charge_recv_c2s(goal));
        }
    }
}
