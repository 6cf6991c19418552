using System.Globalization;
using Client;
using Client.Tests;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Checks that there is a dangerous fight each day: the player's usual team sometimes loses it, but wins more often with a different hero or in a
/// different order. Covers the first twelve days and some later ones. The results are in docs/balance.md. The test runs with a lucky and with an
/// unlucky player. The unlucky player's game is saved each morning in artifacts/days, so that you can continue it by hand. The file "ahead" contains
/// the number of days by which the servers' clock must be ahead of the real date.
/// </summary>
public sealed class DayTests : RoleFixture
{
    const int Noon = 12, HoursInDay = 24, FirstDays = 12, ManyFights = 400, Fights = 100, FewFights = 24, Runs = 3, AlternativeCount = 8, FiveStars = 5;

    static readonly int[] visitHours = [8, 13, 21];

    static readonly int[] laterDays = [20, 30, 45, 60];

    static readonly string folder = Path.Combine(SourceTree.Top, "artifacts", "days");

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public DayTests() => Global.isSessionOpen = false;

    /// <param name="isLucky">Whether two five-star heroes join on the first day. If not, every five-star hero is dismissed immediately.</param>
    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Every_day_has_a_battle_that_can_be_lost(bool isLucky)
    {
        WithRole(role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
            role.State<RoleRecord>().HasFinishedPrologue = true;
            // Sets a password, so that you can log in to the saved games. Clients send the password's MD5 hash.
            role.Game.Store.Get<Account>(Account.DocumentOf(Player.Uid)).Password = PasswordDigest.Of(UtilsGame.MD5Encrypt("secret"));
        });
        Player.SkipsNetwork = true;
        var keen = new PlayerBot(Player, Servers, Runs) { AfterEachHabit = isLucky ? static () => { } : DismissFiveStarHeroes };
        List<string> table = ["| day | level, team | monsters | the usual team wins | with another hero or order | attacks won |", "|---|---|---|---|---|---|"];
        List<int> walks = [], calm = [], quiet = [];
        if (isLucky)
            WithRole(static role => { foreach (var hero in role.Game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1 && row.star == FiveStars).Take(2)) role.Join(hero.Number); });
        await keen.PlayVisit();
        for (var day = 1; day <= laterDays[^1]; day++)
        {
            var came = WithRole(static role => role.State<TownThreats>().DangerousGroupCount);
            foreach (var hour in visitHours.Where(hour => day > 1 || hour > Noon))
            {
                Servers.Clock.Ahead += TimeSpan.FromHours((hour - WithRole(static role => role.Game.Date.Hour) + HoursInDay) % HoursInDay);
                if (hour == visitHours[0] && (day <= FirstDays || laterDays.Contains(day)))
                {
                    if (!isLucky) CopySavedGame(day);
                    if (!WithRole(role => MeasureFight(role, day, table))) calm.Add(day);
                }
                await keen.PlayVisit();
            }
            walks.Add(keen.Runs - keen.Losses - walks.Sum());
            // Enemies only come to the town after a successful exploration. Records the days on which an exploration succeeded, but no enemies came.
            if (day > 1 && walks[^1] > 0 && WithRole(static role => role.State<TownThreats>().DangerousGroupCount) == came) quiet.Add(day);
        }
        Directory.CreateDirectory(folder);
        await File.WriteAllLinesAsync(Path.Combine(folder, $"{(isLucky ? "lucky" : "unlucky")}.md"),
            [.. table, $"{keen.Runs} runs, {keen.Losses} lost, {keen.Retries} repeated; levels passed each day: {string.Join(' ', walks)}"], TestContext.Current.CancellationToken);
        // A player with bad luck may win no level on one day, but not on two days in a row.
        Assert.DoesNotContain((0, 0), walks.Zip(walks.Skip(1)));
        Assert.Empty(quiet);
        Assert.Empty(calm);
    }

    /// <summary>Dismisses five-star heroes immediately, before they join the team and use up essence.</summary>
    void DismissFiveStarHeroes() => WithRole(static role => role.Dismiss([.. role.Company.Heroes.Where(hero => role.HeroRow(hero.Proto).star == FiveStars)]));

    /// <summary>Copies the saved game while the server handles no requests.</summary>
    void CopySavedGame(int day) => Servers.Host.Server.Run(_ =>
    {
        var dayFolder = Path.Combine(folder, $"{day}");
        var (from, to) = (Path.Combine(Servers.Folder, "state"), Path.Combine(dayFolder, "state"));
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        // The servers only open a folder with files if it has their lock file.
        FolderLock.Acquire(dayFolder, StandInProcess.LockFile, TimeSpan.Zero).Dispose();
        File.WriteAllText(Path.Combine(dayFolder, "ahead"), $"{(Servers.Clock.GetUtcNow().Date - DateTime.UtcNow.Date).Days}");
    });

    /// <summary>Simulates the dangerous fight of the given day, and adds the result to the table.</summary>
    /// <returns>Whether the usual team sometimes loses, and wins more often if one hero is replaced or the order of the heroes is changed.</returns>
    static bool MeasureFight(Role role, int day, List<string> table)
    {
        // The percentage of fights that the usual team must win. If the enemies' level changes by one, the result changes by about 15 percentage
        // points.
        const int min = 30, max = 80;
        // A tolerance for random differences, in percentage points.
        const int luck = 10;
        Hero[] heroes = [.. role.Company.Heroes.OrderByDescending(hero => hero.Level + 6 * role.HeroRow(hero.Proto).star).DistinctBy(static hero => hero.Proto)];
        var (team, group) = (EnemyScaling.UsualTeam(role).Select(usual => Array.Find(heroes, hero => hero.Proto == usual.Proto)!).ToArray(), EnemyScaling.For(role, day));
        var stage = EnemyScaling.Of(role.Game, group);
        var won = WinPercent(role, team, stage, ManyFights);
        var others = heroes.Except(team).Take(AlternativeCount)
            .SelectMany(hero => team.Select(member => (Line: team.Select(each => each == member ? hero : each).ToArray(), Change: $"{hero.Proto} ({hero.Level}) for {member.Proto} ({member.Level})")))
            .Concat(Permutations(team).Select(static line => (Line: line, Change: $"in the order {string.Join(' ', line.Select(static hero => hero.Proto))}")));
        var (wonThen, change) = others.OrderByDescending(other => WinPercent(role, other.Line, stage, FewFights)).Take(AlternativeCount).Select(other => (WinPercent(role, other.Line, stage, Fights), other.Change)).Max();
        table.Add(string.Create(CultureInfo.InvariantCulture,
            $"| {day} | {role[RoleKey.Level]}, {team.Average(static hero => hero.Level):0} | {group / 1000}, {group % 1000} | {won} % | {wonThen} %: {change} | {role.State<TownThreats>().ResistCount} |"));
        return won is >= min and <= max && wonThen > won - luck;
    }

    static IEnumerable<Hero[]> Permutations(Hero[] team) =>
        team.Length < 2 ? [team] : team.SelectMany(first => Permutations([.. team.Where(hero => hero != first)]).Select(rest => (Hero[])[first, .. rest]));

    static int WinPercent(Role role, Hero[] heroes, Stage stage, int fights) => 100 * Enumerable.Range(0, fights).Count(_ =>
    {
        Combatant[] team = [.. heroes.Select(hero => Combatant.CopyOf(role, hero))];
        foreach (var hero in team) hero.Id = Combatant.IdOfCopy(role.Id, hero.Id);
        return new BattleSimulator(role.Game).Fight(stage, team, EnemyScaling.AmuletOf(role)).IsWon;
    }) / fights;
}
