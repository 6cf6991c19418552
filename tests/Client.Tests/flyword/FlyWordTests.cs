using System.Numerics;
using Engine;

namespace Client.Tests.Feedback;

public class FlyWordTests : GameFixture
{
    readonly SlowAssets slow;

    public FlyWordTests()
    {
        LoadGameTables();
        LoadTable(new res_type_proto(), Samples.TableText([new res_type_protoItem { id = "2", smallicon = "coin" }]));
        GameInterface.sceneAssetMgr = slow = new SlowAssets(Assets);
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
        Fly.start();
    }

    static FlyWordManager Fly => FlyWordManager.Instance;

    static Node[] ShownNodes => [.. UIManager.Instance.msgLayer!.Children.Where(node => node.Exists() && node.Name != "preventcollider")];

    static string[] Texts => [.. ShownNodes.SelectMany(node => node.GetAll<UILabel>()).Select(label => label.Text).Where(text => text.Length > 0)];

    [Fact]
    public void Reason_of_a_refusal_is_shown_once()
    {
        NetWorkManager.Instance.ReceiveMsg(new inspect_error_s2c(4));
        NetWorkManager.Instance.ReceiveMsg(new board_girl_error_s2c(6));
        Assert.Equal(["This name is taken.", "This class is not open yet."], Fly.SystemTips);
    }

    [Fact]
    public void Notice_replaces_the_previous_one_and_disappears_by_itself()
    {
        Fly.showSystemTips("Saved");
        Fly.showSystemTips("Sent");
        Fly.showSystemTips("");
        Assert.Empty(ShownNodes);
        slow.Deliver();
        Fly.showSystemTips("Bought");
        // Notices that were waiting together appear one below the other, so that all can be read.
        Assert.Equal(["Saved", "Sent", "Bought"], Texts);
        Assert.Equal(3, ShownNodes.Select(node => node.LocalPosition.Y).Distinct().Count());
        Fly.showSystemTips("Sold");
        World.Step();
        Assert.Equal(["Sold"], Texts);
        Global.schedulerMgr.pauseGame();
        RunSeconds(3.3);
        Assert.Empty(ShownNodes);
        Assert.Equal(["Saved", "Sent", "Bought", "Sold"], Fly.SystemTips);
    }

    [Fact]
    public void Resource_markup_becomes_icons_and_everything_else_is_text()
    {
        slow.Deliver();
        Fly.showSystemTips("You need <2>100, <Ida> and <99999>");
        var row = ShownNodes[0].Child("actionnode/infonode/pos").Children;
        Assert.Equal(["You need ", "", "100, <Ida> and <99999>"], row.Select(part => part.Get<UILabel>()?.Text ?? ""));
        Assert.Equal("coin", row[1].Get<UISprite>()!.SpriteName);
        // Each part begins where the previous one ends, and the whole row is centred.
        var end = 0f;
        foreach (var part in row)
        {
            Assert.Equal(end, part.LocalPosition.X);
            end += part.Get<UIWidget>()!.Width;
        }
        var sign = ShownNodes[0].Child("actionnode/bg/errorSp").Get<UISprite>()!;
        Assert.Equal(sign.Width - sign.Node.LocalPosition.X, row[0].Parent!.LocalPosition.X + end);
    }

    [Theory]
    [InlineData(10062, true, 0)]
    [InlineData(10036, false, 1)]
    public void Errors_shown_in_windows_cause_no_notice(int error, bool stopsGuide, int notices)
    {
        slow.Deliver();
        StartLesson();
        Fly.showSystemError(error, stopsGuide);
        Assert.Equal(notices, ShownNodes.Length);
        Assert.Equal(!stopsGuide, GuideManager.Instance.getIsGuiding());
    }

    [Fact]
    public void Messages_held_back_by_a_battle_appear_after_it()
    {
        slow.Deliver();
        var marquee = Fly.p_broadcastword;
        marquee.showBroadCastTips("First");
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        Fly.showEvaluateTip("Well fought");
        marquee.showBroadCastTips("Second");
        Assert.Equal(["First"], Texts);
        Fly.clearOnChangeScene();
        World.Step();
        Assert.Empty(ShownNodes);
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.NULL;
        Fly.addOnChangeSceneFin();
        Assert.Equal(["Well fought", "Second"], Texts);
        // The text moves at a constant speed, and the strip behind it disappears after the last message.
        var label = ShownNodes[1].Get<FlyBroadCastLabel>()!.Node.Child("contentview/content/broadcastLb");
        var start = label.LocalPosition.X;
        RunSeconds(1);
        Assert.InRange(start - label.LocalPosition.X, 96, 104);
        RunSeconds(10);
        Assert.False(marquee.getIsBroadCastIng());
    }

