using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Feedback;

public sealed class NoticeTests : WindowFixture
{
    const int NotEnoughError = 10032;

    static FlyWordManager Fly => FlyWordManager.Instance;

    static string[] ShownTexts => [.. UIManager.Instance.msgLayer!.GetAll<FlyWordLabel>().Select(static toast => toast.m_content)];

    public NoticeTests() => World.Step();

    [Theory]
    [InlineData(WndNameDefine.BOX_REWARD_SUCCESS_WND)]
    [InlineData(WndNameDefine.ZOMBIE_TIDE_COMING_WND)]
    public void Notices_wait_until_rewards_and_new_heroes_were_shown(string window)
    {
        Fly.showSystemTips("Swept");
        Assert.Equal(["Swept"], ShownTexts);
        Assert.True(Windows.open(window, [new BoxSuccessWndData(1, [new rw(2, 10, 0)])]));
        Settle();
        Fly.showSystemTips("Sold");
        Assert.Empty(ShownTexts);
        Windows.hide(window, false);
        World.Step();
        Assert.Equal(["Swept", "Sold"], ShownTexts);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Long_notices_do_not_cover_each_other()
    {
        TipsManager.Instance.DirecOpenRoleUplevelTips(4, 5);
        Settle();
        foreach (var i in Enumerable.Range(1, 3)) Fly.showSystemTips($"{i}\n{i}\n{i}");
        TipsManager.Instance.DirectCloseRoleUplevelTips();
        World.Step();
        var plates = UIManager.Instance.msgLayer!.GetAll<FlyWordLabel>().Select(static toast => (toast.Node.LocalPosition.Y, toast.Height)).ToArray();
        Assert.Equal(3, plates.Length);
        foreach (var (above, below) in plates.Zip(plates.Skip(1))) Assert.True(above.Y - above.Height / 2 > below.Y + below.Height / 2, $"{above} covers {below}");
    }

    [Fact]
    public void Notices_wait_until_the_level_tip_is_closed()
    {
        TipsManager.Instance.DirecOpenRoleUplevelTips(4, 5);
        Settle();
        Fly.showSystemTips("Sold");
        Assert.Empty(ShownTexts);
        TipsManager.Instance.DirectCloseRoleUplevelTips();
        World.Step();
        Assert.Equal(["Sold"], ShownTexts);
    }

    [Fact]
    public void Errors_are_shown_above_rewards()
    {
        Windows.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [new BoxSuccessWndData(1, [new rw(2, 10, 0)])]);
        Settle();
        Fly.showSystemError(NotEnoughError, false);
        World.Run(5);
        Assert.Single(ShownTexts);
    }

    [Theory]
    [InlineData(ResourceTypeDefine.SOME_NOT_ENOUGH + ResourceTypeDefine.ESSENCE, "Not enough Essence · Find more: Explore, Tasks")]
    [InlineData(ResourceTypeDefine.ITEM_NOT_ENOUGH + 5003, "Not enough: Wheat Seeds")]
    public void Refusal_names_what_is_missing_and_its_sources(int error, string text)
    {
        Fly.showSystemError(error, false);
        Assert.StartsWith(text, Assert.Single(ShownTexts));
    }

    [Fact]
    public void Message_that_was_read_is_not_shown_again()
    {
        Fly.showSystemTips("Swept");
        RunSeconds(1.5f);
        Windows.open(WndNameDefine.ZOMBIE_TIDE_COMING_WND);
        Settle();
        Windows.hide(WndNameDefine.ZOMBIE_TIDE_COMING_WND, false);
        World.Run(5);
        Assert.Empty(ShownTexts);
    }

    /// <summary>Long notices need more time, since some players read slowly or in a foreign language.</summary>
    [Fact]
    public void Long_notice_stays_long_enough_for_slow_readers()
    {
        const string Long = "Somebody is still being treated. Take another hero.";
        Fly.showSystemTips("Sold");
        RunSeconds(3.5);
        Assert.Empty(ShownTexts);
        Fly.showSystemTips(Long);
        RunSeconds(5);
        Assert.Equal([Long], ShownTexts);
        RunSeconds(1);
        Assert.Empty(ShownTexts);

        Fly.showSystemTips(Long);
        RunSeconds(1);
        Tap();
        RunSeconds(3);
        Assert.Equal([Long], ShownTexts);
        Tap();
        RunSeconds(0.5);
        Assert.Empty(ShownTexts);

        void Tap() => new Hand(World).Click(new Node("somewhere"));
    }

    [Theory]
    [InlineData(1.5f, 0)]
    [InlineData(0, 2)]
    public void Message_that_was_read_does_not_follow_into_the_next_window(float reading, int left)
    {
        Fly.showSystemTips("Swept");
        Fly.showEvaluateTip("Well fought");
        RunSeconds(reading);
        Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BATTLE_PREPARE]);
        World.Run(5);
        Assert.Equal(left, ShownTexts.Length);
    }

    [Fact]
    public void A_long_notice_stays_when_a_window_opens()
    {
        const string Long = "Somebody is still being treated. Take another hero.";
        Fly.showSystemTips(Long);
        RunSeconds(2);
        Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BATTLE_PREPARE]);
        World.Run(5);
        Assert.Equal([Long], ShownTexts);
    }

    /// <summary>The floating texts about a hero's gained attributes must not cover the texts of a new window.</summary>
    [Fact]
    public void Attribute_gains_disappear_when_a_window_opens()
    {
        Fly.start();
        foreach (var gain in (int[])[80, 90]) Fly.showAttrTips(AttrKeyDefine.ATTR_ATTACK, gain, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        RunSeconds(0.1);
        Assert.Single(Gains());
        Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BATTLE_PREPARE]);
        Settle();
        RunSeconds(0.6);
        Assert.Empty(Gains());

        static Node[] Gains() => [.. UIManager.Instance.msgLayer!.Children.Where(static node => node.Exists() && node.Name.StartsWith("FlyAttrsTips"))];
    }

    [Theory]
    [InlineData(WndNameDefine.CHANGE_NAME_WND_NAME)]
    [InlineData(WndNameDefine.BUILDINGINFO_CHANGE_NAME_WND_NAME)]
    public void Player_is_told_when_a_name_is_cut(string window)
    {
        Assert.True(Windows.open(window));
        Settle();
        var field = Windows.getWndByname(window)!.Node.GetAll<UIInput>().Single();
        field.Insert("Maximiliana");
        Assert.Empty(Fly.SystemTips);
        field.Insert(" von Hohenstein");
        Assert.Equal(("Maximiliana vo", 1), (field.Value, Fly.SystemTips.Count));
    }
}
