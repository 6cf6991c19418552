using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.SallyDefine;
using static Client.WndNameDefine;

namespace Client.Tests.Modes;

public sealed class ErrandTests : WindowFixture
{
    static SallyManager Errands => SallyManager.Instance;

    [Opens(SALLY_INFO_WND)]
    static object?[] Offer() => [new SallyLevelData(CreateErrand(1))];

    [Opens(SALLY_RESULT_WND)]
    static object?[] Result() => [new sally_result_s2c(1, 1, [new(ResourceTypeDefine.ALPHA, 80, 0)], 1500)];

    static sally_data CreateErrand(int slot, SallyStatus status = SallyStatus.Idle, int kind = 101, params long[] heroes) =>
        new(slot, kind, [new(3, [1], 1, 1, 300), new(1, [5010120], 1, 3, 100)], [new(4, 20, 0)], [new(7, 30, 0)], (byte)status, 100, 0, 0, heroes);

    Node Open(string window, params object?[] arguments)
    {
        Windows.open(window, arguments);
        World.Run(40);
        return Windows.getWndByname(window)!.Node;
    }

    [Theory]
    [InlineData(0, 1000, 0)]
    [InlineData(500, 1000, 353)]
    [InlineData(1000, 1000, 1000)]
    [InlineData(1500, 1000, 1578)]
    [InlineData(2500, 1000, 1984)]
    [InlineData(3000, 1000, 2000)]
    [InlineData(1, 0, 2000)]
    [InlineData(0, 0, 0)]
    public void Team_strength_determines_the_success_rate_of_an_errand(long team, long errand, int rate) => Assert.Equal(rate, Errands.GetTaskBaseSucRate(team, errand));

    /// <summary>
    /// The team has a strength of 1,500, and the errand requires 1,000. Without a bonus, the errand takes an hour and costs ten stamina, and its
    /// success rate is 1,578 thousandths. The part above 1,000 is the chance of an extra reward.
    /// </summary>
    [Theory]
    [InlineData(SallyEffectType.TaskAddRate, 100, 1678, 3600, 10)]
    [InlineData(SallyEffectType.ReduceTime, 300, 1578, 2520, 10)]
    [InlineData(SallyEffectType.ReduceTime, 800, 1578, 1800, 10)]
    [InlineData(SallyEffectType.ReduceCost, 250, 1578, 3600, 7)]
    [InlineData(SallyEffectType.TaskExtraAddRate, 900, 2000, 3600, 10)]
    public void Fulfilled_condition_improves_an_errand_up_to_a_limit(SallyEffectType effect, int value, int rate, int seconds, int stamina)
    {
        var errand = new sally_data_protoItem { recommend_fight = 1000, costtime = 3600, costres = 10 };
        var plan = SallyPlan.Of(errand, 1500, [((int)effect, value)], Errands.GetCommonValue);
        Assert.Equal((rate, seconds, stamina), (plan.Rate, plan.Seconds, plan.Stamina));
    }

    [Fact]
    public void Extra_rewards_are_possible_only_if_success_is_certain() =>
        Assert.Equal(353, SallyPlan.Of(new sally_data_protoItem { recommend_fight = 1000 }, 500, [(4, 500)], Errands.GetCommonValue).Rate);

