using Engine;
using Renderer;
using SkiaSharp;

namespace Pictures;

/// <summary>
/// A movement as one picture, for the eye: what a window shows frame after frame, in reading order, saved as
/// artifacts/pictures/NAME.png.
/// </summary>
static class Strip
{
    const int Gap = 4;

    /// <param name="make">Fills the world and starts the movement.</param>
    /// <param name="every">Frames from one picture to the next.</param>
    /// <param name="scale">Size of each picture, 1 being that of the window.</param>
    /// <param name="part">Left, top, right and bottom of what is shown, in pixels of the window.</param>
    public static void Draw(string name, World world, Action make, int every = 1, int count = 12, int columns = 4, float scale = 0.25f, SKRectI? part = null) => PictureTest.Run(() =>
    {
        world.Enter();
        using var window = PictureTest.Open(world);
        // The first frame of a window is empty.
        window.Run(1);
        make();
        var area = part ?? new SKRectI(0, 0, UiView.DesignWidth, UiView.DesignHeight);
        var (width, height) = ((int)(area.Width * scale), (int)(area.Height * scale));
        using var sheet = new SKBitmap(columns * (width + Gap), (count + columns - 1) / columns * (height + Gap));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(SKColors.Magenta);
        var file = PictureTest.FileOf(name);
        for (var i = 0; i < count; i++)
        {
            window.Run(every, file);
            using var shown = SKImage.FromEncodedData(file);
            var corner = new SKPoint(i % columns * (width + Gap), i / columns * (height + Gap));
            canvas.DrawImage(shown, area, SKRect.Create(corner, new SKSize(width, height)), new SKSamplingOptions(SKCubicResampler.Mitchell));
        }
        using var stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 90);
    });
}
