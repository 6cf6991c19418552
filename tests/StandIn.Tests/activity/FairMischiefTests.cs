using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Clicks at random in the windows of the carnival. Days pass between the clicks, so the carnival ends during each test.</summary>
public sealed class FairMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, ACTIVITY_ENTRY_WND)]
    [InlineData(2, CARNIVAL_INFO_WND)]
    [InlineData(3, CARNIVAL_TASK_WND)]
    [InlineData(4, CARNIVAL_BUY_WND)]
    public void Random_clicks_at_the_fair(int seed, string window) => Play(seed, window, "Activity", "Carnival", "Reward", "Success");
}
