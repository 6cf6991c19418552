using System.Diagnostics;
using Engine;

namespace Renderer;

/// <summary>The native window of a world: shows its scenes and its interface, and feeds it the player's touches.</summary>
public sealed class Window : IDisposable
{
    /// <summary>Of so many frames one is drawn while nobody watches.</summary>
    const int Glance = 10;

    /// <summary>So many frames it takes to the start screen, which nothing should delay.</summary>
    const int StartsIn = 120;

    /// <summary>The window has a frame, and systems have bars of their own.</summary>
    const float UsedScreen = 0.9f;

    /// <summary>A fine screen makes a window of few pixels tiny, so there it begins larger: this share of the screen.</summary>
    const float FirstShare = 0.6f;

    /// <summary>So many times as long as it is wide.</summary>
    const int LongestStrip = 10;

    /// <summary>Milliseconds between two frames while the window is minimized. An event ends the wait.</summary>
    const int Nap = 1000;

    const int LooksAtMemory = Clock.FramesPerSecond;

    readonly World world;
    readonly UiArt art;
    readonly UiPainter painter;
    readonly SceneRenderer scene;
    readonly AudioOutput sound;
    readonly WindowDevice device;
    readonly WindowInput input;
    readonly FullScreen fullScreen;
    readonly Action drawScene;
    (int Width, int Height) size;
    bool hasFocus = true;
    bool isDark;
    /// <summary>The first frame in which it does so again.</summary>
    long looksAtMemory = StartsIn;
    int frames;
    /// <summary>The last picture still holds.</summary>
    bool isStill;
    readonly RedrawCheck stillness;
    readonly InterpolationPacer smoothness;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly FramePacer pace = new();
    ShaderWarmUp? warmUp;

    /// <param name="pixels">How large it opens, if not in the size of the design.</param>
    /// <exception cref="WindowException">The machine has no display or no sufficient graphics driver.</exception>
    /// <exception cref="ThemeException">The theme has a fault.</exception>
    public Window(World world, string title, string themeFolder, (int Width, int Height)? pixels = null)
    {
        this.world = world;
        art = new UiArt(Theme.Load(themeFolder, fault => Log.Error(fault.Message)));
        Native = Open(title, pixels ?? (UiView.DesignWidth, UiView.DesignHeight));
        Native.SetIcon(Path.Combine(themeFolder, "icon.ico"));
        fullScreen = new FullScreen(Native);
        device = new WindowDevice();
        input = new WindowInput(Native, world.Ui.Input, fullScreen);
        stillness = new RedrawCheck(world, art);
        smoothness = new InterpolationPacer(Native);
        scene = new SceneRenderer();
        art.Studio = new PhotoStudio(scene, art.Darkroom);
        painter = new UiPainter(art);
        sound = new AudioOutput(world);
        world.Ui.Art = art;
        FollowSize();
        painter.DrawForeign = (drawing, clip, alpha) => scene.DrawForeign(drawing, clip, alpha, world.Ui.View);
        scene.DrawInterface = DrawInterface;
        world.SetService<Graphics>(new SceneGraphics(scene));
        drawScene = DrawScene;
        world.Draw += Draw;
    }

    public UiPainter Interface => painter;
    public SceneRenderer Scene => scene;
    internal NativeWindow Native { get; }

    /// <summary>Nobody looks at the window, as while a program plays for its pictures: drawing each frame would only take time.</summary>
    public bool IsUnwatched { get; set; }

    /// <summary>Draws each frame, even one like the last: for whoever looks at the pictures.</summary>
    public bool DrawsAll { get; set; } = true;

    /// <summary>A series of pictures has those half-way between two frames, too, as a fast screen shows them.</summary>
    public bool ShootsBetween { get; init; }

    /// <summary>How long one picture may stay otherwise.</summary>
    public TimeSpan LongestRest { get; set; } = TimeSpan.FromSeconds(1);

    /// <summary>The player finds the window as he left it, be it as large as the screen. On a small screen all of it is to be seen, and on a large one it is not lost.</summary>
    public void ComeBack()
    {
        var screen = Native.ScreenBounds;
        var size = FirstSize(Math.Min((float)screen.w / UiView.DesignWidth, (float)screen.h / UiView.DesignHeight));
        // The system has chosen a good place for the usual size.
        if (size is not (0 or 1))
        {
            Native.SetSize((int)(UiView.DesignWidth * size), (int)(UiView.DesignHeight * size));
            Native.Center();
        }
        fullScreen.Restore();
    }

    /// <summary>How many times as large as its design the window begins.</summary>
    /// <param name="screen">How many times as large the screen is.</param>
    internal static float FirstSize(float screen) => Math.Max(Math.Min(1, UsedScreen * screen), FirstShare * screen);

    /// <summary>How many have been drawn.</summary>
    public int Frames { get; private set; }

    NativeWindow Open(string title, (int Width, int Height) pixels)
    {
        DriverMemory.Keep();
        DrawingThreads.Choose(world.Service<RenderScene>().Quality);
        var opened = new NativeWindow(title, pixels.Width, pixels.Height);
        DriverMemory.Fill();
        return opened;
    }

