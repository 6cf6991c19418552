using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class TownMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, CUREROOM_WND)]
    [InlineData(2, TREAT_WND)]
    [InlineData(3, FAVOR_WND)]
    [InlineData(4, BAR_UI_WND)]
    [InlineData(5, RECRUIT_WND)]
    public void Random_clicks_in_town(int seed, string window) => Play(seed, window, "Cure", "Treat", "Favor", "Bar", "ecruit", "Success", "ActiveMall");
}
