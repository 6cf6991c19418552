using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Modes;

public sealed class TowerTests : WindowFixture
{
    const int Mill = 1, Helper = TowerRows.FirstLoanHeroId;

    static AdventureManager Towers => AdventureManager.Instance;

    [Opens(WndNameDefine.ADVENTURE_ENTER_WND)]
    static object?[] Cards()
    {
        ReceiveProgress(103);
        return [];
    }

    [Opens(WndNameDefine.ADVENTURE_WND)]
    static object?[] Tower() => [Entrance(103)];

    [Opens(WndNameDefine.ADVENTURE_HISTORY_WND)]
    static object?[] History() => [new adventure_lineup_s2c([], [new(101, 1, 1_800_000_000, new display_role(1, "Otis", 9, 0, 0, 0), [new display_hero(1, 50101, 9, 0)])])];

    [Opens(WndNameDefine.ADVENTURE_ASSISTANT_WND)]
    static object?[] Helpers() => [new AdventureAssistantWndData([new AdventureAssistVo(Assist(102))], 0)];

    [Opens(WndNameDefine.ADVENTURE_ASSISTANT_APPEAR_WND)]
    static object?[] New() => [102];

    [Opens(WndNameDefine.ADVENTURE_ASSISTANT_TARGET_WND)]
    static object?[] Goals() => [new AdventureAssistVo(Assist(102)), Vector3.Zero];

    static AdventureEntranceVo Entrance(int passed) => new(new adventure_entrance(Mill, 2, 0, passed));

    static adventure_assist Assist(int floor, byte gift = 0, byte isNew = 0) =>
        new(floor, Helper, 0, [new(1, 900001, 0), new(2, 900003, 4), new(3, 900004, 0)], gift, isNew);

    static void ReceiveProgress(int passed, byte state = 2, int left = 0, params adventure_assist[] helpers) =>
        Towers.recv_adventure_init_s2c(new([new(Mill, state, left, passed), new(2, 0, 30, 0)], [101], [new(Mill, [7, 8])], helpers));

    /// <summary>The player has passed all floors up to 103, and has claimed only the reward of floor 101.</summary>
    [Theory]
    [InlineData(101, true, true, false)]
    [InlineData(102, true, true, true)]
    [InlineData(103, true, true, true)]
    [InlineData(104, true, false, false)]
    [InlineData(105, false, false, false)]
    [InlineData(201, true, false, false)]
    public void Last_passed_floor_decides_which_floors_are_open_and_have_rewards(int floor, bool isOpen, bool isPassed, bool pays)
    {
        ReceiveProgress(103);
        Assert.Equal((isOpen, isPassed, pays), (Towers.GetLevelIsOpen(floor), Towers.GetLevelPassRewardIsCanGet(floor), Towers.GetLevelPassRewardIsCanGetAndNotGet(floor)));
    }

