using Engine;

namespace Client.Tests.Platform;

/// <summary>Tests for app store orders, which the game sends to the server that handles payments.</summary>
public sealed class PurchaseTests : EditionFixture
{
    readonly IAPHelper shop;

    public PurchaseTests()
    {
        CreateEdition("Test");
        shop = Entry.Node.Add<IAPHelper>();
        World.Step();
    }

    [Theory]
    [InlineData("""{ "result": "ok" }""", 1, false)]
    [InlineData("""{ "result": "error", "reason": "0" }""", 1, false)]
    // The server refuses the order, so the game sends a second request to cancel it.
    [InlineData("""{ "result": "error", "reason": "4" }""", 2, false)]
    // The response is unreadable. The order is sent again after a pause, and kept for the next start.
    [InlineData("what?", 2, true)]
    public void A_paid_order_is_kept_until_the_server_has_decided(string answer, int requestCount, bool isKept)
    {
        WebResponse = answer;
        shop.ProvideContentWithOrder("o1###p1###receipt");
        if (isKept) shop.ProvideContentWithOrder("o1###p1###receipt");
        RunSeconds(6);
        Assert.Equal(requestCount, Requests.Count);
        Assert.Equal($"http://pay.example/submit?orderid=o1&pf_orderid=p1&type=formal&sign={UtilsGame.MD5Encrypt("o1&p1&formal&")}", Requests[0]);
        Assert.Equal(isKept ? ["o1###p1###receipt"] : [], StringUtils.GetStringArray(IAPHelper.SAVE_KEY_ORDER_INFO));
    }

    [Theory]
    [InlineData("""{ "result": "ok" }""", 1, false)]
    [InlineData("what?", 2, true)]
    public void Stored_receipt_is_sent_until_the_server_has_checked_it(string answer, int requestCount, bool isKept)
    {
        WebResponse = answer;
        shop.saveLastReceiptData("http://pay.example/submit", "receipt");
        shop.checkLastReceiptData();
        RunSeconds(6);
        Assert.Equal((requestCount, isKept), (Requests.Count, Preferences.Has(IAPHelper.LAST_RECEIPT_DATA_KEY)));
    }

    [Fact]
    public void Purchase_fails_after_its_order_if_there_is_no_store()
    {
        var ends = new List<bool>();
        shop.Buy("pack", "7", ends.Add);
        RunSeconds(1);
        Assert.Equal([false], ends);
        Preferences.SetString(IAPHelper.SAVE_KEY, "a#b#c#d");
        Assert.False(shop.loadLastState());
    }
}
