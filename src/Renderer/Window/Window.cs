using System.Diagnostics;

namespace Renderer;

/// <summary>The window in which a world is shown. Draws the scenes and the interface, and passes the player's input to the engine.</summary>
public sealed class Window : IDisposable
{
    /// <summary>While no player watches the window, for example because a script plays the game, only one in this many frames is drawn.</summary>
    const int UnwatchedInterval = 10;

    /// <summary>The number of frames until the start screen is visible. Work that is not urgent is postponed until then.</summary>
    const int StartupFrames = 120;

    const int MaxAspectRatio = 10;

    /// <summary>The number of frames for which the window must keep its size before its images are painted at this size.</summary>
    const int SettlingFrames = Clock.FramesPerSecond / 3;

    /// <summary>The time between two frames while the window is minimized. An event ends the wait early.</summary>
    const int MinimizedIntervalMilliseconds = 1000;

    /// <summary>The number of frames between two checks of the program's memory: one second.</summary>
    const int MemoryCheckInterval = Clock.FramesPerSecond;

    readonly World world;
    readonly UiArt art;
    readonly UiPainter painter;
    readonly SceneRenderer scene;
    readonly AudioOutput sound;
    readonly WindowDevice device;
    readonly WindowInput input;
    readonly WindowSize windowSize;
    (int Width, int Height) size;
    long resizedFrame = -SettlingFrames;
    /// <summary>Whether the current frame is drawn. False if there is no time for it, or if it looks like the last one.</summary>
    bool isDrawn;
    long nextMemoryCheck = StartupFrames;
    readonly RedrawCheck redrawCheck;
    readonly InterpolationPacer interpolation;
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly FramePacer pacer = new();
    /// <summary>A delegate for <see cref="DrawScene"/>. Stored, since creating a new one for each interpolated image would allocate memory.</summary>
    readonly Action drawScene;
    ShaderWarmUp? warmUp;

    /// <param name="pixels">The initial size. If null, the size for which the interface was designed.</param>
    /// <exception cref="WindowException">The machine cannot show a window, for example because it has no display or no OpenGL 3.3.</exception>
    /// <exception cref="ThemeException">The theme has an error.</exception>
    public Window(World world, string title, string themeFolder, (int Width, int Height)? pixels = null)
    {
        this.world = world;
        art = new UiArt(Theme.Load(themeFolder, fault => Log.Error(fault.Message)));
        var (width, height) = pixels ?? (UiView.DesignWidth, UiView.DesignHeight);
        Native = new NativeWindow(title, width, height);
        Native.SetIcon(Path.Combine(themeFolder, "icon.ico"));
        windowSize = new WindowSize(Native);
        device = new WindowDevice();
        input = new WindowInput(Native, world.Ui, windowSize);
        redrawCheck = new RedrawCheck(world, art);
        interpolation = new InterpolationPacer(Native);
        scene = new SceneRenderer();
        art.Studio = new PhotoStudio(scene, art.PhotoQueue);
        painter = new UiPainter(art);
        sound = new AudioOutput(world);
        drawScene = DrawScene;
        world.Ui.Art = art;
        UpdateSize();
        painter.DrawComponent = (drawing, clip, alpha) => scene.DrawComponent(drawing, clip, alpha, world.Ui.View);
        scene.DrawInterface = DrawInterface;
        world.SetService<Graphics>(new SceneGraphics(scene));
        world.Draw += Draw;
    }

    public UiPainter Interface => painter;
    public SceneRenderer Scene => scene;
    internal NativeWindow Native { get; }

    /// <summary>
    /// Whether the game runs without a person watching the window, for example while a script plays. To save time, most frames are not drawn in this
    /// case.
    /// </summary>
    public bool IsUnwatched { get; set; }

    /// <summary>Whether to draw every frame, even if it looks like the last one. Recordings and tests need this, players do not.</summary>
    public bool DrawsEveryFrame { get; set; } = true;

