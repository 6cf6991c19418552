using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class PurchaseAccidentTests : HeroWindowFixture
{
    const int Start = 5000, HouseCallOffer = 1711;

    public PurchaseAccidentTests() => SetGold(Start);

    [Fact]
    public void Gift_pack_is_delivered_once_for_its_price_whenever_the_servers_fail()
    {
        var left = Start;
        // The number of frames between the click and the servers' failure. With -1, the servers fail before the click.
        foreach (var (id, frames) in new[] { (1022, -1), (1023, 0), (1024, 1), (1025, 2), (1026, 4), (1027, 8) })
        {
            var window = Open(GIFTINFO_WND, ChargeManager.Instance.getNormalGiftData().Single(pack => pack.p_chargeid == id));
            var row = MallManager.Instance.getGroupProto(id)!;
            var before = CountOf(row.rewards[0]);
            using var back = new ManualResetEventSlim();
            var outage = frames < 0 ? Servers.WhileDown(back.Wait) : null;
            Tap(window, "bg/GoldBut");
            for (var frame = 0; frame < frames; frame++) World.Step();
            outage ??= Servers.WhileDown(back.Wait);
            World.Run(10);
            back.Set();
            Finish(outage);
            left -= ChargeManager.Instance.getChargeProto(id)!.marlusegoldnum;
            SpinUntil(() =>
            {
                if (Windows.IsFullyOpen(TOP_DIALOG)) Finger.Click(Windows.getWndByname(TOP_DIALOG)!.Node.FindDescendant("BtnCancel")!);
                return ClientGold == left && Windows.IsFullyOpen(BOX_REWARD_SUCCESS_WND) && !LoadingManager.Instance.ActiveTypes.Any();
            }, $"pack {id} was not delivered");
            Assert.Equal((id, left, row.rewards_count[0]), (id, CountOf(ResourceTypeDefine.GOLD), CountOf(row.rewards[0]) - before));
            CloseWindow(BOX_REWARD_SUCCESS_WND);
        }
    }

    long CountOf(int thing) => Servers.Host.Server.Run(game => game.Role(RoleId).CountWithMails(thing));

    [Fact]
    public void Offer_that_expires_during_the_click_costs_nothing()
    {
        var parcel = ChargeManager.Instance.getAllGift(GiftType.TIME)[0];
        var window = Open(GIFTINFO_WND, parcel);
        Servers.Clock.Ahead += TimeSpan.FromDays(7);
        IsRefused(() => Tap(window, "bg/GoldBut"));
        SpinUntil(() => ChargeManager.Instance.getAllGift(GiftType.TIME).All(pack => pack.p_chargeid != parcel.p_chargeid), "the expired pack is still there");

        Change(static role => TriggeredOffers.Offer(role, HouseCallOffer));
        SpinUntil(static () => ActiveChargeManager.Instance.getAllCharge().Count > 0, "the offer did not appear");
        window = Open(ACTIVECHARGE_WND, ActiveChargeManager.Instance.getAllCharge()[0]);
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        IsRefused(() =>
        {
            Tap(window, "RewardList/BuyBtn");
            ConfirmDialog();
        });
        Assert.Empty(ActiveChargeManager.Instance.getAllCharge());
        // The expired pack's window is still open, but refuses the purchase without asking the server.
        ExpectTip(() => Tap(window, "RewardList/BuyBtn"));
        Assert.Equal((Start, Start), (ClientGold, Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.GOLD))));

        void IsRefused(Action touch)
        {
            ExpectTip(touch);
            Assert.Contains(LanguageManager.Instance.getLanStr("Error_36"), FlyWordManager.Instance.SystemTips);
        }
    }
}
