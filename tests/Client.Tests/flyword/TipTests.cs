using System.Numerics;
using Engine;

namespace Client.Tests.Feedback;

public class TipTests : GameFixture
{
    readonly SlowAssets slow;

    public TipTests()
    {
        LoadGameTables();
        GameInterface.sceneAssetMgr = slow = new SlowAssets(Assets);
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
    }

    static TipsManager Tips => TipsManager.Instance;

    static Node[] Panels =>
        [.. new[] { UIManager.Instance.popWndLayer!, UIManager.Instance.tipsLayer! }.SelectMany(layer => layer.Children).Where(node => node.Exists())];

    static ItemVo Item(int proto)
    {
        var item = new ItemVo();
        item.initDataByProtoId(proto, 1, 0);
        return item;
    }

    [Fact]
    public void Each_kind_of_tip_has_one_panel_with_the_latest_content()
    {
        Tips.DirecOpenRoleUplevelTips(4, 5);
        Tips.DirecOpenRoleUplevelTips(5, 6);
        Tips.DirectOpenItemTip(Item(2), Vector3.Zero, 60, 60, false, null, 0);
        Tips.DirectOpenItemTip(Item(3), Vector3.Zero, 60, 60, false, null, 0);
        slow.Deliver();
        Assert.Equal(["RoleUpLevelTips", "ItemTips"], Panels.Select(panel => panel.Name));
        Assert.Equal("6", Panels[0].Child("bg/levelLb").Get<UILabel>()!.Text);
        Assert.Equal(ItemUtil.getItemName(2), Panels[1].Child("bg/NameLb").Get<UILabel>()!.Text);
        Tips.HideCurTip();
        World.Step();
        Assert.Equal(["ItemTips"], Panels.Select(panel => panel.Name));
        // A click next to the panel closes it, and does not reach the button below.
        var below = 0;
        var button = new Node("below", UIManager.Instance.wndLayer);
        button.OnClick(() => below++);
        button.Get<HitBox>()!.Size = new Vector2(200, 200);
        new Hand(World).Click(new Vector2(-80, 80));
        World.Step();
        Assert.Equal((0, 0, false), (Panels.Length, below, Tips.GetIsHadTip()));
        Assert.Empty(slow.Held);
    }

    [Fact]
    public void Tip_closed_while_loading_never_appears()
    {
        Action[] closes =
        [
            Tips.DirectCloseItemTip, Tips.DirectCloseSpecialTips, Tips.DirectCloseRoleUplevelTips, Tips.DirectCloseSkillBaseInfoTips, Tips.DirectCloseTrendTips,
        ];
        var skill = BaseSkillData.createSkillProtoData(1, 1);
        Tips.DirectOpenItemTip(Item(2), Vector3.Zero, 60, 60, false, null, 0);
        Tips.DirectOpenSpecialTips(skill, 1, Vector3.Zero, false, 0, 0);
        Tips.DirecOpenRoleUplevelTips(4, 5);
        Tips.DirectOpenSkillInfoTips(1, Vector3.Zero, 0, 0);
        Tips.DirecOpenTrendTips();
        foreach (var close in closes) close();
        slow.Deliver();
        Assert.Empty(Panels);
        Assert.Empty(slow.Held);
    }

    // The panel has 400 x 300 pixels and keeps a distance of 50 pixels from the given position. The screen has 1334 x 750 pixels.
    [Theory]
    [InlineData(0, 0, 50, -50, SpriteMirror.Vertical)]
    [InlineData(300, 0, -150, -50, SpriteMirror.Both)]
    [InlineData(0, -30, 50, 320, SpriteMirror.None)]
    [InlineData(0, 200, 50, 150, SpriteMirror.Vertical)]
    [InlineData(218, -25, -232, -75, SpriteMirror.Both)]
    [InlineData(217, -26, 267, 324, SpriteMirror.None)]
    public void Tip_is_placed_on_the_side_with_enough_room(float x, float y, float left, float top, SpriteMirror flip)
    {
        var panel = new Node("panel");
        Assert.Equal(flip, Tips.doArrowLimitInScreen(panel, new Vector3(x, y, 0), 400, 300, 50, 50, 0, 10));
        Assert.Equal(new Vector3(left, top, 0), panel.LocalPosition);
    }

