namespace StandIn;

/// <summary>
/// Packs that go on sale for a day or two after certain actions of the player, such as a lost battle. At most one pack a week is offered.
/// </summary>
public sealed class TriggeredOffers(Game game) : IFeature, IProductSeller, IPlayerActionListener
{
    /// <summary>The game is still new to players below this level, and offers would only distract them.</summary>
    const int MinLevel = 15;
    /// <summary>Shorter constructions trigger no offer, since players need no help with them.</summary>
    const int MinConstructionSeconds = 2 * Season.Hour;

    public sealed class Offers
    {
        /// <summary>The start time of each current offer, by product.</summary>
        [JsonPropertyName("Open")] public SortedDictionary<int, int> StartTimes = [];
        [JsonPropertyName("Week")] public int LastOfferWeek;
        [JsonPropertyName("Last")] public int LastProduct;
    }

    public void Register(Routes on) => on.Msg<trigger_gift_buy_c2s>((role, ask) => role.BuyProduct(ask.chargeid, this));

    public void OnLogin(Role role) => role.Send(new trigger_gift_init_s2c([.. role.State<Offers>().StartTimes.OrderBy(static offer => offer.Value)
        .Select(static offer => new trigger_gift(offer.Key, offer.Value))]));

    public void CatchUp(Role role)
    {
        var open = role.State<Offers>().StartTimes;
        int[] over = [.. open.Where(offer => game.Now >= offer.Value + (RowOf(offer.Key)?.lefttime ?? 0)).Select(static offer => offer.Key)];
        if (over.Length > 0) Close(role, over);
    }

    /// <summary>Offers a pack if there is one for this action. Never offers the same pack twice in a row.</summary>
    public void Count(Role role, PlayerAction action, int count)
    {
        var offers = role.State<Offers>();
        if (GiftFor(role, action) is not { } gift || gift == offers.LastProduct || !Game.IsOver(offers.LastOfferWeek, game.Week) || role[RoleKey.Level] < MinLevel || RowOf(gift) is null)
            return;
        (offers.LastOfferWeek, offers.LastProduct) = (game.Week, gift);
        Offer(role, gift);
    }

    internal static void Offer(Role role, int gift)
    {
        role.State<Offers>().StartTimes[gift] = role.Game.Now;
        role.Send(new trigger_gift_add_s2c([new trigger_gift(gift, role.Game.Now)]));
    }

    int? GiftFor(Role role, PlayerAction action) => action switch
    {
        PlayerAction.LostBattle => 1711,
        PlayerAction.BeganBuilding when role.Town.Buildings.Exists(building => building.WorkEndTime - game.Now >= MinConstructionSeconds) => 1712,
        PlayerAction.BrokeThrough => 1713,
        PlayerAction.BeatBoss => 1714,
        _ => null,
    };

    public bool Sells(recharge_protoItem product) => RowOf(product.chargeid) is not null;

    public void Check(Role role, recharge_protoItem product) => Refusal.If(!role.State<Offers>().StartTimes.ContainsKey(product.chargeid), Refusal.IsOver);

    public void Deliver(Role role, recharge_protoItem product)
    {
        var row = RowOf(product.chargeid)!;
        var goods = RewardLists.Pack(row.rewards, row.rewards_count);
        role.Receive(Mail.NoRoom, goods);
        Close(role, [product.chargeid]);
        role.Send(new trigger_gift_purchase_success_s2c(product.chargeid, goods));
    }

    static void Close(Role role, int[] gifts)
    {
        foreach (var gift in gifts) role.State<Offers>().StartTimes.Remove(gift);
        role.Send(new trigger_gift_delete_s2c(gifts));
    }

    trigger_gift_protoItem? RowOf(int chargeid) => game.Table<trigger_gift_proto>().Find(Role.KeyOfProduct(chargeid));
}
