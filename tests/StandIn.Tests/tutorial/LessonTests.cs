using Client;

namespace StandIn.Tests;

public sealed class LessonTests : RoleFixture
{
    const int PaidLesson = 4, FirstLesson = 1, UnknownLesson = 777;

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

    async Task<int[]> LogInAndGetLessons()
    {
        await Player.LogIn();
        return (await Player.Enter(Player.RoleId)).OfType<role_guide_init_s2c>().Single().list;
    }
}
