using System.Numerics;
using Engine;
using static Client.SettingDefine;

namespace Client.Tests.Widgets;

public class PressTests : WidgetFixture
{
    QorLongPressButton AddLongPressButton()
    {
        var button = AddSprite().Add<QorLongPressButton>();
        button.p_startAction = (_, isLong) => Events.Add("start " + isLong);
        button.p_pressAction = (_, isLong) => Events.Add("press " + isLong);
        button.p_finishAction = (_, isLong) => Events.Add("finish " + isLong);
        return button;
    }

    [Theory]
    [InlineData(15, "start True,press False,finish False")]
    [InlineData(39, "start True,press True,press True,press True,finish True")]
    public void Held_button_repeats_its_action(int frames, string expected)
    {
        var button = AddLongPressButton();
        Hold(button.Node, frames);
        Release(button.Node);
        Assert.Equal(expected, string.Join(',', Events));
    }

    [Fact]
    public void Held_button_can_be_stopped_or_hidden()
    {
        var button = AddLongPressButton();
        button.p_pressAction = (_, _) => button.dofinishAction();
        Hold(button.Node, 60);
        Release(button.Node);
        Assert.Equal(["start True", "finish True"], Events);

        Events.Clear();
        Hold(button.Node, 5);
        button.Node.Active = false;
        World.Step();
        button.Node.Active = true;
        World.Run(60);
        Assert.Equal(["start True"], Events);
    }

    [Fact]
    public void Long_press_acts_once_unless_the_finger_moves_away()
    {
        var node = AddSprite();
        node.OnClick(() => Events.Add("click"));
        node.Add<QorLongPressEvent>().p_pressAction = _ => Events.Add("long");
        Hold(node, 60);
        Release(node);
        Assert.Equal(["long", "click"], Events);
        var middle = Hand.Middle(node);
        Hand.Press(middle);
        Hand.MoveTo(middle + new Vector2(20, 0));
        World.Run(60);
        Assert.Equal(2, Events.Count);
    }

    [Fact]
    public void Double_clicks_are_distinguished_from_single_ones()
    {
        var clicks = new DoubleClickUtils((what, isDouble) => Events.Add($"{what} {isDouble}"));
        clicks.onClick("a");
        RunSeconds(0.2);
        clicks.onClick("a");
        Assert.Empty(Events);
        RunSeconds(0.5);
        clicks.onClick("a");
        RunSeconds(0.5);
        clicks.onClick("a");
        clicks.onClick("b");
        RunSeconds(0.5);
        Assert.Equal(["a True", "a False", "b False"], Events);
    }

    [Fact]
    public void Switch_toggles_on_a_click_and_follows_a_swipe()
    {
        var button = AddSprite().Add<QorSlipButton>();
        button.p_changeAction = tag => Events.Add($"{tag}");
        button.setData(SettingOpenTag.CLOSE);
        var (left, right) = (Hand.Middle(button.Node) - new Vector2(20, 0), Hand.Middle(button.Node) + new Vector2(20, 0));
        Hand.Drag(left, right);
        Assert.Equal("kaiguan_kai", button.Node.Get<UISprite>()!.SpriteName);
        Hand.Drag(right, left);
        Hand.Drag(right, left);
        // A finger always moves a little during a click, so a short drag must count as a click.
        Hand.Drag(left, left + new Vector2(3, 0));
        Assert.Equal(["OPEN", "CLOSE", "CLOSE", "OPEN"], Events);
    }

    [Fact]
    public void Buttons_scale_and_play_a_sound()
    {
        var (big, small, plate) = (AddSprite(), AddSprite(1), AddSprite(2));
        big.LocalScale = new Vector3(2);
        big.Add<QorButtonBigScale>();
        big.Add<QorButtonSound>();
        small.Add<QorButtonSmallScale>();
        plate.Get<UISprite>()!.SpriteName = "own";
        plate.Add<QorButtonBigScale>().isNeedChangeBg = true;
        foreach (var (node, pressed, rest) in new[] { (big, 2.2f, 2f), (small, 0.8f, 1f), (plate, 1f, 1f) })
        {
            Hold(node, 3);
            Assert.Equal(pressed, node.LocalScale.X, 0.001f);
            Assert.Equal(node == plate ? "jiugongge_dengluanniu" : "", node == plate ? plate.Get<UISprite>()!.SpriteName : "");
            Release(node);
            World.Run(3);
            Assert.Equal(rest, node.LocalScale.X, 0.001f);
        }
        Assert.Equal("own", plate.Get<UISprite>()!.SpriteName);
        Assert.Equal(["click.mp3"], Events);
    }

    [Fact]
    public void Button_tints_its_label_and_reports_drags()
    {
        var label = new Node("label").Add<UILabel>();
        var node = AddSprite();
        node.Active = false;
        var tinted = node.Add<QorButtonWithLb>();
        (tinted.LbTarget, tinted.Duration) = (label.Node, 0.03f);
        node.Active = true;
        Hold(node, 4);
        Assert.Equal(tinted.Lbpressed, label.Color);
        Release(node);
        tinted.IsEnabled = false;
        World.Run(4);
        Assert.Equal(tinted.LbdisabledColor, label.Color);

        var dragged = AddSprite(1).Add<QorButton>();
        dragged.DragHandler = step => Events.Add($"{step.X}");
        dragged.PressHandler = pressed => Events.Add($"{pressed}");
        var middle = Hand.Middle(dragged.Node);
        Hand.Drag(middle, middle + new Vector2(10, 0), 1);
        Assert.Equal(["True", "10", "False"], Events);
    }

    [Fact]
    public void Button_without_its_own_sound_plays_the_default_one()
    {
        var node = new Node("EffectSoundSource", new Node("Audio", new Node("AudioLoad")));
        GameInterface.p_soundmgr = SoundManager.Instance;
        SoundManager.Instance.init();
        ClickSound.Start(World);
        var (plain, own) = (AddSprite().Add<UIButton>(), AddSprite(1));
        own.OnClick(() => SoundManager.Instance.playUIEffectSound("back.mp3"));
        Hand.Click(plain.Node);
        Hand.Click(own);
        Hand.Click(new Vector2(0, 300));
        Assert.Equal(["click", "back"], node.Components.OfType<SoundSource>().Select(source => source.Clip!.Name));
    }
}