    [Fact]
    public void Tip_that_fits_nowhere_touches_the_upper_edge()
    {
        var panel = new Node("panel");
        Tips.doArrowLimitInScreen(panel, new Vector3(0, -200, 0), 400, 600, 50, 50, 0, 10);
        Assert.Equal(365, panel.LocalPosition.Y);
    }

    [Fact]
    public void Achievement_banners_appear_one_by_one()
    {
        LoadTable(new quest_proto(), Samples.TableText([new quest_protoItem { id = "1", achievetype = 21 }, new quest_protoItem { id = "2", achievetype = 12 }]));
        Tips.DirectOpenAchieveTip(2, true);
        Assert.Equal(0, slow.Waiting);
        Tips.DirectOpenAchieveTip(1, true);
        slow.Deliver();
        Tips.DirectOpenAchieveTip(9, true);
        Assert.Single(Panels);
        Tips.DirectCloseAchieveTip();
        Assert.True(Tips.GetIsHadTip());
        Tips.DirectCloseAchieveTip();
        Assert.False(Tips.GetIsHadTip());
    }

    [Fact]
    public void A_long_press_shows_a_tip_until_the_finger_lifts()
    {
        var node = new Node("skill");
        node.Add<UIWidget>().SetSize(100, 100);
        var tip = node.Add<BaseLongPressTip>();
        tip.setData(7, BaseLongPressTip.LONGPRESS_SKILL_TIP);
        var hand = new Hand(World);
        hand.Press(Vector2.Zero);
        RunSeconds(0.9);
        Assert.False(tip.m_isshowtip);
        RunSeconds(0.2);
        Assert.True(tip.m_isshowtip);
        hand.Release(Vector2.Zero);
        Assert.False(tip.m_isshowtip);
    }

    [Fact]
    public void Tip_animations_end_by_themselves()
    {
        var node = new Node("tip");
        var widget = node.Add<UIWidget>();
        node.Add<TipApperaTween>().PlayForwad(1, 2);
        World.Run(8);
        Assert.InRange(widget.Alpha, 0.5f, 0.55f);
        World.Run(22);
        Assert.Equal(1, widget.Alpha);
        World.Run(30);
        Assert.True(node.Active);
        World.Run(1);
        Assert.False(node.Active);

        var (pulses, biggest) = (0, 0f);
        var pulsing = new Node("pulsing");
        pulsing.Add<ScaleTipTween>().PlayForwad(1.2f, 0.5f, 2, () => pulses++);
        for (var i = 0; i < 30; i++)
        {
            World.Step();
            biggest = Math.Max(biggest, pulsing.LocalScale.X);
        }
        Assert.Equal((1, 1f), (pulses, pulsing.LocalScale.X));
        Assert.InRange(biggest, 1.15f, 1.2f);
    }

    [Fact]
    public void Attribute_and_character_tips_fill_their_panels()
    {
        var characters = GameTemplates.Shared.Create("UI/Tips/CharacterTip").Add<CharacterTip>();
        characters.setData();
        characters.setData();
        Assert.Equal(9, characters.Node.Child("contentTipSp").Children.Count(node => node.Active));

        var list = GameTemplates.Shared.Create("UI/Tips/ContentWithIconTips").Add<ContentWithIconTips>();
        list.SetData(2);
        var heading = list.Node.Child("info2/contentTipSp/Label").Get<UILabel>()!;
        Assert.Equal(heading.Height + 258, list.Node.Child("info2/contentTipSp").Get<UISprite>()!.Height);
        list.setTipInfo(3924, list.Node.Child("info2"), ColorDefine.BLUE_ICON, 0, 0.8f, 2);
        Assert.True(list.SortWidth() > 40);
        list.Clear();
        Assert.Equal(0, list.SortWidth());
    }
}
