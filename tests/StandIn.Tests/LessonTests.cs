/*
 * Sends one paying lesson twice with another in between, and checks the gold and the list that the
 * next login brings.
 */
using Client;

namespace StandIn.Tests;

public sealed class LessonTests : RoleFixture
{
    const int PaidStep = 401, Step = 206;

    [Fact]
    public async Task A_lesson_is_remembered_and_pays_once()
    {
        var before = Own(role => role.Count(ResourceTypeDefine.GOLD));
        foreach (var step in (int[])[PaidStep, Step, PaidStep]) await Player.Ask(new role_guide_add_c2s(step));
        Assert.Equal(before + 10, Own(role => role.Count(ResourceTypeDefine.GOLD)));
        await Player.LogIn();
        var greeting = await Player.Enter(Player.RoleId);
        // Each lesson is listed once, and 206 stands before 401 although 401 was sent first.
        Assert.Equal([Step, PaidStep], greeting.OfType<role_guide_init_s2c>().Single().list);
    }
}
