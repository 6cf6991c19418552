using System.Numerics;

namespace Engine.Tests;

public sealed class TouchTests : IDisposable
{
    readonly Screen screen = new();
    readonly List<string> events = [];

    public void Dispose() => screen.Dispose();

    /// <summary>Creates a clickable sprite of 80 by 40 that records its events.</summary>
    Node Button(string name, float x = 0, float y = 0, Node? parent = null)
    {
        var node = screen.Sprite(name, x, y, 80, 40, parent).Node;
        RecordEvents(node);
        return node;
    }

    void RecordEvents(Node node)
    {
        node.OnClick(n => events.Add($"{n.Name} click"));
        node.OnPress((n, pressed) => events.Add($"{n.Name} {(pressed ? "press" : "release")}"));
        node.Touched.DragStart = n => events.Add($"{n.Name} drag start");
        node.Touched.Drag = (n, delta) => events.Add($"{n.Name} drag {delta.X:0},{delta.Y:0}");
        node.Touched.DragEnd = n => events.Add($"{n.Name} drag end");
    }

    List<string> EventsDuring(Action action)
    {
        events.Clear();
        action();
        return [.. events];
    }

    [Fact]
    public void AClickIsPressReleaseClickAndADragEndsInNone()
    {
        Button("b");
        Assert.Equal(["b press", "b release", "b click"], EventsDuring(() => screen.Hand.Click(new Vector2(30, 10))));
        Assert.Equal(
            ["b press", "b drag start", "b drag 50,2", "b drag 50,2", "b drag end", "b release"],
            EventsDuring(() => screen.Hand.Drag(Vector2.Zero, new Vector2(100, 4), 2)));
        Assert.Equal(
            ["b press", "b drag start", "b drag 3,4", "b drag end", "b release", "b click"],
            EventsDuring(() => screen.Hand.Drag(Vector2.Zero, new Vector2(3, 4), 1)));
    }

    [Fact]
    public void OnlyTheTopmostAcceptingBoxIsTouched()
    {
        var below = Button("below");
        var above = Button("above", 10, 0);
        Button("child", 20, 0, above);
        string Touched() => EventsDuring(() => screen.Hand.Click(new Vector2(25, 0)))[0].Split(' ')[0];

        Assert.Equal("child", Touched());
        above.Child("child").Get<HitBox>()!.Enabled = false;
        Assert.Equal("above", Touched());
        above.Get<UIWidget>()!.HitTest = point => point.X > 30;
        Assert.Equal("below", Touched());
        below.Get<UIWidget>()!.Depth = 11;
        above.Get<UIWidget>()!.HitTest = null;
        Assert.Equal("below", Touched());
        above.Child("child").Get<UIWidget>()!.Depth = 12;
        above.Child("child").Get<HitBox>()!.Enabled = true;
        Assert.Equal("child", Touched());
    }

    [Fact]
    public void ABoxWithoutAWidgetCoversItsChildrenAndLetsButtonsInItWin()
    {
        var cell = screen.Node("cell");
        screen.Sprite("ground", 50, 0, 200, 100, cell);
        Button("buy", 100, 0, cell);
        RecordEvents(cell);

        Assert.Equal(["buy click"], EventsDuring(() => screen.Hand.Click(new Vector2(100, 0)))[2..]);
        Assert.Equal(["cell click"], EventsDuring(() => screen.Hand.Click(new Vector2(-45, 45)))[2..]);
        Assert.Empty(EventsDuring(() => screen.Hand.Click(new Vector2(-55, 0))));
    }

    [Fact]
    public void ClippedPartsIgnoreTouches()
    {
        screen.Panel.ClipRegion = new Vector4(0, 0, 60, 60);
        Button("b");
        Assert.Equal(3, EventsDuring(() => screen.Hand.Click(new Vector2(25, 0))).Count);
        Assert.Empty(EventsDuring(() => screen.Hand.Click(new Vector2(35, 0))));
    }

