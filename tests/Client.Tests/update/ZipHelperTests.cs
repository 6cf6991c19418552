namespace Client.Tests.Update;

public class ZipHelperTests : GameFixture
{
    readonly ZipHelper unpacker = new();

    string Target => DataFolder + "/target";

    [Theory]
    [InlineData("a b/c d/", "a=a b/c=b/c")]
    [InlineData("a ../b /c e/../../f g\\h", "a=a")]
    [InlineData("a a", "a=a")]
    [InlineData("d/ d/e/", "")]
    public void Extracted_files_cannot_leave_the_target_folder(string names, string expected)
    {
        Unpack(ContentServer.Pack([.. names.Split(' ').Select(name => (name, name.EndsWith('/') ? "" : name))]));
        Assert.Equal(expected, UpdateFixture.DescribeFiles(Target));
        Assert.Equal(names.Contains("d/"), Directory.Exists(Target + "/d"));
        Assert.False(File.Exists(DataFolder + "/b"));
    }

    [Fact]
    public void Invalid_file_stops_the_extraction_and_only_complete_files_remain()
    {
        (string, string)[] content = [.. Enumerable.Range(0, 200).Select(i => ($"{i}", new string('x', 5000)))];
        var list = ContentServer.ListOf("1", content);
        list.getValue("100")!.version = "another";
        Assert.Throws<InvalidDataException>(() => Unpack(ContentServer.Pack(content), list));
        unpacker.uninit();
        Assert.All(Directory.GetFiles(Target), file => Assert.Equal((5000, false), (new FileInfo(file).Length, file.EndsWith(".dtmp"))));
        Assert.Throws<InvalidDataException>(() => Unpack(ContentServer.Pack(content)[..^100]));
        Assert.False(unpacker.init(Target, DataFolder + "/missing"));
    }

    [Fact]
    public void Extraction_stops_at_the_listed_file_size()
    {
        var list = ContentServer.ListOf("1", ("a", new string('x', 100)));
        Assert.Contains("larger than allowed", Assert.Throws<InvalidDataException>(() => Unpack(ContentServer.Pack(("a", new string('x', 5_000_000))), list)).Message);
        unpacker.uninit();
        Assert.Empty(Directory.GetFiles(Target));
    }

    [Theory]
    [InlineData("5d41402abc4b2a76b9719d911017c592")]
    [InlineData("2cf24dba5fb0a30e26e83b2ac5b9e29e1b161e5c1fa7425e73043362938b9824")]
    public void Both_kinds_of_digest_are_accepted(string digest)
    {
        Assert.True(FileUtils.isGenuine("hello"u8.ToArray(), digest));
        Assert.False(FileUtils.isGenuine("hallo"u8.ToArray(), digest));
        var list = ContentServer.ListOf("1", ("a", "hello"));
        list.getValue("a")!.version = digest;
        Unpack(ContentServer.Pack(("a", "hello")), list);
        Assert.Equal(["a." + digest], Directory.GetFiles(Target).Select(Path.GetFileName));
    }

    void Unpack(byte[] archive, FileJsonParser? list = null)
    {
        File.WriteAllBytes(DataFolder + "/archive", archive);
        Assert.True(unpacker.init(Target, DataFolder + "/archive", list));
        Assert.True(SpinWait.SpinUntil(unpacker.DecompressLoop, TimeSpan.FromSeconds(10)));
    }
}
