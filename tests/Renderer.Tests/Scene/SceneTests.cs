using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class SceneTests
{
    static readonly Engine.Color Red = new(200, 40, 40), Green = new(90, 170, 70);

    [Fact]
    public void Bodies_stand_where_the_left_handed_space_puts_them() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 4, -12), new(0, 0.5f, 0));
        Blocks.Show(world, Blocks.Floor(20, Green), default, "Wox/scene/ground");
        Blocks.Show(world, Blocks.Ball(1, Red), new(2.5f, 1, 0));
        Blocks.Show(world, Blocks.Ball(0.6f, Engine.Color.Parse("3F74B8")), new(-2.5f, 0.6f, 0));
        var shot = Stage.Draw(renderer, world);
        shot.Save("scene-balls");
        var right = shot.At(960, 350);
        Assert.True(right.R > right.B + 40, $"the red ball is at +x, right of the middle, not {right}");
    });
}