    /// <summary>Runs the world until the program or the player ends it, or after some frames.</summary>
    /// <param name="frames">0 runs on.</param>
    /// <param name="shot">Where to save the last frame.</param>
    /// <param name="every">Saves a series instead: each so-and-so-many-th frame, with its number behind the file's name. Only those are drawn.</param>
    public void Run(int frames = 0, string? shot = null, int every = 0)
    {
        // A shot shows all that will be there in a moment.
        art.Darkroom.OneAFrame = shot is null && !IsUnwatched;
        pace.Start(clock.Elapsed);
        for (var frame = 1; ; frame++)
        {
            FollowSize();
            smoothness.Follow(isWatched: hasFocus && !DrawsAll && !IsUnwatched && every == 0);
            var isTaken = every > 0 && frame % every == 0;
            var isLeftOut = (pace.Begin(clock.Elapsed) || Native.IsMinimized) && frames == 0 && !IsUnwatched && !DrawsAll && every == 0;
            if (isLeftOut) world.Clock.LeaveOut();
            isDark = isLeftOut || (every > 0 ? !isTaken : IsUnwatched && frame % Glance != 0 && frame != frames);
            art.Darkroom.BeginStep();
            world.Step();
            var isLast = App.IsQuitting || frame == frames || input.IsClosed;
            if (isTaken) Screenshot.Save($"{Path.ChangeExtension(shot, null)}-{frame:0000}.png");
            else if (isLast && every == 0 && shot is not null) Screenshot.Save(shot);
            if (!isStill && !isLeftOut && !isDark) EndFrame();
            if (isTaken && ShootsBetween) ShootBetween($"{Path.ChangeExtension(shot, null)}-{frame - 1:0000}.5.png");
            ReportInput();
            Native.KeepScreenOn(hasFocus && Engine.Screen.StaysOn);
            if (isLast) return;
            if (every > 0) continue;
            if (IsUnwatched)
            {
                // Frames take no time then, servers do.
                if (WebCall.IsAnyUnderWay) Thread.Sleep(1000 / Clock.FramesPerSecond);
                continue;
            }
            pace.End(clock.Elapsed, isSeen: !isLeftOut);
            while (pace.Due - clock.Elapsed is var left && left > TimeSpan.Zero)
            {
                if (isStill || !smoothness.HasTime(left))
                {
                    Thread.Sleep(Math.Clamp((int)left.TotalMilliseconds, 0, 5));
                    continue;
                }
                DrawBetween(1 - (float)(left.TotalSeconds / Clock.Step));
                ReportInput();
            }
            if (Native.IsMinimized) WindowInput.Await(Nap);
        }
    }

    void ShootBetween(string file)
    {
        BeginFrame(0.5f);
        Screenshot.Save(file);
        EndFrame();
    }

    void EndFrame()
    {
        Native.Show();
        smoothness.EndFrame();
    }

    /// <summary>The player may pull the window to any size.</summary>
    void FollowSize()
    {
        // An iconified window has none.
        var now = NativeWindow.CurrentSize;
        if (now.Width <= 0 || now.Height <= 0 || now == size) return;
        // Nothing can be seen in a strip, and what is as long as that would need more memory than there is.
        if (size != default && Math.Max(now.Width, now.Height) > LongestStrip * Math.Min(now.Width, now.Height)) return;
        size = now;
        world.Ui.View.SetPixels(size.Width, size.Height);
    }

    void ReportInput()
    {
        input.Report();
        if (input.HasFocus == hasFocus) return;
        hasFocus = input.HasFocus;
        App.SetPaused(!hasFocus);
    }

    /// <summary>Draws the world as it stands, without a step.</summary>
    public void DrawFrame()
    {
        Draw();
        EndFrame();
    }

    /// <summary>Draws the world on its way from the frame before.</summary>
    /// <param name="share">0 is that frame, 1 the last.</param>
    public void DrawBetween(float share)
    {
        BeginFrame(share);
        EndFrame();
    }

    void Draw()
    {
        if (isDark) return;
        var isWarming = ++frames > StartsIn && warmUp is not { IsDone: true } && art.Darkroom.HasTime && stillness.IsSceneEmpty;
        if (isWarming) (warmUp ??= new ShaderWarmUp()).Next(scene);
        isStill = !isWarming && !DrawsAll && !art.IsFull && stillness.Holds(size, hasFocus, LongestRest);
        // The next photograph takes what the last one has left free.
        if (world.Clock.Frame >= looksAtMemory && !art.Darkroom.IsBusy)
        {
            looksAtMemory = world.Clock.Frame + LooksAtMemory;
            DriverMemory.GiveBackGrowth(isStill);
        }
        if (isStill) return;
        art.Darkroom.BeginFrame();
        if (art.IsFull)
        {
            art.Restart();
            world.Ui.Art = art;
        }
        BeginFrame(smoothness.IsOn ? Math.Clamp((float)((clock.Elapsed - pace.Due).TotalSeconds / Clock.Step), 0, 1) : 1);
    }

    void BeginFrame(float share)
    {
        Frames++;
        smoothness.BeginFrame();
        if (share < 1) world.Passage.Show(share, drawScene);
        else DrawScene();
    }

    void DrawScene()
    {
        scene.Draw(world, size.Width, size.Height);
        DrawInterface(world.Ui.View.Height);
    }

    void DrawInterface(float height)
    {
        var view = world.Ui.View;
        painter.Draw(world.Ui.Draw(), view.Mirrored ? -view.Width : view.Width, height);
    }

    public void Dispose()
    {
        world.Draw -= Draw;
        device.Dispose();
        sound.Dispose();
        warmUp?.Dispose();
        scene.Dispose();
        painter.Dispose();
        art.Dispose();
        Clipboard.System = null;
        Native.Dispose();
    }
}
