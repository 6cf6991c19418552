using System.IO.Compression;
using System.Text;
using Engine;

namespace Client.Tests.Assets;

public class FileUtilsTests : GameFixture
{
    string Folder => FileUtils.getSaveFilePath();

    [Theory]
    [InlineData("files.json", true)]
    [InlineData("ui/login/a.b", true)]
    [InlineData("folder/", true)]
    [InlineData("..a/b..", true)]
    [InlineData("", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("../a", false)]
    [InlineData("a/../../b", false)]
    [InlineData("a//b", false)]
    [InlineData("./a", false)]
    [InlineData("a\\..\\b", false)]
    [InlineData("C:/a", false)]
    [InlineData("link/a", false)]
    public void File_names_cannot_leave_their_folder(string name, bool isInside)
    {
        Directory.CreateDirectory(Folder);
        if (name.StartsWith("link"))
        {
            Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
            File.CreateSymbolicLink(Folder + "link", DataFolder);
        }
        Assert.Equal(isInside ? Path.Combine([Path.GetFullPath(Folder), .. name.TrimEnd('/').Split('/')]) : null, FileUtils.Under(Folder, name));
    }

    [Fact]
    public void A_file_is_replaced_as_a_whole()
    {
        Assert.True(FileUtils.saveFile(Folder + "a\\b.txt", "a long text"));
        Assert.True(FileUtils.saveFile(Folder + "a/b.txt", "short"));
        Assert.Equal("short", File.ReadAllText(Folder + "a/b.txt"));
        Assert.False(FileUtils.saveFile(Folder + "a/b.txt/c.txt", "below a file"));
        Assert.Single(Directory.GetFiles(Folder, "*", SearchOption.AllDirectories));
        FileUtils.delFile(Folder + "a\\b.txt");
        FileUtils.delFile(Folder + "a\\b.txt");
        FileUtils.deleteDirectory(Folder);
        Assert.False(Directory.Exists(Folder));
    }

    /// <summary>Players may replace the game's folders with links to another disk.</summary>
    [Fact]
    public void Deleting_a_link_keeps_the_folder_behind_it()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        FileUtils.saveFile(DataFolder + "/own/letter.txt", "Dear Asta");
        foreach (var link in (string[])[Folder + "link", Folder + "inner/link"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            Directory.CreateSymbolicLink(link, DataFolder + "/own");
        }
        FileUtils.deleteDirectory(Folder + "link/");
        Assert.False(Path.Exists(Folder + "link"));
        FileUtils.deleteDirectory(Folder);
        Assert.Equal((false, "Dear Asta"), (Directory.Exists(Folder), File.ReadAllText(DataFolder + "/own/letter.txt")));
    }

    [Fact]
    public void Only_the_first_entry_of_an_archive_is_saved()
    {
        var path = Folder + "bundle";
        Assert.True(FileUtils.DecompressAndSave(Archive("../first", "second"), path, new byte[3]));
        Assert.Equal("../first", File.ReadAllText(path));
        Assert.True(FileUtils.DecompressAndSave([80, 75, 3, 4], path, new byte[3]));
        Assert.Equal([80, 75, 3, 4], File.ReadAllBytes(path));
        Assert.False(FileUtils.DecompressAndSave([80, 75, 3, 4, 0], path, new byte[3]));
        Assert.Equal([80, 75, 3, 4], File.ReadAllBytes(path));
        Assert.Single(Directory.GetFiles(Folder));
    }

    [Fact]
    public void Digest_is_the_same_for_packed_and_unpacked_content()
    {
        var digest = FileUtils.Digest(new MemoryStream("text"u8.ToArray()));
        Assert.True(FileUtils.isGenuine("text"u8.ToArray(), digest));
        Assert.True(FileUtils.isGenuine(Archive("text"), digest));
        Assert.False(FileUtils.isGenuine(Archive("another"), digest));
        Assert.False(FileUtils.isGenuine([80, 75, 3, 4, 0], digest));
    }

    [Theory]
    [InlineData(1024, 10, 10239, true)]
    [InlineData(1024, 10, 10240, false)]
    [InlineData(-1, 10, long.MaxValue - 1, true)]
    public void Exactly_the_needed_space_is_not_enough(int blockSize, int blocks, long need, bool isEnough)
    {
        JavaBridge.SetHandler("android.os.StatFs.getBlockSize", _ => blockSize);
        JavaBridge.SetHandler("android.os.StatFs.getAvailableBlocks", _ => blocks);
        Assert.Equal(isEnough, FileUtils.isSpaceEnough(Folder, need));
        JavaBridge.Reset();
    }

    static byte[] Archive(params string[] names)
    {
        var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
        {
            foreach (var name in names)
            {
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(name));
            }
        }
        return memory.ToArray();
    }
}
