using System.Collections.Concurrent;
using Engine;
using Renderer;

namespace Pictures;

/// <summary>
/// Draws a world in a real window and saves what it shows as artifacts/pictures/NAME.png, for the eye. All pictures
/// come from one thread, as graphics drivers want it. Where there is no display the test is skipped.
/// <code>PictureTest.Draw("shop", world => new Node("shop").Add&lt;UISprite&gt;().SpriteName = "plate");</code>
/// </summary>
static class PictureTest
{
    static readonly BlockingCollection<Action> work = [];
    static readonly Lazy<Thread> thread = new(Start);

    /// <param name="make">Fills the world; it is drawn after the given number of frames.</param>
    /// <param name="check">Looks at the window, which still shows the picture.</param>
    public static void Draw(string name, Action<World> make, int frames = 2, Action<Window>? check = null) => Run(() =>
    {
        using var world = new World();
        using var window = Open(world);
        make(world);
        window.Run(frames, FileOf(name));
        check?.Invoke(window);
    });

    public static string ThemeFolder => Path.Combine(AppContext.BaseDirectory, "package", "theme");

    /// <param name="isWatched">Draws each frame, and in the time that a player sees it. Otherwise only now and then, and the last one.</param>
    public static Window Open(World world, bool isWatched = false) => new(world, "pictures", ThemeFolder) { IsUnwatched = !isWatched };

    /// <summary>Runs a test on the thread that may draw.</summary>
    public static void Run(Action test)
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), "On macOS only a program's first thread may draw, and tests never run there.");
        _ = thread.Value;
        var done = new TaskCompletionSource();
        work.Add(() =>
        {
            try
            {
                if (NativeWindow.MissingDisplay() is { } missing) Assert.Skip(missing);
                test();
                done.SetResult();
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        done.Task.GetAwaiter().GetResult();
    }

    /// <summary>Where the picture of a name is saved.</summary>
    public static string FileOf(string name) => Path.Combine(Directory.CreateDirectory(Folder).FullName, name + ".png");

    static string Folder => Path.Combine(AppContext.BaseDirectory, "..", "..", "..", "pictures");

    static Thread Start()
    {
        var made = new Thread(() =>
        {
            foreach (var job in work.GetConsumingEnumerable()) job();
        }) { IsBackground = true };
        made.Start();
        return made;
    }
}
