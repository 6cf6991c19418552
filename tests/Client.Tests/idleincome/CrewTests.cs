using Client.Tests.Windows;
using static Shared.ResourceTypeDefine;
using People = Client.Tests.Heroes.Heroes;

namespace Client.Tests.IdleIncome;

/// <summary>Tests the income of a crew, and the schedule of its boats.</summary>
public sealed class CrewTests : WindowFixture
{
    const int Garrick = 40501, Brisca = 50701, FindsResource = 26, Noon = 20_000 * 24 * 3600 + 12 * 3600;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    public CrewTests() => SetTime(0);

    static void SetTime(int second) => ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = Noon + second });

    static battle_location[] Lineup(params long[] heroes) => [.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))];

    static auto_benefit_band_protoItem Band(int[] heroes, params int[][] adds) =>
        new() { bands = [.. heroes], addition = [.. adds.Select(static each => new IntegerList { list = [.. each] })] };

    /// <summary>
    /// Each case has the bonuses of a complete band of heroes, and the expected income. For example, "4+2" adds 200% to the income of resource 4. The
    /// income lists the resources 4, 5, 6, 7, 3 and 26. The bonuses for 3 and 26 are amounts instead of percentages. Resource 9 has no income.
    /// </summary>
    [Theory]
    [InlineData("", "300 300 300 300 10 1000")]
    [InlineData("4+2", "900 300 300 300 10 1000")]
    [InlineData("3+5 26+200 9+7", "300 300 300 300 15 1200")]
    public void Bands_increase_the_crews_income(string added, string income)
    {
        int[][] adds = [.. added.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static each => each.Split('+').Select(int.Parse).ToArray())];
        (int, long)[] crew = [(Garrick, 4000), (Brisca, 6000)];
        Assert.Equal(income, Income(crew, Band([Garrick, Brisca], adds), Band([Garrick, 1], [4, 9])));
        Assert.Equal("0 0 0 0 0 0", Income([], Band([], adds)));

        static string Income((int, long)[] crew, params auto_benefit_band_protoItem[] bands) =>
            string.Join(' ', CrewIncome.Of(crew, bands, static _ => 3, AutoBenefitDefine.NumberOf).Values);
    }

    [Fact]
    public void Bands_with_locked_boats_and_missing_heroes_are_ignored()
    {
        People.SetOwned(People.Of(1, Garrick), People.Of(2, Brisca));
        LoadTable(new auto_benefit_pos_proto(), Samples.TableText([new auto_benefit_pos_protoItem { id = "1" }, new auto_benefit_pos_protoItem { id = "2", pre_section = 1003 },
            new auto_benefit_pos_protoItem { id = "3" }]));
        var (locked, open) = (Band([Garrick], [ALPHA, 5]), Band([Brisca], [BETA, 1]));
        locked.id = "1";
        locked.openindex = 2;
        open.id = "2";
        open.openindex = 3;
        LoadTable(new auto_benefit_band_proto(), Samples.TableText([locked, open]));
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup(1, 2, 99)));
        // The crew's strength is 501 + 502. The income per resource is the square root of this, 31. The bonus of a complete band of heroes doubles
        // the income of one resource.
        Assert.Equal([31, 63, 31, 31, 10, 1000], Crew.GetFastRewards().Values);
        Assert.Equal([ALPHA, BETA, GAMMA, ESSENCE, PHYSICAL, FindsResource], Crew.GetFastRewards().Keys);
        Assert.Equal((1, true), (Crew.GetMaxOpenNum(), Crew.GetPositionIsOpen(3)));
        Windows.open(WndNameDefine.AUTO_BENEFIT_CHANGEMEMBER_WND);
        Settle();
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(100, 16, 5)]
    [InlineData(20, 3, 1)]
    [InlineData(60, 9, 3)]
    public void Boat_turns_and_landings_take_whole_seconds(int coming, int turn, int landing)
    {
        LoadTable(new auto_benefit_common_proto(), Samples.TableText([new auto_benefit_common_protoItem { id = "3", value = coming }]));
        Assert.Equal((turn, landing, turn), (Crew.GetAutoFlyTurnTime(), Crew.GetAutoFlyLandingTime(), CollectManager.Instance.GetAutoFlyTurnTime()));
    }

    [Fact]
    public void Crew_members_leave_one_by_one_only_if_the_crew_has_changed()
    {
        People.SetOwned(People.Of(1, Garrick), People.Of(2, Brisca), People.Of(3, 40801));
        List<bool> events = [];
        EventCenterManager.Instance.register(EventCenterType.AUTOBENEFIT_MEMBER_CHANGE, list => events.Add((bool)list[0]!));
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup(1, 2, 3)));
        Assert.Equal([Noon, Noon + 20, Noon + 40], Crew.GetFlyOutTimeNodes().Select(static node => node.p_second));
        SetTime(30);
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup(3, 2, 1)));
        Assert.Equal("Maren", Crew.GetNextFlyOutTimeNode()!.p_showname);
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup(1, 2)));
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup()));
        Crew.recv_auto_benefit_members_update_s2c(new(Lineup()));
        Assert.Equal([true, false, true, true, false], events);
        Assert.Empty(Crew.GetFlyOutTimeNodes());
    }

    [Fact]
    public void Next_boat_is_the_first_listed_one_that_is_still_due_this_hour()
    {
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(1800, Garrick, []), new(600, 0, []), new(1200, 0, [])]));
        Assert.Equal([1800, 1800, 0], ((int[])[300, 1200, 1800]).Select(static second =>
        {
            SetTime(second);
            return Crew.GetNextCollectTimeNode()?.p_second ?? 0;
        }));
        Assert.Equal(["Garrick", "Somebody", "Somebody"], Crew.GetAllCollectTimeNodes().Select(static node => node.p_showname));
    }

    [Theory]
    [InlineData(3 * 3600, false)]
    [InlineData(3 * 3600 + 1, true)]
    public void Shelf_has_a_badge_after_three_hours(int seconds, bool calls)
    {
        CollectManager.Instance.recv_collect_update_last_recv_timestamp_s2c(new(Noon - seconds));
        Assert.Equal(calls, CollectManager.Instance.GetIsNeedShowCollectTip());
    }
}
