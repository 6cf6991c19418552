using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class WorksMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, BUILDLIST_WND)]
    [InlineData(2, ITEM_ROBOT_WND)]
    [InlineData(3, ITEM_CIRCUIT_WND)]
    [InlineData(4, ITEM_CIRCUITUP_WND)]
    [InlineData(5, FARMLAND_WND)]
    public void Random_clicks_in_the_robot_works_and_the_farm(int seed, string window) => Play(seed, window, "Build", "Robot", "Circuit", "FarmLand", "Success");
}
