/*
 * Follows orders of gold and packs in several editions through the client, a simulated Java SDK
 * and the server. Start restarts the platform for an edition, doCharge places an order, and
 * WaitForGold waits for the delivery and compares client and server. Outages are made by pointing
 * the charge server's address to a place that does not answer, and late or silent SDKs by
 * replacing the handler of the purchase call. Some tests also pass the server's messages directly
 * to ChargeManager, to choose the order in which SDK and server respond. Dispose resets the bridge
 * and the settings that the tests change.
 */
using Client;
using Engine;
using static Shared.AppConfig;

namespace StandIn.Tests;

/// <summary>Tests the purchase of gold with money, from the player's click to the delivery, including failures on the way.</summary>
public sealed class PaidOrderTests : HeroWindowFixture
{
    /// <summary>
    /// Buying pack 3 adds 680 gold, which the expected sums below build on.
    /// </summary>
    const int Pack = 3, Gold = 680;

    /// <summary>
    /// xUnit creates a new object for each test case, so each case starts with these answers, even
    /// if the one before replaced a handler.
    /// </summary>
    public PaidOrderTests() => KitAnswers.Install();

    /// <summary>Simulates a restart of the program in the given edition, after its process was killed.</summary>
    void Start(string edition)
    {
        // A killed process loses preferences that were not saved. Open orders must therefore
        // survive in what was saved before.
        DiscardUnsavedPreferences();
        // Removes the old node at once, because initPF below gets a new one with the same name,
        // and the bridge addresses its messages by name.
        World.Find(AndroidBridge.NodeName)?.DestroyNow();
        // This also sets the charge server back to the working address, so a call of Start ends a
        // simulated outage.
        foreach (var (key, value) in new[]
        {
            (CONFIG_OF_PLATFORM_NAME, edition), (CONFIG_OF_CHARGE_SERVER, Servers.Host.Ports.WebAddress + "/"), (CONFIG_OF_STORE_PRE_FIX, "tinholm.pack.{0}"),
            ("PURCHASE_KEY", Servers.Host.Server.Secrets.StoreKey),
        }) ConfigFileParser.Instance.addValue(CONFIG_OF_SECTION_SETTING, key, value);
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        World.Run(2);
    }

