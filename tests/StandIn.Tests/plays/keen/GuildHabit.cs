namespace StandIn.Tests;

/// <summary>Joins the first guild that is open to all, helps its members, gives them spare items and asks for help with buildings.</summary>
sealed class GuildHabit : IHabit
{
    const int MinStock = 10;

    public async Task Arrive(PlayerBot player)
    {
        if (!player.WithRole(static role => role.Has(FunctionOpenDefine.FUNC_GUILD))) return;
        if (player.WithRole(static role => role.Guild is null) && !await player.Ask(new guild_query_list_c2s(255, 1))) return;
        if (player.WithRole(static role => role.Guild is null))
        {
            var open = player.WithRole(static role => role.Game.GuildRegistry.Names.Values
                .Select(id => new Guild(role.Game, id)).First(static guild => guild[GuildDefine.SILL] == GuildJoinRules.Open && !guild.IsFull).Id);
            if (!await player.Ask(new guild_join_c2s(open))) return;
        }
        if (player.WithRole(static role => role.Guild!.JobsFor(role.Id).Any())) await player.Ask(new guild_help_all_c2s());
        var gifts = player.WithRole(static role => role.Guild!.Wishes.Where(wish => wish.Role != role.Id && !wish.Givers.Contains(role.Id) && !role.Guild!.IsFulfilled(wish))
            .Select(wish => (wish.Role, role.Bag.Items.Find(item => item.Proto == role.Guild!.RowOf(wish).demandid && item.Count > MinStock)?.Slot)).ToArray());
        foreach (var (publisher, slot) in gifts)
        {
            if (slot is { } itemSlot) await player.Ask(new guild_donate_donate_c2s(publisher, itemSlot));
        }
    }

    public async Task Leave(PlayerBot player)
    {
        if (player.WithRole(static role => role.Guild is null)) return;
        foreach (var building in player.WithRole(static role => role.Town.Buildings.Where(building => building.WorkType == 1 && building.HelpTag == 0 && building.WorkEndTime > role.Game.Now)
            .Select(static building => building.Id).ToArray()))
            await player.Ask(new building_construct_ask_help_c2s(building));
    }
}
