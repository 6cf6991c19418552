namespace StandIn;

/// <summary>Packs that are on sale for a week. A player can buy each of them only a limited number of times a day or a week.</summary>
public sealed class WeeklyParcels(Game game) : IFeature, IProductSeller
{
    const int PacksPerWeek = 2, DailyLimitType = 1;

    public sealed class Parcels : PurchaseCounts
    {
        /// <summary>The packs on offer, as they were last sent to the client.</summary>
        [JsonPropertyName("Told")] public int[] SentPacks = [];
    }

    public void Register(Routes on) => on.Msg<time_restrict_charge_gold_buy_c2s>((role, ask) => role.BuyProduct(ask.chargeid, this));

    public void OnLogin(Role role)
    {
        var now = role.State<Parcels>().SentPacks = PacksOnOffer;
        role.Send(new time_restrict_init_s2c([.. now.Select(id => ToWire(role, id))]));
    }

    /// <summary>
    /// Updates the packs on offer. Sends new packs before removing old ones, since clients close the shop if it is empty even for a moment.
    /// </summary>
    public void NewDay(Role role)
    {
        var (parcels, now) = (role.State<Parcels>(), PacksOnOffer);
        foreach (var id in now)
        {
            if (parcels.SentPacks.Contains(id)) role.Send(new time_restrict_update_s2c(ToWire(role, id)));
            else role.Send(new time_restrict_add_s2c(ToWire(role, id)));
        }
        foreach (var id in parcels.SentPacks.Except(now)) role.Send(new time_restrict_delete_s2c(id));
        parcels.SentPacks = now;
    }

    public bool Sells(recharge_protoItem product) => RowOf(product.chargeid) is not null;

    public void Check(Role role, recharge_protoItem product)
    {
        Refusal.If(!PacksOnOffer.Contains(product.chargeid), Refusal.IsOver);
        Refusal.If(PurchasesOf(role, product.chargeid).Counts.GetValueOrDefault(product.chargeid) >= RowOf(product.chargeid)!.limittime, Refusal.SoldOut);
    }

    public void Deliver(Role role, recharge_protoItem product)
    {
        var id = product.chargeid;
        PurchasesOf(role, id).Take(id, 1, int.MaxValue);
        var goods = RewardLists.All(RowOf(id)!.rewards);
        role.Receive(Mail.NoRoom, goods);
        if (PacksOnOffer.Contains(id)) role.Send(new time_restrict_update_s2c(ToWire(role, id)));
        role.Send(new time_restrict_content_s2c(goods));
    }

    /// <summary>The packs rotate, so each pack returns after some weeks.</summary>
    int[] PacksOnOffer
    {
        get
        {
            int[][] weeks = [.. game.Table<time_restrict_gift_proto>()._table
                .Where(static row => row.id == Role.KeyOfProduct(row.chargeid)).Select(static row => row.chargeid).Order().Chunk(PacksPerWeek)];
            return weeks.Length == 0 ? [] : weeks[game.Week % weeks.Length];
        }
    }

    time_restrict_gift_protoItem? RowOf(int chargeid) => game.Table<time_restrict_gift_proto>().Find(Role.KeyOfProduct(chargeid));

    PurchaseCounts PurchasesOf(Role role, int chargeid) => RowOf(chargeid)!.limittype == DailyLimitType ? role.Today<Parcels>() : role.Week<Parcels>();

    /// <summary>Describes a pack for the client. Its offer ends with the last second of Sunday.</summary>
    t_r_package ToWire(Role role, int chargeid) =>
        new(chargeid, new Season(Season.Week, Season.Week).Span(game).End - 1, (byte)Math.Min(byte.MaxValue, PurchasesOf(role, chargeid).Counts.GetValueOrDefault(chargeid)));
}
