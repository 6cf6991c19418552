using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.ResourceTypeDefine;
using static Client.WndNameDefine;
using People = Client.Tests.Heroes.Heroes;

namespace Client.Tests.IdleIncome;

/// <summary>Tests the river and its boats, second by second.</summary>
public sealed class RiverTests : WindowFixture
{
    const int Garrick = 40501, Noon = 20_000 * 24 * 3600 + 12 * 3600;

    readonly Outbox outbox = new();

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    static void SetTime(int second) => ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = Noon + second });

    Node Open(string window)
    {
        Windows.open(window);
        Settle();
        return Windows.getWndByname(window)!.Node;
    }

    static string ResourceCounts(Node river) =>
        string.Join(' ', river.Child("leftbottom/reward/rewardpos").GetAll<BaseResCell>().Select(static cell => cell.GetResCount()));

    static string[] ArrivalRecords(Node river) => [.. river.Child("lefttop/arrivalrecord/recordcontent").GetAll<RecordCell>().OrderByDescending(static cell => cell.Node.LocalPosition.Y)
        .Select(static cell => cell.Node.Child("recordLb").Get<UILabel>()!.Text)];

    static RiverBoat[] Boats(Node river) => [.. river.Child("rightmiddle/landingnode/flyendpos").GetAll<RiverBoat>()];

    [Fact]
    public void Cargo_counts_once_the_boat_is_unloaded()
    {
        SetTime(290);
        Crew.recv_auto_benefit_init_s2c(new([], 1, [new(ALPHA, 5, 0)], [], [new(300, Garrick, [new(ALPHA, 20, 0), new(ESSENCE, 7, 0)]), new(1200, Garrick, [])]));
        var river = Open(AUTO_BENEFIT_WND);
        Assert.Equal("5 0 0 0 0 0", ResourceCounts(river));
        Assert.True(Assert.Single(Boats(river)).GetIsMovingIn());
        RunSeconds(11);
        // A null among the sent messages is a heartbeat. The client sends it to find out what the boat has brought.
        Assert.Contains(null, outbox.Sent);
        Crew.recv_auto_benefit_collect_update_s2c(new([new(ALPHA, 25, 0), new(ESSENCE, 7, 0)], 1));
        Assert.Equal(("5 0 0 0 0 0", false), (ResourceCounts(river), Boats(river)[0].GetIsMovingIn()));
        RunSeconds(9.5);
        Assert.Equal("25 0 0 7 0 0", ResourceCounts(river));
        Assert.Equal(["+20", "+7"], river.Child("rightmiddle/landingnode/goods/flyrespos").GetAll<UILabel>().Select(static label => label.Text));
        RunSeconds(75);
        Assert.Empty(Boats(river));
        Assert.Empty(river.Child("rightmiddle/landingnode/goods/flyrespos").GetAll<UILabel>());
        Crew.recv_auto_benefit_collect_update_s2c(new([], 2));
        Assert.Equal("0 0 0 0 0 0", ResourceCounts(river));
        Assert.Empty(Errors);
    }

    /// <summary>A boat lands at second 1200. It takes 60 seconds to arrive, 20 to unload and 60 to leave.</summary>
    [Theory]
    [InlineData(1130, false, false)]
    [InlineData(1150, true, true)]
    [InlineData(1199, true, true)]
    [InlineData(1200, true, false)]
    [InlineData(1240, true, false)]
    [InlineData(1265, false, false)]
    public void Nearby_boats_appear_immediately(int second, bool isThere, bool comes)
    {
        SetTime(second);
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(1200, 0, [])]));
        var boats = Boats(Open(AUTO_BENEFIT_WND));
        Assert.Equal((isThere, comes), (boats.Length == 1, boats.Length == 1 && boats[0].GetIsMovingIn()));
    }

    [Fact]
    public void New_crew_leaves_before_the_next_boat_arrives()
    {
        SetTime(280);
        People.SetOwned(People.Of(1, Garrick), People.Of(2, 50701));
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(300, Garrick, []), new(420, Garrick, [])]));
        var river = Open(AUTO_BENEFIT_WND);
        Assert.True(Assert.Single(Boats(river)).GetIsMovingIn());
        // If the crew changes twice within a second, only the last choice counts.
        foreach (battle_location[] crew in (battle_location[][])[[new(2, 2)], [new(1, 1), new(2, 2)]])
        {
            Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(300, Garrick, []), new(420, Garrick, [])]));
            Crew.recv_auto_benefit_members_update_s2c(new(crew));
        }
        Assert.False(Assert.Single(Boats(river)).GetIsMovingIn());
        RunSeconds(1.5);
        Assert.StartsWith("Brisca leaves in", ArrivalRecords(river)[^1]);
        RunSeconds(22);
        Assert.Equal(2, Boats(river).Length);
        RunSeconds(82);
        Assert.True(Assert.Single(Boats(river)).GetIsMovingIn());
        Assert.Empty(Errors);
    }

    [Fact]
    public void River_log_has_one_line_per_boat()
    {
        SetTime(99);
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(104, Garrick, [])]));
        var river = Open(AUTO_BENEFIT_WND);
        RunSeconds(1.8);
        Assert.Equal(["Garrick arrives in 2 s"], ArrivalRecords(river));
        RunSeconds(3);
        Assert.Equal(["Garrick has moored"], ArrivalRecords(river));
        RunSeconds(3);
        Assert.Equal(["Garrick has moored"], ArrivalRecords(river));
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([]));
        Assert.Empty(ArrivalRecords(river));
        // Sets the clock to second 80, as if the next hour had begun. The arrival times of boats are counted in seconds from the start of the hour.
        SetTime(80);
        Crew.recv_auto_benefit_collect_time_nodes_update_s2c(new([new(104, Garrick, [])]));
        RunSeconds(1.5);
        Assert.NotEmpty(ArrivalRecords(river));
    }

    [Fact]
    public void Empty_boathouse_and_missing_crew_send_no_request()
    {
        Crew.recv_auto_benefit_init_s2c(new([], 1, [new(ALPHA, 0, 0)], [], []));
        var river = Open(AUTO_BENEFIT_WND);
        Hand.Click(river.Child("leftbottom/reward/getRewardBtn"));
        Assert.Equal("The boathouse is still empty.", FlyWordManager.Instance.SystemTips[^1]);
        Hand.Click(river.Child("rightbottom/rightbottompos/autoBtn"));
        Settle();
        var extra = Windows.getWndByname(AUTO_BENEFIT_FAST_WND)!.Node.Child("shownode/bottom");
        Hand.Click(extra.Child("getRewardBtn"));
        Assert.Equal("Nobody is in the crew. Choose somebody first.", FlyWordManager.Instance.SystemTips[^1]);
        Assert.False(extra.Child("lefttimeLb").Active);
        Crew.recv_auto_benefit_fast_tag_update_s2c(new(0));
        RunSeconds(1.1);
        Assert.True(extra.Child("lefttimeLb").Active);
        Hand.Click(extra.Child("getRewardBtn"));
        Assert.Equal("They have already done that today. Let them rest.", FlyWordManager.Instance.SystemTips[^1]);
        Assert.DoesNotContain(outbox.Sent, static message => message is auto_benefit_recv_c2s or auto_benefit_recv_fast_c2s);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Parcels_move_from_the_shelf_to_the_pile_or_to_the_player(byte reason, bool toPile)
    {
        collect_time_node[] boxes = [new(300, []), new(1200, []), new(2100, [])];
        CollectManager.Instance.recv_collect_init_s2c(new([], boxes[..2], [], Noon));
        var shelf = Open(COLLECT_WND).Child("leftbottom/reward/clippanel/rewardpos");
        // Opening the window starts a boat if none is on the river.
        Assert.Single(Boats(Windows.getWndByname(COLLECT_WND)!.Node));
        var old = shelf.GetAll<CollectRewardCell>()[0].Node;
        CollectManager.Instance.recv_collect_update_all_rewards_s2c(new([], boxes[1..], reason));
        RunSeconds(0.2);
        Assert.Equal((toPile, !toPile), (old.LocalPosition.X < -5, old.LocalScale.X < 0.9));
        RunSeconds(0.6);
        Assert.True(old.IsDestroyed);
        Assert.Equal("1200 at 0, 2100 at 98", string.Join(", ", shelf.GetAll<CollectRewardCell>().Select(static box => $"{box.GetData()!.p_second} at {box.Node.LocalPosition.X}")));
        Hand.Click(shelf.GetAll<CollectRewardCell>()[1].Node.Child("rewardBtn"));
        Assert.Equal(2100, outbox.Sent.OfType<collect_recv_recent_reward_c2s>().Single().second);
    }
}
