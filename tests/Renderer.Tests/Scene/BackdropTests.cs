using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class BackdropTests
{
    static readonly Engine.Color Red = new(200, 40, 40), Green = new(90, 170, 70), Blue = new(50, 90, 200);

    [Fact]
    public void What_rests_is_kept_and_what_moves_passes_before_and_behind_it() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<Surroundings>().Quality = SceneQuality.Of(1);
        Blocks.Eye(world, new(0, 0, -10), default);
        Blocks.Show(world, Blocks.Floor(20, Green), new(0, -2, 0), "Wox/scene/ground");
        var still = Blocks.Show(world, Blocks.Ball(1, Blue), default, "Wox/scene/common").Node;
        var moving = Blocks.Show(world, Blocks.Ball(0.5f, Red), new(3, 0, 0)).Node;
        var first = Stage.Draw(renderer, world);
        var calls = renderer.DrawCalls;
        Rest();
        Assert.True(renderer.DrawCalls < calls, $"{renderer.DrawCalls} calls of {calls}");
        var again = Stage.Draw(renderer, world);
        foreach (var (x, y) in new[] { (667, 375), (1087, 375), (667, 30), (200, 700) }) Assert.Equal(first.At(x, y), again.At(x, y));

        Assert.True(IsRed(Middle(new(0, 0, -3))), "before it");
        Assert.False(IsRed(Middle(new(0, 0, 3))), "behind it");
        Assert.True(IsRed(first.At(1087, 375)) && !IsRed(Stage.Draw(renderer, world).At(1087, 375)), "it leaves nothing behind");
        still.LocalPosition = new(0, 5, 0);
        Assert.True(IsRed(Middle(new(0, 0, 3))), "it has gone");

        void Rest()
        {
            for (var i = 0; i < 6; i++) Stage.Draw(renderer, world);
        }

        Engine.Color Middle(Vector3 at)
        {
            moving.LocalPosition = at;
            return Stage.Draw(renderer, world).At(667, 375);
        }
    });

    static bool IsRed(Engine.Color c) => c.R > c.B + 60 && c.R > c.G + 60;
}
