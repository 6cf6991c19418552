/*
 * Keeps a per-role list of group records and pays out the rewards in them. A record enters the
 * list through Add, is replaced as a whole by Update while its group fights, and can be claimed
 * once its timestamp is no longer 0. Claiming sets its reward amounts to 0, which in turn lets Add
 * discard it when space is needed. The shop draws on a separate daily purchase count, and each
 * change is also sent to the client.
 */
namespace StandIn;

/// <summary>The history of a role's groups, with their unclaimed rewards.</summary>
public sealed class GroupLog
{
    public const byte Won = 1, Lost = 2;
    const int Max = 10;

    public List<gc_record> Records = [];

    /// <summary>Adds a record. If the log is full, removes the oldest record whose rewards were claimed.</summary>
    public static void Add(Role role, gc_record record)
    {
        var records = role.State<GroupLog>().Records;
        // Running records and those with unclaimed rewards are never dropped, so the list can grow
        // past Max if no record qualifies.
        if (records.Count >= Max && records.Find(static old => old.timestamp != 0 && old.group_point == 0 && old.goodwill == 0) is { } oldest)
        {
            records.Remove(oldest);
            role.Send(new group_challenge_delete_record_s2c(oldest.groupid));
        }
        records.Add(record);
        role.Send(new group_challenge_add_record_s2c(record));
    }

    public static void Update(Role role, gc_record record)
    {
        var records = role.State<GroupLog>().Records;
        // Does nothing if the role has no record of this group; otherwise index is bound to its
        // position.
        if (records.FindIndex(old => old.groupid == record.groupid) is not (>= 0 and var index)) return;
        records[index] = record;
        role.Send(new group_challenge_update_record_s2c(record));
    }
}

/// <summary>Lets players claim their rewards from the Undertown, and spend them in a shop.</summary>
public sealed class UndertownRewards : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<group_challenge_recv_reward_c2s>(Claim);
        on.Msg<group_challenge_mall_buy_c2s>(Buy);
    }

    public void NewDay(Role role) => role.Send(new group_challenge_mall_clear_bought_s2c());

    static void Claim(Role role, group_challenge_recv_reward_c2s ask)
    {
        var record = role.State<GroupLog>().Records.Find(record => record.groupid == ask.groupid && record.timestamp != 0) ?? throw new Refusal(Refusal.Failed);
        rw[] rewards = [.. ((rw[])[new(ResourceTypeDefine.GROUP_POINT, record.group_point, 0), new(ResourceTypeDefine.FRIEND_POINT, record.goodwill, 0)]).Where(static reward => reward.count > 0)];
        // Both amounts are set to 0 before paying, so a repeated claim ends here with an empty
        // list.
        Refusal.If(rewards.Length == 0, Refusal.Failed);
        (record.group_point, record.goodwill) = (0, 0);
        role.Give(rewards);
        role.Send(new group_challenge_update_record_reward_s2c(record.groupid, 0, 0));
        role.Send(new group_challenge_recv_reward_s2c(record.groupid, rewards));
    }

    static void Buy(Role role, group_challenge_mall_buy_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GROUP_CHALLENGE);
        var row = role.Game.Table<group_challenge_mall_proto>().GetOrRefuse(ask.id);
        var door = role.Game.Table<group_challenge_entrance_proto>().FindById(row.area);
        // Goods whose area matches no entrance are sold without a story check.
        Refusal.If(door is not null && !Undertown.HasReachedEntrance(role, door), Refusal.TooEarly);
        var stock = role.Today<MarkGoods>();
        var bought = role.Buy(stock, ask.id, ask.count, row.pricetimes, new rw(row.pricetype, row.pricecount, 0), new rw(row.mallid, row.mallnum, 0));
        var count = new gc_mall_bought(ask.id, stock.Counts[ask.id]);
        // The total equals the amount just bought only on the day's first purchase: buying 3 gives
        // 3 == 3, so an entry is added; 2 more give 5 != 2, so it is updated.
        role.Send(stock.Counts[ask.id] == ask.count ? new group_challenge_mall_add_bought_s2c(count) : new group_challenge_mall_update_bought_s2c(count));
        role.Send(new group_challenge_mall_buy_success_s2c([bought]));
    }
}

public sealed class MarkGoods : PurchaseCounts;