    /// <summary>Gives a new window a size that suits the screen, and restores full screen if the last session ended with it.</summary>
    public void RestoreSize() => windowSize.Restore();

    public int Frames { get; private set; }

    /// <summary>Runs the world until the program or the player ends it, or for a number of frames.</summary>
    /// <param name="frames">0 for no limit.</param>
    /// <param name="shot">The file for a screenshot of the last frame, or null.</param>
    public void Run(int frames = 0, string? shot = null)
    {
        // Spreads the rendering of portraits and similar pictures over several frames. Screenshots need all pictures immediately.
        art.PhotoQueue.TakesOnePerFrame = shot is null && !IsUnwatched;
        pacer.Start(clock.Elapsed);
        for (var frame = 1; ; frame++)
        {
            // Only skips or interpolates frames while a player is watching, not for scripts and screenshots.
            var isPlayed = !DrawsEveryFrame && !IsUnwatched;
            interpolation.Update(isWatched: input.HasFocus && isPlayed);
            var isSkipped = (pacer.Begin(clock.Elapsed) || Native.IsMinimized) && isPlayed && frames == 0;
            if (isSkipped) world.Clock.CountSkippedFrame();
            Step(!isSkipped && (!IsUnwatched || frame % UnwatchedInterval == 0 || frame == frames));
            var isLast = ShouldStop || frame == frames;
            if (isLast && shot is not null) Screenshot.Save(shot);
            FinishFrame();
            if (isLast) return;
            if (IsUnwatched) WebCall.LetServersRespond();
            else AwaitNextFrame(!isSkipped);
        }
    }

    /// <summary>Saves a series of screenshots, as fast as possible. The other frames are not drawn.</summary>
    /// <param name="file">The path of the screenshots. The frame's number is added to the name.</param>
    /// <param name="every">The interval between two screenshots, in frames.</param>
    /// <param name="frames">The number of frames to run; 0 for no limit.</param>
    /// <param name="hasBetween">Whether to also save the interpolated image halfway between each of these frames and the frame before.</param>
    public void SaveScreenshots(string file, int every, int frames, bool hasBetween)
    {
        var name = Path.ChangeExtension(file, null);
        for (var frame = 1; ; frame++)
        {
            var isShot = frame % every == 0;
            Step(isShot);
            if (isShot) Screenshot.Save($"{name}-{frame:0000}.png");
            FinishFrame();
            if (isShot && hasBetween)
            {
                DrawImage(0.5f);
                Screenshot.Save($"{name}-{frame - 1:0000}.5.png");
                PresentImage();
            }
            if (ShouldStop || frame == frames) return;
        }
    }

    bool ShouldStop => App.IsQuitting || input.IsClosed;

    /// <summary>Advances the world by a frame. The caller can then take a screenshot, and must call <see cref="FinishFrame"/>.</summary>
    void Step(bool canDraw)
    {
        UpdateSize();
        // A minimized game hardly advances, so its sound stops, too.
        sound.IsMuted = Native.IsMinimized;
        isDrawn = canDraw;
        art.PhotoQueue.BeginStep();
        world.Step();
    }

    void FinishFrame()
    {
        if (isDrawn) PresentImage();
        input.UpdateTextInput();
        input.Report();
        Native.KeepScreenOn(input.HasFocus && Engine.Screen.StaysOn);
    }

    /// <summary>Waits until the next frame is due. Draws interpolated images between the last frame and the next one if there is time.</summary>
    /// <param name="hadTime">Whether there was time to draw the last frame.</param>
    void AwaitNextFrame(bool hadTime)
    {
        pacer.End(clock.Elapsed, hadTime);
        while (pacer.Due - clock.Elapsed is var left && left > TimeSpan.Zero)
        {
            var wait = isDrawn ? interpolation.WaitFor(left) : left;
            if (wait > TimeSpan.Zero)
            {
                input.Sleep((int)wait.TotalMilliseconds);
                continue;
            }
            DrawImage(1 - (float)(left.TotalSeconds / Clock.SecondsPerFrame));
            PresentImage();
            input.Report();
        }
        if (Native.IsMinimized) WindowInput.Await(MinimizedIntervalMilliseconds);
    }

