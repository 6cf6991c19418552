using System.IO.Compression;
using Packer;

namespace Client.Tests.Assets;

public class PackerTests : GameFixture
{
    string target;
    readonly string top;

    public PackerTests()
    {
        top = Path.Combine(DataFolder, "sources");
        target = Path.Combine(DataFolder, "target");
        Write("content/ui/styles.ui", ".big fs=40\nUI/Base/Frame\n bg");
        Write("content/first.txt", "# at once\nui/shared\nbundle.json");
        Write("content/package/config.ini", "[SETTING]\nNEED_UPDATE = 1;");
        Write("src/Client/meta/shop/Shop.ui", "UI/Shop/ShopWnd\n nameLb .big\n deep <Base/Frame");
        Write("src/Client/world/yard/Yard.node", "Creature/* $size=1\n body");
        Write("src/Client/world/yard/yard.assets", "Prefabs/Creature/$.prefab names=wolf,hen\nArt/$.mat size=8x4 names=hen");
        Write("src/Shared/meta/shop/localization.json", "{}");
    }

    [Fact]
    public void Priority_files_are_included_and_all_files_are_on_the_server()
    {
        Pack();
        Assert.Equal(["bundle.json", "config.ini", "files.json", "start.bundle", "version.txt"], FilesBelow("package"));
        var list = ServerList();
        Assert.Equal(["art/world_yard.bundle", "bundle.json", "data/tables.bundle", "ui/meta_shop.bundle", "ui/shared.bundle", "ui/world_yard.bundle"],
            list.fileInfoDict.Keys.Order(StringComparer.Ordinal));
        Assert.Equal(["bundle.json", "ui/shared.bundle"], list.fileInfoDict.Where(f => f.Value.priority).Select(f => f.Key).Order(StringComparer.Ordinal));
        foreach (var (path, file) in list.fileInfoDict)
        {
            var archive = File.ReadAllBytes(Path.Combine(target, "server", file.version, path));
            Assert.Equal(file.size, (uint)archive.Length);
            Assert.True(FileUtils.isGenuine(archive, file.version));
        }
        ResourceManager.Instance.initMetaOfResourceJson(File.ReadAllText(Path.Combine(target, "package/bundle.json")));
        var needed = new List<ResourceManager.BundleInfo>();
        ResourceManager.Instance.getBundleByResName("Prefabs/UI/Shop/ShopWnd.prefab", needed);
        Assert.Equal(["ui/meta_shop.bundle", "ui/shared.bundle"], needed.Select(bundle => bundle.bundleName));
        Assert.True(ResourceManager.Instance.checkBundleExistByResName("Prefabs/Creature/hen.prefab"));
    }

    [Fact]
    public void Only_changed_content_gets_a_new_version()
    {
        Pack();
        var before = ServerList();
        Pack();
        Assert.Equal(before.smallVersion, ServerList().smallVersion);
        Write("src/Client/meta/shop/Shop.ui", "UI/Shop/ShopWnd\n nameLb .big");
        Pack();
        var after = ServerList();
        Assert.True(string.CompareOrdinal(after.smallVersion, before.smallVersion) > 0);
        Assert.Equal(["ui/meta_shop.bundle"], after.fileInfoDict.Where(f => before.getValue(f.Key)?.version != f.Value.version).Select(f => f.Key));
        Assert.Equal(after.fileInfoDict.Count + 1, Directory.GetDirectories(Path.Combine(target, "server")).Length);
    }

    [Fact]
    public void Version_shows_whether_two_builds_fit_the_same_code()
    {
        var before = DigestOfNewBuild();
        Write("src/Shared/meta/shop/localization.json", "{ \"SHOP\": \"Shop\" }");
        Assert.Equal(before, DigestOfNewBuild());
        Write("src/Shared/meta/shop/shop.msg", "shop_open_c2s 1");
        Assert.NotEqual(before, DigestOfNewBuild());

        string DigestOfNewBuild()
        {
            target += "+";
            Pack();
            return ServerList().smallVersion.Split('.')[1];
        }
    }

    [Theory]
    [InlineData("NEED_UPDATE = 0;")]
    [InlineData("NEED_UPDATE = 1;\nCONFIG_OF_REVIEW_FLAG_URL = http://one.example/review;")]
    public void Program_that_can_start_without_updates_includes_all_files(string settings)
    {
        Write("content/package/config.ini", "[SETTING]\n" + settings);
        Pack();
        var list = new FileJsonParser();
        list.parseFile(Path.Combine(target, "package/files.json"));
        Assert.Equal(ServerList().fileInfoDict.Keys, list.fileInfoDict.Keys);
        Assert.All(list.fileInfoDict.Keys, path => Assert.True(File.Exists(Path.Combine(target, "package", path))));
    }

    [Fact]
    public void Files_without_priority_are_also_packed_as_one_archive()
    {
        Write("content/package/config.ini", "[SETTING]\nNEED_UPDATE = 1;\nCONFIG_OF_NEED_PART_DOWNLOAD = 1 ;");
        Pack();
        using var archive = ZipFile.OpenRead(Path.Combine(target, "server", ServerList().smallVersion + "_part.zip"));
        var later = ServerList().fileInfoDict.Where(f => !f.Value.priority).Select(f => f.Key);
        Assert.Equal([.. later, "files.json"], archive.Entries.Select(entry => entry.FullName));
    }

    [Theory]
    [InlineData("Prefabs/Nobody/a.prefab", "src/Client/x/x.assets:1:1: no node file defines Prefabs/Nobody/a.prefab")]
    [InlineData("Sound/{name}.mp3 rows=nothing", "src/Client/x/x.assets:1:18: there is no table \"nothing\"")]
    [InlineData("Sound/{tune}.mp3 rows=map_proto", "src/Client/x/x.assets:1:18: the table map_proto has no field \"tune\"")]
    [InlineData("Art/a.mat size=large", "src/Client/x/x.assets:1:11: invalid size \"large\"; write it as WIDTHxHEIGHT, such as 512x256")]
    public void Errors_name_their_location(string line, string fault)
    {
        Write("src/Client/x/x.assets", line);
        Assert.Equal([fault], Pack());
    }

    List<string> Pack()
    {
        var sources = new Sources(top);
        var pack = ContentPack.Make(sources);
        new ContentFolders(target).Write(pack, sources);
        return pack.Errors;
    }

    void Write(string file, string text) => FileUtils.saveFile(Path.Combine(top, file), text);

    string[] FilesBelow(string folder) =>
        [.. Directory.GetFiles(Path.Combine(target, folder), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Path.Combine(target, folder), file)).Order(StringComparer.Ordinal)];

    FileJsonParser ServerList()
    {
        var version = File.ReadAllText(Path.Combine(target, "server/version.txt")).Split('=')[^1];
        var list = new FileJsonParser();
        list.parseFile(Path.Combine(target, "server", version, "files.json"));
        return list;
    }
}
