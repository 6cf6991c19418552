/*
 * Plays seven days for one player within a single test, by moving the servers' clock ahead and
 * letting KeenPlayer do a visit's work each time. After every visit Line adds a row on the
 * player's state, and the rows are written out as a table for reading. The check itself concerns
 * just the level reached at the end.
 */
using Client;

namespace StandIn.Tests;

/// <summary>The first week of a keen player, the clock leaping from visit to visit.</summary>
public sealed class WeekTests : RoleFixture
{
    const int Days = 7;
    /// <summary>
    /// Hours to leap before each visit, not hours of the day. The later ones add up to 24, so the
    /// visits of each later day fall at the same times.
    /// </summary>
    static readonly int[] first = [0, 5, 5], later = [10, 5, 5, 4];

    /// <summary>Servers fight without a client's session.</summary>
    public WeekTests() => Global.isSessionOpen = false;

    [Fact(Explicit = true)]
    public async Task A_week_goes_as_planned()
    {
        Servers.Host.Server.Run(static game => game.ShareTables());
        var keen = new KeenPlayer(Player, Servers);
        List<string> table = ["day hour | level hero team | stamina gold power essence | levels runs lost | heroes town | duties weekly story honours chests | rest"];
        for (var day = 1; day <= Days; day++)
        {
            foreach (var hours in day == 1 ? first : later)
            {
                // The leaps add up, and the clock moves before the visit, so whatever grows with
                // time is there when the player looks in.
                Servers.Clock.Ahead += TimeSpan.FromHours(hours);
                await keen.LookIn();
                table.Add(Line(keen, day));
            }
        }
        // Written before the check, so the table can be read when the level misses its range.
        await File.WriteAllLinesAsync("/tmp/week.txt", table);
        Assert.InRange(Own(static role => role[RoleKey.Level]), 24, 32);
    }

    string Line(KeenPlayer keen, int day) => Own(role =>
    {
        long Has(int resource) => role.Count(resource);
        // A kind of task that has not been claimed yet counts as 0.
        int Paid(TASK_TYPE type) => keen.Claimed.GetValueOrDefault(type);
        return $"{day} {role.Game.Date.Hour,2}h | {role[RoleKey.Level],2} {role.Company.Heroes.Max(static hero => hero.Level),2} {0,2} | {role[RoleKey.Stamina],3} {Has(2),5} {Has(9),6} {Has(7),6} | {role.Journey.Passed.Count,2} {keen.Runs,3} {keen.Losses,2}"
            + $" | {role.Company.Heroes.Count,2} {role.TownLevel} | {Paid(TASK_TYPE.DAY_TASK)} {Paid(TASK_TYPE.WEEK_TASK)} {Paid(TASK_TYPE.STAGE)} {Paid(TASK_TYPE.ACHIEVEMENT)} {keen.Chests} | {keen.Rest}";
    });
}
