using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class TrailMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(11, SALLY_WND)]
    [InlineData(12, EXPEDITION_ENTER_WND)]
    [InlineData(13, EXPEDITION_ENTERSECTION_WND)]
    public void Random_clicks_in_errands_and_expeditions(int seed, string window) => Play(seed, window, "Sally", "Expedition", "CommonPass", "BoxSuccess", "MirrorShop", "BattlePrepare");
}
