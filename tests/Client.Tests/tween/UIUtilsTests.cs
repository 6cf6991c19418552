using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class UIUtilsTests : GameFixture
{
    readonly Node top;

    public UIUtilsTests() => top = new Node("top");

    T Add<T>() where T : Component, new() => new Node(typeof(T).Name, top).Add<T>();

    [Theory]
    [InlineData(-5, "-5")]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1K")]
    [InlineData(1099, "1K")]
    [InlineData(1100, "1.1K")]
    [InlineData(999_999, "999.9K")]
    [InlineData(1_000_000, "1000K")]
    [InlineData(1_000_001, "1M")]
    [InlineData(12_345_678, "12.3M")]
    public void Large_numbers_are_abbreviated(long number, string expected) => Assert.Equal(expected, UIUtils.getBigNumFormat(number));

    [Fact]
    public void Flash_restores_the_original_colour()
    {
        var label = Add<UILabel>();
        foreach (var color in new[] { ColorDefine.NORMAL_WHITE, ColorDefine.RED })
        {
            label.Color = color;
            UIUtils.updateResFlashGreen(label);
            World.Run(3);
            Assert.NotEqual(color, label.Color);
            World.Run(20);
            Assert.Equal(color, label.Color);
        }
    }

    [Fact]
    public void Missing_resources_are_shown_in_red()
    {
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_GOLD, 1_500);
        var label = Add<UILabel>();
        UIUtils.setResWithCompareLb(label, ResourceTypeDefine.GOLD, 1_200_000);
        Assert.Equal("[78AACA][e60012]1500[-] / 1,200,000[-]", label.Text);
        UIUtils.setResWithCompareLb(label, ResourceTypeDefine.GOLD, 1_500);
        Assert.Equal("[78AACA][78AACA]1500[-] / 1500[-]", label.Text);
        Assert.Equal("1500", UIUtils.getResShow(ResourceTypeDefine.GOLD));
    }

    [Theory]
    [InlineData(1, 1000, "1%", "EE4B41")]
    [InlineData(250, 1000, "25%", "FFB256")]
    [InlineData(740, 1000, "74%", "FFB256")]
    [InlineData(750, 1000, "75%", "58D767")]
    [InlineData(0, 1000, "0%", "EE4B41")]
    [InlineData(0, 0, "0%", "EE4B41")]
    public void Health_shows_as_colour_bar_and_number(long current, long total, string text, string color)
    {
        LoadGameTables();
        var (sprite, bar, label) = (Add<UISprite>(), Add<UIProgressBar>(), Add<UILabel>());
        UIUtils.SetHeroHpPercentShow(current, total, sprite, bar, label);
        Assert.Equal((text, color, total == 0 ? 0 : current / (float)total), (label.Text, sprite.Color.ToString(), bar.Value));
    }

    [Fact]
    public void Attribute_and_rank_texts_are_formatted()
    {
        LoadGameTables();
        Assert.EndsWith(":", UIUtils.getAttrStr(3016));
        Assert.NotEqual("", UIUtils.getAttrCombainStr(3020));
        Assert.Equal((2, 4), (UIUtils.GetStringByteLength("ab"), UIUtils.GetStringByteLength("装备")));
        var (label, sprite) = (Add<UILabel>(), Add<UISprite>());
        UIUtils.SetRankIndexShow(label, sprite, 3);
        Assert.Equal(("paihang_3", true, false), (sprite.SpriteName, sprite.Node.Active, label.Node.Active));
        UIUtils.SetRankIndexShow(label, sprite, 4);
        Assert.Equal(("4", false, true), (label.Text, sprite.Node.Active, label.Node.Active));
    }

    [Fact]
    public void Sizes_follow_the_screen()
    {
        Assert.Equal([-100, 0, 100], Enumerable.Range(1, 3).Select(i => UIUtils.GetCellPosByMiddle(100, i, 3)));
        Assert.Equal([-50, 51], Enumerable.Range(1, 2).Select(i => UIUtils.GetCellPosByMiddle(101, i, 2)));
        GamePerformance.Instance.setLevel(2, true);
        Assert.Equal((1037, 1843), UIUtils.GetRenderTextureSize(1080, 1920));
        GamePerformance.Instance.setLevel(3, true);
        Assert.Equal((2048, 1152), UIUtils.GetRenderTextureSize(1920, 1080));

        var (width, height) = (667f, 300f);
        World.Ui.View.SetPixels(1500, 750);
        UIScreen.Instance.adaptiveUI();
        UIUtils.getgridwidth(ref width, ref height);
        Assert.Equal((750f, 300f), (width, height));
        World.Ui.View.SetPixels(1334, 1000);
        UIScreen.Instance.adaptiveUI();
        UIUtils.getgridwidth(ref width, ref height);
        Assert.Equal((750f, 400f), (width, height));
    }

    [Fact]
    public void Sprite_keeps_its_scale_when_its_image_changes()
    {
        var sprite = Add<UISprite>();
        sprite.SpriteName = "small_40x20";
        sprite.SetSize(80, 40);
        UIUtils.changeSpriteToNowFix(sprite, "wide_100x25");
        Assert.Equal((200, 50), (sprite.Width, sprite.Height));
        UIUtils.changeSpriteToFixNormal(sprite, 0.5f);
        Assert.Equal((50, 12), (sprite.Width, sprite.Height));
    }

    [Fact]
    public void Reused_tweener_has_no_old_handlers()
    {
        var calls = 0;
        UIUtils.addAlphaTween(top, 0, 0, 0.1f, 1, 0, false, TweenMethod.Linear, TweenStyle.Once).SetFinished(() => calls++);
        var first = UIUtils.addAlphaTween(top, 0, 0, 0.1f, 1, 0, false, TweenMethod.Linear, TweenStyle.Once);
        var second = UIUtils.addAlphaTween(top, 3, 0, 0.1f, 1, 0, false, TweenMethod.Linear, TweenStyle.Once);
        Assert.Equal([first, second], top.Components.OfType<UITweenAlpha>());
        top.LocalPosition = new Vector3(5, 5, 0);
        UIUtils.addpositionTween(top, 0, 0, TweenMethod.Linear, 0.1f, 10, 0, TweenStyle.Once, false);
        RunSeconds(0.2);
        Assert.Equal((0, new Vector3(5, 15, 0)), (calls, top.LocalPosition));
    }

    [Fact]
    public void A_card_turns_over()
    {
        var (front, back) = (new Node("front", top), new Node("back", top));
        var turned = false;
        UIUtils.addTurnTween(front, back, 0.4f, 5, () => turned = true);
        Assert.Equal((true, false), (front.Active, back.Active));
        RunSeconds(0.25);
        Assert.Equal((false, true, false), (front.Active, back.Active, turned));
        RunSeconds(0.25);
        Assert.True(turned);
        Assert.Equal(0, back.LocalAngles.Y, 0.01f);
    }

    [Fact]
    public void Interrupted_flash_ends_in_the_original_colour()
    {
        var label = Add<UILabel>();
        label.Color = ColorDefine.NORMAL_ORANGE;
        UIUtils.updateResFlashGreen(label);
        var seen = new HashSet<Color>();
        for (var frame = 0; frame < 10; frame++)
        {
            World.Step();
            seen.Add(label.Color);
        }
        Assert.True(seen.Count > 3);
        label.Node.Active = false;
        Assert.Equal(ColorDefine.NORMAL_ORANGE, label.Color);
        label.Node.Active = true;
        UIUtils.updateResFlashGreen(label);
        RunSeconds(0.7);
        Assert.Equal(ColorDefine.NORMAL_ORANGE, label.Color);
    }

    [Fact]
    public void Counter_runs_up_to_its_final_value()
    {
        var label = Add<UILabel>();
        Entry.StartCoroutine(UIUtils.LevelUp(label, ColorDefine.WHITE, 100, 105, 20));
        var texts = new List<string> { label.Text };
        for (var frame = 0; frame < 19; frame++)
        {
            World.Step();
            texts.Add(label.Text);
        }
        Assert.Equal([.. Enumerable.Range(100, 6).Select(n => $"{n}"), .. Enumerable.Repeat("105", 14)], texts);
        Assert.Equal(ColorDefine.NORMALORANGE1, label.Color);
        World.Step();
        Assert.Equal(("105", ColorDefine.WHITE), (label.Text, label.Color));
        Entry.StartCoroutine(UIUtils.LevelUp(label, ColorDefine.WHITE, 14_140, 14_285, 1));
        Assert.Equal("14,140", label.Text);
        World.Step();
        Assert.Equal("14,285", label.Text);
    }

    [Fact]
    public void Points_can_be_rotated_around_others() =>
        Assert.True(Vector3.Distance(new Vector3(1, 2, 7), UIUtils.rotateV2WithVec3(new Vector3(1, 1, 0), new Vector3(2, 1, 7), MathF.PI / 2)) < 1e-5f);
}
