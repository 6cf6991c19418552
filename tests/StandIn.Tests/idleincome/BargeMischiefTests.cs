using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class BargeMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, AUTO_BENEFIT_WND)]
    [InlineData(2, AUTO_BENEFIT_CHANGEMEMBER_WND)]
    [InlineData(3, COLLECT_WND)]
    public void Random_clicks_on_the_river(int seed, string window) => Play(seed, window, "AutoBenefit", "Collect", "Success");
}
