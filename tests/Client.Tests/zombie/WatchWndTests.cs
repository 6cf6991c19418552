using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Zombies;

public sealed class WatchWndTests : WindowFixture
{
    const int Level = 12;
    const long OwnId = 7, Friend = 8;

    static int CurrentTime => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    static ZombieBossManager Bosses => ZombieBossManager.Instance;

    static zombie_boss_member Member(long role, string name, byte tag, long damage) => new(new display_role(role, name, 9, 0, 0, 0), tag, 1, damage, 0);

    static zombie_boss_info_s2c Boss(long hp, byte rewards = 0) =>
        new(new zombie_boss(OwnId, Level, hp, CurrentTime), [Member(OwnId, "Ida", 1, 500), Member(Friend, "Otis", 2, 900)], rewards, 0);

    [Opens(WndNameDefine.ZOMBIE_BOSS_WND)]
    static object?[] BossArguments() => [new ZombieBossInfoData(Boss(9_000))];

    [Opens(WndNameDefine.ZOMBIE_BOSSREWARD_WND)]
    static object?[] RewardArguments() => [Level];

    [Opens(WndNameDefine.ZOMBIE_AID_WND)]
    static object?[] AidArguments() => [OwnId];

    [Opens(WndNameDefine.ZOMBIE_FRIENDBOSS_WND)]
    static object?[] FriendBossArguments() =>
    [
        new zombie_friend_boss(8, Level, CurrentTime, "Otis", 3, 9_000, 0),
        new zombie_friend_boss(9, Level, CurrentTime - 100_000, "Petra", 2, 9_000, 0),
        new zombie_friend_boss(10, Level, CurrentTime, "Lumi", 1, 0, 1),
    ];

    [Opens(WndNameDefine.ZOMBIE_TIDE_INFO_WND)]
    static object?[] Group() => [new ZombieTideRemainsPointVo(new zombie_tide_remains_point(1, 70070, 121_000 + Level, 1, 640))];

    public WatchWndTests() => MainCharManager.Instance.initBaseData(new o(OwnId, []));

    Node Open(string window, params object?[] arguments)
    {
        Windows.open(window, arguments);
        Settle();
        return Windows.getWndByname(window)!.Node;
    }

    static string TextAt(Node node, string path) => node.Child(path).Get<UILabel>()!.Text;

    string[] Rows(Node list) => [.. list.GetAll<QorBaseCell>().Where(static cell => cell is ZombieBossPlayerCell or FriendBossCell).OrderByDescending(static cell => cell.Node.LocalPosition.Y)
        .Select(static cell => cell is FriendBossCell ? TextAt(cell.Node, "bg/ContentNode/nameLb") : TextAt(cell.Node, "node/bgtex/nameLb"))];

    [Fact]
    public void Group_window_shows_the_enemies_level() =>
        Assert.Matches($"^Enemies: level {Level} \\(×[1-9]\\)$", TextAt(Open(WndNameDefine.ZOMBIE_TIDE_INFO_WND, Group()), "shownode/leftnode/foesLb"));

    [Fact]
    public void Defeated_boss_is_shown_falling_before_the_next_one_appears()
    {
        var window = Open(WndNameDefine.ZOMBIE_BOSS_WND, BossArguments());
        var (left, info) = (window.Child("lefttop"), window.Child("infonode"));
        // The rows keep the order in which the server sent them.
        Assert.Equal(["Ida", "Otis"], Rows(left));
        Assert.True(info.Child("timenode").Active);
        Bosses.recv_zombie_boss_member_hurt_boss_s2c(new(0, Friend, 9_000, 2, 9_900, 0));
        World.Step();
        Assert.Equal(["Ida", "Otis"], Rows(left));
        Assert.Equal((true, false, false), (info.Child("successnode").Active, info.Child("timenode").Active, window.Child("righttop/aidBtn").Active));
        Assert.True(info.Child("challengeBtn").Active, "the button for the defeated boss's reward is hidden");
        Assert.Contains(info.Child("flynode").GetAll<ZombieBossHurtFlyCell>(), static cell => TextAt(cell.Node, "tipLb").Contains("Otis"));
        World.Run(90);
        Assert.DoesNotContain(info.Child("flynode").GetAll<ZombieBossHurtFlyCell>(), static cell => cell.Node.ActiveInHierarchy);

        Bosses.recv_zombie_boss_info_s2c(new(new zombie_boss(Friend, Level + 3, 5_000, CurrentTime), [Member(Friend, "Otis", 1, 0)], 0, 0));
        Settle();
        Assert.Equal((false, $"Lv {Level + 3}"), (info.Child("successnode").Active, TextAt(info, "levelLb")));
        Assert.Equal(["Otis"], Rows(left));
        Assert.Empty(Errors);
    }

