using Client.Tests.Windows;
using Engine;
using static Client.Tests.Heroes.Heroes;

namespace Client.Tests.Tasks;

public sealed class HeroTaskTests : WindowFixture
{
    const int Walk = 520301, Harvest = 520302, TimeLimitSeconds = 43200;

    static TaskManager Tasks => TaskManager.Instance;

    static hero_time_q HeroRequest(long hero, int task, int accepted = 0, int finish = 0, int value = 0) => new(hero, task, (byte)accepted, value, 0, finish);

    TaskWnd Open(params hero_time_q[] wishes)
    {
        SetOwned(Of(1, 20301), Of(2, 20401), Of(3, 20101));
        Tasks.recv_hero_time_quest_init_s2c(new hero_time_quest_init_s2c(wishes, 0));
        Assert.True(Windows.open(WndNameDefine.TASK_WND, [2]));
        Settle();
        Assert.Equal([], Errors);
        return Assert.IsType<TaskWnd>(Windows.getWndByname(WndNameDefine.TASK_WND));
    }

    static long[] VisibleHeroIds(BaseWnd window) => [.. Rows(window).Select(static row => (long)row.GetDataId()!)];

    static IEnumerable<HeroTaskCell> Rows(BaseWnd window) =>
        window.Node.GetAll<HeroTaskCell>().Where(static cell => cell.Node.ActiveInHierarchy).OrderBy(static cell => cell.index);

    /// <summary>A hero's task that is completed exactly at its time limit counts as overdue.</summary>
    [Theory]
    [InlineData(0, 0, "0/1", false, true, true)]
    [InlineData(1, 0, "0/1", true, true, true)]
    [InlineData(1, TimeLimitSeconds - 1, "Thank you", true, true, false)]
    [InlineData(1, TimeLimitSeconds, "Too late", true, false, true)]
    public void Hero_task_shows_what_can_be_gained_and_lost(int accepted, int finish, string state, bool canGoOn, bool gain, bool loss)
    {
        var row = Rows(Open(HeroRequest(1, Walk, accepted, finish))).Single().Node.Child("bg");
        Assert.Equal((canGoOn, !canGoOn, gain, loss), (row.Child("CompleteNode").Active, row.Child("BtnNode").Active, row.Child("Acceptnode").Active, row.Child("Refusenode").Active));
        Assert.Equal(state, row.Child("CompleteNode/Comlete/Label").Get<UILabel>()!.Text);
        Assert.Equal(gain ? "If not" : "Trust", row.Child("Refusenode/Label").Get<UILabel>()!.Text);
        Assert.Equal(!canGoOn || !loss, TaskTab.RegularTabs.Single(static tab => tab.Type == TASK_TYPE.HEROTASK).HasBadge);
        if (finish > 0) Assert.Equal(gain ? "Claim" : "Close", row.Child("CompleteNode/CompleteBtn").GetAll<UILabel>().Single().Text);
    }

    [Fact]
    public void Hero_is_marked_only_where_an_accepted_task_counts()
    {
        Open(HeroRequest(1, Walk, accepted: 1), HeroRequest(2, Harvest), HeroRequest(3, Walk, accepted: 1, finish: 5));
        var marked =
            from hero in HeroListManager.Instance.getAllHeroData()
            from type in (HeroCellOpenType[])[HeroCellOpenType.FAVOR_TASK_EXPLORE, HeroCellOpenType.FAVOR_TASK_HONOR, HeroCellOpenType.FAVOR_TASK_WND]
            where Tasks.testFavorTask(hero, type)
            select (hero.getValueInt64(AttrKeyDefine.ATTR_ID), type);
        Assert.Equal([(1, HeroCellOpenType.FAVOR_TASK_EXPLORE), (1, HeroCellOpenType.FAVOR_TASK_WND)], marked);
    }

