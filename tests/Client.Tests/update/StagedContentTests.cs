namespace Client.Tests.Update;

public class StagedContentTests : GameFixture
{
    static string SaveFolder => FileUtils.getSaveFilePath();

    [Fact]
    public void Interrupted_update_is_completed_at_the_next_start()
    {
        Assert.True(StagedContent.Commit(Stage("1", ("a", "old"), ("b", "old"), ("gone", "old"))));
        var next = Stage("2", ("a", "new"), ("b", "new"));
        Assert.True(next.saveTo(StagedContent.Folder + "files.json") && StagedContent.Place("a", next.getValue("a")!));
        Assert.Equal("a=new b=old gone=old", UpdateFixture.DescribeFiles(SaveFolder));
        Assert.True(StagedContent.Recover());
        Assert.Equal("a=new b=new", UpdateFixture.DescribeFiles(SaveFolder));
        var list = new FileJsonParser();
        list.parseFile(SaveFolder + "files.json");
        Assert.Equal("2", list.smallVersion);
    }

    [Fact]
    public void Update_without_a_saved_file_list_keeps_the_old_content()
    {
        StagedContent.Commit(Stage("1", ("a", "old")));
        Stage("2", ("a", "new"));
        FileUtils.saveFile(StagedContent.Folder + "files.json", "");
        Assert.True(StagedContent.Recover());
        Assert.Equal("a=old", UpdateFixture.DescribeFiles(SaveFolder));
        Assert.True(StagedContent.Recover());
    }

    static FileJsonParser Stage(string version, params (string Name, string Text)[] content)
    {
        var list = ContentServer.ListOf(version, content);
        foreach (var (name, text) in content)
            Assert.True(StagedContent.Add(name, list.getValue(name)!, System.Text.Encoding.UTF8.GetBytes(text), new byte[10]));
        return list;
    }
}
