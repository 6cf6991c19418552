using System.Numerics;
using Engine;

namespace Client.Tests.MiniGames;

/// <summary>Tests for Flutter, the minigame with the bird.</summary>
public sealed class FlightTests : GamesFixture
{
    static readonly Vector2 tapPoint = new(0, 100);

    readonly FlappyBirdWnd game;

    public FlightTests()
    {
        game = Open<FlappyBirdWnd>(WndNameDefine.FLAPPYBIRD_WND);
        Start();
    }

    Node Bird => game.Node.FindDescendant("PlayerGo")!;
    bool IsOver => game.Node.Child("GameoverNode").Active;
    BarrierCell[] Poles => [.. game.Node.GetAll<BarrierCell>()];

    void Start() => Hand.Click(game.Node.Child("GameStartNode/StartBtn"));

    /// <summary>Plays well: flaps when the bird sinks below the middle of the next gap.</summary>
    void FlyUntil(Func<bool> isDone)
    {
        for (var frame = 0; frame < 6000 && !isDone() && !IsOver; frame++)
        {
            var gap = Poles.Where(static pole => pole.Node.LocalPosition.X > -420).MinBy(static pole => pole.Node.LocalPosition.X)?.Node.LocalPosition.Y ?? 0;
            if (Bird.LocalPosition.Y < gap - 30) Hand.Click(tapPoint);
            else World.Step();
        }
    }

    [Fact]
    public void First_click_starts_the_fall_and_later_ones_push_upwards()
    {
        var start = Bird.LocalPosition;
        RunSeconds(1);
        Assert.Equal((start, 0), (Bird.LocalPosition, Poles.Length));
        Hand.Click(tapPoint);
        World.Run(5);
        Assert.True(Bird.LocalPosition.Y < start.Y);
        Assert.Single(Poles);
        var low = Bird.LocalPosition.Y;
        Hand.Click(tapPoint);
        World.Run(5);
        Assert.True(Bird.LocalPosition.Y > low);
        Assert.Equal(FlappyBirdWnd.State.Jump, game.m_state);
    }

    [Fact]
    public void Hitting_the_ground_ends_a_flight_and_a_click_starts_the_next_one()
    {
        Hand.Click(tapPoint);
        RunSeconds(4);
        Assert.True(IsOver);
        Assert.Equal("Points: 0", game.Node.Child("GameoverNode/resultLb").Get<UILabel>()!.Text);
        Assert.Equal(-228, Bird.LocalPosition.Y, 5f);
        Hand.Click(tapPoint);
        Assert.Equal((false, true), (IsOver, game.Node.Child("GameStartNode").Active));
        Start();
        Assert.Equal((0, FlappyBirdWnd.State.Start), (Poles.Length, game.m_state));
        Hand.Click(tapPoint);
        FlyUntil(() => game.m_grade == 1);
        Assert.Equal(1, game.m_grade);
    }

    [Fact]
    public void Player_cannot_leave_the_flight_through_the_top()
    {
        // The last click may come right after the panel with the result has appeared. It must not close the panel.
        for (var i = 0; i < 200 && !IsOver; i++) Hand.Click(tapPoint);
        Assert.True(IsOver);
    }

    [Fact]
    public void Each_pair_of_poles_gives_a_point_and_the_speed_increases()
    {
        Hand.Click(tapPoint);
        FlyUntil(() => game.m_grade == 3);
        var slow = BarrierDate.FlappyMoveSpeed;
        FlyUntil(() => game.m_grade == 14);
        Assert.Equal((14, "Points: 14"), (game.m_grade, game.Node.FindDescendant("HudNode")!.Child("bg/Label").Get<UILabel>()!.Text));
        Assert.Equal(slow + 3 * MiniGameDefance.Value(MiniGameDefance.FLAPPY_BARRIER_XACC), BarrierDate.FlappyMoveSpeed);
        Assert.Contains(Poles, static pole => ((BarrierDate)pole.GetData()!).m_isymove);
        Assert.InRange(game.Node.GetAll<BarrierCell>(includeInactive: true).Count, 2, 6);
        Assert.Equal("", outbox.Read());
    }
}
