using Client;

namespace StandIn.Tests;

/// <summary>Simulates the first month of a guild whose founder visits it three times a day.</summary>
public sealed class GuildMonthTests : ModeFixture
{
    const int Days = 30, FirstWarDay = 20, VisitsPerDay = 3;

    [Fact]
    public async Task New_guild_grows_for_a_month_and_gains_and_loses_land()
    {
        Begin();
        WithRole(static role => role[RoleKey.Gold] = 1000);
        await Ask<guild_create_success_s2c>(new guild_create_c2s("Soup Society", new GuildEmblem(1, 1, 1, 1).ToSymbol(), "SUN", GuildJoinRules.Open, 1));
        var plots = new List<int>();
        for (var day = 0; day < Days; day++)
        {
            if (day == FirstWarDay) await Ask<guild_territory_set_free_war_success_s2c>(new guild_territory_set_free_war_c2s(1));
            for (var visit = 0; visit < VisitsPerDay; visit++)
            {
                Servers.Clock.Ahead += TimeSpan.FromHours(24 / VisitsPerDay);
                await Player.Ask(null);
                plots.Add(Plots.Count);
                // The guild buys no land during the wars, so that only lost wars change the number of its plots.
                await VisitGuild(builds: day < FirstWarDay);
                if (day % 2 == 0 && WithRole(static role => role.Guild!.IsAtWar))
                {
                    for (var raid = 0; raid < PlunderRaid.Max; raid++)
                    {
                        WithRole(static role => role.Company.Heroes.ForEach(hero => HeroCondition.Recover(role, hero)));
                        await Win(new guild_territory_start_war_c2s());
                    }
                }
            }
        }
        var journal = (await Ask<guild_logs_s2c>(new guild_query_logs_c2s())).list.ToLookup(static log => (GuildLogType)log.type);
        Assert.True(plots[FirstWarDay * VisitsPerDay] >= 10, $"the guild did not buy enough plots: {string.Join(' ', plots)}");
        Assert.InRange(WithRole(static role => role.Guild![GuildDefine.GUILD_LEVEL]), 8, 20);
        // The guild keeps all its land in wars in which the founder fights. In each war without the founder, it loses one plot.
        Assert.NotEmpty(journal[GuildLogType.WonWar]);
        Assert.NotEmpty(journal[GuildLogType.LostPlot]);
        Assert.Equal(journal[GuildLogType.LostWar].Count(), journal[GuildLogType.LostPlot].Count());
        Assert.Equal(plots.Max() - journal[GuildLogType.LostPlot].Count(), Plots.Count);
    }

    SortedDictionary<int, Plot> Plots => WithRole(static role => role.Guild!.Commons.Plots);

    async Task VisitGuild(bool builds)
    {
        await Player.Ask(new guild_help_all_c2s());
        foreach (var chest in WithRole(static role => role.State<GuardDuties>().All.Where(static duty => duty.State == 2).Select(static duty => duty.Id).ToArray()))
            await Player.Ask(new guild_territory_recv_guard_rewards_c2s(chest));
        if (Plots.FirstOrDefault(static plot => plot.Value.Watch is null).Key is not 0 and var free) await Player.Ask(new guild_territory_guard_c2s(free));
        if (!builds) return;
        var next = WithRole(static role => role.Game.Table<territory_grid_proto>()._table.Select(static row => row.Number).Except(role.Guild!.Commons.Plots.Keys).ToArray());
        foreach (var pos in next.Where(pos => PlotGrid.NeighboursOf(pos).Any(Plots.ContainsKey)).Take(1)) await Player.Ask(new guild_territory_expand_c2s(pos));
        if (Plots.FirstOrDefault(static plot => plot.Value.Type == 0).Key is not 0 and var empty)
            await Player.Ask(new guild_territory_reform_c2s(empty, 0, 0, 1 + empty % 6));
    }
}
