/*
 * Checks how Misplaced clears a path for a new file or folder, using real files in a temporary
 * folder that Dispose deletes after each test case.
 */
namespace Engine.Tests;

public sealed class MisplacedTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("misplaced").FullName;

    string Place => Path.Combine(folder, "place");

    [Fact]
    public void What_stands_in_the_way_stays_beside()
    {
        Directory.CreateDirectory(Path.Combine(Place, "inner"));
        // The folder blocks a file, so it moves to place.aside1. The next call finds a file where
        // one is wanted and leaves it. The file then blocks a folder and moves to place.aside2,
        // since the first name is taken; the trailing slash makes no difference.
        Misplaced.MakeWayForFile(Place);
        File.WriteAllText(Place, "first");
        Misplaced.MakeWayForFile(Place);
        Misplaced.MakeWayForFolder(Place + "/");
        Directory.CreateDirectory(Place);
        Misplaced.MakeWayForFolder(Place);
        Assert.True(Directory.Exists(Place) && Directory.Exists($"{Place}.aside1/inner"));
        Assert.Equal("first", File.ReadAllText($"{Place}.aside2"));
    }

    /// <summary>The disk behind it may come back. A file is made anew, and so is what can be fetched again.</summary>
    [Fact]
    public void A_dead_link_gives_way_only_to_what_replaces_it()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Windows lets hardly anybody make links.");
        File.CreateSymbolicLink(Place, Path.Combine(folder, "stick/towns"));
        Misplaced.MakeWayForFolder(Place);
        // A path below the dead link counts as behind it too.
        Assert.True(Misplaced.IsBehindDeadLink(Path.Combine(Place, "1/Bag.json"), folder));
        Misplaced.MakeWayForFolder(Place, isReplaceable: true);
        Assert.False(Misplaced.IsBehindDeadLink(Place, folder));
        File.CreateSymbolicLink(Place, folder);
        // This link leads to an existing folder, so it must survive.
        Misplaced.MakeWayForFile(Path.Combine(Place, "other"));
        Assert.True(Directory.Exists(Place));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
