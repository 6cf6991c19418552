/*
 * Lets friends exchange presents that are worth friend points when opened. Each side's
 * Relationship holds its own counters: Give marks the day in the sender's and raises
 * UnopenedPresents in the receiver's. CatchUp adds presents from simulated friends, and Unwrap
 * turns unopened presents into points within a daily limit.
 */
namespace StandIn;

/// <summary>Friends can send each other one present a day. Simulated players do so, too.</summary>
public sealed class Presents(Game game) : IFeature
{
    const int PointsPerPresent = 2, MaxPerDay = 15;

    public void Register(Routes on)
    {
        on.Msg<friend_send_gift_c2s>(Give);
        on.Msg<friend_recv_gift_c2s>((role, ask) => role.Send(new friend_recv_gift_success_s2c(ask.roleid, Unwrap(role, [Friend(role, ask.roleid)]))));
        on.Msg<friend_recv_all_gift_c2s>((role, _) => role.Send(new friend_recv_all_gift_success_s2c(Unwrap(role, role.RelationshipsOf(FriendType.FRIEND)))));
    }

    /// <summary>Runs before the friends feature, which sends new presents to the client.</summary>
    public int Order => 90;

    /// <summary>
    /// Gives the role one present a day from each active simulated friend. The count is set to 1
    /// and not increased, so unopened presents from simulated friends do not pile up.
    /// </summary>
    public void CatchUp(Role role)
    {
        foreach (var relationship in role.RelationshipsOf(FriendType.FRIEND).Where(relationship => Game.IsOver(relationship.LastReceivedDay, game.Today)
                     && BotPlayers.Is(relationship.Role) && BotPlayers.IsActive(game, relationship.Role)))
            (relationship.LastReceivedDay, relationship.UnopenedPresents) = (game.Today, 1);
    }

    /// <summary>Runs when a player is deleted. Friends who have unopened presents from this player get the value of the presents instead.</summary>
    public void RemoveRole(Role role)
    {
        // Needs the friendships to exist still, and Friends.RemoveRole ends them.
        foreach (var other in game.Players.Where(id => id != role.Id).Select(game.Role))
        {
            if (other.RelationshipWith(role.Id, FriendType.FRIEND) is not { UnopenedPresents: > 0 } relationship) continue;
            other.Give(ResourceTypeDefine.FRIEND_POINT, relationship.UnopenedPresents * PointsPerPresent);
            relationship.UnopenedPresents = 0;
        }
    }

    void Give(Role role, friend_send_gift_c2s ask)
    {
        var relationship = Friend(role, ask.roleid);
        Refusal.If(!Game.IsOver(relationship.LastSentDay, game.Today), Refusal.DailyLimitReached);
        relationship.LastSentDay = game.Today;
        role.Report(PlayerAction.SentPresent);
        role.SendRelationships();
        role.Send(new friend_send_gift_success_s2c(ask.roleid));
        // Simulated friends keep no record of presents. For real ones, the receiver's own
        // relationship with the sender is changed, and its unopened presents can add up over
        // several days.
        if (BotPlayers.Is(ask.roleid) || game.Role(ask.roleid) is not { } other || other.RelationshipWith(role.Id, FriendType.FRIEND) is not { } back) return;
        back.UnopenedPresents++;
        other.SendRelationships();
    }

    /// <summary>Opens presents up to the daily limit. The remaining presents can be opened on the next day.</summary>
    rw[] Unwrap(Role role, IEnumerable<Relationship> relationships)
    {
        var today = role.Today<UnwrappedToday>();
        var count = 0;
        foreach (var relationship in relationships.Where(static relationship => relationship.UnopenedPresents > 0).ToArray())
        {
            // With 13 presents opened today and 3 waiting, min(3, 15 - 13) = 2 are opened, which
            // gives 4 points, and 1 stays for later.
            var taken = Math.Min(relationship.UnopenedPresents, MaxPerDay - today.Count);
            // Only relationships with unopened presents get here, so 0 means that the daily limit
            // is reached.
            if (taken == 0) break;
            (relationship.UnopenedPresents, relationship.LastOpenedDay) = (relationship.UnopenedPresents - taken, game.Today);
            today.Count += taken;
            count += taken;
        }
        // Nothing was opened, either because the limit was already reached or because there were
        // no presents. The error tells the two cases apart.
        Refusal.If(count == 0, today.Count >= MaxPerDay ? Refusal.DailyLimitReached : Refusal.Failed);
        var gain = new rw(ResourceTypeDefine.FRIEND_POINT, count * PointsPerPresent, 0);
        role.Give(gain);
        role.SendRelationships();
        return [gain];
    }

    static Relationship Friend(Role role, long id) => role.RelationshipWith(id, FriendType.FRIEND) ?? throw new Refusal(Refusal.Failed);

    public sealed class UnwrappedToday
    {
        public int Count;
    }
}
