using System.Numerics;
using Engine;

namespace Client.Tests.Feedback;

public class TouchEffectTests : GameFixture
{
    readonly TouchEffectWnd touch;
    readonly Hand hand;

    public TouchEffectTests()
    {
        touch = GameTemplates.Shared.Create("UI/TouchEffect").Add<TouchEffectWnd>();
        hand = new Hand(World);
        World.Step();
    }

    Vector2[] Marks =>
        [.. touch.Node.Children.Where(node => node.Active && node.Name == "clickEffectSp").Select(node => new Vector2(node.Position.X, node.Position.Y))];

    [Fact]
    public void Every_click_shows_an_effect_and_the_fourth_reuses_the_first()
    {
        for (var i = 1; i <= 3; i++) hand.Click(new Vector2(i * 10, 0));
        Assert.Equal([new(10, 0), new(20, 0), new(30, 0)], Marks.Select(mark => Vector2.Round(mark)));
        hand.Click(new Vector2(40, 0));
        Assert.Equal([new(40, 0), new(20, 0), new(30, 0)], Marks.Select(mark => Vector2.Round(mark)));
    }

    [Fact]
    public void Drags_and_blocked_touches_show_no_click_effect()
    {
        hand.Drag(Vector2.Zero, new Vector2(60, 0));
        touch.StopTouch();
        hand.Click(Vector2.Zero);
        Assert.Empty(Marks);
        touch.StartTouch();
        // Moves the finger a little, as in any real click. The movement must not prevent the click.
        hand.Press(Vector2.Zero);
        hand.MoveTo(new Vector2(1.5f, 0));
        hand.Release(new Vector2(1.5f, 0));
        Assert.Single(Marks);
    }
}
