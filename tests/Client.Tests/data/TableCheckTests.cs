/*
 * Tests the checking and packing of the game's tables, which are JSON files spread over feature
 * folders. Each test writes small tables into its own temporary source tree with Write and then
 * runs TableCheck or TablePacker on it. TableCheck gives errors, notes and the number of open
 * translations. TablePacker gives the files that the game loads, and some tests load these into
 * real table classes to see what a player would get. One test checks the project's real tables
 * instead.
 */
namespace Client.Tests;

public sealed class TableCheckTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tables");

    /// <summary>
    /// Tests that write code or templates into this folder rely on it, since File.WriteAllText does
    /// not create folders.
    /// </summary>
    public TableCheckTests() => folder.CreateSubdirectory("src/Client/a");

    /// <summary>
    /// Comparing the joined errors with an empty text makes a failure show the errors themselves.
    /// </summary>
    [Fact]
    public void All_table_rows_are_valid() => Assert.Equal("", string.Join('\n', new TableCheck(SourceTree.Top).Errors));

    [Theory]
    [InlineData("common_data_proto", """{ "1": [5] """, "src/Shared/a/common_data_proto.json:1:12: ")]
    [InlineData("common_data_proto", "[]", "common_data_proto.json:1: an object of rows is expected")]
    [InlineData("common_data_proto", "{\n // one\n \"1\": [1],\n \"2\": [\"many\"] }", "src/Shared/a/common_data_proto.json:4: row \"2\": field \"value\": a whole number is expected")]
    [InlineData("common_data_proto", """{ "1": [1], "1": [2] }""", "common_data_proto.json:1: row \"1\": another row has this id")]
    [InlineData("mutil_language_setting", """{ "1": { "name": "English", "isOpen": 1 } }""", "row \"1\": the table has no field \"isOpen\"")]
    [InlineData("mutil_language_setting", """{ "1": "English" }""", "row \"1\": an object is expected")]
    [InlineData("map_proto", """{ "10001": { "loadwords": [1, 9] } }""", "map_proto.json:1: row \"10001\": field \"loadwords\": there is no \"1\" in noteword")]
    [InlineData("localization", """{ "A": { "en": "one", "de": "eins" } }""", "localization.json:1: row \"A\": field \"word\": only the English text is expected")]
    [InlineData("skil_proto", "{}", "src/Shared/a/skil_proto.json:1: there is no table \"skil_proto\". Did you mean skill_proto?")]
    public void Errors_name_their_location(string table, string rows, string fault)
    {
        Write(table, rows);
        Assert.Contains(fault, new TableCheck(folder.FullName).Errors[0]);
    }

    /// <summary>
    /// When an English text changes, the game keeps using its old translations until they have been checked. The exception is a translation whose
    /// placeholders no longer match the English text.
    /// </summary>
    [Fact]
    public void Translations_are_kept_separately_and_packed_with_the_English_texts()
    {
        Write("localization", """{ "A": "one", "B": "{0}%", "C": "two", "D": "four", "E": "five {0}" }""");
        Write("translations/de", """{ "A": ["one", "eins"], "D": ["vier?", "vier"], "E": ["five", "fünf"] }""");
        Write("translations/ar", """{ "C": ["two", "اثنان"] }""");
        var check = new TableCheck(folder.FullName);
        Assert.Empty(check.Errors);
        var open = check.TextsToTranslate;
        // B is only a placeholder and a sign, so it needs no translation and is not counted.
        // German lacks C and has to recheck D and E. Arabic lacks A, D and E. French has no file,
        // so all four are open.
        Assert.Equal((3, 3, 4), (open["de"], open["ar"], open["fr"]));
        Assert.Equal(["""src/Shared/a/localization.json:1: D: the English text has changed from "vier?" to "four". Check the translations: de""", """src/Shared/a/localization.json:1: E: the English text has changed from "five" to "five {0}". Check the translations: de"""], check.Notes);
        var texts = new localization();
        var packed = new TablePacker(folder.FullName).Pack().ToDictionary(static text => text.Path, static text => text.Text);
        texts.LoadFromJson(packed["GameData/localization.bytes"]);
        // The German texts are laid over the English ones. B and C have no translation and stay
        // English. D keeps "vier" although its English text has changed. E stays English, because
        // "fünf" has no {0} and would lose the argument.
        texts.LoadLanDataFromJson(packed["GameData/localization_language_de.bytes"]);
        Assert.Equal(["eins", "{0}%", "two", "vier", "five {0}"], texts._table.Select(static row => row.word));
    }

    [Fact]
    public void Note_is_given_if_a_translation_ignores_the_glossary()
    {
        Directory.CreateDirectory(folder.FullName + "/docs/glossary");
        File.WriteAllText(folder.FullName + "/docs/glossary/en.md", "- Tone: dry.\n\nenemy | enemy | not: foe\nBOSS_NAME | Old Tusk");
        // A row holds a term, its translation and, after "not:", the words to avoid. The
        // explanations behind those words must not be taken for further words, nor the line about
        // the tone for a term, although it contains a divider.
        File.WriteAllText(folder.FullName + "/docs/glossary/de.md", "- Tone: a | b.\n\nenemy | Gegner | not: Feind, Rivale, that is love; plural same\nBOSS_NAME | Hauer");
        Write("localization", """{ "A": "An enemy", "B": "Two enemies", "C": "The enemy", "D": "A friend", "BOSS_NAME": "Old Tusk" }""");
        // Only A breaks the rule for "enemy": its English text has the term and its translation
        // has the avoided word "Feind". In C, "feind" is just a part of a longer word. D has the
        // avoided word, but its English text does not mention an enemy. BOSS_NAME is a key, so its
        // translation must equal the glossary's exactly, and added words are reported.
        Write("translations/de", """{ "A": ["An enemy", "Ein Feind"], "B": ["Two enemies", "Zwei Feinde"], "C": ["The enemy", "Befeindet"], "D": ["A friend", "Kein Feind"], "BOSS_NAME": ["Old Tusk", "Hauer der Alte"] }""");
        var notes = new TableCheck(folder.FullName).Notes;
        // Cuts each note after its second quotation mark, which leaves the location and the quoted
        // text.
        Assert.Equal(["src/Shared/a/translations/de.json: A: \"Feind\"", "src/Shared/a/translations/de.json: BOSS_NAME: \"Hauer der Alte\""],
            notes.Select(static note => string.Join('"', note.Split('"')[..2]) + '"'));
    }

    /// <summary>
    /// Each case pairs a wrong text with a correct one in the same language. French, for example,
    /// needs the narrow space U+202F before a question mark but not before the colon in a time such
    /// as 14:05.
    /// </summary>
    [Theory]
    [InlineData("fr", "Prêt ?", "Prêt\u202F? 5\u202F%, à 14:05\u202F!", "U+202F")]
    [InlineData("fr", "L'or", "L’or", "apostrophe")]
    [InlineData("fr", "« Oui\u202F»", "«\u202FOui\u202F»", "U+202F")]
    [InlineData("ja", "今？はい。", "今？　はい！", "full-width")]
    [InlineData("ar", "فورًا", "فورا", "vowel")]
    [InlineData("ru", "Но...", "Но…", "single character")]
    public void Note_is_given_for_unusual_punctuation_in_a_language(string language, string wrong, string right, string note)
    {
        Write("localization", """{ "A": "One", "B": "Two" }""");
        Write($"translations/{language}", $$"""{ "A": ["One", "{{wrong}}"], "B": ["Two", "{{right}}"] }""");
        var notes = new TableCheck(folder.FullName).Notes;
        // Exactly one note, for A, also proves that the correct text in B gets none.
        Assert.StartsWith($"src/Shared/a/translations/{language}.json: A: ", Assert.Single(notes));
        Assert.Contains(note, notes[0]);
    }

    [Fact]
    public void Unfilled_columns_that_code_reads_are_reported_unless_explained()
    {
        // A 0 counts as no value, so displaytype is reported although the row sets it. The columns
        // type and effectid have other values and are not reported.
        Write("passive_skill_proto", """{ "1": { "type": 1, "effectid": 7, "displaytype": 0 } }""");
        Assert.Equal("passive_skill_proto: code reads displayeffectid, displaytype, effecttype, but no row has a value there", Unfilled("2 owner"));
        // A note with "no row:" in the table's definition explains the empty column, so effecttype
        // is no longer reported.
        Assert.Equal("passive_skill_proto: code reads displayeffectid, displaytype, but no row has a value there", Unfilled("2 owner; no row: a sample"));
        // The second way to accept empty columns is to list them here, after the name of their
        // table. This file stays for the next call, which has the plain note again, so effecttype
        // is now excused by the list alone.
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("src/Shared/data/rows").FullName, "unfilled.txt"), "# Accepted\npassive_skill_proto effecttype displaytype");
        Assert.Equal("passive_skill_proto: code reads displayeffectid, but no row has a value there", Unfilled("2 owner"));

        // Rewrites the table's definition with the given note on effecttype and returns the one
        // report about this table. Reports about other tables are filtered out.
        string Unfilled(string note)
        {
            File.WriteAllText(folder.FullName + "/src/Shared/a/skill.tbl", $"table passive_skill_proto\n  effecttype int # {note}");
            return Assert.Single(new TableCheck(folder.FullName).FindEmptyColumns(GameAssemblies.All), static note => note.StartsWith("passive_skill_proto:", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void Languages_are_available_once_they_are_translated()
    {
        Write("localization", """{ "A": "one", "B": "{0}%", "C": "three {0}" }""");
        Write("translations/de", """{ "A": ["once", "eins"], "C": ["three {0}", "drei {0}"] }""");
        Write("translations/fr", """{ "A": ["one", "un"], "C": ["three", "trois"] }""");
        Write("mutil_language_setting", """{ "1": { "name": "English" }, "5": { "name": "Français" }, "7": { "name": "Deutsch" } }""");
        var table = new mutil_language_setting();
        table.LoadFromJson(new TablePacker(folder.FullName).Pack().Single(static text => text.Path == "GameData/mutil_language_setting.bytes").Text);
        // German is open: the outdated "once" still counts as translated, and B has nothing to
        // translate. French is closed, because "trois" lacks the {0} of its English text. English
        // needs no translations.
        Assert.Equal([1, 0, 1], table._table.Select(static row => row.isopen));
    }

    /// <summary>
    /// Each pair is compared within itself, so these faults are found without any localization
    /// table.
    /// </summary>
    [Theory]
    [InlineData("""["{0} of {1}", "{1}"]""", "the placeholders differ")]
    [InlineData("""["[u]one[/u]", "eins"]""", "the formatting tags differ")]
    [InlineData("""["one\ntwo", "eins zwei"]""", "the line breaks differ")]
    [InlineData("""["one"]""", "the English text and its translation are expected")]
    public void Invalid_translation_names_its_fault(string line, string fault)
    {
        // The pair is written on the second line of the file, so that the expected location shows
        // that lines are counted.
        Write("translations/de", $"{{\n \"A\": {line} }}");
        Assert.StartsWith($"src/Shared/a/translations/de.json:2: \"A\": {fault}", Assert.Single(new TableCheck(folder.FullName).Errors));
    }

    [Fact]
    public void Texts_used_by_code_and_templates_exist()
    {
        Write("localization", """{ "A_STR": "a" }""");
        // Only complete keys can be checked. "C_" is joined with a number when the code runs, so
        // it is not reported.
        File.WriteAllText(folder.FullName + "/src/Client/a/Wnd.cs", "x = getLanStr(\"A_STR\", 1) + getLanStr(\"B_STR\");\ny = getLanStr(\"C_\" + 1) + Text(\"E_STR\");");
        // $title is a parameter of the template, with A_STR as its default, and must not be looked
        // up as a key. $D_STR is no parameter and has no text.
        File.WriteAllText(folder.FullName + "/src/Client/a/Wnd.ui", "UI/A/Wnd $title=$A_STR\n titleLb $title\n nameLb $D_STR");
        Assert.Equal(
            ["src/Client/a/Wnd.cs:1: there is no text \"B_STR\" in localization", "src/Client/a/Wnd.cs:2: there is no text \"E_STR\" in localization", "src/Client/a/Wnd.ui:3: there is no text \"D_STR\" in localization"],
            new TableCheck(folder.FullName).Errors);
    }

    [Fact]
    public void Rows_can_refer_to_others_by_name()
    {
        Write("res_type_proto", """{ "2": { "called": "Gold" }, "3": { "called": "Gold" } }""");
        Write("item_proto", """{ "3101": { "called": "TavernTicket" } }""");
        // Names may replace ids only where a field refers to another row. TavernTicket becomes
        // 3101 and Gold becomes 2, while the number 3101 is still accepted. In C, "Gold" stands
        // where the amount belongs, so it is an error there.
        Write("server_prize", """{ "A": { "prizes": [["TavernTicket", 2], ["Gold", 5], [3101, 1]] }, "B": { "prizes": [["TavernTiket", 2]] }, "C": { "prizes": [["TavernTicket", "Gold"]] } }""");
        var table = new server_prize();
        var packer = new TablePacker(folder.FullName);
        table.LoadFromJson(packer.Pack().Single(static text => text.Path == "GameData/server_prize.bytes").Text);
        // Two rows are called Gold. The first one, 2, is used, and the second is reported. The
        // faults in B and C do not stop A from being packed.
        Assert.Equal([[3101, 2], [2, 5], [3101, 1]], table.Find("A")!.prizes.Select(static prize => prize.list));
        Assert.Equal(
            ["src/Shared/a/res_type_proto.json:1: another row is called \"Gold\"", "src/Shared/a/server_prize.json:1: row \"B\": field \"prizes\": there is no \"TavernTiket\" in item_proto or res_type_proto. Did you mean TavernTicket?",
                "src/Shared/a/server_prize.json:1: row \"C\": field \"prizes\": a number is expected, not \"Gold\""],
            packer.Errors);
    }

    [Fact]
    public void Rows_created_by_a_rule_are_checked_like_others()
    {
        var file = Path.Combine(folder.CreateSubdirectory("src/Shared/a").FullName, "hero_skills.json");
        // This file is the source of created rows and not a table itself. An unknown element is
        // reported as its only error.
        File.WriteAllText(file, """{ "5": { "element": "mud" } }""");
        Assert.Equal(["src/Shared/a/hero_skills.json:1: there is no element \"mud\""], new TableCheck(folder.FullName).Errors);
        File.WriteAllText(file, """{ "5": { "element": "ash", "talent": { "fx": [1] }, "special": [], "skills": [{ "buff": 7 }] } }""");
        // Row 501 is created from entry 5. Its missing buff is reported at the place in
        // hero_skills.json where a developer can correct it.
        Assert.Contains("src/Shared/a/hero_skills.json:1: row \"501\": field \"buffid\": there is no \"7\" in buff_proto", new TableCheck(folder.FullName).Errors);
    }

    [Fact]
    public void Every_feature_can_add_rows_to_a_table()
    {
        Write("localization", "{ \"A\": \"one\" }");
        // A is already defined in the other folder. That first row keeps its text, and the error
        // names both places.
        Write("localization", "{ \"B\": \"two\",\n \"A\": \"three\" }", "src/Shared/b");
        var packer = new TablePacker(folder.FullName);
        var texts = new localization();
        texts.LoadFromJson(packer.Pack().First(text => text.Path == "GameData/localization.bytes").Text);

        Assert.Equal(["one", "two"], texts._table.Select(row => row.word));
        Assert.Equal(["src/Shared/b/localization.json:2: row \"A\": another row has this id: src/Shared/a/localization.json:1"], packer.Errors);
    }

    [Fact]
    public void Rows_are_packed_with_all_fields_and_translations_override_their_texts()
    {
        // Comments and commas at the end are allowed. A plain text is short for an object with the
        // field "word".
        Write("localization", """{ "A": "one", "B": "two", /* note */ "C": { "word": "three" }, }""");
        Write("translations/ar", """{ "A": ["one", "واحد"] }""");
        // The row "*" gives values to all rows that do not set them. English thus gets the flag
        // and isopen 1, and its order, which is set nowhere, becomes 0.
        Write("mutil_language_setting", """{ "*": { "isopen": 1, "img": "flag" }, "1": { "name": "English" } }""");
        var packed = new TablePacker(folder.FullName).Pack().ToDictionary(text => text.Path, text => text.Text);

        var texts = new localization();
        texts.LoadFromJson(packed["GameData/localization.bytes"]);
        Assert.Equal(["one", "two", "three"], texts._table.Select(row => row.word));
        // A new table is needed here, since the translations replace the English words in the
        // loaded rows.
        texts = new localization();
        texts.LoadFromJson(packed["GameData/localization.bytes"]);
        texts.LoadLanDataFromJson(packed["GameData/localization_language_ar.bytes"]);
        Assert.Equal(["واحد", "two", "three"], texts._table.Select(row => row.word));

        var languages = new mutil_language_setting();
        languages.LoadFromJson(packed["GameData/mutil_language_setting.bytes"]);
        Assert.Equal(("English", "flag", 0, 1), (languages.First()!.name, languages.First()!.img, languages.First()!.order, languages.First()!.isopen));

        // The game may request the file of any table and of any translation, so each of these files must exist, even if it is empty.
        Assert.Equal("{}"u8, packed["GameData/zombie_proto.bytes"]);
        Assert.Contains("GameData/achieve_proto_language_id.bytes", packed.Keys);
        // The English texts are in the table itself, so there is no file to lay over them.
        Assert.DoesNotContain("GameData/localization_language_en.bytes", packed.Keys);
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// The table's name may contain a folder, as in "translations/de", so the folder to create is
    /// taken from the complete path. Writing the same table again replaces its file.
    /// </summary>
    void Write(string table, string rows, string subfolder = "src/Shared/a")
    {
        var file = Path.Combine(folder.FullName, subfolder, table + ".json");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, rows);
    }
}
