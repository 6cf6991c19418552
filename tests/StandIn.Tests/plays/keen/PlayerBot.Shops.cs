using Client;

namespace StandIn.Tests;

// The shops. The bot spends the currency of each game mode on items that the team needs next, and the rest on the goods that are worth most.
sealed partial class PlayerBot
{
    sealed class Shopping : IHabit
    {
        public int Order => 90;

        public async Task Leave(PlayerBot player)
        {
            var game = player.WithRole(static role => role.Game);
            await player.BuyGoods(game.Table<expedition_mall_proto>()._table.Select(static row =>
                new Good(row.id, row.mallid, row.mallnum, ResourceTypeDefine.EXPEDITION_SCORE, row.pricecount)), static id => new expedition_mall_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<mirror_mall_proto>()._table.Select(static row => new Good(row.id, row.goodId, row.good_count, ResourceTypeDefine.HONOR, row.cost_num)),
                static id => new mirror_mall_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<group_challenge_mall_proto>()._table.Select(static row =>
                new Good(row.id, row.mallid, row.mallnum, ResourceTypeDefine.GROUP_POINT, row.pricecount)), static id => new group_challenge_mall_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<guild_mall_proto>()._table.Select(static row => new Good(row.id, row.mallid, row.mallnum, row.pricetype, row.pricecount)),
                static id => new guild_mall_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<mall_proto>()._table.Where(static row => row.priceType == ResourceTypeDefine.FRIEND_POINT)
                .Select(static row => new Good(row.id, row.protoId, row.itemNum, ResourceTypeDefine.FRIEND_POINT, row.price)), static id => new mall_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<flexible_ins_mall_proto>()._table.Select(static row => new Good(row.id, row.mallid, row.mallnum, ResourceTypeDefine.FLEXIBLE_SCORE, row.pricenum)),
                static id => new flexible_ins_buy_c2s(id, 1));
            await player.BuyGoods(game.Table<bar_score_mall_proto>()._table.Select(static row =>
                new Good(row.id, row.mallid, row.mallnum, ResourceTypeDefine.DROP_TYPE_BAR_SCORE, row.pricecount)), static id => new bar_score_mall_buy_c2s(id, 1));
        }
    }

    /// <summary>The player stops buying a type of bandage or remedy once the bag contains this many of it.</summary>
    const int MaxRemedies = 50;

    readonly record struct Good(string Id, int Item, int Count, int Currency, int Price);

    async Task BuyGoods(IEnumerable<Good> shelf, Func<int, base_message> buy)
    {
        prices ??= servers.Host.Server.Run(static game => new Prices(game));
        Good[] goods = [.. shelf.OrderByDescending(good => prices.Of(good.Item) * good.Count / good.Price)];
        foreach (var good in goods) while (IsMissing(good.Item) && await Take(good)) ;
        foreach (var good in goods) while (!HasPlenty(good.Item) && await Take(good)) ;

        bool HasPlenty(int thing) => thing is > 4000 and < 4100 && WithRole(role => role.Count(thing)) >= MaxRemedies;
        async Task<bool> Take(Good good) =>
            WithRole(role => role.Count(good.Currency) - ReservedAmount(role, good.Currency)) >= good.Price && await Ask(buy(int.Parse(good.Id)));
    }

    /// <summary>
    /// Returns how much of a resource the player must keep when buying in shops. This amount is needed for the Robot Works, for the heroes' next
    /// levels, or for the most expensive building upgrade that is possible now.
    /// </summary>
    static long ReservedAmount(Role role, int resource) => resource is ResourceTypeDefine.ALPHA or ResourceTypeDefine.BETA or ResourceTypeDefine.GAMMA
        ? role.State<Workshop>().Makers.Count * BuildRules.MAX_NUM
        : resource == ResourceTypeDefine.ESSENCE ? role.Company.Heroes.DistinctBy(static hero => hero.Proto).OrderByDescending(static hero => hero.Level).Take(TrainedHeroes)
            .Where(hero => hero.Level < role.LevelCap(hero)).Sum(role.ExperienceToNextLevel)
        : role.Town.Buildings.Where(static building => building.WorkType == 0)
            .Select(building => role.LevelRow(building.Type, building.Level + 1)).Where(next => next?.need_level <= role.TownLevel)
            .SelectMany(static next => next!.cost_res).Where(price => price.list[0] == resource).Select(static price => price.list[1]).DefaultIfEmpty().Max();
}
