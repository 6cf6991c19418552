namespace StandIn.Tests;

// Claims rewards that only require a visit.
sealed partial class PlayerBot
{
    sealed class CheckIn : IHabit
    {
        public bool IsDaily => true;

        public async Task Arrive(PlayerBot player)
        {
            await player.Ask(new month_sign_do_c2s());
            for (byte day = 1; day <= 7; day++) await player.Ask(new seven_checkin_recv_c2s(day));
            await player.Ask(new three_checkin_recv_c2s());
            await player.Ask(new christmas_act_recv_c2s());
            // The first wish of a day is free.
            if (player.WithRole(static role => role.Today<WishingPools.WishesToday>().WishesInOwnPool) == 0) await player.Ask(new wish_pool_do_c2s());
        }
    }
}
