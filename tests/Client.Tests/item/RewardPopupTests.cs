using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Items;

public sealed class RewardPopupTests : WindowFixture
{
    const string Popup = "BoxSuccessWnd";

    [Opens(Popup)]
    static object?[] RewardArguments() => [new BoxSuccessWndData(1, [new rw(2, 500, 0), new rw(1002, 3, 0), new rw(13101, 1, 0)])];

    static BoxSuccessWnd? Wnd => (BoxSuccessWnd?)Windows.getWndByname(Popup);

    static string[] ShownItemIds =>
        [.. Wnd!.Node.GetAll<BaseItemCell>().Select(cell => $"{((ItemVo)cell.GetData()!).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)}")];

    static void Reward(int type, params int[] protos) =>
        Windows.open(Popup, [new BoxSuccessWndData(type, [.. protos.Select(proto => new rw(proto, 1, 0))])]);

    /// <summary>Clicks next to the rewards until all are shown and the popup closes.</summary>
    void ClosePopup()
    {
        var window = Wnd;
        for (var frame = 0; frame < 200 && Wnd == window; frame++)
        {
            window!.onClickOutOfSelf();
            World.Step();
        }
        Settle();
    }

    [Fact]
    public void Simultaneous_reward_lists_are_shown_one_by_one()
    {
        var closed = new List<int>();
        Reward(1, 2, 1002);
        Windows.OpenWithCloseCallBack(Popup, _ => closed.Add(2), [new BoxSuccessWndData(1, [new rw(3101, 1, 0)])]);
        Reward(1, 7);
        World.Run(60);
        Assert.Equal(["2", "1002"], ShownItemIds);
        ClosePopup();
        Assert.Empty(closed);
        World.Run(60);
        Assert.Equal(["3101"], ShownItemIds);
        ClosePopup();
        Assert.Equal([2], closed);
        World.Run(60);
        Assert.Equal(["7"], ShownItemIds);
        ClosePopup();
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Empty(Errors);
    }

    /// <summary>A reward can arrive while a tooltip is open, for example after a click on today's page of the calendar.</summary>
    [Fact]
    public void Open_tip_does_not_hide_a_new_reward()
    {
        TipsManager.Instance.DirectOpenItemTip(ItemRow.Item(1002, 0), default, 40, 40, false, null, 0);
        World.Run(30);
        Assert.NotNull(TipsManager.Instance.GetItemTips());
        Reward(1, 1002);
        World.Run(60);
        Assert.Null(TipsManager.Instance.GetItemTips());
        ClosePopup();
    }

    [Fact]
    public void Rewards_of_separate_claims_are_shown_in_one_list()
    {
        Claim(); // Some claims bring no reward.
        Claim(new rw(2, 5, 0), new rw(1002, 1, 0));
        Claim(new rw(2, 3, 0));
        RunSeconds(2);
        Assert.Equal(["2", "1002"], ShownItemIds);
        ClosePopup();
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Empty(Errors);

        static void Claim(params rw[] rewards)
        {
            var isClaimed = false;
            ItemManager.Instance.ClaimAll(() => isClaimed ? [] : [() =>
            {
                isClaimed = true;
                ItemManager.Instance.OpenRewards(rewards);
            }]);
        }
    }

    [Fact]
    public void Second_click_claims_no_step_twice()
    {
        const int steps = 5;
        var come = 0;
        List<int> claimed = [];
        ItemManager.Instance.ClaimAll(Next);
        RunSeconds(0.2);
        ItemManager.Instance.ClaimAll(Next);
        RunSeconds(3);
        Assert.Equal(Enumerable.Range(0, steps), claimed);
        Assert.Equal(["2"], ShownItemIds);

        IEnumerable<Action> Next() => come == steps ? [] : [() =>
        {
            claimed.Add(come);
            GameStart.Instance.DelayCall(0.05f, () =>
            {
                come++;
                ItemManager.Instance.OpenRewards([new rw(2, 1, 0)]);
            });
        }];
    }

