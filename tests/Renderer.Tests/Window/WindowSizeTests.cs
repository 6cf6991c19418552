using Engine;
using Pictures;
using Raylib_cs;

namespace Renderer.Tests;

public sealed class WindowSizeTests
{
    [Theory]
    [InlineData(1334, 750, 0, 0, 1334, 750)]
    [InlineData(1920, 1080, 0, 0, 1920, 1080)]
    [InlineData(3440, 1440, 439, 0, 2561, 1440)]
    [InlineData(1000, 1000, 0, 218, 1000, 563)]
    public void The_game_fills_what_fits_its_form(int width, int height, int x, int y, int usedWidth, int usedHeight) =>
        Assert.Equal(new WindowArea(x, y, usedWidth, usedHeight), WindowArea.Within(width, height));

    [Fact]
    public void The_player_can_pull_the_window_to_another_size() => PictureTest.Run(() =>
    {
        using var world = new World();
        using var window = PictureTest.Open(world);
        var root = new Node("root");
        root.Add<UIPanel>();
        root.Sprite("white", 0, 0, 1334, 750);
        window.Run(2);
        Raylib.SetWindowSize(1000, 700);
        for (var tries = 0; tries < 100 && Raylib.GetRenderWidth() != 1000; tries++) window.Run(2);
        window.Run(3);
        window.DrawFrame();
        window.Run(1, PictureTest.FileOf("window-size"));
        using var picture = SkiaSharp.SKBitmap.Decode(PictureTest.FileOf("window-size"));
        // 563 of 700 rows are the game's, in the middle.
        Assert.Equal([0, 0, 255, 255, 0, 0], new[] { 2, 60, 75, 625, 640, 697 }.Select(row => (int)picture.GetPixel(500, row).Red));
        Assert.Equal((255, 255), (picture.GetPixel(2, 350).Red, picture.GetPixel(997, 350).Red));
        Assert.Equal(750, world.Ui.View.Height);
    });
}
