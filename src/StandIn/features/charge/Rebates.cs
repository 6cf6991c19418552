using static Shared.ChargeDefine;

namespace StandIn;

/// <summary>A seasonal event that rewards players for their total spending, and for buying certain products.</summary>
public sealed class Rebates(Game game) : IFeature, ISeasonalEvent, IPurchaseListener
{
    readonly Goals goals = new(game, "REBATE");

    public sealed class Purchased : Goals.Progress
    {
        /// <summary>The purchased products that have their own reward.</summary>
        [JsonPropertyName("Single")] public List<int> ProductsWithReward = [];
        [JsonPropertyName("Repaid")] public List<int> ClaimedProducts = [];
    }

    public Season Season => EventCalendar.Rebates;

    static Purchased Of(Role role) => role.During<Purchased>(EventCalendar.Rebates);

    public void Register(Routes on)
    {
        on.Msg<acc_charge_recv_c2s>(Claim);
        on.Msg<single_charge_recv_c2s>(ClaimSingle);
    }

    public void OnLogin(Role role)
    {
        if (SeasonalEvents.HasJoined(role, this)) SendState(role, Season.Span(game));
    }

    internal void SendState(Role role, (int Start, int End) season)
    {
        var ((start, end), purchases) = (season, Of(role));
        role.Send(new acc_charge_init_s2c(start, end, Tiers, purchases.Amount, [.. purchases.ClaimedGoals]));
        role.Send(new single_charge_init_s2c(start, end, SingleTiers(role), [.. purchases.ProductsWithReward], [.. purchases.ClaimedProducts]));
    }

    public void Begin(Role role)
    {
        var (start, end) = Season.Span(game);
        role.Send(new acc_charge_act_start_s2c(start, end, Tiers));
        SendSingleTiers(role);
    }

    void SendSingleTiers(Role role)
    {
        var (start, end) = Season.Span(game);
        role.Send(new single_charge_act_start_s2c(start, end, SingleTiers(role)));
    }

    public UnclaimedRewards Unclaimed(Role role)
    {
        var purchases = Of(role);
        return new("MAIL_REBATE", [.. goals.UnclaimedOf(purchases), .. purchases.ProductsWithReward.Except(purchases.ClaimedProducts).SelectMany(PrizesOf)]);
    }

    /// <summary>Resets the values on the client at the end of the event, since the client would otherwise keep the old ones.</summary>
    public void End(Role role)
    {
        role.Send(new acc_charge_act_end_s2c(0, 0, [], 0, []));
        role.Send(new single_charge_act_end_s2c(0, 0, [], [], []));
    }

    public void Count(Role role, int gold, recharge_protoItem? product)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return;
        var purchases = Of(role);
        purchases.Amount += gold;
        role.Send(new acc_charge_update_acc_score_s2c(purchases.Amount));
        if (product is null || !HasOwnReward(product) || purchases.ProductsWithReward.Contains(product.chargeid)) return;
        purchases.ProductsWithReward.Add(product.chargeid);
        // Updates the client's list of products that have their own reward. The purchased product is missing from this list if the product went on
        // sale after the start of the event.
        SendSingleTiers(role);
        role.Send(new single_charge_add_charged_s2c(product.chargeid));
    }

    void Claim(Role role, acc_charge_recv_c2s ask)
    {
        var prizes = goals.Claim(role, SeasonalEvents.Data<Purchased>(role, this), ask.score);
        role.Send(new acc_charge_add_recved_s2c(ask.score));
        role.Send(new acc_charge_recv_success_s2c(ask.score, prizes));
    }

    void ClaimSingle(Role role, single_charge_recv_c2s ask)
    {
        var purchases = SeasonalEvents.Data<Purchased>(role, this);
        Refusal.If(!purchases.ProductsWithReward.Contains(ask.chargeid) || purchases.ClaimedProducts.Contains(ask.chargeid), Refusal.TooEarly);
        purchases.ClaimedProducts.Add(ask.chargeid);
        var prizes = PrizesOf(ask.chargeid);
        role.Give(prizes);
        role.Send(new single_charge_add_recved_s2c(ask.chargeid));
        role.Send(new single_charge_recv_success_s2c(ask.chargeid, prizes));
    }

    /// <summary>The month card and the weekly packs bring a separate reward, in addition to the rewards for total spending.</summary>
    static bool HasOwnReward(recharge_protoItem product) => product.marlusegoldnum > 0 && (ChargeType)product.type is ChargeType.MONTH or ChargeType.EVERYWEEK;

    rw[] PrizesOf(int chargeid)
    {
        var price = game.Table<recharge_proto>().Find(Role.KeyOfProduct(chargeid))?.marlusegoldnum ?? 0;
        return [new(Things.BuildersHour, 1 + price / 100, 0), new(Things.Essence, 10 * price, 0), new(Things.GoodBandage, 1 + price / 100, 0)];
    }

    acc_charge_reward[] Tiers => goals.ToWire(static (score, prizes) => new acc_charge_reward(score, prizes));

    /// <summary>
    /// The products that have their own reward, in addition to the rewards for total spending. Only includes products that the role has bought or can
    /// buy.
    /// </summary>
    single_charge_reward[] SingleTiers(Role role) =>
    [
        .. role.Products.Where(row => HasOwnReward(row) && (Of(role).ProductsWithReward.Contains(row.chargeid) || role.IsOnSale(row)))
            .Select(row => new single_charge_reward(row.chargeid, PrizesOf(row.chargeid))),
    ];
}
