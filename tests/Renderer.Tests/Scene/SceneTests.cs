using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class SceneTests
{
    static readonly Engine.Color Red = new(200, 40, 40), Green = new(90, 170, 70), Blue = new(50, 90, 200);

    static void SetLightFromLeft(World world) => world.Service<RenderScene>().DefaultAtmosphere.KeyAngles = new(226, 42);

    [Fact]
    public void Objects_are_drawn_in_left_handed_coordinates() => Stage.Run(renderer =>
    {
        using var world = new World();
        SetLightFromLeft(world);
        Blocks.Eye(world, new(0, 4, -12), new(0, 0.5f, 0));
        Blocks.Show(world, Blocks.Floor(20, Green), default, "Wox/scene/ground");
        Blocks.Show(world, Blocks.Ball(1, Red), new(2.5f, 1, 0));
        Blocks.Show(world, Blocks.Ball(0.6f, Blue), new(-2.5f, 0.6f, 0));
        var shot = Stage.Draw(renderer, world);
        shot.Save("scene-balls");
        Assert.True(IsRed(shot.At(960, 350)), "the red ball is not right of the middle, at +x");
        Assert.True(shot.At(385, 365).B > shot.At(385, 365).R + 40, "the blue ball is not left of the middle");
        Assert.True(shot.At(1100, 410).G < shot.At(200, 410).G - 20, "the shadow is not on the right, away from the light");
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nearest_transparent_object_is_drawn_last(bool isNearestFirst) => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 12, -0.1f), default);
        // The red sheet is above the blue one, whichever was created first.
        var sheets = new[] { (Y: 2, Color: Red), (Y: 1, Color: Blue) };
        foreach (var (y, color) in isNearestFirst ? sheets : sheets.Reverse())
            Blocks.Show(world, Blocks.Floor(3, color with { A = 150 }), new(0, y, 0), "Wox/Unlit/Transparent OnlyColored");
        var middle = Stage.Draw(renderer, world).At(Stage.Width / 2, Stage.Height / 2);
        Assert.True(middle.R > middle.B + 20, $"{middle}");
    });

    [Fact]
    public void Overlapping_shadows_are_no_darker_than_one() => Stage.Run(renderer =>
    {
        using var world = new World();
        SetLightFromLeft(world);
        Blocks.Eye(world, new(0, 12, -0.1f), default);
        Blocks.Show(world, Blocks.Floor(20, Green), default, "Wox/scene/ground");
        var ball = Blocks.Ball(0.5f, Red);
        Blocks.Show(world, ball, new(-4, 2, -2));
        var one = Stage.Draw(renderer, world);
        for (var i = 1; i < 5; i++) Blocks.Show(world, ball, new(-4 + i * 0.1f, 2, -2));
        var many = Stage.Draw(renderer, world);
        Assert.Equal(Darkest(one), Darkest(many));
        Assert.True(Darkest(one) < one.At(1200, 100).G - 20);

        static int Darkest(Shot shot)
        {
            var min = 255;
            // Looks for the darkest point of the ground to the right of the balls, where only their shadows fall.
            for (var y = 0; y < shot.Height; y += 3)
            for (var x = 340; x < 560; x += 3) min = Math.Min(min, shot.At(x, y).G);
            return min;
        }
    });

    [Fact]
    public void Render_target_shows_the_figure_upright_on_a_transparent_background() => Stage.Run(renderer =>
    {
        using var world = new World();
        var target = new RenderTarget(200, 200);
        var camera = Blocks.Eye(world, new(0, 0, -10), default);
        (camera.Target, camera.Clear, camera.Background) = (target, ClearKind.Color, Engine.Color.Clear);
        Blocks.Show(world, Blocks.Ball(1, Red), new(0, 1.5f, 0));
        Stage.Draw(renderer, world);
        var shot = Stage.Read(target);
        shot.Save("scene-target");
        Assert.True(IsRed(shot.At(100, 44)) && shot.At(100, 44).A == 255, "the ball is not in the upper half");
        Assert.Equal(0, shot.At(100, 150).A);
    });

    [Fact]
    public void Cameras_draw_their_own_layers_in_the_order_of_depth() => Stage.Run(renderer =>
    {
        using var world = new World();
        var over = Blocks.Eye(world, new(0, 0, -10), default);
        (over.Depth, over.Clear, over.CullingMask) = (1, ClearKind.Depth, Layers.Mask(Layer.Black_Character));
        var under = Blocks.Eye(world, new(0, 0, -10), default);
        under.CullingMask = ~over.CullingMask;
        var hidden = Blocks.Show(world, Blocks.Ball(0.5f, Red), new(0, 0, 5));
        Blocks.Show(world, Blocks.Ball(1.5f, Blue), default);
        Assert.False(IsRed(Stage.Draw(renderer, world).At(667, 375)), "the blue ball does not hide the red one");
        hidden.Node.Layer = Layer.Black_Character;
        Assert.True(IsRed(Stage.Draw(renderer, world).At(667, 375)), "the second camera did not clear the depth buffer");
    });

    [Fact]
    public void Vertices_follow_their_bones() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 0, -10), default);
        var figure = new Node("figure", world: world);
        Node[] bones = [new("still", figure), new("moved", figure) { LocalPosition = new(4, 0, 0) }];
        var mesh = Blocks.Ball(0.5f, Red);
        foreach (ref var vertex in mesh.Vertices.AsSpan()) (vertex.Bone, vertex.Bone2, vertex.Weight) = (0, 1, 128);
        figure.Add(new SkinView { Mesh = mesh, Bones = bones, BindPoses = [Matrix4x4.Identity, Matrix4x4.Identity] });
        // Each bone has half the weight, so the ball is halfway between them.
        var shot = Stage.Draw(renderer, world);
        Assert.True(IsRed(shot.At(667 + 280, 375)), "the ball is not halfway between its bones");
        Assert.False(IsRed(shot.At(667, 375)));
    });

    [Fact]
    public void Mesh_with_more_vertices_than_16_bits_can_count_is_drawn_completely() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 0, -10), default);
        var ball = Blocks.Ball(1, Red);
        var mesh = MeshBuilder.Merge("many", [.. Enumerable.Range(0, 400).Select(i => (ball, Matrix4x4.CreateTranslation(i % 20 * 3, i / 20 * 3, 0)))]);
        Assert.True(mesh.Vertices.Length > ushort.MaxValue);
        var view = Blocks.Show(world, mesh, default);
        foreach (var last in new[] { Vector3.Zero, new(57, 57, 0) })
        {
            view.Node.LocalPosition = -last;
            Assert.True(IsRed(Stage.Draw(renderer, world).At(667, 375)), $"the ball at {last} is missing");
        }
    });

    [Fact]
    public void An_unknown_shader_is_drawn_in_magenta_and_logged_once() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 0, -10), default);
        for (var i = 0; i < 2; i++) Blocks.Show(world, Blocks.Ball(1, Green), default, "no such shader");
        var seen = Stage.Draw(renderer, world).At(667, 375);
        Assert.True(seen.R > 200 && seen.B > 200 && seen.G < 60, $"expected magenta, not {seen}");
    }, expectedError: "no such shader");

    [Fact]
    public void Rendering_a_frame_allocates_no_memory() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 6, -20), default);
        Blocks.Show(world, Blocks.Floor(20, Green), default, "Wox/scene/ground");
        var ball = Blocks.Ball(0.3f, Red, 6, 4);
        for (var i = 0; i < 500; i++) Blocks.Show(world, ball, new(i % 25 - 12, 0.3f, i / 25));
        for (var i = 0; i < 30; i++)
        {
            var figure = new Node("figure", world: world) { LocalPosition = new(i % 6 - 3, 1, i / 6) };
            var bones = Enumerable.Range(0, 20).Select(n => new Node($"bone {n}", figure)).ToArray();
            figure.Add(new SkinView { Mesh = ball, Bones = bones, BindPoses = [.. bones.Select(_ => Matrix4x4.Identity)] });
        }
        for (var i = 0; i < 3; i++) renderer.Draw(world, 64, 36);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 5; i++) renderer.Draw(world, 64, 36);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(renderer.DrawCalls < 110, $"{renderer.DrawCalls} draw calls are too many for 30 figures in three passes");
    });

    [Fact]
    public void Figures_have_round_shadows_only_at_low_quality() => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 10, -10), default);
        Blocks.Show(world, Blocks.Floor(20, Green), default, "Wox/scene/ground");
        var blob = Blocks.Show(world, Blocks.Floor(1, Engine.Color.Black), new(0, 0.02f, 0), "Wox/character/blob_shadow");
        blob.CastsShadow = false;
        Assert.True(Stage.Draw(renderer, world).At(667, 375).G > 100);
        world.Service<RenderScene>().Quality = SceneQuality.Of(1);
        Assert.True(Stage.Draw(renderer, world).At(667, 375).G < 20);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Upscaled_and_reused_frames_look_like_normal_ones(int level) => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 10, -10), default);
        Blocks.Show(world, Blocks.Floor(8, Green), new(5, 0, 4), "Wox/scene/ground");
        var scene = world.Service<RenderScene>();
        scene.Quality = SceneQuality.Of(level);
        var usual = Look();
        Assert.True(usual.Distinct().Count() > 1);
        scene.Quality = scene.Quality with { MaxHeight = 375 };
        Compare();
        scene.FrameInterval = 3;
        for (var frame = 0; frame < 4; frame++) Compare();

        int[] Look()
        {
            var shot = Stage.Draw(renderer, world);
            return [.. Enumerable.Range(0, 24).Select(i => (int)shot.At(100 + i % 6 * 220, 60 + i / 6 * 200).G)];
        }

        // Up to two of the compared points may differ, since a point may be at the edge of an object.
        void Compare() => Assert.True(usual.Zip(Look()).Count(static pair => Math.Abs(pair.First - pair.Second) > 12) <= 2);
    });

    static bool IsRed(Engine.Color c) => c.R > c.B + 40 && c.R > c.G + 40;
}
