using System.Numerics;

namespace Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly Screen screen = new();

    public void Dispose() => screen.Dispose();

    UITweenPosition Tween(float to, float duration, float delay = 0)
    {
        var tween = screen.Node("moving").Add<UITweenPosition>();
        tween.From = new Vector3(10, 0, 0);
        tween.To = new Vector3(to, 0, 0);
        tween.Duration = duration;
        tween.Delay = delay;
        return tween;
    }

    [Fact]
    public void TweenSetsItsStartValueAtOnceAndNothingDuringTheDelayOrAfterTheEnd()
    {
        var tween = Tween(20, 0.5f, delay: 0.5f);
        var node = tween.Node;
        tween.Restart();
        Assert.Equal(10, node.LocalPosition.X);

        node.LocalPosition = new Vector3(99, 0, 0);
        screen.World.Run(14);
        Assert.Equal(99, node.LocalPosition.X);
        screen.World.Run(8);
        Assert.InRange(node.LocalPosition.X, 14, 16);
        screen.World.Run(9);
        Assert.Equal(20, node.LocalPosition.X);

        node.LocalPosition = Vector3.Zero;
        screen.World.Run(5);
        Assert.Equal(0, node.LocalPosition.X);
    }

    [Fact]
    public void AFinishHandlerMayStartTheTweenAgain()
    {
        var tween = Tween(20, 0.1f);
        var rounds = 0;
        tween.SetFinished(() =>
        {
            Assert.False(tween.IsPlaying);
            if (++rounds < 3) tween.Restart();
        });
        tween.Restart();
        screen.World.Run(30);
        Assert.Equal(3, rounds);
    }

    [Fact]
    public void TweensOfOneNodeRunInTheOrderAdded()
    {
        var first = Tween(20, 0.1f);
        var second = first.Node.Add<UITweenPosition>();
        second.From = Vector3.Zero;
        second.To = new Vector3(0, 5, 0);
        second.Duration = 0.1f;
        second.Restart();
        first.Restart();
        screen.World.Run(5);
        Assert.Equal(new Vector3(0, 5, 0), first.Node.LocalPosition);
    }

    [Theory]
    [InlineData(0f, 10f)]
    [InlineData(2f, 20f)]
    public void TweenFollowsTheGameSpeedUnlessItIgnoresTheTimeScale(float speed, float reached)
    {
        var game = Tween(20, 1);
        var real = Tween(20, 1);
        real.IgnoreTimeScale = true;
        screen.World.Clock.TimeScale = speed;
        game.Restart();
        real.Restart();
        screen.World.Run(15);
        Assert.Equal(reached, game.Node.LocalPosition.X, 0.01f);
        Assert.Equal(15, real.Node.LocalPosition.X, 0.01f);
    }

    [Theory]
    [InlineData(TweenStyle.Loop, 12.5f, 12.5f)]
    [InlineData(TweenStyle.PingPong, 12.5f, 17.5f)]
    public void RepeatingTweensStartOverOrTurnBack(TweenStyle style, float inFirstRound, float inSecondRound)
    {
        var tween = Tween(20, 0.4f);
        tween.Style = style;
        tween.Restart();
        screen.World.Run(3);
        Assert.Equal(inFirstRound, tween.Node.LocalPosition.X, 0.01f);
        screen.World.Run(12);
        Assert.Equal(inSecondRound, tween.Node.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void EveryTweenMethodRunsFromStartToEndOnADifferentCurve()
    {
        var middles = new List<float>();
        foreach (var method in Enum.GetValues<TweenMethod>())
        {
            var tween = Tween(20, 1);
            tween.Method = method;
            tween.Restart();
            Assert.Equal(10, tween.Node.LocalPosition.X, 0.001f);
            screen.World.Run(10);
            middles.Add(tween.Node.LocalPosition.X);
            screen.World.Run(21);
            Assert.Equal(20, tween.Node.LocalPosition.X, 0.001f);
        }
        Assert.Equal(6, middles.Distinct().Count());
        Assert.True(middles[(int)TweenMethod.EaseIn] < middles[0] && middles[0] < middles[(int)TweenMethod.EaseOut]);
    }

    [Fact]
    public void EachTweenTypeChangesItsOwnProperty()
    {
        var sprite = screen.Sprite("s", 0, 0, 10, 10);
        var node = sprite.Node;
        var scale = node.Add<UITweenScale>();
        (scale.From, scale.To) = (Vector3.One, new Vector3(3));
        var turn = node.Add<UITweenRotation>();
        turn.To = new Vector3(0, 0, 360);
        var alpha = node.Add<UITweenAlpha>();
        alpha.To = 0;
        var height = node.Add<UITweenHeight>();
        (height.From, height.To) = (10, 30);
        foreach (var tween in node.Components.OfType<UITween>()) tween.Restart();

        screen.World.Run(15);

        Assert.Equal(2, node.LocalScale.X, 0.01f);
        Assert.Equal(180, node.LocalAngles.Z, 0.1f);
        Assert.Equal(0.5f, sprite.Alpha, 0.01f);
        Assert.Equal(20, sprite.Height);
    }
}