    [Fact]
    public void BoxThatIgnoresClicksStillBlocksTheNodesBelow()
    {
        Button("below");
        Button("above").Get<HitBox>()!.IgnoresClicks = true;
        Assert.Empty(EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
    }

    [Fact]
    public void NodeThatIgnoresClicksWhilePressedStillReceivesTheRelease()
    {
        var node = Button("b");
        screen.Hand.Press(Vector2.Zero);
        node.Get<HitBox>()!.IgnoresClicks = true;
        Assert.Equal(["b release"], EventsDuring(() => screen.Hand.Release(Vector2.Zero)));
    }

    [Fact]
    public void AShortTapWithinOneFrameIsNotLost()
    {
        Button("b");
        var input = screen.Ui.Input;
        var middle = new Vector2(667, 375);
        for (var i = 0; i < 2; i++)
        {
            input.ReportPress(middle);
            input.ReportRelease(middle);
        }
        Assert.Equal(6, EventsDuring(() => screen.World.Run(4)).Count);
    }

    /// <summary>A player can click many times while a slow machine draws a single frame. Most of these clicks must be dropped.</summary>
    [Fact]
    public void TapsDoNotPileUp()
    {
        Button("b");
        var input = screen.Ui.Input;
        var middle = new Vector2(667, 375);
        for (var i = 0; i < 50; i++)
        {
            input.ReportPress(middle);
            input.ReportRelease(middle);
        }
        Assert.Equal(5, EventsDuring(() => screen.World.Run(100)).Count(static name => name == "b press"));
        Assert.Contains("b click", EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
    }

    /// <summary>The window reports the mouse position once more after the events of a frame. This must not keep the drag from ending.</summary>
    [Fact]
    public void ASwipeWithinOneFrameComesToItsEnd()
    {
        Button("b");
        var input = screen.Ui.Input;
        input.ReportPress(new Vector2(667, 375));
        input.ReportRelease(new Vector2(717, 375));
        input.ReportMove(new Vector2(717, 375));
        Assert.Equal(["b press", "b drag start", "b drag 50,0", "b drag end", "b release"], EventsDuring(() => screen.World.Run(4)));
        Assert.Empty(input.Touches);
    }

    [Fact]
    public void HandlerMayHideOrDestroyTheTouchedNode()
    {
        var closing = Button("closing");
        closing.OnPress((node, pressed) => { if (!pressed) node.Active = false; });
        Assert.Empty(EventsDuring(() => screen.Hand.Click(Vector2.Zero)));

        var going = Button("going");
        going.OnPress((node, _) => node.DestroyNow());
        Assert.Empty(EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
    }

    [Fact]
    public void FailingHandlerDoesNotPreventOtherHandlers()
    {
        Log.ToConsole = false;
        var node = Button("b");
        node.Add<UIButton>().Click += _ => events.Add("button heard");
        node.OnClick(() => throw new InvalidOperationException("broken"));
        Assert.Contains("button heard", EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
    }

    [Fact]
    public void TouchesThatHitNothingAreReportedToo()
    {
        Button("b");
        screen.Ui.Touch.AnyClick += node => events.Add($"any {node?.Name}");
        Assert.Equal(["b press", "b release", "b click", "any b"], EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
        Assert.Equal(["any "], EventsDuring(() => screen.Hand.Click(new Vector2(300, 300))));
        Assert.Equal(new Vector2(300, 300), screen.Ui.Touch.Position);
    }

    [Fact]
    public void OtherNodesAreNotHoveredWhileTheMouseIsPressed()
    {
        foreach (var node in new[] { Button("a"), Button("b", 100) })
            node.Touched.Hover = (n, over) => events.Add($"{n.Name} {(over ? "over" : "out")}");

        Assert.Equal(["a over"], EventsDuring(() => screen.Hand.MoveTo(Vector2.Zero)));
        Assert.Equal(["a out", "b over"], EventsDuring(() => screen.Hand.MoveTo(new Vector2(100, 0))));
        screen.Hand.Press(new Vector2(100, 0));
        Assert.Contains("b out", EventsDuring(() => screen.Hand.MoveTo(Vector2.Zero)));
        Assert.Equal("a", screen.Ui.Touch.Under?.Name);
        Assert.DoesNotContain("a over", events);
        screen.Hand.Release(Vector2.Zero);
        Assert.Equal(["a over"], EventsDuring(screen.World.Step));
    }

    [Fact]
    public void AMirroredScreenIsTouchedWhereItIsDrawn()
    {
        Button("left", -300);
        screen.Ui.View.IsMirrored = true;
        screen.Ui.Input.ReportPress(new Vector2(667 + 300, 375));
        Assert.Equal(["left press"], EventsDuring(screen.World.Step));
        Assert.Equal(new Vector2(967, 375), screen.Ui.View.ToPixel(new Vector2(-300, 0)));
    }

    [Fact]
    public void PressedButtonShrinksAndSpringsBackWithoutMovingItsNode()
    {
        var sprite = screen.Sprite("b", 0, 0, 80, 40);
        screen.Label("Go").Node.SetParent(sprite.Node);
        var button = sprite.Node.Add<UIButton>();
        screen.World.Step();

        screen.Hand.Press(Vector2.Zero);
        screen.World.Run(2);
        Assert.Equal((ButtonState.Pressed, SpriteLook.Pressed), (button.State, sprite.Look));
        Assert.Equal(16, screen.Quads()[0].Top);
        Assert.Equal(Vector3.Zero, sprite.Node.Position);

        screen.Hand.Release(Vector2.Zero);
        var highest = 0f;
        for (var i = 0; i < 8; i++)
        {
            screen.World.Step();
            highest = MathF.Max(highest, screen.Quads()[0].Top);
        }
        Assert.InRange(highest, 20.1f, 21f);
        Assert.Equal(20, screen.Quads()[0].Top);
    }

    [Fact]
    public void ButtonKeepsASpriteThatIsSetLater()
    {
        var sprite = screen.Sprite("b", 0, 0, 80, 40);
        sprite.Node.Add<UIButton>().HoverSprite = "lit";
        screen.World.Step();
        sprite.SpriteName = "chosen";
        screen.Hand.Click(Vector2.Zero);
        screen.Hand.MoveTo(new Vector2(300, 0));
        screen.World.Run(2);
        Assert.Equal("chosen", sprite.SpriteName);
    }

    [Fact]
    public void DisabledButtonLooksDisabledAndIgnoresClicks()
    {
        Button("below");
        var sprite = screen.Sprite("b", 0, 0, 80, 40);
        var button = sprite.Node.Add<UIButton>();
        (button.DisabledColor, button.DisabledSprite) = (Color.Black, "off");
        button.Click += _ => events.Add("click");
        sprite.Node.OnClick(() => events.Add("handler"));

        button.IsEnabled = false;
        screen.World.Run(10);
        Assert.Empty(EventsDuring(() => screen.Hand.Click(Vector2.Zero)));
        Assert.Equal(("off", Color.Black), (sprite.SpriteName, sprite.Color));

        button.IsEnabled = true;
        screen.World.Run(10);
        Assert.Equal("b", sprite.SpriteName);
        Assert.NotEqual(Color.Black, sprite.Color);
        Assert.Equal(2, EventsDuring(() => screen.Hand.Click(Vector2.Zero)).Count);
    }
}
