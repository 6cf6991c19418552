/*
 * Checks how PathConflicts frees a path for a new file or folder by renaming what blocks it, and
 * when it removes a broken link instead. Each test case works on real files in its own temporary
 * folder, which Dispose deletes.
 */
namespace Engine.Tests;

public sealed class PathConflictsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("misplaced").FullName;

    string TargetPath => Path.Combine(folder, "place");

    [Fact]
    public void Blocking_file_or_folder_is_renamed()
    {
        Directory.CreateDirectory(Path.Combine(TargetPath, "inner"));
        // Only an entry of the wrong kind moves. The folder becomes place.aside1, the second call
        // keeps the file because a file is wanted, and the third renames it to place.aside2
        // because the first name is in use.
        PathConflicts.UnblockFilePath(TargetPath);
        File.WriteAllText(TargetPath, "first");
        PathConflicts.UnblockFilePath(TargetPath);
        PathConflicts.UnblockFolderPath(TargetPath + "/");
        Directory.CreateDirectory(TargetPath);
        PathConflicts.UnblockFolderPath(TargetPath);
        Assert.True(Directory.Exists(TargetPath) && Directory.Exists($"{TargetPath}.aside1/inner"));
        Assert.Equal("first", File.ReadAllText($"{TargetPath}.aside2"));
    }

    /// <summary>
    /// A broken link may lead to a disk that will be connected again, so the link stays. It is only deleted if its content can be created or
    /// downloaded again.
    /// </summary>
    [Fact]
    public void Broken_link_is_deleted_only_if_its_content_is_replaceable()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        // The target inside stick was never created, so the link is broken from the start.
        File.CreateSymbolicLink(TargetPath, Path.Combine(folder, "stick/towns"));
        PathConflicts.UnblockFolderPath(TargetPath);
        Assert.True(PathConflicts.IsBrokenLink(TargetPath));
        PathConflicts.UnblockFolderPath(TargetPath, isReplaceable: true);
        Assert.False(PathConflicts.IsBrokenLink(TargetPath));
        File.CreateSymbolicLink(TargetPath, folder);
        // The link now leads to an existing folder. Asking for a file below it must not remove the
        // link.
        PathConflicts.UnblockFilePath(Path.Combine(TargetPath, "other"));
        Assert.True(Directory.Exists(TargetPath));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
