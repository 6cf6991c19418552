using System.Numerics;
using Engine;
using Pictures;
using Color = Engine.Color;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

public sealed class LiveWidgetTests
{
    static readonly Color Edge = Color.Parse("442B1A");

    [Theory]
    [InlineData("widgets", false)]
    [InlineData("widgets-mirrored", true)]
    public void Screenshot_of_widgets_in_use(string picture, bool mirrored) => PictureTest.Draw(picture, world =>
    {
        world.Ui.View.IsMirrored = mirrored;
        var root = new Node("widgets");
        root.Add<UIPanel>();
        root.Sprite("wall", 0, 0);
        var hand = new Hand(world);
        var held = AddButtons(root);
        var field = AddInput(root, hand);
        AddFills(root);
        AddTexts(root);
        List(root);
        AddFadedGroup(root);
        world.Run(4);
        hand.Click(field);
        hand.Type("Ida of the lamps");
        hand.Press(Hand.Middle(held));
    }, frames: 6, check: window => Assert.InRange(window.Interface.DrawCalls, 1, 6));

    static Node Button(Node root, string sprite, string text, float left, float top)
    {
        var node = root.Sprite(sprite, left, top, 150, 56).Node;
        var label = new Node("btnLb", node) { LocalPosition = new Vector3(0, 3, 0) }.Add<UILabel>();
        label.Text = text;
        label.FontSize = 28;
        label.Weight = FontWeight.Strong;
        label.Outline = 4.5f;
        label.OutlineColor = Edge;
        node.Add<UIButton>();
        return node;
    }

    static Node AddButtons(Node root)
    {
        root.Sprite("plate", 12, 12, 640, 120);
        Button(root, "bead_ember", "Claim", 40, 44);
        var held = Button(root, "bead_ember", "Held", 210, 44);
        Button(root, "bead_ember", "Off", 380, 44).Get<UIButton>()!.IsEnabled = false;
        var grey = root.Sprite("bead_ember", 550, 44, 80, 56);
        grey.Color = Color.Black;
        return held;
    }

    static Node AddInput(Node root, Hand hand)
    {
        root.Sprite("plate", 12, 144, 640, 120);
        var field = root.Sprite("field", 40, 178, 200, 52).Node;
        field.Add<UIInput>();
        var hint = root.Sprite("field", 260, 178, 170, 52).Node.Add<UIInput>();
        hint.Placeholder = "Your name";
        var secret = root.Sprite("field", 450, 178, 170, 52).Node.Add<UIInput>();
        (secret.IsSecret, secret.Value) = (true, "lantern");
        return field;
    }

    static void AddFills(Node root)
    {
        root.Sprite("plate", 12, 276, 640, 180);
        for (var i = 0; i < 4; i++)
        {
            var bar = root.Sprite("bar", 40, 306 + i * 32, 260, 24).Node;
            var fill = new Node("fill", bar).Add<UISprite>();
            (fill.SpriteName, fill.Depth) = ("fill_leaf", 11);
            fill.SetSize(254, 18);
            bar.Add<UIProgressBar>().Value = new[] { 1, 0.6f, 0.08f, 0.01f }[i];
        }
        var track = root.Sprite("bar", 330, 312, 280, 22).Node;
        var level = new Node("fill", track).Add<UISprite>();
        level.SpriteName = "fill_ember";
        level.SetSize(274, 16);
        var thumb = new Node("Thumb", track).Add<UISprite>();
        thumb.SpriteName = "bead_cream";
        thumb.SetSize(38, 42);
        track.Add<UISlider>().Value = 0.4f;
        for (var i = 0; i < 4; i++)
        {
            var clock = root.Sprite("tile_3_Cog_cream", 330 + i * 74, 362, 62, 62);
            clock.Fill = SpriteFill.Radial;
            clock.FillAmount = 0.2f + i * 0.23f;
            clock.FillReversed = i % 2 == 1;
        }
    }

    static void AddTexts(Node root)
    {
        root.Sprite("plate", 664, 12, 658, 444);
        var wrapped = root.Text("The gates of Tinholm stay open until the [FFB256]last lamp[-] goes out. Bring [u]three heroes[/u] and be back by dawn.", 692, 90, 24);
        wrapped.Width = 290;
        var shrunk = root.Text("A name too long for its place", 1010, 60, 28, weight: FontWeight.Strong);
        shrunk.SetSize(280, 30);
        var centred = root.Text("Two lines\nin the middle", 1150, 130, 24, pivot: Pivot.Center);
        centred.Outline = 6;
        root.Text("战斗开始 مرحبا بالعالم สวัสดี", 692, 230, 28);
        var number = root.Text("-1,284", 692, 320, 54, weight: FontWeight.Strong, outline: 10, edge: Color.Parse("3F0D16"));
        (number.GradientTop, number.GradientBottom) = (Color.Parse("FFE2A6"), Color.Parse("FF8A35"));
        var turned = root.Text("Turned", 1000, 320, 38, weight: FontWeight.Strong);
        turned.Node.LocalAngles = new Vector3(0, 0, 12);
        var small = root.Text("Scaled", 1160, 320, 24);
        small.Node.LocalScale = new Vector3(1.6f, 1.6f, 1);
    }

    static void List(Node root)
    {
        root.Sprite("plate", 12, 468, 820, 270);
        var list = new Node("list", root) { LocalPosition = new Vector3(-245, -228, 0) };
        list.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 760, 200);
        for (var i = 0; i < 14; i++)
        {
            var tile = new Node("tile", list) { LocalPosition = new Vector3(i % 7 * 124 - 400, 60 - i / 7 * 124, 0) }.Add<UISprite>();
            tile.SpriteName = $"tile_{i % 6 + 1}_Leaf_leaf";
            tile.SetSize(112, 112);
        }
    }

    static void AddFadedGroup(Node root)
    {
        var group = new Node("faded", root).Add<UIWidget>();
        group.Alpha = 0.4f;
        group.Node.Sprite("plate", 844, 468, 478, 270);
        group.Node.Text("All of this fades", 1083, 600, 34, weight: FontWeight.Strong, pivot: Pivot.Center, outline: 5);
    }
}
