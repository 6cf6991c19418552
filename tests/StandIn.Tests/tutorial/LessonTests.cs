using System.Globalization;

namespace StandIn.Tests;

public sealed class LessonTests : RoleFixture
{
    const int PaidLesson = 4, FirstLesson = 1, UnknownLesson = 777;
    /// <summary>How the triggers of all battles in the first chapter begin.</summary>
    const string FirstChapter = "5_100";

    [Fact]
    public async Task Completed_lesson_is_remembered_and_rewarded_once()
    {
        // Reports two lessons that the player cannot have completed: one belongs to a level that the player has not reached, and one does not exist.
        foreach (var lesson in (int[])[PaidLesson, UnknownLesson]) await Player.Ask(new role_guide_add_c2s(lesson));
        WithRole(static role => role.Journey.Run = new Run { Level = 1001 });
        foreach (var lesson in (int[])[PaidLesson, FirstLesson, PaidLesson]) await Player.Ask(new role_guide_add_c2s(lesson));
        Assert.Equal((10, 0), WithRole(static role => (Lessons.TakeUnpaidGold(role), Lessons.TakeUnpaidGold(role))));
        Assert.Equal((int[])[FirstLesson, PaidLesson], await LogInAndGetLessons());
    }

    /// <summary>Lessons that the servers have not saved come again after the next login.</summary>
    [Fact]
    public async Task Lessons_of_the_road_can_be_completed_in_the_first_level_where_they_begin()
    {
        var firstLevels = WithRole(static role => role.Game.Table<guide_trigger_config>()._table
            .Where(static trigger => trigger.id.StartsWith(FirstChapter, StringComparison.Ordinal))
            .SelectMany(static trigger => trigger.show_type.Select(step => (Lesson: step / LessonRows.StepIdsPerLesson, Level: int.Parse(trigger.id.Split('_')[1], CultureInfo.InvariantCulture) / 100)))
            .GroupBy(static start => start.Lesson).ToDictionary(static starts => starts.Key, static starts => starts.Min(static start => start.Level)));
        foreach (var (lesson, level) in firstLevels)
        {
            WithRole(role => role.Journey.Run = new Run { Level = level });
            await Player.Ask(new role_guide_add_c2s(lesson));
        }
        Assert.Equal(firstLevels.Keys.Order(), await LogInAndGetLessons());
    }

    async Task<int[]> LogInAndGetLessons()
    {
        await Player.LogIn();
        return (await Player.Enter(Player.RoleId)).OfType<role_guide_init_s2c>().Single().list;
    }
}
