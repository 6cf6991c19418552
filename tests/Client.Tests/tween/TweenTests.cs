using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class TweenTests : GameFixture
{
    readonly Node node;
    int endCount;

    public TweenTests()
    {
        node = new Node("thing") { LocalPosition = new Vector3(10, 20, 0) };
        node.Add<UISprite>();
    }

    float[] ValuesOf(int count, Func<float> value) => [.. Enumerable.Range(0, count).Select(_ =>
    {
        World.Step();
        return MathF.Round(value(), 2);
    })];

    float X => node.LocalPosition.X;
    float Y => node.LocalPosition.Y;
    float Alpha => node.Get<UIWidget>()!.Alpha;

    [Fact]
    public void Position_tween_with_a_duration_of_one_takes_fifteen_frames()
    {
        var tween = node.Add<QorTweenPostion>();
        (tween.from, tween.to) = (Vector3.Zero, new Vector3(100, 0, 5));
        tween.SetOnFinished(() => endCount++);
        tween.PlayForward();
        Assert.Equal(99.9f, ValuesOf(15, () => X)[^1], 0.01f);
        Assert.Equal(0, endCount);
        World.Run(5);
        Assert.Equal((1, new Vector3(100, 0, 5)), (endCount, node.LocalPosition));
        tween.PlayForward();
        World.Run(20);
        Assert.Equal(1, endCount);
    }

    [Fact]
    public void Tween_restarts_whenever_its_node_is_shown()
    {
        node.Add(new UITweenPosition { From = Vector3.Zero, To = new Vector3(100, 0, 0), Duration = 0.5f, PlayAtStart = true });
        for (var time = 0; time < 3; time++)
        {
            World.Run(5);
            Assert.InRange(X, 1, 60);
            World.Run(20);
            Assert.Equal(100, X);
            node.Active = false;
            node.Active = true;
        }
        // The tween also restarts if the node is hidden and shown again before the tween has ended.
        World.Run(10);
        node.Active = false;
        node.Active = true;
        World.Run(2);
        Assert.InRange(X, 1, 30);
    }

    [Fact]
    public void Stopped_fade_jumps_to_its_end_and_a_stopped_move_stays_where_it_is()
    {
        var fade = node.Add<QorTweenAlpha>();
        var move = node.Add<ReBoundPositionTween>();
        (fade.from, fade.to) = (1, 0.25f);
        move.to = new Vector3(0, 100, 0);
        fade.PlayForward();
        move.PlayForward();
        World.Run(4);
        Assert.True(Y < 0, "the node does not move backwards first");
        var y = Y;
        fade.StopAction(false);
        move.StopAction(false);
        World.Run(4);
        Assert.Equal((0.25f, y), (Alpha, Y));
    }

    [Fact]
    public void Scale_tweens_run_in_order_and_the_last_size_stays()
    {
        var tween = node.Add(new QorTweenScale { tweens = [new Vector3(1.2f), Vector3.One], tweenTimes = [0.1f, 0.1f] });
        tween.start(() => endCount++);
        Assert.Equal([1.07f, 1.13f, 1.2f, 1.13f, 1.07f, 1, 1], ValuesOf(7, () => node.LocalScale.X));
        Assert.Equal((1, false), (endCount, tween.Enabled));
    }

    [Fact]
    public void Cell_overshoots_slightly_and_settles()
    {
        var tween = node.Add<CellBounceAppearTween>();
        tween.PlayForwad(100, 0, 0.15f, 10, 0.1f, 1, () => endCount++);
        Assert.Equal(-80, Y);
        Assert.Equal([-80, -58.32f, 6.74f, 6.74f, 23.34f, 20], ValuesOf(6, () => Y));
        Assert.Equal((1, 1f), (endCount, Alpha));
        // A cell that is animated again while it moves must still end at its own position.
        tween.PlayForwad(100, 0, 0.15f, 10, 0.1f, 1, null);
        World.Run(3);
        tween.PlayForwad(100, 0, 0.15f, 10, 0.1f, 1, null);
        World.Run(8);
        Assert.Equal(20, Y);

        var bounce = node.Add<MoveToBounceTween>();
        bounce.PlayForwad(100, 0, 0.5f, 20, 0.2f, 0);
        Assert.True(ValuesOf(15, () => X).Max() > 115);
        Assert.Equal(110, X);
    }

    [Fact]
    public void Tween_can_slide_back_in()
    {
        var tween = node.Add<MoveDisAppearTween>();
        tween.SetDisAppearData(100, 0.5f, 0, EaseFuntion.QuadEaseIn);
        tween.PlayForwad(() => endCount++);
        World.Run(10);
        Assert.Equal((1, 110f, 0f, false), (endCount, X, Alpha, tween.canPlay()));
        tween.PlayReverse(() => endCount++);
        Assert.True(tween.canPlay());
        World.Run(2);
        Assert.InRange(Alpha, 0, 0.5f);
        World.Run(8);
        Assert.Equal((2, 10f, 1f), (endCount, X, Alpha));
    }

    [Fact]
    public void All_list_rows_end_at_their_positions()
    {
        var rows = Enumerable.Range(0, 10).Select(i =>
        {
            var row = new Node($"{i}", node) { LocalPosition = new Vector3(0, -40 * i - 5, 0) };
            return (UIWidget)row.Add<UISprite>();
        }).ToArray();
        var tween = node.Add<ListTween>();
        tween.Play(rows, ListTween.Dir.VERTICAL);
        Assert.All(rows, row => Assert.Equal((0f, -5f), (row.Alpha, row.Node.LocalPosition.Y)));
        World.Run(2);
        tween.Play(rows[..5], ListTween.Dir.VERTICAL);
        World.Run(6);
        Assert.All(rows.Index(), row => Assert.Equal((1f, -40f * row.Index - 5), (row.Item.Alpha, row.Item.Node.LocalPosition.Y)));
    }

    [Fact]
    public void Every_appearance_animation_ends_in_place_and_fully_visible()
    {
        node.Add<UITexture>();
        var cells = new[] { new Node("a", node), new Node("b", node) { LocalPosition = new Vector3(7, 7, 0) } };
        (string Name, Action Play)[] ways =
        [
            ("cell", () => node.GetOrAdd<CellAppearTween>().PlayForwad(50, 0.1f, 0.3f, 0, true)),
            ("panel", () => node.GetOrAdd<PanelAppearTween>().PlayForwad(50, 0.3f, 1)),
            ("tab", () => node.GetOrAdd<TabApperaTween>().PlayForwad(0.1f, 200)),
            ("highlight", () => node.GetOrAdd<TabTween>().PlayForwad()),
            ("title", () => node.GetOrAdd<DropTitleAppearTween>().PlayForwad(-300)),
            ("portrait", () => { node.GetOrAdd<RoleTextureAppearTween>().init(); node.Get<RoleTextureAppearTween>()!.PlayForwad(-300); }),
            ("cells", () => node.GetOrAdd<PanelCellAppearTween>().PlayForwad(cells, 90, 0.3f, 0.1f, 0)),
            ("window", () => node.GetOrAdd<OpenUITweenScale>().Play(new Vector3(0.2f), Vector3.One, 0.1f, 0, null)),
            ("drop", () => node.GetOrAdd<DropScaleTween>().PlayForwad(0, 1, null)),
            ("shake", () => node.GetOrAdd<ShakingTween>().PlayForwad(0.4f, 4, 10, null)),
            ("rock", () => node.GetOrAdd<RockLeftToRightTween>().PlayTween(0, 10, 0.6f)),
            ("lift", () => node.GetOrAdd<RockTopToBottomTween>().PlayTween(0.1f, 10, 0.6f)),
            ("twist", () => node.GetOrAdd<TwistTween>().Play(0.5f, false)),
            ("number", () => node.GetOrAdd<NumApperaTween>().Play(true, 0.4f, null)),
        ];
        foreach (var (name, play) in ways)
        {
            play();
            if (name != "number")
            {
                World.Run(2);
                play();
            }
            var moved = Enumerable.Range(0, 30).Count(_ =>
            {
                World.Step();
                return node.LocalPosition != new Vector3(10, 20, 0) || node.LocalScale != Vector3.One || node.LocalAngles != Vector3.Zero || cells[0].LocalPosition != Vector3.Zero;
            });
            Assert.True(moved >= 2, $"{name} does not move");
            Assert.True(node.LocalPosition == new Vector3(10, 20, 0) && node.LocalScale == Vector3.One
                && node.LocalAngles == Vector3.Zero, $"{name} does not return: it ends at {node.LocalPosition}, {node.LocalScale}, {node.LocalAngles}");
            Assert.Equal((name, 1f, new Vector3(7, 7, 0)), (name, Alpha, cells[1].LocalPosition));
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Arc_movements_play_one_after_another()
    {
        node.Add<CellSinAppearTween>().PlayForwad(
            [new(50, 0.5f, 0, 0, MathF.PI / 2, 1), new(50, 0.5f, 0, MathF.PI / 2, MathF.PI, 1)], () => endCount++);
        var heights = ValuesOf(20, () => Y);
        Assert.Equal(50, heights.Max());
        Assert.Equal((0f, 1), (heights[^1], endCount));
    }

    [Fact]
    public void Idle_objects_rock_and_pause()
    {
        var rock = node.Add<RockTween>();
        var angles = ValuesOf(40, () => MathUtil.WrapAngle(node.LocalAngles.Z));
        Assert.Equal((5f, -5f, 0f), (angles.Max(), angles.Min(), angles[^1]));
        rock.Enabled = false;

        node.Add<ClockRoation>().SetAngle(-15);
        Assert.Equal([0, -15, -15, -30], ValuesOf(4, () => MathUtil.WrapAngle(node.LocalAngles.Z)));
    }

    [Fact]
    public void Tilting_the_device_shifts_the_background()
    {
        node.Add<GameGyroTween>();
        World.Run(5);
        Assert.Equal(20, Y);
        Accelerometer.Gravity = new Vector3(0, 0, -1);
        World.Run(300);
        Accelerometer.Gravity = null;
        Assert.Equal(20 - 64, Y, 0.1f);
    }

    [Fact]
    public void Sprites_fills_and_footprints_are_animated()
    {
        var sprite = node.Get<UISprite>()!;
        node.Add<SpriteFramgeChangeTween>().PlayForwad(["a", "b"], 0.1f);
        World.Run(4);
        Assert.Equal("b", sprite.SpriteName);
        node.Add<FillTween>().Play(0, 1, 1, 0, () => endCount++);
        Assert.Equal(0, sprite.FillAmount);
        Assert.Equal([0.25f, 0.46f], ValuesOf(2, () => sprite.FillAmount));
        World.Run(7);
        Assert.Equal((1, 1f), (endCount, sprite.FillAmount));

        new Node("foot", node).Add<UISprite>();
        var footprints = new List<float>();
        node.Add<FootPrintTween>().Play(Vector3.Zero, new Vector3(300, 0, 0), 2, 0.5f, () => endCount++, position => footprints.Add(MathF.Round(position.X)));
        World.Run(31);
        Assert.Equal([80, 160, 240], footprints);
        Assert.Equal((2, 4), (endCount, node.Children.Count));
    }

    [Fact]
    public void Texts_alternate_and_ellipsis_dots_count_up()
    {
        var label = new Node("label", node).Add<UILabel>();
        var dots = node.Add<LabelEllipsisTween>();
        dots.SetLable(label);
        dots.PlayForwad("Wait", 3, 0.5f);
        var seen = new List<string>();
        for (var frame = 0; frame < 40; frame++)
        {
            if (seen.LastOrDefault() != label.Text) seen.Add(label.Text);
            World.Step();
        }
        Assert.Equal(["Wait", "Wait.", "Wait..", "Wait...", "Wait"], seen);
        dots.Enabled = false;

        var turns = node.Add<TwoLabelChangeTween>();
        turns.m_delaytime = 0;
        turns.setShowTwoStr(label, [], []);
        World.Step();
        turns.setShowTwoStr(label, ["one", "two"], [ColorDefine.GREEN]);
        Assert.Equal(("one", ColorDefine.GREEN), (label.Text, label.Color));
        World.Run(12);
        Assert.Equal(("two", 1f), (label.Text, label.Alpha));
    }

    [Fact]
    public void Scripts_can_create_tweens()
    {
        var value = Entry.luaenv!.DoString("""
            local node = Node('scripted')
            local host = node:Add(CubicBezierTween)
            host:StartTween(TransformTween(node, 1, Vector3(0, 0, 0), Vector3(10, 0, 0), 0.1, function(n) n.Name = 'done' end, nil))
            return AnimationCurveTween(0.25, 0.5, 0.75, 0.5):EvaluateData(0.25, 0, 10, 1) + EaseFuntion.Linear(1, 0, 10, 2)
            """, "test").Single();
        Assert.Equal(10.0, value);
        World.Run(4);
        Assert.Equal(10, World.Find("done")!.LocalPosition.X);
    }
}
