/*
 * Answers the client's requests to collect boat income and sends it the state of the shelf. It
 * keeps no state of its own, but reads the role's Boathouse, which BargeCrew fills, and leaves the
 * withdrawals to BargeCrew. UncollectedIncome is the total and IncomeThisHour lists the part of it
 * that came with single boats, so older income is the difference. BargeCrew in turn calls
 * SendShelf and BoatsToWire when its own state changes.
 */
using static Shared.CollectDefine;

namespace StandIn;

/// <summary>
/// The shelf in the boathouse, where players collect the income from their boats. For the current hour, players collect the income of each boat
/// separately. All older income is collected at once.
/// </summary>
public sealed class BoathouseShelf(Game game) : IFeature
{
    BargeCrew Barge => game.Get<BargeCrew>();

    public void Register(Routes on)
    {
        on.Msg<collect_recv_all_rewards_c2s>((role, _) => role.Send(new collect_recv_all_rewards_s2c(Barge.FetchAll(role))));
        on.Msg<collect_recv_big_rewards_c2s>((role, _) =>
        {
            var house = role.State<Boathouse>();
            var rewards = Barge.Fetch(role, OlderIncome(house));
            role.Send(new collect_update_big_rewards_s2c([]));
            role.Send(new collect_update_last_recv_timestamp_s2c(house.LastCollectionTime));
            role.Send(new collect_recv_big_rewards_s2c(rewards));
        });
        on.Msg<collect_recv_recent_reward_c2s>((role, ask) =>
        {
            var house = role.State<Boathouse>();
            var parcel = house.IncomeThisHour.Find(node => node.second == ask.second) ?? throw new Refusal(Refusal.Failed);
            // Fetch lowers the totals but does not take out single parcels. If this one stayed
            // listed, OlderIncome would subtract income that is already gone.
            house.IncomeThisHour.Remove(parcel);
            var rewards = Barge.Fetch(role, parcel.rewards);
            role.Send(new collect_update_recent_rewards_s2c([.. house.IncomeThisHour]));
            role.Send(new collect_update_last_recv_timestamp_s2c(house.LastCollectionTime));
            role.Send(new collect_recv_recent_reward_s2c(rewards));
        });
    }

    public void OnLogin(Role role)
    {
        var house = role.State<Boathouse>();
        role.Send(new collect_init_s2c(OlderIncome(house), [.. house.IncomeThisHour], BoatsToWire(house), house.LastCollectionTime));
    }

    internal static void SendShelf(Role role, Boathouse house, COLLECT_RECENT_REWARD_UPDATE_TYPE reason)
    {
        role.Send(new collect_update_all_rewards_s2c(OlderIncome(house), [.. house.IncomeThisHour], (byte)reason));
        // Landing boats do not change the collection time, so it is left out when they are the
        // reason.
        if (reason != COLLECT_RECENT_REWARD_UPDATE_TYPE.REFRESH_TIME) role.Send(new collect_update_last_recv_timestamp_s2c(house.LastCollectionTime));
    }

    internal static collect_time_node[] BoatsToWire(Boathouse house) =>
        [.. house.Boats.Select(static boat => new collect_time_node(boat.second, boat.rewards))];

    /// <summary>
    /// With 50 units uncollected and boats of 20 and 10 this hour, 20 units are older. Resources
    /// with nothing older are dropped, so the result can be empty, which Fetch refuses.
    /// </summary>
    static rw[] OlderIncome(Boathouse house) =>
    [
        .. house.UncollectedIncome.Select(each => new rw(each.Key, each.Value - house.IncomeThisHour.SelectMany(static node => node.rewards).Where(reward => reward.protoid == each.Key)
            .Sum(static reward => reward.count), 0))
            .Where(static reward => reward.count > 0),
    ];
}
