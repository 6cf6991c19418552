using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Days pass during these tests, so the carnival ends between the random clicks.</summary>
public sealed class FairMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, ACTIVITY_ENTRY_WND)]
    [InlineData(2, CARNIVAL_INFO_WND)]
    [InlineData(3, CARNIVAL_TASK_WND)]
    [InlineData(4, CARNIVAL_BUY_WND)]
    public void Random_clicks_at_the_fair(int seed, string window) => Play(seed, window, "Activity", "Carnival", "Reward", "Success");
}
