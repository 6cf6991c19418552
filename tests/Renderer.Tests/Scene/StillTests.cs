using Engine;
using Pictures;
using SkiaSharp;

namespace Renderer.Tests;

/// <summary>
/// Tests for scenes that the interface shows as images, and for 3D objects that are drawn in front of some widgets and behind others.
/// </summary>
public sealed class StillTests
{
    sealed class Anchor : Component;

    static readonly Engine.Color Red = new(220, 40, 40);

    [Fact]
    public void Captured_scene_includes_the_interface_and_can_be_greyed()
    {
        var target = new RenderTarget(667, 375);
        var grey = new RenderTarget(100, 56);
        PictureTest.Draw("scene-still", world =>
        {
            Blocks.Show(world, Blocks.Ball(1, Red), new(-2, 0, 0));
            var camera = Blocks.Eye(world, new(0, 0, -10), default);
            new Node("ui", world: world).Add<UIPanel>();
            var sprite = new Node("sprite", world.Find("ui")) { LocalPosition = new(300, 200, 0) }.Add<UISprite>();
            (sprite.SpriteName, sprite.Color) = ("plate_window", Engine.Color.White);
            sprite.SetSize(200, 100);
            world.Run(1);
            var graphics = world.Service<Graphics>();
            (camera.Target, camera.Enabled) = (target, false);
            graphics.Render(camera);
            var over = new Node("ui camera", world: world).Add<Camera>();
            over.Clear = ClearKind.Depth;
            over.CullingMask = Layers.Mask(Layer.UI);
            over.Target = target;
            over.Enabled = false;
            graphics.Render(over);
            graphics.Copy(target, grey, new Engine.Material("Wox/Unlit/Transparent GrayColored"));
        }, check: _ =>
        {
            var shot = Stage.Read(target);
            shot.Save("scene-still-target");
            var ball = shot.At(333 - 140, 187);
            Assert.True(ball.R > ball.G + 60, $"expected the red ball left of the middle, not {ball}");
            Assert.NotEqual(shot.At(483 - 333, 87), shot.At(483, 87));
            var pale = Stage.Read(grey).At(29, 28);
            Assert.True(Math.Abs(pale.R - pale.G) < 4, $"expected grey, not {pale}");
        });
    }

    [Fact]
    public void Interface_effect_in_a_captured_image_does_not_hide_later_widgets()
    {
        var target = new RenderTarget(UiView.DesignWidth, UiView.DesignHeight);
        PictureTest.Draw("scene-still-effect", world =>
        {
            var root = new Node("ui", world: world);
            root.Add<UIPanel>();
            root.SetLayerRecursively(Layer.UI);
            var below = Plate(root, "below", -300);
            var effect = new Node("effect", below.Node);
            EffectGenerator.Build(effect, "heal", "leaf", scale: 90, flat: true);
            effect.SetLayerRecursively(Layer.UI);
            below.DrawAfter(effect.Add<Anchor>(), clipped: false);
            Plate(root, "above", 300).Depth = 20;
            world.Run(14);
            var eye = new Node("ui camera", world: world).Add<Camera>();
            eye.Clear = ClearKind.Color;
            eye.Background = Engine.Color.Black;
            eye.CullingMask = Layers.Mask(Layer.UI);
            eye.Target = target;
            eye.Enabled = false;
            world.Service<Graphics>().Render(eye);
        }, check: _ =>
        {
            var shot = Stage.Read(target);
            shot.Save("scene-still-effect-target");
            Assert.True(shot.At(667 + 300, 375).G > 40, "the widget after the effect is missing");
        });

        static UISprite Plate(Node root, string name, float x)
        {
            var sprite = new Node(name, root) { LocalPosition = new(x, 0, 0) }.Add<UISprite>();
            sprite.SpriteName = "plate_window";
            sprite.SetSize(400, 400);
            return sprite;
        }
    }

    [Fact]
    public void Screenshot_of_a_hero_in_a_window() => PictureTest.Draw("scene-portrait", world =>
    {
        var root = new Node("ui", world: world);
        root.Add<UIPanel>();
        var plate = new Node("plate", root).Add<UISprite>();
        plate.SpriteName = "plate_window";
        plate.SetSize(1200, 600);
        for (var i = 0; i < 2; i++)
        {
            var stage = new Node("place", world: world) { LocalPosition = new(0, 1000 * (i + 1), 0) };
            Figure.Build(new Node("hero", stage) { LocalAngles = new(0, 170, 0) }, FigureFactory.Hero(i == 0 ? "dancer" : "gunner", 0));
            EffectGenerator.Build(new Node("aura", stage), i == 0 ? "heal" : "cast", i == 0 ? "leaf" : "tech");
            var camera = new Node("eye", stage) { LocalPosition = new(0, 1, -5) }.Add<Camera>();
            (camera.FieldOfView, camera.Clear, camera.Background, camera.Mood) = (30, ClearKind.Color, Engine.Color.Clear, "stage");
            camera.Target = new RenderTarget(500, 560);
            var texture = new Node("model", root) { LocalPosition = new(i * 560 - 280, 0, 0) }.Add<UITexture>();
            texture.Source = camera.Target;
            texture.SetSize(500, 560);
        }
    }, frames: 14);

