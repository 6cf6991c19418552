using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using Renderer;

namespace App;

/// <summary>Touches the interface and types text for an input script. Prints how long the script took to reach each window or scene.</summary>
sealed class ScriptedPlayer
{
    /// <summary>The number of frames that a window needs to open and to paint all its images.</summary>
    public const int OpeningFrames = 45;

    const int FramesToScreenshot = 3;

    const int FingerId = 1;
    const int TapFrames = 3, DragFrames = 8;

    readonly World world;
    readonly Window? window;
    readonly string? screenshotFolder;
    readonly Stopwatch clock = Stopwatch.StartNew();
    TimeSpan progressTime;
    long progressFrame;
    int stopCount;

    /// <param name="pictures">The folder for screenshots, which are saved whenever the script has reached a window or a scene. Null for none.</param>
    public ScriptedPlayer(World world, Window? window, string? pictures)
    {
        this.world = world;
        this.window = window;
        this.screenshotFolder = pictures;
        window?.IsUnwatched = pictures is not null;
    }

    /// <summary>Restarts the timeout of the current step.</summary>
    public void RecordProgress() => (progressTime, progressFrame) = (clock.Elapsed, world.Clock.Frame);

    /// <summary>
    /// Whether the given time has passed without progress, both in real time and in game time. On a busy machine, game time is slower than real time.
    /// </summary>
    public bool HasWaited(TimeSpan time) =>
        clock.Elapsed - progressTime > time && world.Clock.Frame - progressFrame > time.TotalSeconds * Clock.FramesPerSecond;

    /// <summary>Returns to normal drawing, so that a screenshot is up to date. While a script runs, most frames are not drawn.</summary>
    public void Watch() => window?.IsUnwatched = false;

    public void SaveScreenshot(string name)
    {
        if (screenshotFolder is not null) Screenshot.Save(Path.Combine(screenshotFolder, $"{name}.png"));
    }

    public IEnumerable<object?> Tap(Node node)
    {
        var point = world.Ui.View.ToPixel(Hand.Middle(node));
        world.Ui.Input.ReportPress(point, FingerId);
        yield return FrameSteps.Wait(TapFrames);
        world.Ui.Input.ReportRelease(point, FingerId);
        yield return null;
    }

    public IEnumerable<object?> Tap(Vector2 point) => Drag(point, point);

    public IEnumerable<object?> Drag(Vector2 from, Vector2 to, int frames = DragFrames)
    {
        world.Ui.Input.ReportPress(world.Ui.View.ToPixel(from), FingerId);
        for (var i = 0; i <= frames; i++)
        {
            yield return null;
            world.Ui.Input.ReportMove(world.Ui.View.ToPixel(Vector2.Lerp(from, to, (float)i / frames)), FingerId);
        }
        world.Ui.Input.ReportRelease(world.Ui.View.ToPixel(to), FingerId);
        yield return FrameSteps.Wait(OpeningFrames);
    }

    public IEnumerable<object?> Type(string text)
    {
        world.Ui.Input.ReportText(text);
        yield return null;
    }

    /// <summary>
    /// Prints how long it took to reach a stop, such as a window or a scene. Also saves a screenshot if a folder for screenshots is set.
    /// </summary>
    public IEnumerable<object?> Stop(string name)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(clock.Elapsed - progressTime).TotalSeconds:0.0} s to {name}"));
        yield return FrameSteps.Wait(OpeningFrames);
        stopCount++;
        if (screenshotFolder is not null) yield return Capture(window!, Path.Combine(screenshotFolder, $"{stopCount}-{name}.png"));
    }

    /// <summary>
    /// Takes a screenshot of a window that is usually not drawn in every frame. Draws some frames first, so that the screenshot is up to date.
    /// </summary>
    public static IEnumerable<object?> Capture(Window window, string file)
    {
        window.IsUnwatched = false;
        yield return FrameSteps.Wait(FramesToScreenshot);
        Screenshot.Save(file);
        window.IsUnwatched = true;
    }
}
