using Engine;
using Pictures;

namespace Renderer.Tests;

public sealed class WindowSizeTests
{
    /// <param name="screen">The screen's size as a multiple of the design size.</param>
    [Theory]
    [InlineData(0.8f, 0.72f)]
    [InlineData(1.44f, 1)]
    [InlineData(2.88f, 1.728f)]
    public void First_window_size_fits_the_screen(float screen, float first) => Assert.Equal(first, WindowSize.InitialScale(screen), 3);

    [Fact]
    public void Player_can_resize_the_window() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        root.Sprite("white", -667, 0, 2668, 750);
        window.Run(2);
        window.Native.SetSize(1000, 700);
        for (var tries = 0; tries < 100 && NativeWindow.CurrentSize.Width != 1000; tries++) window.Run(2);
        window.Run(3);
        window.DrawFrame();
        window.Run(1, PictureTest.FileOf("window-size"));
        using var picture = SkiaSharp.SKBitmap.Decode(PictureTest.FileOf("window-size"));
        Assert.All(new[] { (2, 2), (997, 2), (2, 697), (997, 697) }, corner => Assert.Equal(255, picture.GetPixel(corner.Item1, corner.Item2).Red));
        Assert.Equal(750, world.Ui.View.Height);
    });
}