    [Fact]
    public void Hero_who_asks_for_an_errand_is_marked_when_preparing_one()
    {
        SetOwned(Of(1, 20301), Of(2, 20401));
        Tasks.recv_hero_time_quest_init_s2c(new hero_time_quest_init_s2c([HeroRequest(1, Harvest, accepted: 1), HeroRequest(2, Walk, accepted: 1)], 0));
        SallyManager.Instance.recv_sally_init_s2c(new([new sally_data(1, 101, [], [new(4, 20, 0)], [new(7, 30, 0)], (byte)SallyDefine.SallyStatus.Idle, 100, 0, 0, [])]));
        Assert.True(Windows.open(WndNameDefine.SALLY_INFO_WND, [SallyManager.Instance.GetAllSallyLevelDatas()[0]]));
        Settle();
        var marked = Windows.getWndByname(WndNameDefine.SALLY_INFO_WND)!.Node.GetAll<SallyChooseCell>()
            .Where(static cell => cell.Node.ActiveInHierarchy && cell.Node.GetAll<BaseHeroCell>().Single().Node.Child("node/FavorNode").Active).Select(static cell => cell.GetDataId());
        Assert.Equal([1L], marked.Cast<long>());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(530102, WndNameDefine.HEROMATION_WND)]
    [InlineData(520602, WndNameDefine.FAVOR_WND)]
    public void Hero_task_leads_to_its_hero(int wish, string window)
    {
        var row = Rows(Open(HeroRequest(3, wish, accepted: 1))).Single();
        Hand.Click(row.Node.Child("bg/CompleteNode/CompleteBtn"));
        Settle();
        var shown = Windows.getWndByname(window)!.Node.GetAll<HeroInfoPanel>().Single();
        Assert.Equal(3, Assert.IsType<BaseData>(shown.GetData(), exactMatch: false).getValueInt64(AttrKeyDefine.ATTR_ID));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Task_of_a_hero_who_wants_to_learn_opens_the_training_unless_the_hero_is_exploring(bool isExploring)
    {
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, (int)BuildingDefine.BuildingType.TRAINING, 70070,
            1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        var row = Rows(Open(HeroRequest(3, 520502, accepted: 1))).Single();
        if (isExploring)
            ExploreManager.Instance.recv_explore_init_s2c(new explore_init_s2c([], 1, [], [new battle_hero_status(3, 2, new display_hero(), [])], [], 0));
        Hand.Click(row.Node.Child("bg/CompleteNode/CompleteBtn"));
        Settle();
        var training = Windows.getWndByname(WndNameDefine.HEROLEVELUP_WND);
        Assert.Equal((isExploring, !isExploring), (DialogManager.Instance.CommonDialog is not null, training is not null));
        if (training is not null) Assert.StartsWith("Pim", training.Node.Child("rightNode/content/RoleInfo/nameLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Finished_hero_task_disappears_after_showing_the_trust()
    {
        var window = Open(HeroRequest(1, Walk), HeroRequest(2, Harvest, accepted: 1, finish: 5));
        Assert.Equal([2, 1], VisibleHeroIds(window));
        FavorManager.Instance.recv_intimacy_init_s2c(new intimacy_init_s2c([new hero_intimacy { heroid = 1 }, new hero_intimacy { heroid = 2 }]));

        FavorManager.Instance.recv_intimacy_update_intimacy_s2c(new intimacy_update_intimacy_s2c(2, 15));
        Tasks.recv_hero_time_quest_delete_s2c(new hero_time_quest_delete_s2c(2));
        Assert.Equal("+15", Rows(window).First().Node.Child("bg/FlyGo/Label").Get<UILabel>()!.Text);
        Assert.Equal([2, 1], VisibleHeroIds(window));
        RunSeconds(1);
        Assert.Equal([1], VisibleHeroIds(window));

        // A gift changes a hero's trust, as a completed task does, but must not end any task.
        FavorManager.Instance.recv_intimacy_update_intimacy_s2c(new intimacy_update_intimacy_s2c(1, 10));
        RunSeconds(1);
        Assert.Equal([1], VisibleHeroIds(window));
        Assert.Equal([], Errors);
    }
}
