using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>
/// Tests calendars, wishes and the crew that earns income over time. The tests cover double clicks, midnight, and changes of the player's gold while
/// a window is open.
/// </summary>
public sealed class CalendarNightTests : HeroWindowFixture
{
    /// <summary>
    /// The time at which the first boat of an hour lands, and a moment shortly before that. Both are in seconds after the full hour.
    /// </summary>
    const int LandingSecond = 300, SecondBeforeLanding = 280;

    [Fact]
    public void Double_click_makes_one_wish_and_two_wishes_are_both_shown()
    {
        var pool = Open(WISH_POOL_WND, true);
        List<int> won = [];
        NetWorkManager.Instance.AddHandler(new wish_pool_do_success_s2c().msgid, message => won.AddRange(((wish_pool_do_success_s2c)message).rewards.Select(static reward => reward.protoid)));
        TapTwice(pool.Child("contentnode/content/wishnode/wishBtn"));
        SpinUntil(static () => Windows.IsFullyOpen(BOX_REWARD_SUCCESS_WND), "nothing is shown");
        Assert.Single(won);
        CloseWindow(BOX_REWARD_SUCCESS_WND);
        // Scripts may send two requests without waiting for a response.
        WishPoolManager.Instance.send_wish_pool_do_c2s();
        WishPoolManager.Instance.send_wish_pool_do_c2s();
        SpinUntil(() => won.Count == 3 && Windows.IsFullyOpen(BOX_REWARD_SUCCESS_WND), "nothing is shown");
        World.Run(30);
        var shown = Windows.getWndByname(BOX_REWARD_SUCCESS_WND)!.Node.GetAll<BaseItemCell>().Select(static cell => ((ItemVo)cell.GetData()!).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
        Assert.Equal(won.Skip(1).Distinct().Order(), shown.Distinct().Order());
    }

    [Fact]
    public void Wishing_pool_shows_the_players_remaining_gold()
    {
        var pool = Open(WISH_POOL_WND, true);
        Change(static role => role.Pay(ResourceTypeDefine.GOLD, (int)role.Count(ResourceTypeDefine.GOLD) - 7));
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD) == 7, "the player's gold did not change");
        World.Run(5);
        Assert.Equal("7", Text(pool, "contentnode/resnode/numLb"));
    }

    [Fact]
    public void Open_check_in_window_follows_the_new_day()
    {
        var nests = Open(SEVEN_CHECKIN_WND);
        var second = nests.Child("contentnode/content").GetAll<SevenCheckInCell>()[1].Node.Child("choosewd/cangetnode");
        Assert.False(second.Active);
        AdvanceClock(TimeSpan.FromDays(1), () => MainCharManager.Instance.getLogingDays() > 1);
        Assert.True(second.Active);
    }

    [Fact]
    public void Open_meals_window_announces_double_meals_at_midnight()
    {
        AdvanceClockTo(-TimeSpan.FromHours(1));
        var meals = Open(GAIN_PHYSICAL_NAME);
        Assert.False(meals.Child("contentnode/DoubleTitleLb").Active);
        AdvanceClockTo(TimeSpan.FromHours(1));
        Assert.True(meals.Child("contentnode/DoubleTitleLb").Active);

        void AdvanceClockTo(TimeSpan afterStart)
        {
            var day = ServerDataTimeManager.Instance.getCurrentDateTime().Date;
            AdvanceClock(TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => EventCalendar.DoubleMeals.UntilNext(game))) + afterStart,
                () => ServerDataTimeManager.Instance.getCurrentDateTime().Date > day);
        }
    }

    [Fact]
    public void Extra_hour_brings_the_shown_amount()
    {
        ChooseCrew(3);
        var extra = Open(AUTO_BENEFIT_FAST_WND);
        var promised = AutoBenefitManager.Instance.GetFastRewards();
        var before = Amounts();
        Tap(extra, "shownode/bottom/getRewardBtn");
        SpinUntil(static () => !AutoBenefitManager.Instance.GetIsCanAutoBenefit(), "the extra hour was not used");
        World.Run(40);
        Assert.Equal(CrewIncome.StrengthBasedResources.Select(resource => (long)promised[resource]), Amounts().Zip(before, static (now, then) => now - then));
        Assert.True(extra.Child("shownode/bottom/lefttimeLb").Active);
        // The extra hour of income can be claimed once a day, so it is available again after midnight.
        AdvanceClock(TimeSpan.FromDays(1), AutoBenefitManager.Instance.GetIsCanAutoBenefit);
        World.Run(40);
        Assert.False(extra.Child("shownode/bottom/lefttimeLb").Active);

        static long[] Amounts() => [.. CrewIncome.StrengthBasedResources.Select(ItemUtil.getItemNum)];
    }

    [Fact]
    public void Boats_of_the_next_hour_arrive_while_the_window_is_open()
    {
        ChooseCrew(2);
        var river = Open(AUTO_BENEFIT_WND);
        // After the test has moved the server's clock, the client only gets the new time at midnight. The test therefore waits for the first boat
        // after midnight. If a busy machine misses this boat, the test tries again the next night.
        for (var night = 0; !IsComing(); night++)
        {
            Assert.True(night < 4, "no boat came in four nights");
            AdvanceClock(TimeSpan.FromSeconds(SecondsToMidnight + SecondBeforeLanding), static () => SecondsToMidnight > 23 * 3600);
            // No boats come while the boathouse is full, so the test collects its contents.
            if (AutoBenefitManager.Instance.IsBoathouseFull) Tap(river, "leftbottom/reward/getRewardBtn");
            SpinUntil(() => IsComing() || SecondOfHour > LandingSecond, "no boat came, and the client's clock did not advance", seconds: 40);
        }
        Assert.Empty(Errors);

        bool IsComing() => river.GetAll<AutoBenefitFlyCell>().Any(static boat => boat.Node.ActiveInHierarchy && boat.GetIsMovingIn());
    }

    static int SecondsToMidnight => ServerDataTimeManager.Instance.getLeftTimeToFixTime(24);
    static int SecondOfHour => ServerDataTimeManager.Instance.getCurrentSecond();

    void ChooseCrew(int count)
    {
        AutoBenefitManager.Instance.send_auto_benefit_change_members_c2s([.. HeroListManager.Instance.getAllHeroData().Take(Math.Min(count, AutoBenefitManager.Instance.GetMaxOpenNum()))
            .Select(static (hero, i) => new battle_location((byte)(i + 1), hero.getValueInt64(AttrKeyDefine.ATTR_ID)))]);
        SpinUntil(static () => AutoBenefitManager.Instance.GetAllMembers().Count > 0, "the heroes did not join the crew");
    }
}
