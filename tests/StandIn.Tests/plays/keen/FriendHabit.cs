namespace StandIn.Tests;

// Makes friends, and sends and collects presents.
sealed partial class PlayerBot
{
    const int WantedFriends = 10;

    sealed class Friendship : IHabit
    {
        public bool IsDaily => true;

        public async Task Arrive(PlayerBot player)
        {
            foreach (var asking in player.WithRole(static role => role.Relationships.ReceivedRequests.Keys.ToArray()))
                await player.Ask(new friend_agree_c2s(asking));
            var friends = player.WithRole(static role => role.RelationshipsOf(FriendType.FRIEND).Select(static relationship => relationship.Role).ToArray());
            for (var i = friends.Length; i < WantedFriends; i++) await player.Ask(new add_friend_c2s((byte)FriendType.FRIEND, BotPlayers.IdOf(i)));
            foreach (var friend in friends) await player.Ask(new friend_send_gift_c2s(friend));
            await player.Ask(new friend_recv_all_gift_c2s());
        }
    }
}
