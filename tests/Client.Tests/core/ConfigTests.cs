namespace Client.Tests.Core;

public class ConfigTests : GameFixture
{
    const string Setting = AppConfig.CONFIG_OF_SECTION_SETTING;

    [Fact]
    public void Configuration_files_merge_and_values_can_contain_special_characters()
    {
        var config = new ConfigFileParser();
        config.parseWithFileContent("\uFEFF# comment\n\n[SETTING]\nurl = http://a/?x=1;y=2 ;\nkept=1;\r\n[MESSAGE]\r\nhello = Hi;\n");
        config.parseWithFileContent("[SETTING]\nurl = b;\n");
        Assert.Equal(["b", "1"], config.getAll(Setting)!);
        Assert.Equal("Hi", config.getValue("MESSAGE", "hello"));
        Assert.Equal(("", ""), (config.getValue(Setting, "none"), config.getValue("NONE", "kept")));
        Assert.Null(config.getAll("NONE"));
        config.parseWithFileContent("[SETTING]\nurl = http://a/?x=1;y=2 ;");
        Assert.Equal("http://a/?x=1;y=2", config.getValue(Setting, "url"));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("[SETTING]\na=1;\n \nb=2;", "1", "config.ini(3)")]
    [InlineData("[SETTING]\r \na=1;\n", "", "config.ini(1): \"[SETTING]\\r \"")]
    [InlineData("a=1;\n[SETTING]\n", "", "config.ini(1)")]
    [InlineData("[SETTING]\na=1;\nb=2", "1", "config.ini(3)")]
    public void Parser_stops_at_an_invalid_line_and_reports_it(string content, string a, string location)
    {
        var config = new ConfigFileParser();
        config.parseWithFileContent(content);
        Assert.Equal((a, ""), (config.getValue(Setting, "a"), config.getValue(Setting, "b")));
        Assert.StartsWith(location, Assert.Single(Errors));
    }

    [Fact]
    public void Failed_host_is_replaced_by_the_next_of_its_group()
    {
        var config = ConfigFileParser.Instance;
        config.parseWithFileContent("[HOST]\ngroup = a.example,b.example,c.example;\n[SETTING]\nlist = https://c.example:8/list;\nother = https://d.example/;");
        HostUtilInternal.parserHost();
        Assert.Equal("https://a.example:8/list", HostUtilInternal.switchUrl("https://c.example:8/list"));
        Assert.Equal("https://a.example:8/list", config.getValue(Setting, "list"));
        Assert.Equal("https://d.example/", HostUtilInternal.switchUrl("https://d.example/"));
        config.deleteSection("HOST");
        config.deleteSection(Setting);
    }
}
