using Engine;
using Renderer;
using SkiaSharp;

namespace Pictures;

/// <summary>Saves an animation as one image, artifacts/pictures/NAME.png. It shows frame after frame in reading order.</summary>
static class Strip
{
    const int Gap = 4;

    /// <param name="make">Fills the world and starts the animation.</param>
    /// <param name="every">The number of frames from one screenshot to the next.</param>
    /// <param name="scale">The size of each screenshot, relative to the window.</param>
    public static void Draw(string name, World world, Action make, int every = 1, int count = 12, int columns = 4, float scale = 0.25f) => PictureTest.Run(() =>
    {
        world.Enter();
        using var window = PictureTest.Open(world);
        // Skips the window's first frame, which is empty.
        window.Run(1);
        make();
        var (width, height) = ((int)(UiView.DesignWidth * scale), (int)(UiView.DesignHeight * scale));
        using var sheet = new SKBitmap(columns * (width + Gap), (count + columns - 1) / columns * (height + Gap));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.Magenta);
        var frame = 0;
        world.Draw += Take;
        // The window only draws the last frame of each run, so each screenshot needs its own run.
        for (var i = 0; i < count; i++) window.Run(every);
        world.Draw -= Take;
        using var stream = File.Create(PictureTest.FileOf(name));
        sheet.Encode(stream, SKEncodedImageFormat.Png, 90);

        void Take()
        {
            if (++frame % every != 0) return;
            var index = frame / every - 1;
            using var taken = Screenshot.Take();
            using var shown = SKImage.FromBitmap(taken);
            var corner = new SKPoint(index % columns * (width + Gap), index / columns * (height + Gap));
            canvas.DrawImage(shown, SKRect.Create(corner, new SKSize(width, height)), new SKSamplingOptions(SKCubicResampler.Mitchell));
        }
    });
}
