using static Shared.BuildingInfoDefine;

namespace StandIn;

/// <summary>Players can make a few wishes a day in their own pool, and one in each of several other players' pools.</summary>
public sealed class WishingPools(Game game) : IFeature
{
    const int NormalWeight = 6, RareWeight = 1;
    const int PoolIsRuinError = 322;

    public void Register(Routes on)
    {
        on.Msg<wish_pool_do_c2s>((role, _) => Wish(role));
        on.Msg<wish_pool_do_in_other_c2s>((role, ask) => WishElsewhere(role, ask.roleid));
    }

    public void OnLogin(Role role)
    {
        var today = role.Today<WishesToday>();
        role.Send(new wish_pool_init_s2c(today.WishesInOwnPool, [.. today.VisitedPools]));
    }

    public void NewDay(Role role) => role.Send(new wish_pool_reset_s2c());

    void Wish(Role role)
    {
        var (today, costs) = (role.Today<WishesToday>(), game.Table<wish_pool_cost_proto>());
        RequirePool(role);
        Refusal.If(today.WishesInOwnPool >= costs.Count, Refusal.DailyLimitReached);
        role.Pay(Number(WishPoolDefine.WISHPOOL_COST_TYPE_KEY), costs.FindById(++today.WishesInOwnPool)!.cost);
        role.Send(new wish_pool_add_times_s2c());
        var (slot, rewards) = GrantWish(role, static row => (row.self_rewards, row.self_special));
        role.Send(new wish_pool_do_success_s2c(slot, rewards));
    }

    void WishElsewhere(Role role, long id)
    {
        var (host, wished) = (role.Other(id), role.Today<WishesToday>().VisitedPools);
        BotPlayers.EnsureCreated(host);
        RequirePool(host);
        Refusal.If(wished.Contains(id) || wished.Count >= Number(WishPoolDefine.MAX_TIMES_IN_OTHER_KEY), Refusal.DailyLimitReached);
        wished.Add(id);
        role.Pay(Number(WishPoolDefine.WISHPOOL_COST_TYPE_KEY), Number(WishPoolDefine.WISHPOOL_COST_VALUE_IN_OTHER_KEY));
        host.State<TownProfile>().Note(new TownProfile.Visit(game.Now, role.Id, (byte)BuildingVisitType.WISH_POOL));
        role.Send(new wish_pool_add_other_roleid_s2c(id));
        var (slot, rewards) = GrantWish(role, static row => (row.other_rewards, row.other_special));
        role.Send(new wish_pool_do_in_other_success_s2c(slot, rewards));
    }

    /// <summary>Refuses wishes while the pool is a ruin. The building exists from the beginning, but must be repaired first.</summary>
    static void RequirePool(Role host) => Refusal.If(host.WorkingBuilding(BuildingDefine.BuildingType.WISHPOOL) is null, PoolIsRuinError);

    /// <summary>
    /// If the bag is full, sends the reward by mail. Refusing the request instead would undo the wish, so players could repeat it until they like the
    /// reward.
    /// </summary>
    (byte Slot, rw[] Rewards) GrantWish(Role role, Func<wish_pool_range_protoItem, (List<int> Reward, int Special)> choose)
    {
        var wishes = game.Table<wish_pool_range_proto>();
        var slot = HeroDraw.PickWeighted([.. wishes._table.Select(row => (row.Number, choose(row).Special == 1 ? RareWeight : NormalWeight))]);
        var reward = choose(wishes.FindById(slot)!).Reward;
        var rewards = role.Award(new rw(reward[0], reward[1], 0));
        role.Report(PlayerAction.MadeWish);
        return ((byte)slot, rewards);
    }

    int Number(string key) => game.Table<wish_pool_common_proto>().Find(key)!.value;

    [SavedAs("Wished")]
    public sealed class WishesToday
    {
        [JsonPropertyName("AtHome")] public byte WishesInOwnPool;
        /// <summary>The players in whose pools the role has made a wish.</summary>
        [JsonPropertyName("Elsewhere")] public List<long> VisitedPools = [];
    }
}