    [Fact]
    public void List_of_walls_can_be_limited_to_calls_for_help()
    {
        var window = Open(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, FriendBossArguments());
        Assert.Equal(["Otis", "Petra", "Lumi"], Rows(window));
        Hand.Click(window.Child("NormalNode/BottomNode/chooseBtn"));
        World.Step();
        Assert.Equal(["Otis"], Rows(window));
        Windows.hide(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, false);
        window = Open(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, FriendBossArguments());
        Assert.Equal(["Otis"], Rows(window));
        Hand.Click(window.Child("NormalNode/BottomNode/chooseBtn"));
        Bosses.recv_zombie_boss_friend_list_s2c(new([]));
        Settle();
        Assert.True(window.Child("NoneNode").Active);
    }

    [Fact]
    public void Missing_list_of_walls_can_be_requested_again()
    {
        var button = Open(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, FriendBossArguments()).Child("NormalNode/BottomNode/UpdateBtn");
        using var outbox = new Exploration.Outbox();
        Hand.Click(button);
        Hand.Click(button);
        Assert.Single(outbox.Sent);
        World.Run(4 * Clock.FramesPerSecond);
        Hand.Click(button);
        Assert.Equal(2, outbox.Sent.Count);
    }

    [Theory]
    [InlineData(1, 40, 0.4, 0)]
    [InlineData(2, 55, 1, 0.5)]
    public void Gloom_bars_are_shown_below_the_current_stage(byte stage, int danger, float yellow, float red)
    {
        ZombieTideManager.Instance.recv_zombie_tide_degree_update_s2c(new(stage, new zombie_tide_danger(stage, danger)));
        var stages = Open(WndNameDefine.ZOMBIE_TIDE_WND).Child("shownode/stagenode");
        Assert.Equal((yellow, red), (stages.Child("progress/normal/yellowbarsp").Get<UIProgressBar>()!.Value, stages.Child("progress/normal/redbarsp").Get<UIProgressBar>()!.Value));
        Assert.InRange(HeightOf($"stage{stage}") - HeightOf("progress"), 60, 70);
        Assert.True(HeightOf($"stage{stage}") - HeightOf($"stage{stage + 1}") > 100);

        float HeightOf(string node) => stages.Child(node).LocalPosition.Y;
    }

    [Fact]
    public void Beginning_night_is_announced_over_other_windows()
    {
        Open(WndNameDefine.ZOMBIE_AID_WND, OwnId);
        var before = FlyWordManager.Instance.SystemTips.Count;
        ZombieManager.Instance.recv_zombie_tide_alert_start_s2c(new(CurrentTime));
        ZombieManager.Instance.recv_zombie_update_stage_s2c(new((byte)ZombieDefine.ZombieStage.PREPARE));
        Assert.Collection(FlyWordManager.Instance.SystemTips.Skip(before), static tip => Assert.Contains(LanguageManager.Instance.getLanStr("ZOMBIETIDE_ALERT_TIME_STR"), tip),
            static tip => Assert.EndsWith(LanguageManager.Instance.getLanStr("ZOMBIETIDE_INSIDE_STR"), tip));
    }

    [Fact]
    public void Rewards_of_the_night_are_shown_as_totals()
    {
        var siege = ZombieManager.Instance;
        siege.recv_zombie_tide_start_s2c(new(1, 0, [new rw(ResourceTypeDefine.ELECTOR, 20, 0)]));
        var window = Open(WndNameDefine.ZOMBIEREGISTWND);
        siege.recv_zombie_update_tide_acc_rewards_s2c(new([new rw(ResourceTypeDefine.ELECTOR, 45, 0), new rw(ResourceTypeDefine.ESSENCE, 3, 0), new rw(ResourceTypeDefine.ITEM_PROTO_ID_STONE, 1, 0)]));
        siege.recv_zombie_update_tide_progress_s2c(new(999));
        siege.recv_zombie_update_last_bomb_timestamp_s2c(new(CurrentTime));
        World.Run(27);
        Assert.Equal(("99%", "15"), (TextAt(window, "topmiddle/middlepos/progressbg/percentLb"), TextAt(window, "bottomright/pos/fire/cd/cdLb")));
        World.Run(120);
        Assert.Equal("45", TextAt(window, "topright/toprightpos/resnode/resnode1/numLb"));
        // Counters are only shown for resources that the player has received.
        Assert.Equal([true, true, false, false, false], Enumerable.Range(1, 5).Select(i => window.Child($"topright/toprightpos/resnode/resnode{i}").Active));
        World.Run(330);
        Assert.False(window.Child("bottomright/pos/fire/cd").Active);
    }
}
