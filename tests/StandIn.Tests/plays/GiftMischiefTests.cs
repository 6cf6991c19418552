using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class GiftMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, GIFTINFO_WND)]
    [InlineData(2, ACTIVECHARGE_WND)]
    [InlineData(3, GAIN_PHYSICAL_NAME)]
    public void Random_clicks_in_packs_and_gifts(int seed, string window) => Play(seed, window, "GiftInfo", "ActiveCharge", "GainPhysical", "Mall", "Success", "NormalCharge");
}