    void WaitForGold(long gold)
    {
        // The text is built before the wait begins, so it names the gold that the client had at
        // that time.
        SpinUntil(() => ClientGold == gold && IsScreenUnlocked, $"the player's gold did not change from {ClientGold} to {gold}");
        // The client must not show gold that the server does not have.
        Assert.Equal(gold, Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.GOLD)));
    }

    [Theory]
    [InlineData("Marl")]
    [InlineData("Brindle")]
    [InlineData("Orrin")]
    public void Paid_order_is_delivered_once_after_an_outage(string edition)
    {
        Start(edition);
        var before = ClientGold;
        ChargeManager.Instance.doCharge(Pack, null, null);
        Assert.Contains(LoadingDefine.LoadingType.CHARGE, LoadingManager.Instance.ActiveTypes);
        WaitForGold(before + Gold);

        // The player has paid, but the server does not get the receipt.
        ConfigFileParser.Instance.addValue(CONFIG_OF_SECTION_SETTING, CONFIG_OF_CHARGE_SERVER, "http://127.0.0.1:9/");
        ChargeManager.Instance.doCharge(Pack, null, null);
        // The frames let the client send the receipt. Then the failed web calls are awaited, and
        // two more frames let the game handle their results.
        World.Run(30);
        WaitForWebCalls();
        World.Run(2);
        Assert.Equal(before + Gold, ClientGold);
        // The first restart must deliver the open order. The other two must not deliver it again,
        // so the gold stays at before + 1360.
        for (var start = 0; start < 3; start++)
        {
            Start(edition);
            // Calls the publisher's SDK. After any call, the SDK reports all purchases that have not reached the server.
            if (edition != "Marl") PlatformManager.Instance.CurPlatform.showCS();
            WaitForGold(before + 2 * Gold);
        }
    }

    [Fact]
    public void New_order_keeps_an_earlier_one_that_was_not_confirmed()
    {
        Start("Marl");
        var before = ClientGold;
        ConfigFileParser.Instance.addValue(CONFIG_OF_SECTION_SETTING, CONFIG_OF_CHARGE_SERVER, "http://127.0.0.1:9/");
        // Places three orders during the outage, each after the screen is free again. If a new
        // order replaced the saved one, only the last would be delivered later.
        foreach (var pack in new[] { Pack, 1, 4 })
        {
            ChargeManager.Instance.doCharge(pack, null, null);
            // Allows 90 seconds, because the screen can stay locked for a minute if a delivery is
            // missing.
            SpinUntil(static () => IsScreenUnlocked, "the screen stays locked", seconds: 90, pause: 0);
        }
        Assert.Equal(before, ClientGold);
        // The first restart must deliver all three orders, 680 + 60 + 980 = 1720 gold in total.
        // The second must add nothing.
        for (var start = 0; start < 2; start++)
        {
            Start("Marl");
            WaitForGold(before + Gold + 60 + 980);
        }
    }

    [Theory]
    // In each edition, the player buys a daily pack, a weekly pack, the monthly card and a limited offer.
    [InlineData("Brindle")]
    [InlineData("Orrin")]
    [InlineData("Marl")]
    public void Packs_cost_money_or_gold_depending_on_the_edition(string edition)
    {
        Start(edition);
        var isForGold = edition == "Marl";
        // Makes all 2000 gold bought gold, because some prices do not accept earned gold in an
        // edition that sells it.
        Change(static role =>
        {
            role[RoleKey.Gold] = 2000;
            role.ChangeBoughtGold(2000);
            TriggeredOffers.Offer(role, 1711);
        });
        // The weekly packs change, so the ID is taken from those that the client has now.
        var week = ChargeManager.Instance.getAllGift(GiftType.TIME)[0].p_chargeid;
        SpinUntil(static () => ClientGold == 2000 && ActiveChargeManager.Instance.getAllCharge().Count > 0, "the offer did not appear");
        var spent = 0;
        // Pairs each pack with the request that pays for it in gold, since the kinds of packs use
        // different messages.
        foreach (var (pack, request) in new (int, Action<int>)[]
        {
            (1023, ChargeManager.Instance.send_group_purchase_buy_c2s), (1001, ChargeManager.Instance.send_group_purchase_buy_c2s),
            (week, ChargeManager.Instance.send_time_restrict_charge_gold_buy_c2s), (1711, ActiveChargeManager.Instance.send_trigger_gift_buy_c2s),
        })
        {
            var row = ChargeManager.Instance.getChargeProto(pack)!;
            // Only the edition that sells packs for gold may have a gold price in the row.
            Assert.Equal((pack, isForGold), (row.chargeid, row.marlusegoldnum > 0));
            // A pack can also contain gold. One that costs 300 and gives 60 would lower the
            // balance by 240. Where packs cost money, nothing is paid in gold, so the expected
            // balance can only stay or rise.
            spent += row.marlusegoldnum - row.getgoldnum;
            ChargeManager.Instance.doCharge(pack, null, request);
            WaitForGold(2000 - spent);
        }
        // The gold alone does not show that the goods arrived, so this checks the state of the
        // card, the offer, and the weekly and daily packs.
        SpinUntil(() => ChargeManager.Instance.getMonthCardType() == MonthCardType.CANREWARD && ActiveChargeManager.Instance.getAllCharge().Count == 0
            && ChargeManager.Instance.getAllGift(GiftType.TIME).Single(pack => pack.p_chargeid == week).p_goldTimes == 1
            && ChargeManager.Instance.getNormalGiftData().Single(static pack => pack.p_chargeid == 1023).p_goldTimes == 1, "not everything was delivered");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Missing_delivery_locks_the_screen_for_a_minute_and_is_not_sold_twice()
    {
        Start("Brindle");
        var paid = 0;
        // Counts the payments and reports success, but nothing tells the server, so the delivery
        // never comes by itself.
        JavaBridge.SetHandler("com.brindle.lib.GameMiscSingleton.purchase", _ =>
        {
            paid++;
            JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", """{ "action": "purchase", "ret": 1, "data": "" }""");
            return null;
        });
        ChargeManager.Instance.doCharge(Pack, null, null);
        // The screen must still be locked after 30 seconds, and be free after 61.
        World.Run(30 * Clock.FramesPerSecond);
        Assert.False(IsScreenUnlocked);
        World.Run(31 * Clock.FramesPerSecond);
        Assert.True(IsScreenUnlocked);
        ChargeManager.Instance.doCharge(Pack, null, null);
        // The second order must not reach the SDK, so the count stays at 1, and must not lock the
        // screen either.
        Assert.Equal((1, true), (paid, IsScreenUnlocked));
        // The order for this pack is still open, so the pack must not be sold again. The delivery of a different product must not change this.
        ChargeManager.Instance.doCharge(Pack + 1, null, null);
        // Acts as the server's message that the other pack was delivered.
        ChargeManager.Instance.recv_charge_success_s2c(new charge_success_s2c(Pack + 1, 0));
        World.Run(2);
        ChargeManager.Instance.doCharge(Pack, null, null);
        // Each of the two packs has been paid for once. The delivery of the other pack has not
        // opened this one for sale again.
        Assert.Equal((2, true), (paid, IsScreenUnlocked));
        // Only the delivery of this pack closes its order, so the next purchase reaches the SDK as
        // the third payment.
        ChargeManager.Instance.recv_charge_success_s2c(new charge_success_s2c(Pack, 0));
        ChargeManager.Instance.doCharge(Pack, null, null);
        Assert.Equal(3, paid);
    }

    /// <summary>If the game reported a failure although the payment may have succeeded, players would pay again.</summary>
    [Theory]
    [InlineData("Marl", "http://127.0.0.1:9/")]
    [InlineData("Marl", null)]
    [InlineData("Brindle", "http://127.0.0.1:9/")]
    public void Unverified_payment_is_not_reported_as_a_failure(string edition, string? address)
    {
        Start(edition);
        var before = ClientGold;
        // If the test case has no address, sends the receipt to a page that exists but cannot check receipts.
        ConfigFileParser.Instance.addValue(CONFIG_OF_SECTION_SETTING, CONFIG_OF_CHARGE_SERVER, address ?? Servers.Host.Ports.WebAddress + "/content/address");
        ChargeManager.Instance.doCharge(Pack, null, null);
        SpinUntil(static () => FlyWordManager.Instance.SystemTips.Count > 0, "no message about the payment appeared");
        Assert.Equal(LanguageManager.Instance.getLanStr("CHARGE_SUCCESS"), FlyWordManager.Instance.SystemTips[^1]);
        // The address is repaired without a restart, so the running client must send the receipt
        // again by itself.
        ConfigFileParser.Instance.addValue(CONFIG_OF_SECTION_SETTING, CONFIG_OF_CHARGE_SERVER, Servers.Host.Ports.WebAddress + "/");
        WaitForGold(before + Gold);
    }

    [Fact]
    public void Delivered_order_is_not_reported_as_a_failure_if_the_SDK_is_silent()
    {
        Start("Brindle");
        // The SDK accepts the call but never sends a result.
        JavaBridge.SetHandler("com.brindle.lib.GameMiscSingleton.purchase", static _ => null);
        ChargeManager.Instance.doCharge(Pack, null, null);
        ChargeManager.Instance.recv_charge_success_s2c(new charge_success_s2c(Pack, 0));
        // Goes past the minute after which the lock ends, since a failure could be reported at
        // that moment.
        World.Run(61 * Clock.FramesPerSecond);
        Assert.True(IsScreenUnlocked);
        // Compares only the beginning, so a failure message with details after it is found too.
        Assert.DoesNotContain(FlyWordManager.Instance.SystemTips, static tip => tip.StartsWith(LanguageManager.Instance.getLanStr("CHARGE_FAILD"), StringComparison.Ordinal));
    }

    [Theory]
    // The SDK responds late. In the first case, the server has already delivered the goods. In the second case, the SDK reports a failure.
    [InlineData(1, true)]
    [InlineData(0, false)]
    public void Screen_is_locked_until_both_SDK_and_server_have_responded(int answer, bool isPaid)
    {
        Start("Brindle");
        JavaBridge.SetHandler("com.brindle.lib.GameMiscSingleton.purchase", static _ => null);
        // Collects what doCharge reports to its caller. Later, Single checks that it reported
        // exactly once.
        var results = new List<bool>();
        ChargeManager.Instance.doCharge(Pack, results.Add, null);
        if (isPaid) ChargeManager.Instance.recv_charge_success_s2c(new charge_success_s2c(Pack, 0));
        World.Run(2);
        // Even a delivery by the server must not end the wait while the SDK has not answered.
        Assert.Equal((false, 0), (IsScreenUnlocked, results.Count));
        JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", $$"""{ "action": "purchase", "ret": {{answer}}, "data": "" }""");
        World.Run(2);
        Assert.Equal((true, isPaid), (IsScreenUnlocked, results.Single()));

        // Now the other way round: the SDK reports success first, and the screen stays locked
        // until the server answers, here with an error.
        ChargeManager.Instance.doCharge(Pack, results.Add, null);
        JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", """{ "action": "purchase", "ret": 1, "data": "" }""");
        World.Run(2);
        Assert.False(IsScreenUnlocked);
        ChargeManager.Instance.recv_charge_error_s2c(new charge_error_s2c(2));
        Assert.True(IsScreenUnlocked);
    }

    /// <summary>
    /// The bridge, the SDK state and the settings are static and would otherwise carry over into
    /// the next test. They are reset before the base class cleans up.
    /// </summary>
    public override void Dispose()
    {
        JavaBridge.Reset();
        OrrinSDK.AllowInitRetry();
        ConfigFileParser.Restore();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