    [Fact]
    public void Icons_fly_to_the_newest_counter_and_the_amount_rises_there()
    {
        slow.Deliver();
        var (older, newer) = (new Node("older"), new Node("newer") { LocalPosition = new Vector3(300, 200, 0) });
        Fly.AddOtherResGo(older);
        Assert.Equal(older, Fly.getResTopGo(2));
        Fly.addResGo(2, older, null);
        Fly.addResGo(2, newer, newer);
        var landed = 0;
        Fly.ShowFlyAndResTopChange(new Node("chest"), 2, 10, 4, () => landed++);
        Assert.Equal(4, Fly.getBuyTimes());
        RunSeconds(0.9);
        Assert.Equal(4, ShownNodes.Length);
        RunSeconds(0.2);
        Assert.Contains("+2", Texts);
        RunSeconds(0.3);
        Assert.Equal((1, 1, true, false), (landed, Fly.getBuyTimes(), Fly.getBuyIsResAndRemove(2), Fly.getBuyIsResAndRemove(2)));
        Assert.Contains("+10", Texts);
        RunSeconds(1.5);
        Assert.Empty(ShownNodes);
        Fly.removeResGo(2, newer, newer);
        Assert.Equal((older, null), (Fly.getResTopGo(2), Fly.getResFullTopGo(2)));
    }

    [Fact]
    public void Flying_resources_arrive_at_once_when_a_window_opens()
    {
        slow.Deliver();
        var landed = 0;
        Fly.ShowFlyAndResTopChange(new Node("chest"), 2, 10, 4, () => landed++);
        RunSeconds(0.08);
        Assert.NotEmpty(ShownNodes);
        Fly.StopFlyObjectEffect();
        RunSeconds(0.1);
        Assert.Equal((1, 0), (landed, ShownNodes.Length));
        RunSeconds(1.3);
        Assert.Equal((1, 0, 1), (landed, ShownNodes.Length, Fly.getBuyTimes()));
    }

    [Fact]
    public void Items_fly_one_after_the_other_until_a_window_opens()
    {
        slow.Deliver();
        var held = slow.Held.Count;
        var landed = new List<int>();
        Fly.FlyitemSp([.. new[] { 1, 2, 3 }.Select(item => new ItemFlyVo(item, Vector3.One, new Vector3(200, 0, 0), landed.Add))]);
        World.Step();
        slow.Deliver();
        World.Step();
        Assert.Equal(1, Icons());
        RunSeconds(0.25);
        Assert.Equal(3, Icons());
        RunSeconds(1.2);
        Assert.Equal([1, 2, 3], landed);
        Assert.Equal((0, held), (ShownNodes.Length, slow.Held.Count));
        Fly.FlyitemSp(new ItemFlyVo(4, Vector3.One, Vector3.Zero, landed.Add));
        World.Step();
        Fly.StopFlyObjectEffect();
        slow.Deliver();
        RunSeconds(2);
        Assert.Equal((3, 0, held), (landed.Count, ShownNodes.Length, slow.Held.Count));

        int Icons() => ShownNodes.Count(node => node.Name == "FlyResTips");
    }

    [Fact]
    public void Changed_attributes_are_shown_one_by_one()
    {
        Fly.showAttrTips(3016, 12, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        slow.Deliver();
        Fly.showAttrTips(4006, 340, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        Fly.showAttrTips(4006, -5, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        Fly.showAttrTips(3018, 0, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        Fly.showAttrTips(3018, -7, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
        var counts = new List<int>();
        for (var i = 0; i < 12; i++)
        {
            RunSeconds(0.1);
            counts.Add(ShownNodes.Length);
        }
        Assert.Equal([1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 2, 3], counts);
        Assert.Equal(ColorDefine.UnFinishConditionColor, ShownNodes[^1].Child("attrnode/attrLb").Get<UILabel>()!.Color);
        RunSeconds(2.4);
        Assert.Empty(ShownNodes);
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// When a hero gains several levels quickly, the attribute gains of each level replace those of the previous level. They are never added up. The
    /// last gains disappear after a short time.
    /// </summary>
    [Fact]
    public void Quick_level_ups_are_shown_separately_and_only_the_latest_stays()
    {
        slow.Deliver();
        HashSet<string> shown = [];
        for (var gain = 91; gain < 99; gain++)
        {
            Fly.showAttrTips(3018, gain, 0, 0, FlyAttr.ATTR_TYPE.ATTR_KEY);
            Look();
        }
        for (var frame = 0; frame < 60; frame++) Look();
        Assert.Equal(["+91", "+97", "+98"], shown);

        void Look()
        {
            World.Step();
            foreach (var line in ShownNodes) shown.Add(line.Child("attrnode/attrLb").Get<UILabel>()!.Text);
        }
    }

    [Fact]
    public void No_message_is_left_when_the_session_ends()
    {
        slow.Deliver();
        Fly.showSystemTips("Bye");
        Fly.stop();
        World.Step();
        Assert.Empty(ShownNodes);
        Assert.Empty(slow.Held);
    }
}
