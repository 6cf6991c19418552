using System.Text;

namespace Client.Tests.Tables;

public class TableTests
{
    const string Rows = """{ "10": { "word": "ten" }, "9": { "word": "nine" }, "8": { "word": "eight" } }""";

    static localization LoadedTable(string text)
    {
        var table = new localization();
        table.LoadFromJson(text);
        return table;
    }

    [Fact]
    public void Every_table_loads_sample_rows()
    {
        var samples = new Samples(seed: 2);
        foreach (var name in TablesConfig.tableNames)
        {
            dynamic table = TableFactory.Create(name)!;
            var rowType = ((object)table).GetType().BaseType!.GetGenericArguments()[1];
            var rows = Enumerable.Range(1, 3).Select(id => samples.Row(rowType, id)).ToList();

            table.LoadFromJson(Samples.TableText(rows));

            Assert.Equal(rows.Select(Samples.Show), ((IEnumerable<TableRow>)table._table).Select(Samples.Show));
        }
    }

    [Fact]
    public void Rows_keep_the_order_of_the_text_and_are_converted_once()
    {
        var table = LoadedTable(Rows);
        var nine = table.Find("9");

        Assert.Equal(3, table.Count);
        Assert.Equal(["ten", "nine", "eight"], table._table.Select(row => row.word));
        Assert.Same(nine, table._table[1]);
        Assert.Same(table._table, table._table);
        Assert.Equal("10", table.First()!.id);
        Assert.Equal("8", table.Last()!.id);
        Assert.Null(table.Find("7"));
        Assert.Null(table.Find(""));
    }

    [Fact]
    public void Finding_the_last_row_completes_the_table()
    {
        var table = LoadedTable(Rows);
        foreach (var id in (string[])["8", "9", "10"]) Assert.Equal(id, table.Find(id)!.id);
        table.LoadLanDataFromJson("{}");
        Assert.Equal(["10", "9", "8"], table._table.Select(row => row.id));
        Assert.Equal(3, table.Count);
    }

    [Fact]
    public void Duplicate_row_keeps_its_position_and_uses_the_last_values()
    {
        var table = LoadedTable("""{ "1": { "word": "old" }, "2": { "word": "two" }, "1": { "word": "new" } }""");
        Assert.Equal(["new", "two"], table._table.Select(row => row.word));
    }

    [Fact]
    public void Empty_table_has_no_rows()
    {
        var table = LoadedTable("{}");
        Assert.Equal(0, table.Count);
        Assert.Empty(table._table);
        Assert.Null(table.First());
    }

    [Fact]
    public void Language_replaces_the_texts_of_rows_not_yet_converted()
    {
        var table = LoadedTable(Rows);
        var before = table.Find("10");
        table.LoadLanDataFromJson("");
        table.LoadLanDataFromJson("""{ "9": { "word": "neun", "more": 1 }, "8": { "other": "acht" } }""");

        Assert.Equal("ten", before!.word);
        Assert.Equal("neun", table.Find("9")!.word);
        Assert.Equal("localization.txt of the language, row \"8\": field \"word\" is missing from the row at line 1, column 44", ErrorOf(() => table.Find("8")));
    }

    [Fact]
    public void Invalid_row_fails_alone_and_names_its_location()
    {
        var table = new mutil_language_setting();
        table.LoadFromJson("""
            {
              "1": { "name": "English", "img": "", "order": 1, "isopen": 1 },
              "2": { "name": "Arabic", "img": "", "order": "soon", "isopen": 1 },
              "3": { "name": "Korean", "img": "", "isopen": 1 }
            }
            """);

        Assert.Equal("mutil_language_setting.txt, row \"2\": field \"order\": a whole number is expected at line 3, column 48", ErrorOf(() => table.Find("2")));
        Assert.Equal("mutil_language_setting.txt, row \"3\": field \"order\" is missing from the row at line 4, column 8", ErrorOf(() => table.Find("3")));
        Assert.Equal(ErrorOf(() => table.Find("2")), ErrorOf(() => table.First()));
        Assert.Equal("English", table.Find("1")!.name);
    }

