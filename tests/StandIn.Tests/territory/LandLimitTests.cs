using Client;

namespace StandIn.Tests;

public sealed class LandLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    const int CentrePlot = 10010, NorthPlot = 10011, MaxGuards = 4;

    static int guildCount;

    static Guild FoundGuild(Role role)
    {
        var guild = Guild.Create(role.Game, role.Id, $"Guild {++guildCount}", $"G{guildCount:00}", 0, GuildJoinRules.Open, 1);
        guild[GuildDefine.GUILD_MATERIALS] = 10_000;
        return guild;
    }

    static long[] HeroesOf(Role role) => [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Select(static hero => hero.Id)];

    static base_message Start(Role role, Stage stage)
    {
        role.State<Battles.RoleBattles>().OfferedStage = stage;
        return new battle_start_c2s([new battle_location(1, HeroesOf(role)[0])], 0);
    }

    [Fact]
    public Task Plot_cannot_be_bought_twice() => AssertRefusedAtLimit(Refusal.Failed, static (role, isOwned) =>
    {
        var guild = FoundGuild(role);
        if (isOwned) guild.OpenPlot(NorthPlot, "");
        return new guild_territory_expand_c2s(NorthPlot);
    });

    [Fact]
    public Task Plot_has_four_guards_at_most() => AssertRefusedAtLimit(Refusal.Failed, static (role, isOneMore) =>
    {
        FoundGuild(role).StandGuard(CentrePlot, role.Id);
        return new guild_territory_update_heros_c2s(CentrePlot, [.. HeroesOf(role).Take(isOneMore ? MaxGuards + 1 : MaxGuards)]);
    });

    [Fact]
    public Task Hero_cannot_guard_two_plots() => AssertRefusedAtLimit(Refusal.HeroIsBusy, static (role, isTheSame) =>
    {
        var guild = FoundGuild(role);
        guild.OpenPlot(NorthPlot, "");
        foreach (var plot in (int[])[CentrePlot, NorthPlot]) guild.StandGuard(plot, role.Id);
        guild.PlotAt(CentrePlot).Watch!.Heroes = [new display_hero(HeroesOf(role)[0], 0, 1, 0)];
        return new guild_territory_update_heros_c2s(NorthPlot, [HeroesOf(role)[isTheSame ? 0 : 1]]);
    });

    [Fact]
    public Task War_cannot_be_moved_while_it_runs() => AssertRefusedAtLimit(LandErrors.WarInProgress, static (role, isAtWar) =>
    {
        FoundGuild(role).Commons.NextWarStart = role.Game.Now + (isAtWar ? -60 : 60);
        return new guild_territory_set_free_war_c2s(1);
    });

    [Fact]
    public Task Raids_are_limited_also_for_a_fight_that_was_offered_before() => AssertRefusedAtLimit(LandErrors.NoFightsLeft, static (role, isOneMore) =>
    {
        var war = FoundGuild(role).Commons.NextWarStart = role.Game.Now - 60;
        (role.State<Land.Raids>().WarStart, role.State<Land.Raids>().Count) = (war, isOneMore ? PlunderRaid.Max : PlunderRaid.Max - 1);
        return Start(role, new Stage { Type = (int)BattleType.GUILD_TERRITORY, Outpost = LandRows.RaidStage, Level = war, Waves = [[124_001]] });
    });

    [Fact]
    public Task Hunt_has_room_for_so_many_members() => AssertRefusedAtLimit(LandErrors.HuntIsFull, static (role, isFull) =>
    {
        var guild = FoundGuild(role);
        guild.StartHunt(1, role.Display());
        for (var i = isFull ? 0 : 1; i < guild.Level.mystery_join_limit; i++) guild.Hunt!.Hunters[BotPlayers.IdOf(i)] = new Hunter();
        return new guild_myster_attack_boss_c2s();
    });
}
