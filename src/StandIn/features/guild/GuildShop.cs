namespace StandIn;

/// <summary>The number of purchases in the guild shop today. Saved with the role, so that changing guilds does not reset the limits.</summary>
public sealed class GuildGoods : PurchaseCounts;

/// <summary>The guild shop, which sells items for guild marks. Higher guild levels unlock better items.</summary>
public sealed class GuildShop(Game game) : IFeature
{
    public void Register(Routes on) => on.Msg<guild_mall_buy_c2s>(Buy);

    public void OnLogin(Role role) =>
        role.Send(new guild_mall_init_s2c([.. role.Today<GuildGoods>().Counts.Select(static sold => new g_mall_bought(sold.Key, sold.Value))]));

    public void NewDay(Role role) => role.Send(new guild_mall_clear_bought_s2c());

    void Buy(Role role, guild_mall_buy_c2s ask)
    {
        var (guild, stock) = (role.GuildFor(), role.Today<GuildGoods>());
        var row = game.Table<guild_mall_proto>().GetOrRefuse(ask.id);
        Refusal.If(row.level > guild[GuildDefine.GUILD_LEVEL], Refusal.TooEarly);
        var bought = role.Buy(stock, ask.id, ask.count, row.pricetimes, new rw(row.pricetype, row.pricecount, 0), new rw(row.mallid, row.mallnum, 0));
        var sold = new g_mall_bought(ask.id, stock.Counts[ask.id]);
        role.Send(stock.Counts[ask.id] == ask.count ? new guild_mall_add_bought_s2c(sold) : new guild_mall_update_bought_s2c(sold));
        role.Send(new guild_mall_buy_success_s2c([bought]));
    }
}
