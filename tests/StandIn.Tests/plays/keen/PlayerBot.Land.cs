namespace StandIn.Tests;

// The guild's land: guards plots, hunts, and develops the land if allowed.
sealed partial class PlayerBot
{
    sealed class Watching : IHabit
    {
        public async Task Arrive(PlayerBot player)
        {
            await player.VisitLand();
            await player.Hunt();
        }
    }

    async Task VisitLand()
    {
        if (WithRole(static role => role.Guild is null)) return;
        foreach (var chest in WithRole(static role => role.State<GuardDuties>().All.Where(static duty => duty.State == 2).Select(static duty => duty.Id).ToArray()))
            await Ask(new guild_territory_recv_guard_rewards_c2s(chest));
        await DevelopLand();
        while (WithRole(static role => role.Guild!.Commons.Plots.FirstOrDefault(static plot => plot.Value.Watch is null).Key) is not 0 and var free && await Ask(new guild_territory_guard_c2s(free)))
            ;
    }

    async Task DevelopLand()
    {
        if (!WithRole(static role => role.Guild!.PlayersWith(GuildLimit.GUILD_UPMANOR).Any(officer => officer.Id == role.Id))) return;
        foreach (var pos in WithRole(static role => role.Game.Table<territory_grid_proto>()._table.Select(static row => row.Number).Except(role.Guild!.Commons.Plots.Keys).ToArray()))
            await Ask(new guild_territory_expand_c2s(pos));
        foreach (var (pos, type, level) in WithRole(static role => role.Guild!.Commons.Plots.Select(static plot => (plot.Key, plot.Value.Type, plot.Value.Level)).ToArray()))
            await Ask(new guild_territory_reform_c2s(pos, type, level, type > 0 ? type : 1 + pos % 6));
    }

    async Task Hunt()
    {
        if (WithRole(static role => role.Guild is null)) return;
        if (WithRole(static role => role.Guild!.Hunt is null && role.Guild!.PlayersWith(GuildLimit.GUILD_MYSTER_SINGUP).Any(officer => officer.Id == role.Id)))
            await Ask(new guild_myster_choose_c2s(Math.Max(1, WithRole(static role => role.Guild!.HuntCounts().max_levelId))));
        while (WithRole(static role => role.Guild!.Hunt is not null) && (await AskAndRecord(new guild_myster_attack_boss_c2s())).OfType<battle_before_info_s2c>().Any())
            if (await Fight(Team(TeamSize).Select(static hero => hero.Id)) is null) break;
        foreach (var box in WithRole(static role => role.Guild!.Hunt is not { } hunt || !hunt.Hunters.TryGetValue(role.Id, out var hunter) ? [] : role.Game.Table<guild_mystery_box_proto>()._table
            .Where(row => row.own_levelId == hunt.Level && row.progress <= hunt.Score).Select(static row => row.Number).Except(hunter.OpenedBoxes).ToArray())) await Ask(new guild_myster_recv_box_c2s(box));
    }
}
