using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class ShopMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(60, MALL_WND)]
    [InlineData(61, SNACKBAR_WND)]
    public void Random_clicks_in_the_shop(int seed, string window) => Play(seed, window, "Mall", "Charge", "Gift", "Snack", "Success", "BuyReson", "TermInfo");
}
