/*
 * On arrival he collects from finished guard duties, guards free plots, claims new ones and gives
 * each plot a type; on leaving he hunts. Without a guild both do nothing. He guards until no plot
 * is free or the servers say no, and elsewhere simply asks and lets refusals pass.
 */
using Client;

namespace StandIn.Tests;

// What he does on the guild's land: he guards, with heroes, and puts its materials to use where he may.
sealed partial class KeenPlayer
{
    sealed class Watching : IHabit
    {
        public Task Arrive(KeenPlayer player) => player.LookAtLand();
        public Task Leave(KeenPlayer player) => player.Hunt();
    }

    async Task LookAtLand()
    {
        if (See(static role => role.Guild is null)) return;
        foreach (var chest in See(static role => role.State<GuardDuties>().All.Where(static duty => duty.State == 2).Select(static duty => duty.Id).ToArray())) await Ask(new guild_territory_recv_guard_rewards_c2s(chest));
        while (See(static role => role.Guild!.Commons.Plots.FirstOrDefault(static plot => plot.Value.Watch is null).Key) is not 0 and var free && await Ask(new guild_territory_guard_c2s(free))) ;
        // He asks for every grid that the guild does not hold yet, and leaves it to the servers
        // which ones it may have.
        foreach (var pos in See(static role => role.Game.Table<territory_grid_proto>()._table.Select(static row => int.Parse(row.id)).Except(role.Guild!.Commons.Plots.Keys).ToArray())) await Ask(new guild_territory_expand_c2s(pos));
        // A plot keeps the type it has. One without gets a type from 1 to 6 by its position: 14
        // gives 1 + 14 % 6 = 3.
        foreach (var (pos, type, level) in See(static role => role.Guild!.Commons.Plots.Select(static plot => (plot.Key, plot.Value.Type, plot.Value.Level)).ToArray()))
            await Ask(new guild_territory_reform_c2s(pos, type, level, type > 0 ? type : 1 + pos % 6));
    }

    async Task Hunt()
    {
        if (See(static role => role.Guild is null)) return;
        // Before the first hunt the highest level may be 0, so he chooses at least level 1.
        await Ask(new guild_myster_choose_c2s(Math.Max(1, See(static role => role.Guild!.HuntsSoFar().max_levelId))));
        foreach (var box in See(static role => role.Game.Table<guild_mystery_box_proto>()._table.Select(static row => int.Parse(row.id)).ToArray())) await Ask(new guild_myster_recv_box_c2s(box));
    }
}
