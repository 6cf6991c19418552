using System.Text.Json.Nodes;

namespace StandIn.Tests;

/// <summary>When the servers start after an update of the game, they convert roles from the format of earlier versions.</summary>
public sealed class RoleUpdateTests : RoleFixture
{
    const int Generator = 801, RallyLesson = 12;

    /// <summary>Changes saved documents while the servers are down, and marks the role as one of an earlier version.</summary>
    Task MakeOutdated(params (string Document, Action<JsonObject> Change)[] documents) =>
        Servers.ChangeSaved([.. documents.Append(("RoleRecord", static record => record.Remove("Version"))).Select(each => ($"roles/{Player.RoleId}/{each.Item1}", each.Item2))]);

    [Fact]
    public async Task Each_old_format_is_converted_once()
    {
        WithRole(static role =>
        {
            role.UpgradeTown(3);
            role.Write(Mail.NoRoom, []);
            role.Today<ExpeditionRun>().Difficulty = 1;
            role.Today<ExpeditionRun>().Site = ExpeditionRows.IdOf(1, role.Game.Weekday, ExpeditionRows.SiteCount);
        });
        await Player.Ask(null);
        await MakeOutdated(
            ("RoleRecord", static record => record.Remove("CreatedIn")),
            ("Town", static town => TheGenerator(town)["Fault"] = 1),
            ("Mailbox", static box => box["Letters"]![0]!.AsObject().Remove("Day")),
            ("Card", static card => card["End"] = 1_000_000),
            ("Ward", static infirmary => infirmary.Remove("Day")));
        WithRole(static role =>
        {
            Assert.Equal((RoleUpdates.Latest, role.Game.Zone), (role.State<RoleRecord>().Version, role.State<RoleRecord>().CreationUtcOffset));
            Assert.Equal(0, role.Town.Buildings.Find(static building => building.Type == Generator)!.Fault);
            Assert.Equal(role.State<RoleRecord>().LoginDays, role.State<Mailbox>().Letters[0].ArrivalLoginDays);
            Assert.Equal((role.Game.Today, role.Game.Today), (role.State<MonthCards.Card>().FirstDay, role.State<InfirmaryState>().LastFreeDay));
            Assert.Equal(2, role.State<ExpeditionRecord>().MaxDifficulty);
            role.Town.Buildings.Find(static building => building.Type == Generator)!.Fault = 1;
        });
        await Servers.Restart();
        Assert.Equal(1, WithRole(static role => role.Town.Buildings.Find(static building => building.Type == Generator)!.Fault));

        static JsonNode TheGenerator(JsonObject town) => town["Buildings"]!.AsArray().First(static building => (int)building!["Type"]! == Generator)!;
    }

    /// <summary>
    /// In earlier versions, the first two tasks existed, and the third one needed 25 daily tasks instead of 30. The player may return in the same week
    /// or later.
    /// </summary>
    [Theory]
    [InlineData(0, 300004, 300008)]
    [InlineData(1)]
    public async Task Weekly_tasks_that_were_completed_before_they_changed_are_paid(int weeksAgo, params int[] remaining)
    {
        const int ticket = 3101;
        WithRole(static role => role[RoleKey.Level] = 60);
        var week = WithRole(static role => role.Game.Week) - weeksAgo;
        await MakeOutdated(("Duties.week", duties =>
        {
            duties["Number"] = week;
            duties["State"] = JsonNode.Parse("""{"Tasks":[{"Id":300001,"Value":6},{"Id":300002,"Value":14},{"Id":300003,"Value":25},{"Id":300004,"Value":3}],"HasBegun":true}""");
        }));
        await Player.LogIn();
        var tasks = (await Player.Enter(Player.RoleId)).OfType<quest_init_s2c>().Single().quests;
        Assert.Equal(2, WithRole(static role => role.State<Mailbox>().Letters.SelectMany(static letter => letter.Items).Where(static item => item.protoid == ticket).Sum(static item => item.count)));
        if (weeksAgo == 0)
            Assert.Equal(remaining, tasks.Select(static task => task.protoid).Where(static id => id / 100_000 == (int)TASK_TYPE.WEEK_TASK).Order());
    }

    /// <summary>One hero has a robot that is missing in the bag, and one robot in the bag belongs to a hero who does not have it.</summary>
    [Fact]
    public async Task Heroes_and_robots_match_again_after_a_damaged_file()
    {
        const int robot = 14001, missing = 5;
        WithRole(static role => role.Give(robot, 1));
        await MakeOutdated(
            ("Company", static company => company["Heroes"]![0]!["Gear"] = new JsonArray(missing, 0)),
            ("Bag", static bag => bag["Items"]!.AsArray().First(static item => (int)item!["Proto"]! == robot)!["Slot"] = missing + 1));
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.Equal([0, 0], WithRole(static role => role.Company.Heroes[0].RobotSlots));
        Assert.Equal(1, WithRole(static role => role.Count(robot)));
    }

    /// <summary>
    /// In earlier versions, players could complete the rally lesson with step 1201 or with step 1202, but only step 1201 paid gold. Players who
    /// completed the lesson with step 1202 get the missing gold now.
    /// </summary>
    [Theory]
    [InlineData(1201, 0)]
    [InlineData(1202, 50)]
    public async Task Completed_lessons_stay_completed_and_are_not_paid_twice(int rally, int gold)
    {
        await MakeOutdated(("StepsDone", lessons => lessons["Ids"] = new JsonArray(401, 905, 906, 1002, rally, 3104)));
        await Player.LogIn();
        Assert.Equal((int[])[4, 9, 10, RallyLesson, 31], (await Player.Enter(Player.RoleId)).OfType<role_guide_init_s2c>().Single().list);
        WithRole(static role => role.Journey.Run = new Run { Level = 1003 });
        foreach (var lesson in (int[])[31, RallyLesson]) await Player.Ask(new role_guide_add_c2s(lesson));
        Assert.Equal((gold, 0), WithRole(static role => (Lessons.TakeUnpaidGold(role), Lessons.TakeUnpaidGold(role))));
    }
}
