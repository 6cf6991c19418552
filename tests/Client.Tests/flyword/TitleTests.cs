using Engine;

namespace Client.Tests.Feedback;

public class TitleTests : GameFixture
{
    const int Gold = ResourceTypeDefine.GOLD;

    readonly BaseWndTitle title;

    public TitleTests()
    {
        LoadGameTables();
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
        MainCharManager.Instance.initBaseData(new o { attrs = [GoldAmount(100)] });
        title = GameTemplates.Shared.Create("UI/Base/BaseWndTitleNode", UIManager.Instance.wndLayer).Add<BaseWndTitle>();
        title.setResType(Gold, 0, ResourceTypeDefine.PHYSICAL, 0);
        RunSeconds(0.5);
    }

    static kvobject GoldAmount(int amount) => new() { key = (uint)ResourceTypeDefine.getTabType(Gold), value = amount };

    static void SetGold(int amount) => MainCharManager.Instance.UpdateBaseData([GoldAmount(amount)]);

    UILabel Label => title.getResType(Gold)!.Node.Child("numLb").Get<UILabel>()!;

    List<string> CollectTexts(double seconds)
    {
        var seen = new List<string> { Label.Text };
        for (var frame = 0; frame < seconds * 30; frame++)
        {
            World.Step();
            if (Label.Text != seen[^1]) seen.Add(Label.Text);
        }
        return seen;
    }

    [Fact]
    public void Counter_rises_once_the_icons_have_arrived()
    {
        SetGold(125);
        Assert.Equal(["100"], CollectTexts(1));
        Assert.Equal(["100", "102", "104", "106", "108", "110", "112", "114", "116", "118", "125"], CollectTexts(1));
        SetGold(126);
        Assert.Equal(["125", "126"], CollectTexts(1.2));
    }

    [Fact]
    public void Rolling_number_ends_at_the_amount_after_a_purchase()
    {
        SetGold(125);
        CollectTexts(1.25);
        SetGold(75);
        Assert.Equal(["75"], CollectTexts(1));
        // If the player spends gold before the number starts to roll, the counter must still end at the right amount.
        SetGold(100);
        SetGold(40);
        Assert.Equal("40", CollectTexts(3)[^1]);
    }

    [Fact]
    public void The_first_piece_of_an_item_is_counted_at_once()
    {
        title.setResType(ResourceTypeDefine.ITEM_PROTO_ID_FIVESTARTUP, 0, 0, 0);
        var count = title.getResType(ResourceTypeDefine.ITEM_PROTO_ID_FIVESTARTUP)!.Node.Child("numLb").Get<UILabel>()!;
        Assert.Equal("0", count.Text);
        Items.Bag.Add(ResourceTypeDefine.ITEM_PROTO_ID_FIVESTARTUP, 4);
        World.Step();
        Assert.Equal("4", count.Text);
    }

    [Fact]
    public void Counters_show_the_requested_resources_and_lead_to_offers()
    {
        var counters = title.p_restitle.Node.Children;
        Assert.Equal([true, true, false, false], counters.Select(node => node.Active));
        new Hand(World).Click(title.getResType(ResourceTypeDefine.PHYSICAL)!.Node);
        Assert.True(PopWindowManager.Instance.isOpen(WndNameDefine.BUY_RESON_WND_NAME));
        // Friend points cannot be bought, so their counter does not react to clicks.
        title.setResType(ResourceTypeDefine.FRIEND_POINT, 0, 0, 0);
        World.Step();
        Assert.Equal((false, false), (counters[0].Child("addBtn").Active, counters[0].Get<HitBox>()!.Enabled));
        Assert.Equal(counters[0].Child("iconSp"), FlyWordManager.Instance.getResTopGo(ResourceTypeDefine.FRIEND_POINT));
        title.Node.DestroyNow();
        Assert.Null(FlyWordManager.Instance.getResTopGo(ResourceTypeDefine.FRIEND_POINT));
        SetGold(7);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Help_button_is_placed_after_the_title_and_needs_a_help_topic()
    {
        title.setTitle("Heroes");
        var near = title.p_helpBtn.LocalPosition.X;
        title.setTitle("Heroes of the last town");
        Assert.Equal(title.p_titleLb.Node.LocalPosition.X + title.p_titleLb.Width + 30, title.p_helpBtn.LocalPosition.X);
        Assert.True(title.p_helpBtn.LocalPosition.X > near);
        Assert.False(title.p_helpBtn.Active);
        title.p_explainType = ExplainDefine.ExplainType.ROBOT;
        title.SetHelpState();
        Assert.True(title.p_helpBtn.Active);
    }
}
