using Client.Tests.Windows;
using Engine;
using static Shared.TASK_STATE;

namespace Client.Tests.Tasks;

public sealed class AchievementTests : WindowFixture
{
    // IDs of achievements
    const int Guests = 400101, Tusk = 402101, Mossback = 402201, Practice = 403101, OldHands = 403401;
    const int GoalOfThree = 404101, Hidden = 401901, HighestGrade = 400106;

    static TaskManager Tasks => TaskManager.Instance;

    static void SetAchievements(params (int Id, int Value, TASK_STATE State)[] achievements) =>
        Tasks.recv_quest_init_s2c(new quest_init_s2c([.. achievements.Select(static each => new q(each.Id, each.Value, (int)each.State, 0))], []));

    static void SetGlory(int glory) => MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT, glory);

    T Open<T>(string name, params object?[] list) where T : BaseWnd
    {
        Assert.True(Windows.open(name, list));
        Settle();
        return Assert.IsType<T>(Windows.getWndByname(name));
    }

    static T[] Rows<T>(BaseWnd window) where T : QorBaseCell =>
        [.. window.Node.GetAll<T>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => cell.index)];

    static int[] VisibleIds(BaseWnd window) => [.. Rows<AchievementCell>(window).Select(static row => (int)row.GetDataId()!)];

    static string PercentText(BaseWnd window) => Rows<AchievementCell>(window)[0].Node.Child("bg/IconNode/Comlete/Label").Get<UILabel>()!.Text;

    static int[] TabsWithBadge(BaseWnd window) =>
        [.. window.Node.GetAll<BaseIconTab>().Single().getAllCells().Index().Where(static tab => tab.Item.Child("tips").Active).Select(static tab => tab.Index)];

    [Fact]
    public void Achievements_open_at_a_claimable_reward_or_the_requested_entry()
    {
        SetAchievements((Guests, 0, UNFINISH), (Mossback, 0, UNFINISH), (Tusk, 1, UNRECEIVED), (Practice, 0, UNFINISH), (OldHands, 0, UNFINISH), (GoalOfThree, 3, UNRECEIVED));
        var window = Open<AchievementWnd>(WndNameDefine.ACHIEVE_WND);
        Assert.Equal([Tusk, Mossback], VisibleIds(window));
        Assert.Equal([2, 4], TabsWithBadge(window));
        Windows.open(WndNameDefine.ACHIEVE_WND, [OldHands]);
        Settle();
        Assert.Equal([Practice, OldHands], VisibleIds(window));
        SetAchievements((Guests, 0, UNFINISH));
        Windows.open(WndNameDefine.ACHIEVE_WND, []);
        Settle();
        Assert.Equal([Guests], VisibleIds(window));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Hidden_achievements_appear_when_reached_and_claimed_ones_stay_last()
    {
        const int Battles = 401101, Next = 401102;
        SetAchievements((Battles, 10, UNRECEIVED), (Hidden, 0, UNFINISH));
        var window = Open<AchievementWnd>(WndNameDefine.ACHIEVE_WND);
        Assert.Equal([Battles], VisibleIds(window));
        Tasks.recv_quest_update_s2c(new quest_update_s2c([new q(Hidden, 1, (int)UNRECEIVED, 0), new q(Battles, 10, (int)HISTORY, 0)]));
        Tasks.recv_quest_add_data_s2c(new quest_add_data_s2c([new q(Next, 10, (int)UNFINISH, 0)]));
        Settle();
        Assert.Equal([Hidden, Next, Battles], VisibleIds(window));
        Tasks.recv_quest_delete_data_s2c(new quest_delete_data_s2c([Hidden]));
        World.Run(30);
        Assert.Equal([Next, Battles], VisibleIds(window));
    }

    [Fact]
    public void Achievement_list_keeps_its_scroll_position()
    {
        SetAchievements([.. Enumerable.Range(1, 6).Select(static step => (401100 + step, 0, UNRECEIVED)), .. Enumerable.Range(1, 5).Select(static step => (401200 + step, 0, UNRECEIVED))]);
        var window = Open<AchievementWnd>(WndNameDefine.ACHIEVE_WND);
        var list = window.Node.GetAll<QorGridList>().Single();
        list.DirectToIndex(5);
        var position = list.Node.LocalPosition;
        Tasks.recv_quest_update_s2c(new quest_update_s2c([new q(401105, 0, (int)HISTORY, 0)]));
        Settle();
        Assert.Equal(position, list.Node.LocalPosition);
        Assert.DoesNotContain(401105, VisibleIds(window));
    }

    [Theory]
    [InlineData(1, UNFINISH, "33%")]
    [InlineData(2, UNFINISH, "66%")]
    [InlineData(3, UNRECEIVED, "100%")]
    [InlineData(0, HISTORY, "100%")]
    public void Progress_is_shown_in_whole_percent(int value, TASK_STATE state, string percent)
    {
        SetAchievements((GoalOfThree, value, state));
        Assert.Equal(percent, PercentText(Open<AchievementWnd>(WndNameDefine.ACHIEVE_WND, GoalOfThree)));
    }

    [Fact]
    public void Glory_opens_each_chest_once()
    {
        var first = achieve_box_proto.Instance.FindById(1)!.needpoint;
        SetGlory(first - 1);
        Assert.False(Tasks.GetAchieveMentTipShow());
        SetGlory(first);
        Assert.True(Tasks.GetAchieveMentTipShow());
        var window = Open<AchieveRewardWnd>(WndNameDefine.ACHIEVEREWARD_WND);
        Assert.Equal((true, false), Look(0));
        Assert.Equal((true, false), Look(1));
        Tasks.recv_achieve_box_add_recved_s2c(new achieve_box_add_recved_s2c(1));
        Assert.Equal((false, true), Look(0));
        Assert.False(Tasks.GetAchieveMentTipShow());
        Assert.Equal([], Errors);

        (bool, bool) Look(int row)
        {
            var bg = Rows<AchieveRewardCell>(window)[row].Node.Child("bg");
            return (bg.Child("BtnNode").Active, bg.Child("CompleteNode").Active);
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 6)]
    public void Chest_list_starts_at_the_first_closed_chest(int opened, int first)
    {
        Tasks.recv_achieve_box_init_s2c(new achieve_box_init_s2c([.. Enumerable.Range(1, opened)]));
        Assert.Equal(first, Rows<AchieveRewardCell>(Open<AchieveRewardWnd>(WndNameDefine.ACHIEVEREWARD_WND))[0].GetDataId());
    }

    [Fact]
    public void Delayed_achievement_banner_covers_no_window_title()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        LoadingManager.Instance.ShowLoading(LoadingDefine.LoadingType.CHANGE_SCENE);
        Tasks.recv_quest_complete_s2c(new quest_complete_s2c(Tusk, 1));
        RunSeconds(0.9f);
        LoadingManager.Instance.clearAllLoading();
        // After the loading screen has closed, it takes a moment until the first window opens. If the banner appeared in this moment, it would cover
        // the window's title.
        RunSeconds(0.3f);
        Open<ExplainWnd>(WndNameDefine.EXPLAIN_WND, (int)ExplainDefine.ExplainType.Bar);
        RunSeconds(2.5f);
        Assert.False(TipsManager.Instance.GetIsHadTip());
        Windows.hide(WndNameDefine.EXPLAIN_WND, true);
        RunSeconds(2.5f);
        Assert.True(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Achievement_banner_waits_until_the_reward_window_is_closed()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        // The server's response contains a message about the achievement and a message about the items, in either order.
        Tasks.recv_quest_complete_s2c(new quest_complete_s2c(Tusk, 1));
        ItemManager.Instance.ShowAfter(0.3f, [new rw(ResourceTypeDefine.GOLD, 30, 0)]);
        RunSeconds(3);
        Assert.Equal((true, false), (Windows.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), TipsManager.Instance.GetIsHadTip()));
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, true);
        RunSeconds(2.5f);
        Assert.True(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Each_achievement_banner_is_shown_for_its_full_time_before_the_next()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        Tasks.recv_quest_complete_s2c(new quest_complete_s2c(HighestGrade, 1));
        // Achievements that concern heroes are not announced immediately. They wait until a new hero's arrival has been shown, or until the next
        // achievement.
        Assert.False(TipsManager.Instance.GetIsHadTip());
        Tasks.recv_quest_complete_s2c(new quest_complete_s2c(Tusk, 1));
        Assert.Equal(("Full house", "gaoji"), Shown());
        Assert.False(TakesTouches());
        RunSeconds(1.1f);
        Assert.True(TakesTouches());
        RunSeconds(2);
        Assert.Equal(("Mind the tusks", "diji"), Shown());
        RunSeconds(1);
        Tasks.recv_quest_complete_s2c(new quest_complete_s2c(GoalOfThree, 1));
        RunSeconds(2.5f);
        Assert.True(TipsManager.Instance.GetIsHadTip());
        RunSeconds(0.7f);
        Assert.False(TipsManager.Instance.GetIsHadTip());

        static Node Banner() => UIManager.Instance.popWndLayer!.GetAll<AchieveTips>().Single().Node;

        // Whether the banner takes clicks. At first, clicks pass through it, since the player may not have seen it appear.
        static bool TakesTouches() => Banner().Child("clickArea") is var area && area.Get<HitBox>()!.Accepts(new(area.Position.X, area.Position.Y));

        static (string, string) Shown()
        {
            var tip = Banner().Child("bg");
            return (tip.Child("NameLb").Get<UILabel>()!.Text, tip.Child("LevelBgSp").Get<UISprite>()!.SpriteName);
        }
    }
}
