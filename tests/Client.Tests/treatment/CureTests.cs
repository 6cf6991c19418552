using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Treatment;

/// <summary>Tests for the client's own calculations for wounded heroes, infirmary rooms and trust.</summary>
public sealed class CureTests : WindowFixture
{
    const int Infirmary = 5, Speed = 8, Fever = 2;

    static readonly Pair<byte>[] feverStatus = [new() { first = Fever, second = 1 }];

    static TreatManager Treatment => TreatManager.Instance;

    [Opens(WndNameDefine.TREAT_WND)]
    static object?[] TreatmentArguments()
    {
        AddWoundedHeroes();
        return [OpenTreatType.TREAT, Infirmary, 1];
    }

    [Opens(WndNameDefine.CUREROOM_WND)]
    static object?[] CureRoomArguments()
    {
        AddWoundedHeroes();
        return [Infirmary];
    }

    [Opens(WndNameDefine.QUICKCURE_WND)]
    static object?[] QuickCureArguments() => [AddWoundedHeroes(), () => { }];

    [Opens(WndNameDefine.FAVOR_WND)]
    static object?[] TrustArguments()
    {
        var hero = AddWoundedHeroes()[0];
        FavorManager.Instance.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy(1, 120, 1, 0, 0, 0, 0)]));
        return [hero, true];
    }

    /// <summary>Returns three heroes: one with a fever and 400 of 1,000 health points, one who is healthy, and one with only a fever.</summary>
    internal static List<BaseData> AddWoundedHeroes()
    {
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c(
            [new(new building_base(Infirmary, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [new ik(Speed, 1800)])], [], [], [], []));
        Treatment.recv_cure_init_s2c(new cure_init_s2c([new cure_room(Infirmary, 1, 0, 0), new cure_room(Infirmary, 2, 0, 0)], 600));
        return Heroes.Heroes.SetOwned(
            Heroes.Heroes.Of(1, 30501, hp: 400, hpMax: 1000, more: (ATTR_SELF_ABNORMALS, feverStatus)), Heroes.Heroes.Of(2, 50101, hp: 900, hpMax: 900),
            Heroes.Heroes.Of(3, 40101, hp: 900, hpMax: 900, more: (ATTR_SELF_ABNORMALS, feverStatus)));
    }

    [Fact]
    public void Treatment_time_depends_on_health_and_wounds_and_gold_pays_the_rest()
    {
        var heroes = AddWoundedHeroes();
        Assert.Equal([1800, 0, 600], heroes.ConvertAll(hero => Treatment.getNeedCureTime(hero, Infirmary)));
        Assert.Equal((12, 24, 0), (Treatment.PriceOf(1800), Treatment.allneedRes(Infirmary), Treatment.PriceOf(600)));
        // No infirmary has the ID 4711, so the treatment time is 0.
        Assert.Equal(0, Treatment.getNeedCureTime(heroes[0], 4711));
        Treatment.recv_cure_update_data_s2c(new cure_update_data_s2c(new cure_room(Infirmary, 2, 1, 70)));
        Assert.Equal((70, 1, false, true), (Treatment.getNeedCureTime(heroes[0], Infirmary), Treatment.getTreatIndex(), Treatment.IndexCanuse(2), Treatment.IndexCanuse(1)));
        Assert.Equal([3L], Treatment.getAllHeroInBag().ConvertAll(static hero => hero.getValueInt64(ATTR_ID)));
        Assert.Equal(2, Treatment.getAllNeedTreatHero().Count);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(TreatRules.MaxClockSkewSeconds, true)]
    [InlineData(70, false)]
    public void Treatment_is_finished_only_when_its_time_is_over(int left, bool isFinished)
    {
        AddWoundedHeroes();
        object?[] arguments = [];
        EventCenterManager.Instance.register(EventCenterType.TREAT_UPDATE, list => arguments = list);
        Treatment.recv_cure_update_data_s2c(new cure_update_data_s2c(new cure_room(Infirmary, 2, 1, left)));
        Assert.Equal([Infirmary, 2, false], arguments);
        Treatment.recv_cure_update_data_s2c(new cure_update_data_s2c(new cure_room(Infirmary, 2, 0, 0)));
        Assert.Equal([Infirmary, 2, isFinished], arguments);
    }

    [Fact]
    public void Locked_beds_name_the_level_that_unlocks_them()
    {
        Windows.open(WndNameDefine.CUREROOM_WND, CureRoomArguments());
        World.Run(40);
        // The label shows the price that remains after the free treatment time has been subtracted. The free time itself is shown below the label.
        Assert.Equal("18", Windows.getWndByname(WndNameDefine.CUREROOM_WND)!.Node.Child("BottomNode/NeedRes/Label").Get<UILabel>()!.Text);
        var all = Windows.getWndByname(WndNameDefine.CUREROOM_WND)!.Node.Child("BottomNode/QuickBtn").Get<UISprite>()!;
        Assert.Equal(Color.White, all.Color);
        var rooms = Windows.getWndByname(WndNameDefine.CUREROOM_WND)!.Node.GetAll<CureCell>().Select(static cell => (TreatVo)cell.GetData()!).ToArray();
        Assert.Equal([(1, 0), (2, 0), (2, -1), (3, -1), (4, -1), (5, -1)], rooms.Select(static room => (room.p_buildindex, (int)room.p_heroid)));
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(2, 50101, hp: 900, hpMax: 900));
        RunSeconds(1.1);
        Assert.Equal(Color.Black, all.Color);
    }

    [Fact]
    public void Trust_changes_are_published_and_the_older_record_counts()
    {
        var trust = FavorManager.Instance;
        trust.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy(1, 120, 3, 0, 0, 0, 2)]));
        trust.recv_intimacy_add_list_s2c(new intimacy_add_list_s2c([new hero_intimacy(1, 7, 1, 0, 0, 0, 0)]));
        List<(long, int)> events = [];
        EventCenterManager.Instance.register(EventCenterType.FAVOR_UPDAT, list => events.Add(((long)list[0]!, (int)list[1]!)));
        foreach (var (hero, points) in ((long, int)[])[(1, 150), (1, 140), (9, 50)]) trust.recv_intimacy_update_intimacy_s2c(new intimacy_update_intimacy_s2c(hero, points));
        Assert.Equal([(1, 30), (1, -10), (9, 0)], events);
        Assert.Null(trust.getDataById(9));
        trust.recv_intimacy_update_level_s2c(new intimacy_update_level_s2c(1, 5, 4, 1, 2, 3));
        Assert.Equal((5, 4, 2), (trust.getDataById(1)!.intimacy, trust.getDataById(1)!.level, trust.getDataById(1)!.day_gift_times));
        Assert.Equal([(1, false), (2, false), (3, false), (4, true), (5, true)], trust.getinfoList(3, 50101).ConvertAll(static gift => (gift.p_level, gift.p_islock)));
    }

    [Fact]
    public void New_trust_level_is_celebrated_even_if_the_next_one_is_already_reached()
    {
        var hero = AddWoundedHeroes()[0];
        FavorManager.Instance.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy(1, 400, 1, 0, 0, 0, 0)]));
        Windows.open(WndNameDefine.FAVOR_WND, [hero, true]);
        World.Run(40);
        var heart = Windows.getWndByname(WndNameDefine.FAVOR_WND)!.Node.Child("mainPanel/RightNode/TitleNode");
        FavorManager.Instance.recv_intimacy_update_level_s2c(new intimacy_update_level_s2c(1, 300, 2, 0, 0, 0));
        World.Step();
        Assert.True(heart.Child("favorSp1").Active);
        World.Run(120);
        Assert.Equal((false, "2", "300/250"), (heart.Child("favorSp1").Active, heart.Child("LevelLb").Get<UILabel>()!.Text, heart.Child("prograssBar/Label").Get<UILabel>()!.Text));
    }

    [Fact]
    public void Empty_infirmary_says_where_the_wounded_hero_is()
    {
        const int sayAh = 600203;
        var hurt = AddWoundedHeroes()[0];
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 30501, hp: 400, hpMax: 1000));
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(2, [new q(sayAh, 0, (int)TASK_STATE.UNFINISH, 0)], []));
        SallyManager.Instance.recv_sally_init_s2c(new([new(1, 101, [], [], [], (byte)SallyDefine.SallyStatus.Going, 100, 0, 0, [hurt.getValueInt64(ATTR_ID)])]));
        using var outbox = new Exploration.Outbox();
        Windows.open(WndNameDefine.CUREROOM_WND, [Infirmary]);
        Settle();
        Assert.DoesNotContain(outbox.Sent, static message => message is cure_hero_list_c2s);
        Assert.StartsWith("On errands: ", FlyWordManager.Instance.SystemTips[^1]);
    }
}