    [Fact]
    public void Heroes_are_busy_on_an_errand_but_not_when_only_selected()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1, SallyStatus.Going, 101, 7), CreateErrand(2, SallyStatus.Finish, 102, 8), CreateErrand(3)]));
        Errands.GetAllSallyLevelDatas()[2].DopreDestine([9]);
        Errands.GetAllSallyLevelDatas()[0].DopreDestine([9]);
        Assert.Equal((true, false, false, true), (Errands.GetHeroIsInSally(7), Errands.GetHeroIsInSally(8), Errands.GetHeroIsInSally(9), Errands.GetHeroIsInPredestine(9)));
        Assert.Equal([7, 8, 9], Errands.GetAllHerosInSally());
        Errands.recv_sally_update_list_s2c(new(1, [CreateErrand(3, SallyStatus.Idle, 105)]));
        Assert.False(Errands.GetHeroIsInPredestine(9));
        Assert.Equal([1, 3], Errands.GetAllSallyLevelDatas()[0].p_infos.ConvertAll(static condition => (int)condition.p_grade));
    }

    [Fact]
    public void Errand_board_ends_with_the_next_locked_place_and_remembers_its_menu()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(2, SallyStatus.Going), CreateErrand(1, SallyStatus.Finish)]));
        var window = Open(SALLY_WND).Get<SallyWnd>()!;
        Assert.Equal("1 2 3!", Cards(window));
        window.Node.GetAll<WoxDropMenu>().Single().SetData(DropMenuType.SALLYWND, (int)SallyWnd.SallyWndMenuType.Going);
        Assert.Equal("2", Cards(window));
        Windows.hide(SALLY_WND, false);
        Settle();
        Assert.Equal("2", Cards(Open(SALLY_WND).Get<SallyWnd>()!));
        Assert.Empty(Errors);

        static string Cards(SallyWnd window) =>
            string.Join(' ', window.GetAllCellDatas().Select(static card => $"{card.GetSallyId()}{(card.p_isempty ? "!" : "")}"));
    }

    /// <summary>When a hero leaves the team, the next one moves to the same position, where a second click would hit.</summary>
    [Fact]
    public void Double_click_adds_or_removes_only_one_hero()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20301), Heroes.Heroes.Of(2, 20401));
        Errands.recv_sally_init_s2c(new([CreateErrand(1, kind: 103)]));
        var window = Open(SALLY_INFO_WND, Errands.GetAllSallyLevelDatas()[0]).Get<SallyInfoWnd>()!;
        foreach (var (hero, team) in ((long, string)[])[(1, "1"), (2, "1 2")])
        {
            DoubleClick(window.Node.GetAll<SallyChooseCell>().Single(cell => hero.Equals(cell.GetDataId())));
            Assert.Equal(team, Team());
        }
        DoubleClick(window.Node.GetAll<SallyHadChooseCell>()[0]);
        Assert.Equal("2", Team());

        string Team() => string.Join(' ', ((long[])[1, 2]).Where(window.GetIsHadChoosedHeroId));

        void DoubleClick(SallyHeroCell cell)
        {
            var tile = cell.Node.GetAll<BaseHeroCell>().Single().Node.Child("node");
            Hand.Click(tile);
            Hand.Click(tile);
            World.Run(10);
        }
    }

    [Fact]
    public void Back_key_closes_an_open_menu_before_its_window()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1, SallyStatus.Finish)]));
        var menu = Open(SALLY_WND).GetAll<WoxDropMenu>().Single().Node;
        Hand.Click(menu.Child("Sort"));
        Assert.True(menu.Child("Sort/bgsp").Active);
        Windows.OnCurWndBackClose();
        Assert.Equal((false, true), (menu.Child("Sort/bgsp").Active, Windows.isOpen(SALLY_WND)));
        Windows.OnCurWndBackClose();
        Settle();
        Assert.False(Windows.isOpen(SALLY_WND));
    }

    [Theory]
    [InlineData(1, 1, "Extra reward 55%", "cuowu_1")]
    [InlineData(1, 2, "Extra reward 55%", "xuanzeduigou_1")]
    [InlineData(0, 0, null, null)]
    public void Errand_result_is_marked_and_only_a_success_opens_a_window(byte result, int rewards, string? chance, string? mark)
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1, SallyStatus.Finish)]));
        var note = Open(SALLY_WND).GetAll<SallyCell>().First().Node.Child("action/sallynode/resultnode");
        Errands.recv_sally_result_s2c(new(1, result, [.. Enumerable.Repeat(new rw(4, 20, 0), rewards)], 1555));
        World.Run(10);
        Assert.True(note.Active);
        if (chance is not null) Assert.Equal(chance, note.Child("extrarate/extrarateLb").Get<UILabel>()!.Text);
        World.Run(24);
        if (mark is not null) Assert.Equal(mark, note.Child("extrarate/conditionSp").Get<UISprite>()!.SpriteName);
        World.Run(60);
        Assert.Equal((result == 1, false), (Windows.isOpen(SALLY_RESULT_WND), note.ActiveInHierarchy));
        if (result == 1) Assert.Equal(rewards == 1, Windows.getWndByname(SALLY_RESULT_WND)!.Node.Child("winnode/noExtraLb").Active);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Several_errands_are_claimed_at_once_with_one_reward_window()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1, SallyStatus.Finish), CreateErrand(2, SallyStatus.Finish), CreateErrand(3)]));
        var board = Open(SALLY_WND);
        var all = board.FindDescendant("claimAllBtn")!;
        Assert.True(all.Active);
        Hand.Click(all);
        foreach (var slot in (int[])[1, 2])
        {
            Errands.recv_sally_update_list_s2c(new((byte)SallyUpdateType.Check_Result, [CreateErrand(slot)]));
            Errands.recv_sally_result_s2c(new(slot, 1, [new rw(4, 20, 0)], 900));
        }
        Assert.False(all.Active);
        World.Run(120);
        Assert.Equal((false, true), (Windows.isOpen(SALLY_RESULT_WND), Windows.isOpen(BOX_REWARD_SUCCESS_WND)));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Errands_that_arrive_while_the_board_is_covered_appear_on_it()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1)]));
        var board = Open(SALLY_WND);
        Open(SALLY_INFO_WND, Errands.GetAllSallyLevelDatas()[0]);
        Assert.False(board.ActiveInHierarchy);
        Errands.recv_sally_reinit_s2c(new([CreateErrand(1), CreateErrand(2, kind: 104), CreateErrand(3)]));
        Windows.hide(SALLY_INFO_WND, false);
        Settle();
        Assert.Equal([1, 2, 3, 4], board.GetAll<SallyCell>().Select(static cell => cell.GetDataId()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Replaced_errand_is_shown_at_once_during_the_team_choice()
    {
        Errands.recv_sally_init_s2c(new([CreateErrand(1)]));
        var window = Open(SALLY_INFO_WND, Errands.GetAllSallyLevelDatas()[0]);
        Assert.Equal("A lost mushroom", Title());
        Errands.recv_sally_update_list_s2c(new(1, [CreateErrand(1, SallyStatus.Idle, 104)]));
        Assert.Equal("Letters for the Pass", Title());
        Errands.recv_sally_reinit_s2c(new([CreateErrand(1, SallyStatus.Idle, 105)]));
        Assert.Equal("Count the cacti", Title());
        Errands.recv_sally_reinit_s2c(new([CreateErrand(1, SallyStatus.Going, 105)]));
        Settle();
        Assert.False(Windows.isOpen(SALLY_INFO_WND));

        string Title() => window.Child("infonode/titlenode/titleLb").Get<UILabel>()!.Text;
    }

    [Fact]
    public void Replaced_errand_for_fewer_heroes_keeps_the_first_ones_without_a_message()
    {
        const int forTwo = 104, forOne = 101;
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 50101), Heroes.Heroes.Of(2, 40101));
        Errands.recv_sally_init_s2c(new([CreateErrand(1, kind: forTwo)]));
        Errands.GetAllSallyLevelDatas()[0].DopreDestine([1, 2]);
        var window = Open(SALLY_INFO_WND, Errands.GetAllSallyLevelDatas()[0]).Get<SallyInfoWnd>()!;
        Assert.True(window.GetIsHadChoosedHeroId(2));
        Errands.recv_sally_update_list_s2c(new(1, [CreateErrand(1, SallyStatus.Idle, forOne)]));
        Assert.Equal((true, false), (window.GetIsHadChoosedHeroId(1), window.GetIsHadChoosedHeroId(2)));
        Assert.Empty(FlyWordManager.Instance.SystemTips);
    }
}