    [Fact]
    public void New_hero_is_presented_above_the_reward_list_every_time()
    {
        const string Presentation = "BarSingleDrawWnd";
        var hero = int.Parse(item_proto.Instance._table.First(static row => row.type == (int)ItemDefine.ItemType.HERO).id);
        for (var time = 0; time < 2; time++)
        {
            Reward(1, hero);
            World.Run(60);
            Assert.Equal(Presentation, Windows.OpenWindowNames.Last());
            Windows.hide(Presentation, false);
            World.Run(90);
            ClosePopup();
            Assert.Null(Wnd);
        }
    }

    [Fact]
    public void Early_click_closes_the_list_after_all_rewards_were_shown()
    {
        Reward(1, [.. Enumerable.Repeat(1002, 7)]);
        World.Run(12);
        Wnd!.onClickOutOfSelf();
        Settle();
        Assert.NotNull(Wnd);
        var hint = Wnd.Node.Child("node/nextLb");
        Assert.False(hint.Active);
        for (var frame = 0; frame < 90 && !hint.Active; frame++) World.Step();
        Assert.Equal((true, 7), (hint.Active, ShownItemIds.Length));
        World.Run(10);
        Assert.NotNull(Wnd);
        World.Run(60);
        Assert.Null(Wnd);
    }

    [Fact]
    public void Click_between_the_rewards_closes_the_list_too()
    {
        Reward(1, 2, 1002);
        World.Run(60);
        Hand.Click(Wnd!.Node.Child("node/contentview/touchwidget"));
        World.Run(60);
        Assert.Null(Wnd);
    }

    /// <summary>Two rows of rewards leave no space for names.</summary>
    [Fact]
    public void Click_on_one_of_many_rewards_shows_its_name()
    {
        var hero = int.Parse(servant_hero_proto.Instance._table[0].id);
        var data = new BoxSuccessWndData(1, [.. Enumerable.Repeat(new rw(2, 5, 0), 6), new rw(1002, 3, 0)]);
        data.AddHeroList([BaseData.OfHero(hero)]);
        Windows.open(Popup, [data]);
        World.Run(120);
        Hand.Click(Wnd!.Node.GetAll<BaseItemCell>().Last().Node.Child("item"));
        World.Run(10);
        Assert.Contains(ItemUtil.getItemName(1002), TipsManager.Instance.GetItemTips()!.Node.GetAll<UILabel>().Select(static label => label.Text));
        TipsManager.Instance.DirectCloseItemTip();
        World.Run(10);
        Hand.Click(Wnd.Node.GetAll<BaseHeroCell>().Single().Node.Child("node/herobgSp"));
        Settle();
        Assert.True(Windows.isOpen(WndNameDefine.HERO_INFO_WND));
        Assert.NotNull(Wnd);
    }

    [Fact]
    public void Opened_packs_show_their_contents()
    {
        ItemManager.Instance.recv_obtain_res_by_using_item_s2c(new obtain_res_by_using_item_s2c([new rw(2, 500, 0)]));
        ItemManager.Instance.recv_obtain_item_by_using_item_s2c(new obtain_item_by_using_item_s2c([new rw(5001, 10, 0)]));
        World.Run(60);
        Assert.Equal("10", Assert.Single(Wnd!.Node.GetAll<BaseItemCell>()).Node.Child("countLb").Get<UILabel>()!.Text);
    }

    [Theory]
    [InlineData(1011, 1)]
    [InlineData(7051, 3)]
    public void Several_items_can_be_used_at_once_only_if_the_item_allows_it(int item, int most)
    {
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(ItemManagerTests.Item(5, item, 3, 4001)));
        ItemManager.Instance.ShowRewards([new rw(item, 3, 5)]);
        Settle();
        Assert.Equal(most, Assert.IsType<MallInfoData>(Windows.getWndByname(WndNameDefine.MALLINFO_WND)!.Arguments[0]).p_maxcount);
    }
}
