using System.Collections.Concurrent;
using Engine;
using Renderer;

namespace Pictures;

/// <summary>
/// Draws a world in a real window and saves a screenshot as artifacts/pictures/NAME.png. All drawing runs on one thread, since graphics drivers
/// require it. Without a display, the test is skipped. A logged error fails the test.
/// <code>PictureTest.Draw("shop", world => new Node("shop").Add&lt;UISprite&gt;().SpriteName = "plate");</code>
/// </summary>
static partial class PictureTest
{
    static readonly BlockingCollection<Action> jobs = [];
    static readonly Lazy<Thread> drawingThread = new(Start);

    /// <param name="make">Fills the world, which is drawn after the given number of frames.</param>
    /// <param name="check">Checks the window, which still shows the last frame.</param>
    public static void Draw(string name, Action<World> make, int frames = 2, Action<Window>? check = null, string? expectedError = null) => Run(() =>
    {
        using var world = new World();
        using var window = Open(world);
        make(world);
        window.Run(frames, FileOf(name));
        check?.Invoke(window);
    }, expectedError);

    public static string ThemeFolder => Path.Combine(AppContext.BaseDirectory, "package", "theme");

    /// <param name="isWatched">Whether to draw every frame, at the speed that a player sees. Otherwise, only some frames and the last one are drawn.</param>
    public static Window Open(World world, bool isWatched = false) => new(world, "pictures", ThemeFolder) { IsUnwatched = !isWatched };

    /// <summary>Runs a test on the thread that is allowed to draw.</summary>
    /// <param name="expectedError">A part of the only error that the test may and must log.</param>
    public static void Run(Action test, string? expectedError = null)
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), "On macOS, only a program's main thread can draw, and tests run on other threads.");
        _ = drawingThread.Value;
        var done = new TaskCompletionSource();
        jobs.Add(() =>
        {
            try
            {
                if (NativeWindow.ConnectToDisplay() is { } missing) Assert.Skip(missing);
                CheckErrors(test, expectedError);
                done.SetResult();
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }

    static void CheckErrors(Action test, string? expected)
    {
        var errors = new ConcurrentQueue<string>();
        Log.ForgetLoggedErrors();
        Log.Received += Collect;
        try
        {
            test();
        }
        finally
        {
            Log.Received -= Collect;
        }
        AddGameErrors(errors);
        if (expected is null) Assert.Empty(errors);
        else Assert.Contains(expected, Assert.Single(errors));

        void Collect(string message, string stack, LogKind kind)
        {
            if (kind is LogKind.Error or LogKind.Exception or LogKind.Assert) errors.Enqueue(message);
        }
    }

    /// <summary>Adds the errors from the game's own log, in projects that test the game.</summary>
    static partial void AddGameErrors(ConcurrentQueue<string> errors);

    public static string FileOf(string name) => Path.Combine(Directory.CreateDirectory(Folder).FullName, name + ".png");

    static string Folder => Path.Combine(AppContext.BaseDirectory, "..", "..", "..", "pictures");

    static Thread Start()
    {
        var made = new Thread(() =>
        {
            foreach (var job in jobs.GetConsumingEnumerable()) job();
        }) { IsBackground = true };
        made.Start();
        return made;
    }
}
