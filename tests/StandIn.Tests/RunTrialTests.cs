/*
 * Measures how often a team gets through a level, playing on the servers without windows. Each run
 * enters with the team from Gather, takes one Step after another until the run has ended, counts a
 * win and quits, so that the next run can enter.
 */
using Client;

namespace StandIn.Tests;

/// <summary>Whole runs with the team that a player has by then, which decides for itself: what it has lost in one fight it lacks in the next.</summary>
public sealed class RunTrialTests : RoleFixture
{
    const int Runs = 12;

    /// <summary>
    /// Kinds of heroes: the first three go into levels below 2000, the other four into those from
    /// 2000 on.
    /// </summary>
    static readonly int[] first = [50101, 20201, 20101], later = [50101, 30401, 30101, 40101];

    /// <summary>Servers fight without a client's session.</summary>
    public RunTrialTests() => Global.isSessionOpen = false;

    [Theory(Explicit = true)]
    [InlineData(1002, 2)]
    [InlineData(1003, 4)]
    [InlineData(2003, 7)]
    [InlineData(2005, 9)]
    [InlineData(3005, 16)]
    public async Task A_team_as_high_as_its_foes_mostly_gets_through(int level, int heroes)
    {
        Servers.Host.Server.Run(static game => game.ShareTables());
        var won = 0;
        for (var run = 0; run < Runs; run++)
        {
            await Player.Ask(new explore_enter_section_c2s(level, Gather(level < 2000 ? first : later, heroes, level)));
            while (!Own(static role => role.Run.HasEnded)) await Step();
            if (Own(static role => role.Run.IsWon)) won++;
            await Player.Ask(new explore_quit_c2s());
        }
        // Two thirds of 12 runs are 8, so 8 to 12 wins pass and 7 fail.
        Assert.InRange(won, Runs * 2 / 3, Runs);
    }

    /// <summary>
    /// Runs before each entry and fills stamina up to 100 again, so earlier runs cannot use it up.
    /// The chapter comes from the level's thousands: 2003 / 1000 gives 2. Kinds that the company
    /// lacks join first; joined ones are not doubled in later runs.
    /// </summary>
    long[] Gather(int[] kinds, int heroLevel, int level) => Own(role =>
    {
        (role[RoleKey.Level], role[RoleKey.Stamina]) = (30, 100);
        role.Journey.Chapters = [new() { Chapter = level / 1000, Difficulty = 1 }];
        foreach (var missing in kinds.Except(role.Company.Heroes.Select(static hero => hero.Proto)).ToArray()) role.Join(missing);
        Hero[] team = [.. role.Company.Heroes.Where(hero => kinds.Contains(hero.Proto))];
        foreach (var hero in team) hero.Level = heroLevel;
        return team.Select(static hero => hero.Id).ToArray();
    });

    /// <summary>Anywhere that a way leads.</summary>
    async Task Step()
    {
        await Player.Ask(new explore_touch_site_c2s(Own(static role =>
        {
            var plan = new FloorPlan(role.Game, role.Run.Floor);
            return Game.Any(plan.Sites.Select(static site => site.site).Where(site => plan.Leads(role.Run, site)).ToArray());
        })));
        // A site without a fight needs no more than the touch.
        if (Own(static role => role.Run.Visit) != Visit.Fight) return;
        var team = Own(static role => role.Run.Heroes.Where(hero => FieldTeam.Stands(role, hero)).ToArray());
        // Places in the line-up count from 1, hence i + 1. Heroes who no longer stand are left out
        // above. The servers' opening of the battle goes to Fighter, whose report is sent back as
        // the outcome.
        await Player.Ask(Fighter.Report(await Ask<battle_data_init_s2c>(new battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0))));
    }
}
