using System.Diagnostics;

namespace Renderer;

/// <summary>The native window of a world. It shows the scenes and the interface, and passes on the player's input.</summary>
public sealed class Window : IDisposable
{
    /// <summary>The number of game frames for each drawn frame in unwatched mode.</summary>
    const int UnwatchedInterval = 10;

    /// <summary>The number of frames until the start screen is visible. Work that can wait is postponed until then.</summary>
    const int StartupFrames = 120;

    /// <summary>The maximum share of the screen for the window. The rest is for the window's frame and the system's bars.</summary>
    const float MaxScreenShare = 0.9f;

    /// <summary>The minimum share of the screen for a new window. The design's size would be tiny on a high-resolution screen.</summary>
    const float MinScreenShare = 0.6f;

    /// <summary>The maximum ratio between the window's longer and shorter side.</summary>
    const int MaxAspectRatio = 10;

    /// <summary>The time between two frames while the window is minimized, in milliseconds. An event ends the wait early.</summary>
    const int MinimizedWait = 1000;

    /// <summary>The number of frames between two checks of the program's memory: one second.</summary>
    const int MemoryCheckInterval = Clock.FramesPerSecond;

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
    /// <summary>Whether the current frame is not drawn.</summary>
    bool isSkipped;
    /// <summary>Whether the window already shows the current frame.</summary>
    bool isUnchanged;
    /// <summary>The next frame in which to check the memory.</summary>
    long nextMemoryCheck = StartupFrames;
    readonly RedrawCheck redrawCheck;
    readonly InterpolationPacer interpolation;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly FramePacer pacer = new();
    ShaderWarmUp? warmUp;

