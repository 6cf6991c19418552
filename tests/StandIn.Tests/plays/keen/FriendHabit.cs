using Client;

namespace StandIn.Tests;

// Makes friends, and sends and collects presents.
sealed partial class PlayerBot
{
    const int Wanted = 10;

    sealed class Friendship : IHabit
    {
        public bool IsDaily => true;

        public async Task Arrive(PlayerBot player)
        {
            foreach (var asking in player.See(static role => role.Bonds.Asking.Keys.ToArray())) await player.Ask(new friend_agree_c2s(asking));
            var friends = player.See(static role => role.BondsOf(FriendType.FRIEND).Select(static bond => bond.Role).ToArray());
            for (var i = friends.Length; i < Wanted; i++) await player.Ask(new add_friend_c2s((byte)FriendType.FRIEND, BotPlayers.IdOf(i)));
            foreach (var friend in friends) await player.Ask(new friend_send_gift_c2s(friend));
            await player.Ask(new friend_recv_all_gift_c2s());
        }
    }
}
