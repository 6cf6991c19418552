using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class BackdropTests
{
    static readonly Engine.Color Red = new(200, 40, 40), Green = new(90, 170, 70), Blue = new(50, 90, 200);

    [Fact]
    public void Static_objects_are_cached_and_moving_ones_are_sorted_correctly() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().Quality = SceneQuality.Of(1);
        Blocks.Eye(world, new(0, 0, -10), default);
        Blocks.Show(world, Blocks.Floor(20, Green), new(0, -2, 0), "Wox/scene/ground");
        var still = Blocks.Show(world, Blocks.Ball(1, Blue), default, "Wox/scene/common").Node;
        var moving = Blocks.Show(world, Blocks.Ball(0.5f, Red), new(3, 0, 0)).Node;
        var first = Stage.Draw(renderer, world);
        var calls = renderer.DrawCalls;
        Rest();
        Assert.True(renderer.DrawCalls < calls, $"{renderer.DrawCalls} draw calls, but {calls} before the caching");
        var again = Stage.Draw(renderer, world);
        foreach (var (x, y) in new[] { (667, 375), (1087, 375), (667, 30), (200, 700) }) Assert.Equal(first.At(x, y), again.At(x, y));

        Assert.True(IsRed(Middle(new(0, 0, -3))), "before it");
        Assert.False(IsRed(Middle(new(0, 0, 3))), "behind it");
        Assert.True(IsRed(first.At(1087, 375)) && !IsRed(Stage.Draw(renderer, world).At(1087, 375)), "the moving object is still drawn at its old position");
        still.LocalPosition = new(0, 5, 0);
        Assert.True(IsRed(Middle(new(0, 0, 3))), "the cached object is still drawn at its old position");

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

    [Fact]
    public void Reprojected_ground_looks_as_if_drawn_again() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().Quality = SceneQuality.Of(1);
        var camera = Blocks.Eye(world, new(0, 30, -25), default);
        Blocks.Show(world, Blocks.Floor(80, Green), default, "Wox/scene/ground");
        var hall = Blocks.Show(world, Blocks.Ball(2, Blue), new(0, 2, 0), "Wox/scene/common").Node;
        for (var i = 0; i < 24; i++) Blocks.Show(world, Blocks.Ball(0.5f + i % 3 * 0.5f, Blue), new(i % 6 * 6 - 15, 1, i / 6 * 6 - 9), "Wox/scene/common");
        var walker = Blocks.Show(world, Blocks.Ball(0.5f, Red), new(3, 1, -6)).Node;
        Draw(6, default);
        Slides(new(4, 0, 0));
        Slides(new(0, 0, 3));
        Slides(new(-9, 0, -5));
        Slides(new(2, 0, 0), zoom: -8);

        Assert.True(IsRed(SeenAt(walker.LocalPosition = new(0, 2, -3))), "before it");
        Assert.False(IsRed(SeenAt(walker.LocalPosition = new(0, 0.5f, 3))), "behind it");
        hall.Active = false;
        Assert.True(IsRed(SeenAt(walker.LocalPosition)), "the inactive static object is still drawn");

        void Slides(Vector3 way, float zoom = 0)
        {
            const int steps = 12, few = 8;
            var (moving, calls) = (Draw(steps, way / steps, zoom / steps), renderer.DrawCalls);
            Assert.InRange(calls, 0, few);
            var still = Draw(steps, default);
            var other = 0;
            for (var y = 0; y < Stage.Height; y++)
            for (var x = 0; x < Stage.Width; x++)
            {
                var (a, b) = (moving.At(x, y), still.At(x, y));
                if (Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) > 60) other++;
            }
            Assert.InRange(other, 0, Stage.Width * Stage.Height / 100);
        }

        Engine.Color SeenAt(Vector3 position)
        {
            var picture = Draw(1, new(0.01f, 0, 0));
            var at = new CameraView(camera, Stage.Width, Stage.Height).ToScreen(position);
            return picture.At((int)at.X, Stage.Height - 1 - (int)at.Y);
        }

        Shot Draw(int pictures, Vector3 way, float zoom = 0)
        {
            for (var i = 1; ; i++)
            {
                camera.Node.LocalPosition += way;
                camera.FieldOfView += zoom;
                var picture = Stage.Draw(renderer, world);
                if (i == pictures) return picture;
            }
        }
    });

    [Fact]
    public void Moving_object_stays_visible_while_the_camera_moves() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().Quality = SceneQuality.Of(1);
        var camera = Blocks.Eye(world, new(0, 8, -6), default);
        Blocks.Show(world, Blocks.Floor(80, Green), default, "Wox/scene/ground");
        Blocks.Show(world, Blocks.Ball(6, Blue), new(9, 4, 6), "Wox/scene/common");
        var walker = Blocks.Show(world, Blocks.Ball(0.5f, Red), default).Node;
        for (var i = 0; i < 12; i++)
        {
            camera.Node.LocalPosition += new Vector3(0.01f, 0, 0);
            walker.LocalPosition = new(0.01f * i, 1, 0);
            var picture = Stage.Draw(renderer, world);
            var at = new CameraView(camera, Stage.Width, Stage.Height).ToScreen(walker.LocalPosition);
            Assert.True(IsRed(picture.At((int)at.X, Stage.Height - 1 - (int)at.Y)), $"the moving object is missing in frame {i}");
        }
    });

    static bool IsRed(Engine.Color c) => c.R > c.B + 60 && c.R > c.G + 60;
}
