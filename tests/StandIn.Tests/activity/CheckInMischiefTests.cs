using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class CheckInMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, MONTH_CHECKIN_WND, "")]
    [InlineData(2, SEVEN_CHECKIN_WND, "")]
    [InlineData(3, THREE_CHECKIN_WND, "")]
    [InlineData(4, WISH_POOL_WND, "true")]
    public void Random_clicks_in_calendars_and_the_wishing_pool(int seed, string window, string arguments) => Play(seed, () =>
    {
        Prepare();
        WindowSetups.Of(window)!.Open(Servers.Host, window, arguments);
        World.Run(30);
    }, "CheckIn", "WishPool", "BoxSuccess", "MallInfo");
}