    void UpdateSize()
    {
        // Ignores a minimized window, which has no size.
        var now = NativeWindow.CurrentSize;
        if (now.Width <= 0 || now.Height <= 0 || now == size) return;
        // Ignores extremely narrow windows. They show nothing useful, and their long side would need too much memory.
        if (size != default && Math.Max(now.Width, now.Height) > MaxAspectRatio * Math.Min(now.Width, now.Height)) return;
        if (Frames > 0) resizedFrame = world.Clock.Frame;
        size = now;
        world.Ui.View.SetPixels(size.Width, size.Height);
    }

    /// <summary>Draws the world in its current state, without advancing the time.</summary>
    public void DrawFrame()
    {
        isDrawn = true;
        Draw();
        PresentImage();
    }

    void Draw()
    {
        if (!isDrawn) return;
        if (world.Clock.Frame >= resizedFrame + SettlingFrames) art.PixelsPerUnit = world.Ui.View.PixelHeight / world.Ui.View.Height;
        isDrawn = TryWarmUp() || DrawsEveryFrame || art.NeedsRestart || !redrawCheck.IsUpToDate(size, input.HasFocus);
        TrimMemory();
        if (!isDrawn) return;
        art.PhotoQueue.BeginFrame();
        if (art.NeedsRestart)
        {
            art.Restart();
            world.Ui.Art = art;
        }
        DrawImage(interpolation.IsOn ? Math.Clamp((float)((clock.Elapsed - pacer.Due).TotalSeconds / Clock.SecondsPerFrame), 0, 1) : 1);
    }

    /// <summary>Compiles some shaders in advance if this frame leaves enough time for it. Returns whether it did.</summary>
    bool TryWarmUp()
    {
        if (world.Clock.Frame <= StartupFrames || warmUp is { IsDone: true } || !art.PhotoQueue.HasTime || !redrawCheck.IsSceneEmpty) return false;
        (warmUp ??= new ShaderWarmUp()).Next(scene);
        return true;
    }

    void TrimMemory()
    {
        // Postpones the memory check while 3D scenes are being rendered into pictures for the interface, since each picture reuses the memory of the
        // one before.
        if (world.Clock.Frame < nextMemoryCheck || art.PhotoQueue.IsBusy) return;
        nextMemoryCheck = world.Clock.Frame + MemoryCheckInterval;
        MemoryTrimmer.TrimAfterGrowth(isUnchanged: !isDrawn);
    }

    /// <param name="share">The moment to draw, as a fraction of the time between two frames: 0 is the previous frame, 1 the current one.</param>
    void DrawImage(float share)
    {
        Frames++;
        interpolation.BeginImage();
        // The first access to world.Interpolation makes the world record all movements from then on. Avoids it until an interpolated image is needed.
        if (share < 1) world.Interpolation.Show(share, drawScene);
        else DrawScene();
    }

    void PresentImage()
    {
        Native.Show();
        interpolation.EndImage();
    }

    void DrawScene()
    {
        scene.Draw(world, size.Width, size.Height);
        DrawInterface(world.Ui.View.Height);
    }

    void DrawInterface(float height)
    {
        var view = world.Ui.View;
        painter.Draw(world.Ui.Draw(), view.IsMirrored ? -view.Width : view.Width, height);
    }

    public void Dispose()
    {
        world.Draw -= Draw;
        device.Dispose();
        sound.Dispose();
        warmUp?.Dispose();
        scene.Dispose();
        painter.Dispose();
        // Replaces the art before disposing of it. The world is disposed of later than the window, and its text fields still need art to measure
        // their text at that point.
        world.Ui.Art = new NullUiArt();
        art.Dispose();
        Native.Dispose();
    }
}