    [Theory]
    [InlineData("""{ "isopen": 1, "order": 2, "img": "i", "name": "n" }""")]
    [InlineData("""{ "name": "n", "note": [{}], "img": "i", "order": 2, "isopen": 1 }""")]
    [InlineData("""{ "name": 5, "img": "i", "order": "bad", "isopen": 1, "name": "n", "order": 2 }""")]
    [InlineData("""{ "na\u006de": "n", "img" : "i" , "order":2,"isopen":1}""")]
    public void Row_fields_can_have_any_order_and_the_last_duplicate_counts(string row)
    {
        var table = new mutil_language_setting();
        table.LoadFromJson($$"""{ "1": {{row}}, "2": {{row}} }""");
        foreach (var read in table._table) Assert.Equal(("n", "i", 2, 1), (read.name, read.img, read.order, read.isopen));
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{} {}")]
    [InlineData("""{ "1": { "word": "a" }, }""")]
    [InlineData("""{ "1": { "word": "a }""")]
    [InlineData("""{ "1": { "word": 01 } }""")]
    [InlineData("""{ "1": { "word": "\x" } }""")]
    [InlineData("""{ "1": { "word": nul } }""")]
    public void Invalid_table_text_fails_immediately(string text) =>
        Assert.StartsWith("localization.txt: ", ErrorOf(() => new localization().LoadFromJson(text)));

    [Fact]
    public void Loading_a_table_allocates_little_memory()
    {
        var text = Encoding.UTF8.GetBytes("{" + string.Join(",\n", Enumerable.Range(1, 5000).Select(id => $"\"{id}\": {{ \"word\": \"A text of the game\" }}")) + "}");
        var before = GC.GetAllocatedBytesForCurrentThread();
        new localization().LoadFromJson(text);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, text.Length / 2);
    }

    [Fact]
    public void Endless_nesting_fails_cleanly() =>
        Assert.Throws<InvalidDataException>(() => new localization().LoadFromJson("{\"1\":" + new string('[', 1_000_000)));

    [Fact]
    public void Tables_have_separate_texts_for_the_declared_languages()
    {
        Assert.Equal([2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19], Languages("localization"));
        Assert.Equal([2], Languages("skill_proto"));
        Assert.Empty(Languages("common_data_proto"));

        static IEnumerable<int> Languages(string name) => Enumerable.Range(0, 30).Where(TableFactory.Create(name)!.checkSupportLan);
    }

    [Fact]
    public void References_name_the_list_positions_that_hold_IDs()
    {
        var reference = Assert.Single(TableReference.All(), each => each is { Table: "servant_hero_proto", Field: "favorbreakitems" });
        Assert.Equal(("item_proto|res_type_proto", "id", 0, int.MaxValue, 2), (reference.Targets, reference.TargetField, reference.From, reference.Before, reference.Step));
    }

    [Fact]
    public void Class_finds_its_loaded_table_and_forgets_it_on_reset()
    {
        var before = TablesConfig.getTable;
        try
        {
            TablesConfig.getTable = name => throw new KeyNotFoundException(name);
            Assert.Throws<KeyNotFoundException>(() => noteword.Instance);

            var first = new noteword();
            TablesConfig.getTable = _ => first;
            Assert.Same(first, noteword.Instance);
            TablesConfig.getTable = _ => new noteword();
            Assert.Same(first, noteword.Instance);
            first.resetInstance();
            Assert.NotSame(first, noteword.Instance);
        }
        finally
        {
            noteword.Instance.resetInstance();
            TablesConfig.getTable = before;
        }
    }

    static string ErrorOf(Action action) => Assert.Throws<InvalidDataException>(action).Message;
}
