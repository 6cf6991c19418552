using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>Plays whole expeditions with heroes of the same level as the enemies. docs/expedition.md describes the expected results.</summary>
public sealed class ExpeditionBalanceTests : RoleFixture
{
    const int MaxBreakThroughs = 5, TeamSize = 4;

    static readonly int[] heroTypes = [50101, 50201, 30401, 30101, 40101, 30501, 40301, 20201, 20101, 40201, 30201, 40401];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ExpeditionBalanceTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public async Task Most_routes_can_be_completed_but_none_easily(int route)
    {
        Servers.Host.Server.Run(static game => game.ShareTables());
        var level = WithRole(role => Stage.WavesOf(role.Game, Shared.BattleType.EXPEDITION, ExpeditionRows.IdOf(route, 1, 1))[0][0] % 1000);
        WithRole(role =>
        {
            role[RoleKey.Level] = 60;
            role.State<ExpeditionRecord>().MaxDifficulty = 5;
            foreach (var kind in heroTypes.Where(kind => !role.Company.Heroes.Exists(hero => hero.Proto == kind))) role.Join(kind);
            foreach (var hero in role.Company.Heroes)
                (hero.Level, hero.BreakThroughs, hero.Awakenings) = (level, Math.Min(MaxBreakThroughs, level / 15), route - 1);
        });
        var (ends, table) = (0, new List<string>());
        for (var day = 0; day < 7; day++)
        {
            var heroes = WithRole(role => heroTypes.Select(kind => role.Company.Heroes.Find(hero => hero.Proto == kind)!.Id)
                .Take(role.Game.Table<expedition_difficulty_proto>().FindById(route)!.limit).ToArray());
            await Ask<expedition_apply_success_s2c>(new expedition_apply_c2s((byte)route, heroes));
            var fights = 0;
            while (await PlayNextSite()) fights++;
            table.Add(WithRole(role => $"route {route} day {role.Game.Weekday}: site {role.Today<ExpeditionRun>().Site % 100} after {fights} steps, {role.Today<ExpeditionRun>().Team.Sum(static one => one.Hero.Health()) * 100 / role.Today<ExpeditionRun>().Team.Sum(static one => one.Hero.Attributes[AttrKeyDefine.ATTR_HPMAX])} % of the health left"));
            if (WithRole(static role => role.Today<ExpeditionRun>().Site) == 0) ends++;
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }
        await File.WriteAllLinesAsync(Path.Combine(SourceTree.Top, "artifacts", $"expedition-{route}.md"), table, TestContext.Current.CancellationToken);
        Assert.InRange(ends, 5, 7);
    }

    async Task<bool> PlayNextSite()
    {
        var site = WithRole(static role => role.Today<ExpeditionRun>().Site);
        if (site == 0) return false;
        var answer = await Player.Ask(site % 100 == 8 ? new expedition_final_site_recv_c2s(site) : site % 100 == 4 ? new expedition_reward_site_recv_c2s(site)
            : new expedition_prepare_battle_c2s(site));
        if (answer.OfType<expedition_error_s2c>().Any()) return false;
        if (answer.OfType<battle_before_info_s2c>().FirstOrDefault() is not { } offer) return true;
        // Chooses the heroes who have lost the smallest share of their health.
        var team = WithRole(role => role.Today<ExpeditionRun>().Team.Where(static one => one.Hero.Health() > 0).OrderBy(static one => one.Hero.LostHealth * 1000 / one.Hero.Attributes[AttrKeyDefine.ATTR_HPMAX])
            .Take(TeamSize).Select(static one => one.Hero.Id).ToArray());
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0));
        await Player.Ask(Fighter.Report(battle));
        return true;
    }
}
