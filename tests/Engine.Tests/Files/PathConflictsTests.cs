namespace Engine.Tests;

public sealed class PathConflictsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("misplaced").FullName;

    string Place => Path.Combine(folder, "place");

    [Fact]
    public void Blocking_file_or_folder_is_renamed()
    {
        Directory.CreateDirectory(Path.Combine(Place, "inner"));
        PathConflicts.MakeWayForFile(Place);
        File.WriteAllText(Place, "first");
        PathConflicts.MakeWayForFile(Place);
        PathConflicts.MakeWayForFolder(Place + "/");
        Directory.CreateDirectory(Place);
        PathConflicts.MakeWayForFolder(Place);
        Assert.True(Directory.Exists(Place) && Directory.Exists($"{Place}.aside1/inner"));
        Assert.Equal("first", File.ReadAllText($"{Place}.aside2"));
    }

    /// <summary>
    /// A broken link may lead to a disk that will be connected again, so the link stays. It is only deleted if its content can be created or
    /// downloaded again.
    /// </summary>
    [Fact]
    public void Broken_link_is_deleted_only_if_its_content_is_replaceable()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        File.CreateSymbolicLink(Place, Path.Combine(folder, "stick/towns"));
        PathConflicts.MakeWayForFolder(Place);
        Assert.True(PathConflicts.IsBehindDeadLink(Path.Combine(Place, "1/Bag.json"), folder));
        PathConflicts.MakeWayForFolder(Place, isReplaceable: true);
        Assert.False(PathConflicts.IsBehindDeadLink(Place, folder));
        File.CreateSymbolicLink(Place, folder);
        PathConflicts.MakeWayForFile(Path.Combine(Place, "other"));
        Assert.True(Directory.Exists(Place));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