    /// <param name="pixels">The initial size. If null, it is the size of the design.</param>
    /// <exception cref="WindowException">The machine has no display or no sufficient graphics driver.</exception>
    /// <exception cref="ThemeException">The theme has an error.</exception>
    public Window(World world, string title, string themeFolder, (int Width, int Height)? pixels = null)
    {
        this.world = world;
        art = new UiArt(Theme.Load(themeFolder, fault => Log.Error(fault.Message)));
        var (width, height) = pixels ?? (UiView.DesignWidth, UiView.DesignHeight);
        Native = new NativeWindow(title, width, height);
        Native.SetIcon(Path.Combine(themeFolder, "icon.ico"));
        fullScreen = new FullScreen(Native);
        device = new WindowDevice();
        input = new WindowInput(Native, world.Ui, fullScreen);
        redrawCheck = new RedrawCheck(world, art);
        interpolation = new InterpolationPacer(Native);
        scene = new SceneRenderer();
        art.Studio = new PhotoStudio(scene, art.PhotoQueue);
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

    /// <summary>
    /// Whether nobody looks at the window, for example while a script plays and takes screenshots. Most frames are then not drawn, to save time.
    /// </summary>
    public bool IsUnwatched { get; set; }

    /// <summary>Whether to draw every frame, even if it looks like the last one. Recordings and tests need this, players do not.</summary>
    public bool DrawsAll { get; set; } = true;

    /// <summary>Whether a series of screenshots also contains an interpolated image halfway between each two frames.</summary>
    public bool ShootsBetween { get; init; }

    /// <summary>The maximum time for which an unchanged image stays on the screen before it is drawn again.</summary>
    public TimeSpan LongestRest { get; set; } = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Gives the window a size that fits on a small screen and is not tiny on a large one. Then restores full screen if the last session ended with
    /// it.
    /// </summary>
    public void RestoreSize()
    {
        var screen = Native.ScreenBounds;
        var size = FirstSize(Math.Min((float)screen.w / UiView.DesignWidth, (float)screen.h / UiView.DesignHeight));
        // Keeps the position that the system has chosen if the window has its usual size.
        if (size is not (0 or 1))
        {
            Native.SetSize((int)(UiView.DesignWidth * size), (int)(UiView.DesignHeight * size));
            Native.Center();
        }
        fullScreen.Restore();
    }

    /// <summary>Returns the initial size of the window as a multiple of its design.</summary>
    /// <param name="screen">The size of the screen as a multiple of the design.</param>
    internal static float FirstSize(float screen) => Math.Max(Math.Min(1, MaxScreenShare * screen), MinScreenShare * screen);

    /// <summary>The number of frames drawn so far.</summary>
    public int Frames { get; private set; }

    /// <summary>Runs the world until the program or the player ends it, or for a number of frames.</summary>
    /// <param name="frames">0 for no limit.</param>
    /// <param name="shot">The file for a screenshot of the last frame, or null.</param>
    /// <param name="every">If above 0, saves a series of screenshots instead, at this interval in frames, with the frame's number in the file name.
    /// Only these frames are drawn.</param>
    public void Run(int frames = 0, string? shot = null, int every = 0)
    {
        // Spreads photographs over several frames, except for screenshots, which need all photographs immediately.
        art.PhotoQueue.OnePerFrame = shot is null && !IsUnwatched;
        pacer.Start(clock.Elapsed);
        for (var frame = 1; ; frame++)
        {
            FollowSize();
            // Skips and interpolates frames only for a player, not for scripts and recordings.
            var isPlayed = !DrawsAll && !IsUnwatched && every == 0;
            interpolation.Follow(isWatched: hasFocus && isPlayed);
            var isTaken = every > 0 && frame % every == 0;
            var isDropped = (pacer.Begin(clock.Elapsed) || Native.IsMinimized) && isPlayed && frames == 0;
            if (isDropped) world.Clock.CountSkippedFrame();
            isSkipped = isDropped || (every > 0 ? !isTaken : IsUnwatched && frame % UnwatchedInterval != 0 && frame != frames);
            art.PhotoQueue.BeginStep();
            world.Step();
            var isLast = App.IsQuitting || frame == frames || input.IsClosed;
            if (isTaken) Screenshot.Save($"{Path.ChangeExtension(shot, null)}-{frame:0000}.png");
            else if (isLast && every == 0 && shot is not null) Screenshot.Save(shot);
            if (!isUnchanged && !isSkipped) EndFrame();
            if (isTaken && ShootsBetween) ShootBetween($"{Path.ChangeExtension(shot, null)}-{frame - 1:0000}.5.png");
            input.FollowField();
            ReportInput();
            Native.KeepScreenOn(hasFocus && Engine.Screen.StaysOn);
            if (isLast) return;
            if (every > 0) continue;
            if (IsUnwatched) AwaitServers();
            else AwaitNextFrame(isDrawn: !isDropped);
        }
    }

    /// <summary>
    /// Waits a moment if a server has yet to answer. Frames that nobody watches take almost no time, and would leave servers no time.
    /// </summary>
    static void AwaitServers()
    {
        if (WebCall.IsAnyUnderWay) Thread.Sleep(1000 / Clock.FramesPerSecond);
    }

    /// <summary>Waits until the next frame is due. Draws interpolated images between the last frame and the next one if there is time.</summary>
    /// <param name="isDrawn">Whether the last frame was drawn.</param>
    void AwaitNextFrame(bool isDrawn)
    {
        pacer.End(clock.Elapsed, isDrawn);
        while (pacer.Due - clock.Elapsed is var left && left > TimeSpan.Zero)
        {
            if (isUnchanged || !interpolation.HasTime(left))
            {
                Thread.Sleep(Math.Clamp((int)left.TotalMilliseconds, 0, 5));
                continue;
            }
            DrawBetween(1 - (float)(left.TotalSeconds / Clock.Step));
            ReportInput();
        }
        if (Native.IsMinimized) WindowInput.Await(MinimizedWait);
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
        interpolation.EndFrame();
    }

    /// <summary>Adapts to the window's size, which the player can change at any time.</summary>
    void FollowSize()
    {
        // Ignores a minimized window, which has no size.
        var now = NativeWindow.CurrentSize;
        if (now.Width <= 0 || now.Height <= 0 || now == size) return;
        // Ignores extremely narrow windows. They show nothing useful, and their long side would need too much memory.
        if (size != default && Math.Max(now.Width, now.Height) > MaxAspectRatio * Math.Min(now.Width, now.Height)) return;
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

    /// <summary>Draws the world in its current state, without advancing the time.</summary>
    public void DrawFrame()
    {
        Draw();
        EndFrame();
    }

    /// <summary>Draws an interpolated image between the last two frames.</summary>
    /// <param name="share">The position between the frames: 0 is the earlier one, 1 the last one.</param>
    public void DrawBetween(float share)
    {
        BeginFrame(share);
        EndFrame();
    }

    void Draw()
    {
        if (isSkipped) return;
        var isWarming = world.Clock.Frame > StartupFrames && warmUp is not { IsDone: true } && art.PhotoQueue.HasTime && redrawCheck.IsSceneEmpty;
        if (isWarming) (warmUp ??= new ShaderWarmUp()).Next(scene);
        isUnchanged = !isWarming && !DrawsAll && !art.IsFull && redrawCheck.IsUpToDate(size, hasFocus, LongestRest);
        // Does not return memory while photographs are being made, since each photograph reuses the memory of the one before.
        if (world.Clock.Frame >= nextMemoryCheck && !art.PhotoQueue.IsBusy)
        {
            nextMemoryCheck = world.Clock.Frame + MemoryCheckInterval;
            MemoryTrimmer.TrimAfterGrowth(isUnchanged);
        }
        if (isUnchanged) return;
        art.PhotoQueue.BeginFrame();
        if (art.IsFull)
        {
            art.Restart();
            world.Ui.Art = art;
        }
        BeginFrame(interpolation.IsOn ? Math.Clamp((float)((clock.Elapsed - pacer.Due).TotalSeconds / Clock.Step), 0, 1) : 1);
    }

    void BeginFrame(float share)
    {
        Frames++;
        interpolation.BeginFrame();
        if (share < 1) world.Interpolation.Show(share, drawScene);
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
        Native.Dispose();
    }
}