    [Fact]
    public void Closed_tower_shows_a_countdown_and_opens_at_the_next_floor()
    {
        ReceiveProgress(102, 0, 30);
        Towers.OpenAdventure(Mill);
        Settle();
        var window = (AdventureWnd)Windows.getWndByname(WndNameDefine.ADVENTURE_WND)!;
        Assert.True(window.GetIsChooseChapter(102));
        var button = window.Node.Child("infonode/challengeBtn/btnLb").Get<UILabel>()!;
        RunSeconds(40);
        Assert.Equal("Opens in 00:00:00", button.Text);
        Towers.recv_adventure_entrance_update_s2c(new([new(2, 1, 90, 0)]));
        Assert.Equal("Opens in 00:00:00", button.Text);
        Towers.recv_adventure_entrance_update_s2c(new([new(Mill, 1, 90, 0)]));
        Assert.Equal("Climb", button.Text);
        Towers.recv_adventure_add_recved_box_s2c(new(101));
        Assert.True(window.GetIsChooseChapter(102));
        // The player has passed floor 102, but has not claimed the reward for the first victory there yet. The mark for this reward must be visible.
        var mark = window.Node.Child("righttop/firstdropBtn/wonSp");
        Assert.True(mark.Active);
        Towers.recv_adventure_add_recved_box_s2c(new(102));
        Assert.True(window.GetIsChooseChapter(103));
        Assert.False(mark.Active);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Selected_floor_stays_selected_after_a_reconnect()
    {
        ReceiveProgress(103);
        Towers.OpenAdventure(Mill);
        Settle();
        var window = (AdventureWnd)Windows.getWndByname(WndNameDefine.ADVENTURE_WND)!;
        window.OnChooseCell(104);
        Towers.recv_adventure_reinit_s2c(new([new(Mill, 2, 0, 103)], [101], [], []));
        Settle();
        Assert.True(window.GetIsChooseChapter(104));
    }

    [Fact]
    public void Unclaimed_reward_is_marked_while_the_next_floor_is_selected()
    {
        ReceiveProgress(102);
        Towers.BackFormBattle(102, true);
        Settle();
        var window = (AdventureWnd)Windows.getWndByname(WndNameDefine.ADVENTURE_WND)!;
        Assert.True(window.GetIsChooseChapter(102));
        Windows.hide(WndNameDefine.COMMON_PASS_SUCCESS_WND, true);
        Settle();
        Assert.True(window.GetIsChooseChapter(103));
        var mark = window.Node.GetAll<AdventureCell>().Single(static cell => Equals(cell.GetDataId(), 102)).Node.Child("node/bgsp/prizeSp");
        Assert.True(mark.Active);
        Towers.recv_adventure_add_recved_box_s2c(new(102));
        Assert.False(mark.Active);
        Assert.True(window.GetIsChooseChapter(103));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Tower_card_names_the_next_floor_and_the_towers_own_rewards()
    {
        ReceiveProgress(103);
        Windows.open(WndNameDefine.ADVENTURE_ENTER_WND);
        Settle();
        var cards = Windows.getWndByname(WndNameDefine.ADVENTURE_ENTER_WND)!.Node.Child("startpos").Children.Select(static card => card.Child("iconsp/facts")).ToArray();
        Assert.Equal(["4/20 Enemies: level 16", "1/20 Enemies: level 8"], cards.Select(static card => $"{Read(card, "floorLb")} {Read(card, "foesLb")}"));
        var finds = cards.Select(static card => card.Child("finds").GetAll<BaseItemCell>().Select(static cell => ((ItemVo)cell.GetData()!).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)).ToArray()).ToArray();
        Assert.All(finds, static things => Assert.Equal(3, things.Length));
        Assert.Empty(finds[0].Intersect(finds[1]));
        Assert.Single(cards[0].Child("first/prizes").Children);
        // Once all floors of a tower have been passed, there are no more rewards for first victories, so the tower's card must not show one.
        ReceiveProgress(120);
        ((AdventureEnterWnd)Windows.getWndByname(WndNameDefine.ADVENTURE_ENTER_WND)!).OnDataReplaced();
        Settle();
        var done = Windows.getWndByname(WndNameDefine.ADVENTURE_ENTER_WND)!.Node.Child("startpos").Children.First().Child("iconsp/facts");
        Assert.Equal(("20/20", false), (Read(done, "floorLb"), done.Child("first").Active));
        Assert.Empty(Errors);

        static string Read(Node card, string label) => card.Child(label).Get<UILabel>()!.Text;
    }

    [Fact]
    public void New_helper_is_shown_first_and_the_page_closes_without_helpers()
    {
        ReceiveProgress(103, 2, 0, Assist(101), Assist(102, gift: 4), Assist(103, isNew: 1));
        Towers.DoShowAssistInfoWnd(Mill, 0);
        Settle();
        var window = Windows.getWndByname(WndNameDefine.ADVENTURE_ASSISTANT_WND)!.Node;
        Assert.Equal("3 Sack Stairs", window.GetAll<UILabel>().First(static label => label.Node.Name == "titleLb").Text);
        Assert.True(Towers.GetHadAssistData());
        // Simulates a reconnection after which two of the three loan heroes have left.
        Towers.recv_adventure_reinit_s2c(new([new(Mill, 2, 0, 103)], [], [], [Assist(102, gift: 4)]));
        Settle();
        Assert.Equal("2 Flour Store", window.GetAll<UILabel>().First(static label => label.Node.Name == "titleLb").Text);
        Towers.recv_adventure_assist_delete_s2c(new(102));
        Settle();
        Assert.False(Windows.isOpen(WndNameDefine.ADVENTURE_ASSISTANT_WND));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(2, 0, true)]
    [InlineData(0, 0, true)]
    [InlineData(2, 3, false)]
    [InlineData(0, 3, false)]
    public void Tired_helper_offers_no_fight(byte state, byte fights, bool offers)
    {
        var helper = Assist(102);
        helper.fight_times = fights;
        ReceiveProgress(103, state, 30, helper);
        Towers.DoShowAssistInfoWnd(Mill, 0);
        Settle();
        Assert.Equal(offers, Windows.getWndByname(WndNameDefine.ADVENTURE_ASSISTANT_WND)!.Node.GetAll<AdventureAssistantCell>().Single().Node.Child("actionnode/rechallengeBtn").ActiveInHierarchy);
    }

    [Fact]
    public void Only_the_latest_available_new_helper_is_presented()
    {
        ReceiveProgress(103);
        Towers.recv_adventure_assist_add_s2c(new(Assist(101)));
        Towers.recv_adventure_assist_add_s2c(new(Assist(102)));
        Towers.recv_adventure_assist_delete_s2c(new(102));
        Towers.ShowNewAssistant();
        Settle();
        Assert.Empty(Windows.OpenWindowNames);
        Towers.recv_adventure_assist_add_s2c(new(Assist(102)));
        Towers.ShowNewAssistant();
        Settle();
        Assert.Equal([WndNameDefine.ADVENTURE_ASSISTANT_APPEAR_WND], Windows.OpenWindowNames);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Limited_tower_unlocks_with_exploration_progress_and_sells_some_attempts()
    {
        Standing.At(30, [8]);
        var trial = LimitAdventureManager.Instance;
        trial.recv_limit_adventure_start_s2c(new(1, 0, 500, 0, 5, []));
        Assert.Equal((true, true, false), (trial.GetLevelIsOpen(101), trial.GetLevelIsOpen(102), trial.GetLevelIsOpen(103)));
        var (data, spent) = (trial.GetData(), 0);
        Assert.Equal(0, data.GetLeftTimes());
        for (var bought = 0; bought < 5; bought++)
        {
            trial.recv_limit_adventure_bought_times_update_s2c(new(bought));
            spent += data.GetBoughtChallengeTimesCost();
        }
        Assert.Equal(400, spent);
        trial.recv_limit_adventure_progress_update_s2c(new(103));
        Assert.True(trial.GetLevelIsOpen(103));
        Assert.False(trial.GetLimitEntranceTipShow());
        trial.recv_limit_adventure_update_score_s2c(new(6));
        Assert.True(trial.GetLimitEntranceTipShow());
        trial.recv_limit_adventure_add_recved_reward_id_s2c(new(1));
        Assert.False(trial.GetLimitEntranceTipShow());
    }
}
