using System.Runtime.InteropServices;
using Engine;
using Pictures;

namespace Renderer.Tests;

/// <summary>A real mouse and keyboard, moved through the display's own test interface.</summary>
public sealed class WindowInputTests
{
    const nint Escape = 0xFF1B;

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint display);
    [DllImport("libX11.so.6")] static extern int XFlush(nint display);
    [DllImport("libX11.so.6")] static extern byte XKeysymToKeycode(nint display, nint symbol);
    [DllImport("libXtst.so.6")] static extern int XTestFakeMotionEvent(nint display, int screen, int x, int y, nint delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeButtonEvent(nint display, uint button, int press, nint delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeKeyEvent(nint display, uint key, int press, nint delay);

    [Fact]
    public void Short_clicks_and_keys_reach_the_interface() => PictureTest.Run(() =>
    {
        if (!NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to move the mouse with.");
        using var world = new World();
        using var window = PictureTest.Open(world);
        var root = new Node("root");
        root.Add<UIPanel>();
        var (clicks, typed, backs, wheel) = (0, "", 0, 0f);
        root.Sprite("bead_ember", 100, 100, 200, 60).Node.OnClick(() => clicks++);
        var frames = 0;
        world.Input += () =>
        {
            frames++;
            var input = world.Ui.Input;
            typed += input.Typed;
            backs += input.Back ? 1 : 0;
            wheel += input.Wheel;
        };
        var player = new Thread(() => Play(() => Volatile.Read(ref frames))) { IsBackground = true };
        player.Start();
        while (player.IsAlive) window.Run(5);
        window.Run(5);
        Assert.Equal((5, "ab", 1, 1f), (clicks, typed, backs, wheel));
    });

    /// <param name="frame">Counts the frames, which may be long on a busy machine.</param>
    static void Play(Func<int> frame)
    {
        var display = XOpenDisplay(0);
        WaitFrames(5);
        XTestFakeMotionEvent(display, 0, 200, 130, 0);
        WaitFrames(2);
        for (var i = 0; i < 5; i++)
        {
            // Far shorter than a frame.
            XTestFakeButtonEvent(display, 1, 1, 0);
            XFlush(display);
            Thread.Sleep(9);
            XTestFakeButtonEvent(display, 1, 0, 0);
            WaitFrames(3);
        }
        foreach (var key in new[] { 'a', 'b', Escape }) Hold(on => XTestFakeKeyEvent(display, XKeysymToKeycode(display, key), on, 0));
        Hold(on => XTestFakeButtonEvent(display, 4, on, 0));
        XCloseDisplay(display);

        void Hold(Action<int> touch)
        {
            touch(1);
            WaitFrames(2);
            touch(0);
            WaitFrames(2);
        }

        void WaitFrames(int count)
        {
            XFlush(display);
            for (var end = frame() + count; frame() < end;) Thread.Sleep(1);
        }
    }
}