    [Fact]
    public void Effects_and_figures_in_the_interface_are_clipped() => PictureTest.Draw("scene-foreign", world =>
    {
        var root = new Node("ui", world: world);
        root.Add<UIPanel>();
        root.SetLayerRecursively(Layer.UI);
        var plate = new Node("plate", root).Add<UISprite>();
        plate.SpriteName = "plate_window";
        plate.SetSize(1200, 600);
        var effect = new Node("effect", plate.Node) { LocalPosition = new(-350, 0, 0) };
        EffectGenerator.Build(effect, "heal", "leaf", scale: 90, flat: true);
        plate.DrawAfter(effect.Add<Anchor>(), clipped: false);
        var figure = new Node("figure", plate.Node) { LocalPosition = new(250, -200, 0), LocalScale = new(200), LocalAngles = new(0, 180, 0) };
        plate.DrawAfter(Figure.Build(figure, FigureFactory.Hero("medic", 0)), clipped: true);
    }, frames: 12);

    [Fact]
    public void Figures_fade_with_their_panel() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("ui", world: world);
        var panel = root.Add<UIPanel>();
        var ground = new Node("ground", root).Add<UISprite>();
        ground.SpriteName = "white";
        ground.SetSize(400, 400);
        var holder = new Node("holder", root).Add<UIPanel>();
        var widget = new Node("widget", holder.Node).Add<UIWidget>();
        var figure = new Node("figure", widget.Node) { LocalPosition = new(0, -150, 0), LocalScale = new(180), LocalAngles = new(0, 180, 0) };
        widget.DrawAfter(Figure.Build(figure, FigureFactory.Hero("shade", 0)), clipped: true);
        var (full, half, invisible) = (Middle(1), Middle(0.5f), Middle(0));
        Assert.Equal((255, 255, 255), invisible);
        Assert.InRange(half.R, (full.R + 255) / 2 - 6, (full.R + 255) / 2 + 6);

        (int R, int G, int B) Middle(float alpha)
        {
            holder.Alpha = alpha;
            window.DrawFrame();
            using var shot = Screenshot.Take();
            var pixel = shot.GetPixel(shot.Width / 2, shot.Height / 2 + 60);
            return (pixel.Red, pixel.Green, pixel.Blue);
        }
    });

    [Fact]
    public void New_portraits_do_not_delay_a_frame_and_look_like_preloaded_ones() => PictureTest.Run(() =>
    {
        const int count = 12, width = 110;
        using var late = Portraits(window =>
        {
            window.Run(1);
            Assert.NotEqual(count, Shown(window));
            Assert.True(SpinWait.SpinUntil(() => Shown(window) == count, TimeSpan.FromSeconds(60)));
        });
        using var atOnce = Portraits(static window => window.DrawFrame());
        Assert.Equal(atOnce.Bytes, late.Bytes);

        static SKBitmap Portraits(Action<Window> show)
        {
            using var world = new World();
            using var window = PictureTest.Open(world, isWatched: true);
            var root = new Node("ui", world: world);
            root.Add<UIPanel>();
            for (var i = 0; i < count; i++)
            {
                var sprite = new Node($"{i}", root) { LocalPosition = new((i - (count - 1) / 2f) * width, 0, 0) }.Add<UISprite>();
                sprite.SpriteName = $"half_{i + 100}";
                sprite.SetSize(400, 700);
                sprite.Node.LocalScale = new(0.25f);
            }
            show(window);
            return Screenshot.Take();
        }

        static int Shown(Window window)
        {
            window.DrawFrame();
            using var shot = Screenshot.Take();
            return Enumerable.Range(0, count).Count(i => shot.GetPixel((int)(shot.Width / 2 + (i - (count - 1) / 2f) * width), shot.Height / 2) != SKColors.Black);
        }
    });

    [Fact]
    public void Picture_files_are_read_with_their_transparency_and_others_refused()
    {
        var graphics = new SceneGraphics(null!);
        using var bitmap = new SKBitmap(new SKImageInfo(3, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bitmap.SetPixel(1, 0, new SKColor(200, 100, 50, 128));
        using var file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var picture = graphics.Decode("banner", file.ToArray())!;
        Assert.Equal((3, 2), (picture.Width, picture.Height));
        Assert.Equal([200, 100, 50, 128], picture.Pixels![4..8]);
        Assert.Null(graphics.Decode("banner", [1, 2, 3]));
        Assert.Null(graphics.Decode("banner", file.ToArray()[..20]));
    }
}
