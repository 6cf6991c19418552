using Engine;
using Pictures;
using SkiaSharp;
using Color = Engine.Color;

namespace Renderer.Tests;

public sealed class PainterTests
{
    [Fact]
    public void Large_window_needs_few_draw_calls_and_no_memory_per_frame() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("many");
        root.Add<UIPanel>();
        UISprite? mover = null;
        for (var i = 0; i < 1000; i++)
        {
            mover = root.Sprite(i % 2 == 0 ? "bead_ember" : "tile_3_Cog_cream", i % 40 * 33, i / 40 * 30, 32, 28);
            root.Text($"{i}", i % 40 * 33, i / 40 * 30 + 14, 18, outline: i % 3);
        }
        window.Run(20);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
        {
            mover!.Node.LocalPosition += new System.Numerics.Vector3(1, 0, 0);
            window.DrawFrame();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.InRange(window.Interface.DrawCalls, 1, 29);
    });

    [Fact]
    public void Clipped_greyed_and_textured_widgets_are_drawn_correctly() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        root.Sprite("di_lv", 0, 0, 100, 100).Color = Color.Black;
        var clipped = new Node("clipped", root);
        clipped.Add<UIPanel>().ClipRegion = new(0, 0, 100, 100);
        clipped.Sprite("white", 567, 275, 200, 200);
        var picture = new Node("picture", root).Add<UITexture>();
        picture.Source = new Picture("four", 2, 2) { Pixels = [255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255] };
        picture.SetSize(100, 100);
        picture.Node.LocalPosition = new(500, 0, 0);
        window.DrawFrame();
        var shot = Screenshot.Take();
        var grey = PixelAt(shot, 50, 50);
        Assert.Equal((grey.R, grey.R), (grey.G, grey.B));
        Assert.Equal(Color.White, PixelAt(shot, 640, 350));
        Assert.Equal(Color.Black, PixelAt(shot, 600, 350));
        Assert.True(PixelAt(shot, 1127, 335) is { R: > 250, G: < 5, B: < 5 }, "the first pixel is not at the top left");
        Assert.True(PixelAt(shot, 1127, 415) is { R: < 5, G: < 5, B: > 250 }, "the second row is not below the first");
    });

    /// <summary>If an icon's path is not closed, its outline lacks a corner.</summary>
    [Theory]
    [InlineData("Medal")]
    [InlineData("Cog")]
    public void Icon_outlines_are_closed(string name)
    {
        using var steps = Icons.Path(name).CreateRawIterator();
        var (points, before) = (new SKPoint[4], SKPathVerb.Close);
        for (var step = SKPathVerb.Move; step != SKPathVerb.Done; before = step)
        {
            step = steps.Next(points);
            if (step is SKPathVerb.Move or SKPathVerb.Done) Assert.Equal(SKPathVerb.Close, before);
        }
    }

    [Fact]
    public void Photograph_taken_during_a_frame_does_not_affect_the_frame() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        root.Sprite("white", 0, 0, 100, 100);
        window.DrawFrame();
        var texture = new Node("place", root).Add<UITexture>();
        texture.Depth = 1;
        texture.Source = new Picture("codeLoad/lampRoad", 300, 200);
        texture.SetSize(300, 200);
        texture.Node.LocalPosition = new(400, 0, 0);
        root.Sprite("white", 0, 200, 100, 100);
        window.DrawFrame();
        var shot = Screenshot.Take();
        Assert.Equal((Color.White, Color.White), (PixelAt(shot, 50, 50), PixelAt(shot, 50, 250)));
        Assert.NotEqual(Color.Black, PixelAt(shot, 1067, 375));
    });

    [Fact]
    public void Full_atlas_is_rebuilt_without_a_visible_change() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        root.Sprite("bead_ember", 100, 100, 200, 60);
        root.Text("Claim", 200, 130, 28, outline: 4);
        window.DrawFrame();
        using var before = Screenshot.Take();
        for (var i = 0; world.Ui.Art is UiArt { NeedsRestart: false } art; i++) art.Sprite("wall", 1000 + i, 1000);
        window.DrawFrame();
        using var after = Screenshot.Take();
        Assert.True(before.GetPixelSpan().SequenceEqual(after.GetPixelSpan()));
        Assert.False(((UiArt)world.Ui.Art).NeedsRestart);
    });

    /// <summary>
    /// The edges of letters and icons are about one pixel wide at any size. In a window of twice the size, they therefore have twice as many grey
    /// pixels, and four times as many only if the image is enlarged.
    /// </summary>
    [Theory]
    [InlineData("letters")]
    [InlineData("icon")]
    public void Images_are_as_sharp_in_a_large_window(string kind) => PictureTest.Run(() =>
    {
        Assert.InRange(CountGreyPixels(2), 1, 3 * CountGreyPixels(1));

        int CountGreyPixels(int scale)
        {
            using var world = new World();
            using var window = new Window(world, "pictures", PictureTest.ThemeFolder, (UiView.DesignWidth * scale, UiView.DesignHeight * scale));
            var root = new Node("root");
            root.Add<UIPanel>();
            if (kind == "icon") root.Sprite("glyph_Cog", 200, 130, 80, 80);
            else root.Text("Claim", 200, 130, 28);
            window.DrawFrame();
            using var shot = Screenshot.Take();
            return shot.Pixels.Count(static pixel => pixel.Green is > 40 and < 215);
        }
    });

    [Fact]
    public void Resized_window_soon_looks_like_a_new_one() => PictureTest.Run(() =>
    {
        const int width = UiView.DesignWidth * 3 / 2, height = UiView.DesignHeight * 3 / 2;
        using var expected = Draw(width, height);
        // Without a display, windows cannot grow.
        using var resized = Draw(2 * width, 2 * height);
        // On a busy computer, other threads paint some of the images, which can round a colour differently.
        Assert.InRange(expected.Bytes.Zip(resized.Bytes, static (one, other) => Math.Abs(one - other)).Max(), 0, 1);

        static SkiaSharp.SKBitmap Draw(int firstWidth, int firstHeight)
        {
            using var world = new World();
            using var window = new Window(world, "pictures", PictureTest.ThemeFolder, (firstWidth, firstHeight));
            var root = new Node("root");
            root.Add<UIPanel>();
            root.Sprite("bead_ember", 100, 100, 200, 60);
            root.Text("Claim", 200, 130, 28, outline: 4);
            root.Sprite("thing_coin", 400, 100, 120, 120);
            var picture = new Node("picture", root).Add<UITexture>();
            (picture.Source, picture.Depth) = (new Picture("codeLoad/lampRoad", 200, 150), 1);
            picture.SetSize(200, 150);
            Settle(window);
            window.Native.SetSize(width, height);
            for (var tries = 0; tries < 100 && NativeWindow.CurrentSize.Width != width; tries++) window.Run(2);
            return Settle(window);
        }
    });

    [Fact]
    public void Images_are_painted_smaller_if_the_atlas_cannot_hold_them() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = new Window(world, "pictures", PictureTest.ThemeFolder, (UiView.DesignWidth * 3, UiView.DesignHeight * 3));
        var (art, root) = ((UiArt)world.Ui.Art, new Node("root"));
        root.Add<UIPanel>();
        for (var i = 0; i < 12; i++) root.Sprite("paper", i, 0, 500 + i, 400);
        for (var i = 0; i < 4; i++) window.DrawFrame();
        Assert.False(art.NeedsRestart);
        Assert.InRange(art.Atlas.Pages.Count, 1, UiProgram.MaxPages);
    });

    [Fact]
    public void Photographs_in_progress_are_added_to_a_rebuilt_atlas() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var art = (UiArt)world.Ui.Art;
        var (top, root) = (new Node("top"), new Node("root"));
        top.Add<UIPanel>();
        top.Text("Claim", 200, 500, 28, outline: 4);
        root.Add<UIPanel>();
        string[] things = ["coin", "chest", "trophy", "signpost", "parcel", "book_plum"];
        foreach (var (i, thing) in things.Index()) root.Sprite("thing_" + thing, 100 + 130 * i, 100, 120, 120);
        using var before = Settle(window);
        root.Active = false;
        window.DrawFrame();
        BeginAnew();
        root.Active = true;
        window.Run(1);
        Assert.True(art.PhotoQueue.IsBusy, "the photographs were not taken again");
        BeginAnew();
        using var after = Settle(window);
        Assert.True(before.GetPixelSpan().SequenceEqual(after.GetPixelSpan()));

        void BeginAnew()
        {
            for (var i = 0; !art.NeedsRestart; i++) art.Sprite("wall", 1000 + i, 1000);
            window.DrawFrame();
        }
    });

    /// <summary>Waits until all photographs have been taken, and returns a screenshot.</summary>
    static SkiaSharp.SKBitmap Settle(Window window)
    {
        // Photographs are loaded in the pauses between frames. There is no pause after the last frame of a run, so each run needs two frames.
        for (var i = 0; i < 10 || i < 300 && ((UiArt)World.Current.Ui.Art).PhotoQueue.IsBusy; i++) window.Run(2);
        window.DrawFrame();
        return Screenshot.Take();
    }

    [Theory]
    [InlineData("ab אבג 12 cd", "ab 12 גבא cd")]
    [InlineData("ab אב 12, גד cd", "ab דג ,12 בא cd")]
    [InlineData("אב 12 ab גד.", ".דג ab 12 בא")]
    [InlineData("אב: 12.40, 3", "3 ,12.40 :בא")]
    [InlineData("12:30 ab", "12:30 ab")]
    [InlineData("\uFEE1 \uFE8D", "\uFEE1 \uFE8D")]
    public void Lines_with_mixed_text_directions_are_ordered_correctly(string text, string seen)
    {
        using var art = new UiArt(Theme.Load(PictureTest.ThemeFolder));
        var glyphs = new List<Glyph>();
        art.Shape(text, FontWeight.Text, 20, glyphs);
        Assert.Equal(seen, string.Concat(glyphs.OrderBy(static g => g.X).Select(g => text[g.Cluster])));
    }

    static Color PixelAt(SkiaSharp.SKBitmap shot, int x, int y) => shot.GetPixel(x, y) is var p ? new Color(p.Red, p.Green, p.Blue, p.Alpha) : default;
}
