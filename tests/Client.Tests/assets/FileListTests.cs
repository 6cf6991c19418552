using System.Text;

namespace Client.Tests.Assets;

public class FileListTests : GameFixture
{
    [Fact]
    public void File_list_is_parsed_in_the_servers_format()
    {
        var list = new FileJsonParser();
        Assert.Equal("0", list.smallVersion);
        list.parseJson("""
            {"v":1501931829,"md5":"x","data":[
              {"u":"a","v":"1","s":10,"z":3,"p":1},
              {"u":"b","v":2,"s":"20","p":true},
              {"u":"a","v":"3","s":30,"z":4,"p":"1"},
              {"u":"../c","v":"1","s":1}]}
            """);
        Assert.Equal(("1501931829", 3u, 7u, 60u), (list.smallVersion, list.fileCount, list.fileTotalByte, list.fileSpaceUsageByte));
        Assert.Equal(["a 3 30 4 True", "b 2 20 0 False"], Show(list));
        var written = new FileJsonParser();
        Assert.True(list.saveTo(FileUtils.getSaveFilePath() + "files.json"));
        written.parseFile(FileUtils.getSaveFilePath() + "files.json");
        Assert.Equal(Show(list), Show(written));
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{\"v\":\"1\"}")]
    [InlineData("{\"v\":\"1\",\"data\":[{\"u\":\"a\",\"v\":\"1\"}]}")]
    [InlineData("{\"v\":\"1\",\"data\":[{\"u\":\"a\",\"v\":\"1\",\"s\":-1}]}")]
    public void Invalid_file_list_throws_an_error(string text) => Assert.Throws<FormatException>(() => new FileJsonParser().parseJson(text));

    [Theory]
    [InlineData(true, "1 a2 b1 c2")]
    [InlineData(false, "1 a1 b1 c2")]
    public void File_lists_are_merged(bool usePatch, string expected)
    {
        var (main, patch, target) = (FileUtils.getSaveFilePath() + "main.json", FileUtils.getSaveFilePath() + "patch.json", FileUtils.getSaveFilePath() + "joined.json");
        FileUtils.saveFile(main, Encoding.UTF8.GetBytes(List("1", "a", "b")));
        FileUtils.saveFile(patch, Encoding.UTF8.GetBytes(List("2", "a", "c")));
        Assert.Throws<IOException>(() => FileJsonParser.mergeFile(main, patch, FileUtils.getSaveFilePath() + "../joined.json", usePatch));
        FileJsonParser.mergeFile(main, patch, target, usePatch);
        var joined = new FileJsonParser();
        joined.parseFile(target);
        Assert.Equal(expected, $"{joined.smallVersion} {string.Join(' ', joined.fileInfoDict.OrderBy(f => f.Key).Select(f => f.Key + f.Value.version))}");
    }

    static string List(string version, params string[] files) =>
        $$"""{"v":"{{version}}","data":[{{string.Join(',', files.Select(file => $$"""{"u":"{{file}}","v":"{{version}}","s":1}"""))}}]}""";

    static string[] Show(FileJsonParser list) =>
        [.. list.fileInfoDict.Select(f => $"{f.Key} {f.Value.version} {f.Value.spaceSize} {f.Value.size} {f.Value.priority}")];
}
