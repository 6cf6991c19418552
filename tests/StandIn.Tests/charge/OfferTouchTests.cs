/*
 * Buys packs, a triggered gift and a free meal by tapping through the client's windows. The small
 * finders look up cells again on each call and return null while there is none, so they can be
 * passed to waits and taps that repeat them until the screen is ready. Purchases are then checked
 * in the client's data, and for the level pack also in the role on the server.
 */
using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class OfferTouchTests : HeroWindowFixture
{
    const int HouseCallOffer = 1711;

    /// <summary>
    /// Returns null if the window does not exist or has no node at this path.
    /// </summary>
    static Node? FindIn(string window, string path) => PopWindowManager.Instance.getWndByname(window)?.Node.Find(path);

    static ChargeGiftCell? FirstPack() =>
        PopWindowManager.Instance.getWndByname(MALL_WND)?.Node.GetAll<ChargeGiftCell>().FirstOrDefault(static cell => cell.Node.Active);

    [Fact]
    public void Pack_can_be_bought_only_with_enough_gold()
    {
        PopWindowManager.Instance.open(MALL_WND, [OPENMALLTYPE.GIFT, 0]);
        SpinUntil(static () => FirstPack() is not null, "the shop has no packs");
        var price = ChargeManager.Instance.getChargeProto((int)FirstPack()!.GetDataId())!.marlusegoldnum;
        // Enough for one pack, but one gold short of two. After the first purchase, price - 1 is
        // left, so the window about missing gold must show exactly 1.
        SetGold(price * 2 - 1);
        Tap(static () => FirstPack()?.Node.Child("bg"), "pack");
        var won = Next<time_restrict_content_s2c>(() => Tap(GIFTINFO_WND, "bg/GoldBut"));
        Assert.NotEmpty(won.rewards);
        CloseRewardWindow();
        Assert.Equal(1, ((GiftVo)FirstPack()!.GetData()).p_goldTimes);
        Tap(static () => FirstPack()?.Node.Child("bg"), "pack");
        Tap(GIFTINFO_WND, "bg/GoldBut");
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(NORMALCHARGE_WND), "the window about the missing gold did not open");
        Assert.Equal("1", FindIn(NORMALCHARGE_WND, "1/goldnumLb")!.Get<UILabel>()!.Text);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Level_pack_is_delivered_once_despite_quick_clicks_and_a_full_bag()
    {
        PopWindowManager.Instance.open(MALL_WND, [OPENMALLTYPE.GIFT]);
        Tap(static () => FindIn(MALL_WND, "ContentNode/GiftPanel/Tab")?.Children.LastOrDefault(static tab => tab.Active), "tab for level packs");
        // The cells of the previous tab may still be there after the tap, so the wait also checks
        // the type of the pack.
        SpinUntil(static () => FirstPack()?.GetData() is GiftVo { p_malltype: GiftType.LEVELGIFT }, "the shop has no level packs");
        var (level, price) = ((int)FirstPack()!.GetDataId(), level_pack_proto.Instance._table[0].price);
        // The gold would be enough for three packs, so a repeated purchase is not stopped by a
        // lack of gold but shows up in the balance.
        SetGold(price * 3);
        Tap(static () => FirstPack()?.Node.Child("bg"), "pack");
        Next<level_pack_rewards_s2c>(() =>
        {
            Tap(GIFTINFO_WND, "bg/BuyBtn");
            for (var i = 0; i < 5; i++)
            {
                // Clicks once per frame without waiting. The button may disappear as soon as the
                // purchase closes the window, so it is looked up again each time.
                if (FindIn(GIFTINFO_WND, "bg/BuyBtn") is { } button) new Hand(World).Click(button);
                World.Run(1);
            }
        });
        SpinUntil(() => ClientGold == price * 2, "the pack was not paid exactly once");
        Assert.Equal(2, ((GiftVo)FirstPack()!.GetData()).p_canreward);
        Assert.Equal([level], Servers.Host.Server.Run(game => game.Role(RoleId).State<LevelParcels.BoughtParcels>().Levels.ToArray()));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Finds the offer only if all its parents are active too, that is, if it can be seen on the
    /// main screen.
    /// </summary>
    static ActiveChargeCell? Gift() =>
        UICenterManager.Instance.p_mainWnd?.Node.GetAll<ActiveChargeCell>().FirstOrDefault(static cell => cell.Node.ActiveInHierarchy);

    [Fact]
    public void Gift_offer_stays_on_the_main_screen_until_it_is_bought()
    {
        Change(static role => TriggeredOffers.Offer(role, HouseCallOffer));
        SpinUntil(static () => Gift() is not null, "the gift offer did not appear");
        // The window of the offer may already be open. It is closed first, so that the test opens
        // it through the gift on the main screen.
        if (PopWindowManager.Instance.isOpen(ACTIVECHARGE_WND)) PopWindowManager.Instance.hide(ACTIVECHARGE_WND, false);
        Tap(static () => Gift()?.Node, "gift");
        Next<trigger_gift_purchase_success_s2c>(() =>
        {
            Tap(ACTIVECHARGE_WND, "RewardList/BuyBtn");
            ConfirmDialog();
        });
        SpinUntil(static () => Gift() is null && !PopWindowManager.Instance.isOpen(ACTIVECHARGE_WND), "the gift offer did not disappear");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Missing_stamina_leads_to_a_free_meal()
    {
        // Gives the player exactly one ready meal. The time of the last count is set to now, so
        // that the server does not add meals for the time before.
        Change(static role =>
        {
            (role.State<Meals.MealState>().ReadyMeals, role.State<Meals.MealState>().LastCountedTime) = ([1], role.Game.LocalTime);
            Meals.SendMeals(role);
        });
        SpinUntil(static () => BuyResonManager.Instance.getHadGainPhysical(), "no meal is ready");
        Assert.True(ActivityManager.Instance.GetOneActivityTipsShow((int)ActivityDefine.ActivityId.GAINPHYSICAL));
        BuyResonManager.Instance.OpenGetMoreWindow(ResourceTypeDefine.PHYSICAL);
        Tap(BUY_RESON_WND_NAME, "BuyPhysical/Cell2/GotoBtn");
        var eaten = Next<gas_recv_success_s2c>(() => Tap(GAIN_PHYSICAL_NAME, "contentnode/content/0/ThreeCheckInCell/bg/BtnNode"));
        Assert.Equal(ResourceTypeDefine.PHYSICAL, eaten.rewards.Single().protoid);
        // Eating the only meal must also clear the client's mark that one is ready.
        Assert.False(BuyResonManager.Instance.getHadGainPhysical());
        Assert.Equal([], Errors);
    }
}
