/*
 * Plays a keen player through eight days of a clock moved forward and measures, on mornings from
 * the second day on, how often a usual team wins the dangerous fights open to it. The test steps
 * the clock from visit to visit. In the morning Keep copies the servers' state and Measure fights,
 * both before the player looks in, so they meet what the last visit left behind. Measure takes its
 * team from Usual, its stages from Dangers and its percentages from Win, and adds rows to the
 * table it is handed. Days without a fight in the wanted range are collected and fail the test at
 * the end.
 */
using System.Globalization;
using Client;
using Client.Tests;
using BattleType = Client.BattleManager.BattleType;

namespace StandIn.Tests;

/// <summary>
/// The first eight days: on each of them something dangerous stands open, which a team that decides for itself loses now and then, and with another
/// hero less often. docs/balance.md has the table. The servers' folder of every morning is kept under artifacts/days, to play on from there by hand.
/// </summary>
public sealed class DayTests : RoleFixture
{
    const int Noon = 12, HoursInDay = 24, Days = 8, Fights = 40, FewFights = 8, Runs = 3, Boss = 99, Others = 8;

    /// <summary>
    /// The hours must rise, and the first of them is the one at which the test keeps and measures.
    /// Each entry of places is the trend wanted for one place, so the length of the list is the
    /// size of the team.
    /// </summary>
    static readonly int[] visits = [8, 13, 21], places = [1, 2, 3, 1];

    static readonly string folder = Path.Combine(SourceTree.Top, "artifacts", "days");

    readonly record struct Try(string Name, Stage Stage);

    /// <summary>Servers fight without a client's session.</summary>
    public DayTests() => Global.isSessionOpen = false;

