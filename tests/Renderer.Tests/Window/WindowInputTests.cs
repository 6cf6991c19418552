using System.Runtime.InteropServices;
using Engine;
using Pictures;
using Raylib_cs;

namespace Renderer.Tests;

/// <summary>A real mouse and keyboard, moved through the display's own test interface.</summary>
public sealed class WindowInputTests
{
    const nint Escape = 0xFF1B, F11 = 0xFFC8, Alt = 0xFFE9, Control = 0xFFE3, Enter = 0xFF0D;
    const nint BackSpace = 0xFF08, DeadAcute = 0xFE51;
    const byte WindowsAlt = 0x12, WindowsEnter = 0x0D;
    const uint IsUp = 2;

    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(nint name);
    [DllImport("libX11.so.6")] static extern int XCloseDisplay(nint display);
    [DllImport("libX11.so.6")] static extern int XFlush(nint display);
    [DllImport("libX11.so.6")] static extern byte XKeysymToKeycode(nint display, nint symbol);
    [DllImport("libX11.so.6")] static extern int XChangeKeyboardMapping(nint display, int first, int perKey, nint[] symbols, int count);
    [DllImport("libXtst.so.6")] static extern int XTestFakeMotionEvent(nint display, int screen, int x, int y, nint delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeButtonEvent(nint display, uint button, int press, nint delay);
    [DllImport("libXtst.so.6")] static extern int XTestFakeKeyEvent(nint display, uint key, int press, nint delay);
    [DllImport("user32.dll")] static extern void keybd_event(byte key, byte code, uint flags, nint extra);

    [Fact]
    public void Short_clicks_and_keys_reach_the_interface() => PictureTest.Run(() =>
    {
        if (!NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to move the mouse with.");
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var root = new Node("root");
        root.Add<UIPanel>();
        var (clicks, typed, backs, wheel) = (0, "", 0, 0f);
        root.Sprite("bead_ember", 100, 100, 200, 60).Node.OnClick(() => clicks++);
        world.Input += () =>
        {
            var input = world.Ui.Input;
            typed += input.Typed;
            backs += input.Back ? 1 : 0;
            wheel += input.Wheel;
        };
        // Whatever is done begins and ends while a frame is being drawn.
        world.Draw += static () => Thread.Sleep(60);
        var player = new Thread(Play);
        player.Start();
        while (player.IsAlive) window.Run(5);
        window.Run(20);
        Assert.Equal((5, "ab", 1, 3f), (clicks, typed, backs, wheel));
    });

    [Fact]
    public void A_key_fills_the_screen_and_gives_it_back() => PictureTest.Run(() =>
    {
        if (!NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to press keys with.");
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        Raylib.SetWindowSize(1000, 700);
        AwaitWidth(1000);
        Press(F11);
        AwaitWidth(Raylib.GetMonitorWidth(0));
        Assert.Equal(1, Preferences.GetInt("fullscreen"));
        Press(F11);
        AwaitWidth(1000);
        Assert.Equal(0, Preferences.GetInt("fullscreen"));

        void AwaitWidth(int width)
        {
            for (var tries = 0; tries < 100 && Raylib.GetRenderWidth() != width; tries++) window.Run(2);
            Assert.Equal(width, Raylib.GetRenderWidth());
        }
    });

    [Fact]
    public void Two_keys_count_as_held_together_however_short_that_was() => PictureTest.Run(() =>
    {
        if (!OperatingSystem.IsWindows() && !NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to press keys with.");
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        world.Draw += static () => Thread.Sleep(60);
        window.Run(5);
        foreach (var expected in new[] { 1, 0 })
        {
            PressAltEnter();
            for (var tries = 0; tries < 50 && Preferences.GetInt("fullscreen") != expected; tries++) window.Run(2);
            Assert.Equal(expected, Preferences.GetInt("fullscreen"));
        }
    });

    /// <summary>Accents wait for their letter as syllables do for their end, and need no input method to be installed.</summary>
    [Fact]
    public void Keys_that_only_end_a_letter_do_nothing_else() => PictureTest.Run(() =>
    {
        if (!NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to press keys with.");
        using var hand = new Hand();
        hand.Give(DeadAcute, 250);
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var strokes = new List<string>();
        world.Input += () => strokes.AddRange(world.Ui.Input.Strokes.Select(static stroke => stroke.Key?.ToString() ?? stroke.Letters));
        window.Run(5);
        foreach (var key in new[] { 'a', 'b', DeadAcute, BackSpace, BackSpace, DeadAcute, 'e' }) hand.Press(key);
        window.Run(20);
        Assert.Equal(["a", "b", "Backspace", "é"], strokes);
    });

    [Fact]
    public void All_is_selected_with_the_letter_a_wherever_it_is() => PictureTest.Run(() =>
    {
        const int PlaceOfQ = 24, PlaceOfA = 38;
        if (!NativeLibrary.TryLoad("libXtst.so.6", out _)) Assert.Skip("There is no libXtst.so.6 to press keys with.");
        using var hand = new Hand();
        hand.Give('a', PlaceOfQ);
        hand.Give('q', PlaceOfA);
        using var world = new World();
        using var window = PictureTest.Open(world, isWatched: true);
        var strokes = new List<EditKey?>();
        world.Input += () => strokes.AddRange(world.Ui.Input.Strokes.Select(static stroke => stroke.Key));
        window.Run(5);
        foreach (var letter in new nint[] { 'q', 'a' }) hand.Press(letter, with: Control);
        window.Run(20);
        hand.Give('q', PlaceOfQ);
        hand.Give('a', PlaceOfA);
        Assert.Equal([EditKey.SelectAll], strokes);
    });

    /// <summary>All of it between two frames.</summary>
    static void PressAltEnter()
    {
        if (OperatingSystem.IsWindows())
        {
            foreach (var (key, flags) in new[] { (WindowsAlt, 0u), (WindowsEnter, 0u), (WindowsEnter, IsUp), (WindowsAlt, IsUp) }) keybd_event(key, 0, flags, 0);
            return;
        }
        using var hand = new Hand();
        hand.Press(Enter, with: Alt);
    }

    static void Press(nint key)
    {
        using var hand = new Hand();
        hand.Wait(100);
        hand.Press(key);
    }

    static void Play()
    {
        using var hand = new Hand();
        hand.Wait(300);
        hand.Move(200, 130);
        hand.Wait(200);
        for (var i = 0; i < 5; i++) hand.Click(1);
        foreach (var key in new[] { 'a', 'b', Escape }) hand.Press(key);
        for (var i = 0; i < 3; i++) hand.Click(4);
    }

    /// <summary>Touches last two milliseconds.</summary>
    sealed class Hand : IDisposable
    {
        readonly nint display = XOpenDisplay(0);

        public void Move(int x, int y) => XTestFakeMotionEvent(display, 0, x, y, 0);

        public void Click(uint button) => Tap(on => XTestFakeButtonEvent(display, button, on, 0));

        public void Press(nint key) => Tap(on => XTestFakeKeyEvent(display, XKeysymToKeycode(display, key), on, 0));

        public void Press(nint key, nint with)
        {
            XTestFakeKeyEvent(display, XKeysymToKeycode(display, with), 1, 0);
            Press(key);
            XTestFakeKeyEvent(display, XKeysymToKeycode(display, with), 0, 0);
            Wait(2);
        }

        /// <summary>Puts a key into a place of the keyboard.</summary>
        public void Give(nint symbol, int place)
        {
            XChangeKeyboardMapping(display, place, 1, [symbol], 1);
            Wait(50);
        }

        public void Wait(int time)
        {
            XFlush(display);
            Thread.Sleep(time);
        }

        public void Dispose() => XCloseDisplay(display);

        void Tap(Action<int> touch)
        {
            touch(1);
            Wait(2);
            touch(0);
            Wait(2);
        }
    }
}
