using Client;

namespace StandIn.Tests;

public sealed class LessonTests : RoleFixture
{
    const int Paid = 4, Lesson = 1, Unknown = 777, Rally = 12;

    [Fact]
    public async Task A_lesson_is_remembered_and_pays_once()
    {
        // These lessons have not taken place: one belongs to a battle, and one does not exist.
        foreach (var lesson in (int[])[Paid, Unknown]) await Player.Ask(new role_guide_add_c2s(lesson));
        Own(static role => role.Journey.Run = new Run { Level = 1001 });
        foreach (var lesson in (int[])[Paid, Lesson, Paid]) await Player.Ask(new role_guide_add_c2s(lesson));
        Assert.Equal((10, 0), Own(static role => (Lessons.TakeUnpaidGold(role), Lessons.TakeUnpaidGold(role))));
        Assert.Equal((int[])[Lesson, Paid], await Greeting());
    }

    /// <summary>
    /// Older saved games store the last step of each lesson, whose number changed with the lesson. Since the rally had a second step, players were no
    /// longer paid for it.
    /// </summary>
    [Theory]
    [InlineData(1201, 0)]
    [InlineData(1202, 50)]
    public async Task Lessons_of_former_times_stay_learnt_and_are_not_paid_twice(int rally, int gold)
    {
        Own(role => role.State<Lessons.StepsDone>().Ids = [401, 905, 906, 1002, rally, 3104]);
        Assert.Equal((int[])[4, 9, 10, Rally, 31], await Greeting());
        Own(static role => role.Journey.Run = new Run { Level = 1003 });
        foreach (var lesson in (int[])[31, Rally]) await Player.Ask(new role_guide_add_c2s(lesson));
        Assert.Equal((gold, 0), Own(static role => (Lessons.TakeUnpaidGold(role), Lessons.TakeUnpaidGold(role))));
    }

    async Task<int[]> Greeting()
    {
        await Player.LogIn();
        return (await Player.Enter(Player.RoleId)).OfType<role_guide_init_s2c>().Single().list;
    }
}