    /// <summary>
    /// An explicit test stays out of an ordinary run and starts only when it is asked for.
    /// </summary>
    [Fact(Explicit = true)]
    public async Task Each_day_has_a_fight_that_can_be_lost()
    {
        Own(role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
            // As a client sends it.
            role.Game.Store.Get<Account>(Account.DocumentOf(Player.Uid)).Password = PasswordDigest.Of(UtilsGame.MD5Encrypt("secret"));
        });
        Player.IsNear = true;
        var keen = new KeenPlayer(Player, Servers, Runs);
        List<string> table = ["| day | level, team | fight | the usual team wins | with another hero |", "|---|---|---|---|---|"];
        List<int> calm = [];
        await keen.LookIn();
        for (var day = 1; day <= Days; day++)
        {
            // On day one just the visits after noon remain, 13 and 21, so Keep and Measure first
            // run on day two.
            foreach (var hour in visits.Where(hour => day > 1 || hour > Noon))
            {
                // The clock only goes forward: from 21 to 8 it is (8 - 21 + 24) % 24 = 11 hours.
                // Without the added 24 the step over midnight would be negative.
                Servers.Clock.Ahead += TimeSpan.FromHours((hour - Own(static role => role.Game.Date.Hour) + HoursInDay) % HoursInDay);
                if (hour == visits[0]) Keep(day);
                if (hour == visits[0] && !Own(role => Measure(role, day, table))) calm.Add(day);
                await keen.LookIn();
            }
        }
        // The table is written before the assertion, so that it is there to read when a day fails.
        // Its folder exists by now because Keep has made directories below it.
        await File.WriteAllLinesAsync(Path.Combine(folder, "days.md"), [.. table, $"{keen.Runs} runs, {keen.Losses} lost, {keen.Retries} tried again"], TestContext.Current.CancellationToken);
        Assert.Empty(calm);
    }

    /// <summary>Nobody asks for anything meanwhile.</summary>
    void Keep(int day) => Servers.Host.Server.Run(_ =>
    {
        var (from, to) = (Path.Combine(Servers.Folder, "state"), Path.Combine(folder, $"{day}", "state"));
        // File.Copy refuses to overwrite, so what an earlier run left has to go first; this also
        // removes files that the state no longer has.
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    });

    /// <returns>Something is lost now and then, and not always.</returns>
    static bool Measure(Role role, int day, List<string> table)
    {
        // Both bounds count as dangerous. Win cuts off fractions, so of 40 fights 16 won (40 %) up
        // to 37 won (92.5, cut to 92) are within, while 15 (37) and 38 (95) are not.
        const int least = 40, most = 92;
        // A star weighs as much as six levels: level 10 with three stars makes 28 and goes before
        // level 15 with two, which makes 27. Of several heroes with the same Proto the strongest
        // stays, because DistinctBy comes after the sorting.
        Hero[] heroes = [.. role.Company.Heroes.OrderByDescending(hero => hero.Level + 6 * role.HeroRow(hero.Proto).star).DistinctBy(static hero => hero.Proto)];
        var team = Usual(role, heroes);
        var isDangerous = false;
        foreach (var (name, stage) in Dangers(role))
        {
            // The best eight outside the team are each tried in every one of the four places, up
            // to 32 teams with 8 fights apiece. So few fights give a rough figure, which goes into
            // the table and has no say in whether the day is dangerous. At least one hero must be
            // outside the team, as MaxBy has nothing to return from an empty list of tuples.
            var won = Win(role, team, stage, Fights);
            var (better, swap) = heroes.Except(team).Take(Others).SelectMany(hero => team.Select(member => (Hero: hero, For: member)))
                .Select(swap => (Won: Win(role, [.. team.Select(member => member == swap.For ? swap.Hero : member)], stage, FewFights), swap)).MaxBy(static each => each.Won);
            // One fight within the range is enough for the whole day; the loop still goes on, so
            // that the table gets a row for each danger.
            isDangerous |= won is >= least and <= most;
            table.Add(string.Create(CultureInfo.InvariantCulture, $"| {day} | {role[RoleKey.Level]}, {team.Average(static hero => hero.Level):0}, as strong as {Neighbours.LevelOfTeam(role)} | {name} | {won} % | {better} %: {Name(swap.Hero)} ({swap.Hero.Level}) for {Name(swap.For)} |"));
        }
        return isDangerous;

        static string Name(Hero hero) => $"{hero.Proto}";
    }

    /// <summary>One who strikes, one who guards, one who helps, and another one who strikes.</summary>
    static Hero[] Usual(Role role, Hero[] heroes)
    {
        // Whoever is chosen leaves this list, so that the second place with trend 1 gets another
        // hero. The list is in order of strength, hence Find meets the strongest of a trend first,
        // and the strongest of all the rest steps in when the trend is missing. At least four
        // heroes are needed, or left[0] fails.
        var left = heroes.ToList();
        return [.. places.Select(trend =>
        {
            var best = left.Find(hero => role.HeroRow(hero.Proto).trend == trend) ?? left[0];
            left.Remove(best);
            return best;
        })];
    }

    /// <summary>Who stays in town next, and the ends of the next two levels of the road.</summary>
    static IEnumerable<Try> Dangers(Role role)
    {
        var level = Neighbours.LevelOfTeam(role);
        // The last three digits of a group's id are the level it is meant for: 2015 % 1000 is 15.
        // Groups of the team's level count only if their stage is dangerous.
        int[] groups = [.. role.Game.Table<zombie_tide_group_proto>()._table.Select(static row => int.Parse(row.id)).Where(row => row % 1000 == level && IsDangerous(role, WatchRows.StageOfGroup(row)))];
        // The number of attacks resisted so far picks the group, round and round: with 3 groups
        // and 7 resisted it is the one at index 1.
        if (groups.Length > 0) yield return new("in town", StageOf(role, WatchRows.StageOfGroup(groups[role.State<Gloom>().Resisted % groups.Length])));
        // The end of a section is its id times 100 plus 99, so 1001 ends at 100199. Sections
        // already passed are left out, and sorting comes before Take, so that the two lowest
        // remain.
        foreach (var next in role.Game.Table<explore_section_proto>()._table.Where(role.IsOpen).Select(static row => int.Parse(row.id)).Where(next => !role.Journey.Passed.ContainsKey(next) && IsDangerous(role, next * 100 + Boss)).Order().Take(2))
            yield return new($"{next}", StageOf(role, next * 100 + Boss));
        // A floor counts if its index divides by five and the floor before it is the last one
        // passed in its own tower, so a tower offers nothing while the player is further below.
        foreach (var floor in role.Game.Table<instance_explore_level_proto>()._table.Where(floor => floor.index % 5 == 0 && floor.pre_Id == role.State<TowerRecord>().Passed.GetValueOrDefault(floor.own_id)))
            yield return new($"tower {floor.id}", StageOf(role, ModeStages.IdOf(BattleType.INSTANCE_EXPLORE, int.Parse(floor.id))));
    }

    static bool IsDangerous(Role role, int outpost) => role.Game.Table<battle_outpost_proto>().FindById(outpost)!.difficulty == ModeStages.DangerousStage;

    static Stage StageOf(Role role, int outpost) => new() { Type = (int)BattleType.INSTANCE_EXPLORE, Outpost = outpost, Waves = Stage.WavesOf(role.Game.Table<battle_outpost_proto>().FindById(outpost)!) };

    /// <returns>How often, in hundredths.</returns>
    static int Win(Role role, Hero[] heroes, Stage stage, int fights) => 100 * Enumerable.Range(0, fights).Count(_ =>
    {
        // Combatants are made anew for each fight and start unhurt under the id of a copy, so one
        // fight does not wear down the team of the next. The number of fights must not be zero,
        // because the result is divided by it.
        Combatant[] team = [.. heroes.Select(hero => Combatant.Of(role, hero))];
        foreach (var hero in team) (hero.Id, hero.Hurt) = (Combatant.IdOfCopy(role.Id, hero.Id), 0);
        return new Battlefield(role.Game).Fight(stage, team).IsWon;
    }) / fights;
}
