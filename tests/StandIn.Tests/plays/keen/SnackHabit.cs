using static Shared.BuildingDefine;

namespace StandIn.Tests;

/// <summary>Sells the harvest to the Snack Bar. Spends the coins on recipes first, and then on things that help during explorations.</summary>
sealed class SnackHabit : IHabit
{
    const int Recipes = 5;

    /// <summary>The rows of the goods to buy, in this order: recipes, Sweep Tickets, essence, good bandages, speed-ups and simple bandages.</summary>
    static readonly int[] wantedGoods = [Recipes, 4, 7, 6, 9, 1];

    public async Task Arrive(PlayerBot player)
    {
        if (player.WithRole(static role => Bar(role).Level) == 0 && !await player.Ask(new building_upgrade_c2s(player.WithRole(static role => Bar(role).Id), 0)))
            return;
        foreach (var (slot, count) in player.WithRole(static role => role.Bag.Items.Where(item => role.TypeOf(item.Proto) == ItemDefine.ItemType.FOOD)
            .Select(static item => (item.Slot, item.Count)).ToArray()))
            await player.Ask(new sell_item_c2s(slot, count));
        foreach (var good in wantedGoods)
        {
            while (await player.Ask(new snake_buy_c2s(good, 1))) { }
        }
        await player.Ask(new building_upgrade_c2s(player.WithRole(static role => Bar(role).Id), 0));
    }

    static TownBuilding Bar(Role role) => role.Town.Buildings.Find(static building => building.Type == (int)BuildingType.SNACKBAR)!;
}
