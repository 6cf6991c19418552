/*
 * Plays the month card, the gift for the first purchase and the timed offers through the real
 * client, and compares the result with the server. Tests act through taps or by changing the role
 * on the server, and then wait until the client shows the effect, because messages and windows
 * need some frames to arrive. Each test ends by checking that no errors were collected on the way.
 */
using Client;
using Engine;
using static Shared.ActivityDefine;

namespace StandIn.Tests;

public sealed class ChargeTouchTests : HeroWindowFixture
{
    /// <summary>
    /// The month card returns gold on the day of the purchase, so a player with exactly 300 gold
    /// has 300 - 300 + 60 = 60 afterwards.
    /// </summary>
    const int Price = 300, FirstDayGold = 60, Tindra = 40601;

    [Fact]
    public void Month_card_pays_once_a_day_and_brings_a_hero()
    {
        var shop = Open(WndNameDefine.MALL_WND, OPENMALLTYPE.MONTHCARD);
        SpinUntil(() => shop.GetAll<MonthCardPanel>().Count > 0, "the month card did not appear");
        var panel = shop.GetAll<MonthCardPanel>().Single().Node;
        // With 299 gold, one is missing, so the tap must open the window about missing gold and
        // not the confirmation.
        SetGold(Price - 1);
        Tap(panel, "BtnNode/BuyBtn");
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.NORMALCHARGE_WND), "the window about the missing gold did not open");
        CloseWindow(WndNameDefine.NORMALCHARGE_WND);

        SetGold(Price);
        Tap(panel, "BtnNode/BuyBtn");
        ConfirmDialog();
        SpinUntil(static () => ClientGold == FirstDayGold && ChargeManager.Instance.getMonthCardType() == MonthCardType.CANREWARD, "the month card was not bought");
        Tap(panel, "BtnNode/RewardBtn");
        WaitForWindow(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        CloseWindow(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        // The second reward on the same day must give only a tip.
        ExpectTip(() => Tap(panel, "BtnNode/RewardBtn"));
        CloseWindow(WndNameDefine.MALL_WND);

        // The player's bag is full at the start of the test. Empties it, so that the items of the gift fit. There is already a free place for the
        // hero.
        Change(static role => role.Bag.Items.Clear());
        // Counts on the server before the claim, since the player may already own this hero.
        var heroes = Servers.Host.Server.Run(game => game.Role(RoleId).Company.Heroes.Count(static hero => hero.Proto == Tindra));
        Tap(Open(WndNameDefine.FIRST_CHARGE_WND_NAME), "RewardList/BtnNode");
        SpinUntil(static () => ChargeManager.Instance.getFirstChargeIsGet(), "the gift for the first purchase was not claimed");
        SpinUntil(static () => !Windows.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME), "the window of the gift did not close");
        Assert.Equal(heroes + 1, Servers.Host.Server.Run(game => game.Role(RoleId).Company.Heroes.Count(static hero => hero.Proto == Tindra)));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Client_and_server_agree_on_running_offers_and_badges_for_eight_weeks()
    {
        (ActivityId Id, Season Season)[] acts = [(ActivityId.CHARGEFREEBACK, EventCalendar.Rebates), (ActivityId.CHARGEONCEBACK, EventCalendar.Rebates), (ActivityId.ACC_COST, EventCalendar.Spending)];
        for (var day = 0; day < 56; day++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            // The heartbeat makes the client hear about the new day. Without waiting for this
            // message, the client could still show the offers of the day before.
            Next<server_day_change_s2c>(Global.httpClietnMgr.ForceHeartBeat);
            // Spends 100 gold on every third day, so that the spending offer has progress to show.
            if (day % 3 == 0) Next<object_update_s2c>(() => Change(static role => role.Pay(ResourceTypeDefine.GOLD, 100)));
            World.Run(3);
            foreach (var (id, season) in acts)
            {
                var runs = Servers.Host.Server.Run(game => season.At(game).State == Season.Running);
                // The day and the ID are on both sides only so that a failure message names them.
                Assert.Equal((day, id, runs), (day, id, ActivityManager.Instance.GetActivityIsOpen((int)id)));
                if (!runs) Assert.False(ActivityManager.Instance.GetOneActivityTipsShow((int)id), $"{id} is closed but has a badge on day {day}");
            }
            // The badge may appear only while the spending that the client has counted is between
            // 200 and 700.
            if (AccCostManager.Instance.GetShowTip()) Assert.InRange(AccCostManager.Instance.GetAccCost(), 200, 700);
        }
        Assert.Equal([], Errors);
    }
}
