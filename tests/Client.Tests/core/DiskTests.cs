using Engine;

namespace Client.Tests.Core;

/// <summary>
/// Scripts from a server can replace the game's methods that build file paths. Even then, the game must not change anything outside its data folder.
/// </summary>
public class DiskTests : GameFixture
{
    readonly string outsideFolder = Directory.CreateTempSubdirectory("outside").FullName;

    public DiskTests() => File.WriteAllText(outsideFolder + "/own.txt", "the player's own");

    [Theory]
    [InlineData("patch(LoadWebTextureManager, 'GetLoadTexFileDirectory', function() return outside end); LoadWebTextureManager()")]
    [InlineData("patch(FileUtils, 'Slashed', function(path) return outside .. '/own.txt' end); VersionManagerV2.Instance.LocalVersionDetail:Copy()")]
    [InlineData("patch(LogWriter, 'MakeLogFilename', function() return '../../' .. name .. '/own.txt' end); LogWriter():WriteLog('x')")]
    [InlineData("FileDownloadJob('../../' .. name .. '/own', VersionFile(), nil):Store()")]
    public void Files_outside_the_games_folders_are_not_written_or_deleted(string script)
    {
        Entry.luaenv!.Global["outside"] = outsideFolder;
        Entry.luaenv.Global["name"] = Path.GetFileName(outsideFolder);
        Entry.RunScript(script);
        FileUtils.saveFile(DataFolder + "/a", "a");
        FileUtils.deleteDirectory(outsideFolder);
        LoggerHelper.Flush();
        Assert.Equal("the player's own", File.ReadAllText(outsideFolder + "/own.txt"));
        Assert.Single(Directory.GetFileSystemEntries(outsideFolder));
    }

    /// <summary>Scripts could send the player's own files to other people. They must not even find out whether a file exists.</summary>
    [Fact]
    public void Files_outside_the_games_folders_are_not_read()
    {
        var file = outsideFolder + "/own.txt";
        Assert.False(FileUtils.Exists(file));
        Assert.False((bool)Entry.luaenv!.DoString($"return FileUtils.Exists([[{file}]])", "reads")[0]!);
        Assert.Throws<IOException>(() => Disk.ReadAll(file));
        Assert.Throws<IOException>(() => Disk.Read(DataFolder + "/../" + Path.GetFileName(outsideFolder) + "/own.txt"));
        File.WriteAllText(DataFolder + "/package/a", "a");
        Assert.Equal("a"u8, Disk.ReadAll(DataFolder + "/package/a"));
    }

    [Fact]
    public void Only_the_data_folder_can_be_changed()
    {
        foreach (var path in new[] { outsideFolder + "/own.txt", DataFolder + "/../x", DataFolder + "x/y", "/" })
        {
            Assert.Throws<IOException>(() => Disk.Write(path).Dispose());
            Assert.Throws<IOException>(() => Disk.Delete(path));
            Assert.Throws<IOException>(() => Disk.Move(DataFolder + "/a", path));
            Assert.Throws<IOException>(() => Disk.CreateFolder(path));
        }
        Disk.CreateFolder(DataFolder + "/b");
        Disk.Write(DataFolder + "/b/../a").Dispose();
        Assert.True(File.Exists(DataFolder + "/a"));
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(outsideFolder, recursive: true);
    }
}
