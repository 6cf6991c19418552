using Client;

namespace StandIn.Tests;

public sealed class LessonTests : RoleFixture
{
    const int PaidStep = 401, Step = 102, Unknown = 77_777;

    [Fact]
    public async Task A_lesson_is_remembered_and_pays_once()
    {
        // Nobody has given these lessons: one belongs to a battle, and one does not exist.
        foreach (var step in (int[])[PaidStep, Unknown]) await Player.Ask(new role_guide_add_c2s(step));
        Own(static role => role.Journey.Run = new Run { Level = 1001 });
        foreach (var step in (int[])[PaidStep, Step, PaidStep]) await Player.Ask(new role_guide_add_c2s(step));
        Assert.Equal((10, 0), Own(static role => (Lessons.TakeWages(role), Lessons.TakeWages(role))));
        await Player.LogIn();
        var greeting = await Player.Enter(Player.RoleId);
        Assert.Equal([Step, PaidStep], greeting.OfType<role_guide_init_s2c>().Single().list);
    }
}
