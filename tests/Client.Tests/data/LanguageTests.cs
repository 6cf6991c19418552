/*
 * Tests how the game picks, saves and switches its language, and how it looks up texts by key.
 * GameLanguageManager.init() reads the saved preference or the device's locale, checks the result
 * against the language table and publishes it in AppConfig. The tests therefore set up the table,
 * the preference and the locale before they call it. The later tests cover the texts:
 * placeholders, the launcher's own files and the labels of templates. Dispose resets the static
 * state that the tests replace.
 */
using Engine;

namespace Client.Tests.Data;

public class LanguageTests : GameFixture
{
    const string Key = "LanguageSettingKey";

    /// <summary>
    /// Loads a table with one row for each value of ELanguage, numbered by that value. The language
    /// named in `closed` gets isopen 0. The empty default matches no name, so all languages are
    /// open.
    /// </summary>
    void LoadLanguages(string closed = "") =>
        LoadTable(new mutil_language_setting(), "{" + string.Join(", ", Enum.GetValues<ELanguage>().Select(language =>
            $$""" "{{(int)language}}": { "name": "{{language}}", "img": "", "order": 1, "isopen": {{(closed == $"{language}" ? 0 : 1)}} } """)) + "}");

    /// <summary>
    /// The cases differ in where the search ends. A locale or, if it is empty, a three-letter code
    /// that the game knows gives that language. An unknown one, such as "heb", gives Chinese. A
    /// known language that is closed, such as Italian here, gives English.
    /// </summary>
    [Theory]
    [InlineData("de-DE", "", ELanguage.DE)]
    [InlineData("zh-HK", "", ELanguage.ZH_TW)]
    [InlineData("nl", "", ELanguage.DU)]
    // The game does not recognise English as a device language, so it starts in its default language, Chinese.
    [InlineData("en-US", "", ELanguage.ZH_CN)]
    [InlineData("", "", ELanguage.ZH_CN)]
    [InlineData("", "ind", ELanguage.INA)]
    [InlineData("", "heb", ELanguage.ZH_CN)]
    [InlineData("ms-MY", "msa", ELanguage.MA)]
    // Italian is not available to players, so the game starts in English.
    [InlineData("it-IT", "", ELanguage.EN)]
    public void The_first_start_takes_the_devices_language(string locale, string code, ELanguage expected)
    {
        LoadLanguages(closed: "IT");
        DeviceLocale.Name = locale;
        JavaBridge.SetHandler("java.util.Locale.getISO3Language", _ => code);
        GameLanguageManager.Instance.init();
        Assert.Equal(expected, GameLanguageManager.Instance.Lan);
        // The first start also saves its result, so later starts no longer depend on the device.
        Assert.Equal((int)expected, Preferences.GetInt(Key));
        Assert.Equal(expected, AppConfig.Language);
    }

    [Theory]
    [InlineData(ELanguage.FR, ELanguage.FR)]
    [InlineData(ELanguage.IT, ELanguage.EN)]
    [InlineData((ELanguage)77, ELanguage.EN)]
    public void Later_starts_use_the_saved_language_while_it_is_available(ELanguage stored, ELanguage expected)
    {
        LoadLanguages(closed: "IT");
        Preferences.SetInt(Key, (int)stored);
        GameLanguageInternal.Instance.init();
        // The first init() only copies the saved number into AppConfig, even 77, which is no
        // language. The check against the table comes with the manager's init() below.
        Assert.Equal(stored, AppConfig.Language);
        GameLanguageManager.Instance.init();
        Assert.Equal((expected, expected), (GameLanguageManager.Instance.Lan, AppConfig.Language));
        // The game returns to the stored language once that language is available again, unless the player has chosen a different one.
        LoadLanguages(closed: "KO");
        // Italian is open now. It can only come back if the fallback to English did not overwrite
        // the saved preference. The value 77 has no row in either table, so it still gives
        // English.
        GameLanguageManager.Instance.init();
        Assert.Equal(Enum.IsDefined(stored) ? stored : expected, GameLanguageManager.Instance.Lan);
    }

    [Fact]
    public void Choosing_the_current_language_keeps_it()
    {
        LoadLanguages(closed: "IT");
        Preferences.SetInt(Key, (int)ELanguage.IT);
        GameLanguageManager.Instance.init();
        var read = GameLanguageManager.Instance.Lan;
        // Italian is saved but closed, so the game runs in English. Choosing English here changes
        // nothing on screen, but it must replace the saved Italian. Otherwise the game would
        // switch to Italian once that language opens.
        GameLanguageManager.Instance.switchLanguage(read, static () => { });
        LoadLanguages();
        GameLanguageManager.Instance.init();
        Assert.Equal(read, GameLanguageManager.Instance.Lan);
    }

    [Fact]
    public void Forced_language_overrides_the_saved_one()
    {
        GameLanguageInternal.Instance.forceSetLan(ELanguage.KO);
        Preferences.SetInt(Key, (int)ELanguage.FR);
        GameLanguageManager.Instance.init();
        Assert.Equal(ELanguage.KO, GameLanguageManager.Instance.Lan);
        // Forcing a language leaves the player's saved choice untouched.
        Assert.Equal((int)ELanguage.FR, Preferences.GetInt(Key));
    }

    [Fact]
    public void Language_change_is_saved_and_loads_the_launchers_texts()
    {
        Entry.Node.GetOrAdd<WebLoader>();
        File.WriteAllText(App.PackageFolder + "/config_extend_in.ini", "[MESSAGE]\nA = Halo;");
        File.WriteAllText(App.PackageFolder + "/config_extend_zh.ini", "[MESSAGE]\nA = 你好;");
        var done = 0;
        // Switches the language and gives the world ten steps to load the file before reading the
        // text. The callback counts finished switches in `done`.
        string Switch(ELanguage language)
        {
            GameLanguageManager.Instance.switchLanguage(language, () => done++);
            World.Run(10);
            return ConfigFileParser.Instance.getValue("MESSAGE", "A");
        }

        Assert.Equal("Halo", Switch(ELanguage.INA));
        Assert.Equal((1, (int)ELanguage.INA), (done, Preferences.GetInt(Key)));
        // Thai has no file of its own, so the game uses the texts in the default language.
        Assert.Equal("你好", Switch(ELanguage.TH));
        Assert.Equal((2, ELanguage.TH), (done, GameLanguageManager.Instance.GetSwitchLan()));
        ConfigFileParser.Restore();
        // Thai is already the current language, so the callback still runs but no file is loaded
        // again. The parser was emptied just before, hence the empty text.
        Assert.Equal("", Switch(ELanguage.TH));
        Assert.Equal(3, done);
    }

    [Fact]
    public void Text_placeholders_are_filled_in()
    {
        LoadTable(new localization(), """{ "A": { "word": "{0} of {1}" }, "B": { "word": "مَلِك {0}" }, "C": { "word": "{2}" } }""");
        var texts = Global.languageMgr;
        Assert.Equal("1 of 2.5", texts.getLanStr("A", 1, 2.5));
        // Numbers from 10,000 on get thousands separators, as everywhere in the game. Arguments that are already texts stay unchanged.
        Assert.Equal("16,780 of -100,000", texts.getLanStr("A", 16780, -100000L));
        Assert.Equal("9999 of 10002", texts.getLanStr("A", 9999, "10002"));
        // Without arguments, the text is returned as it stands.
        Assert.Equal("{0} of {1}", texts.getLanStr("A"));
        // Joining the three results checks them at once: an unknown key, an empty key and null
        // must each add nothing.
        Assert.Equal("", texts.getLanStr("missing", 1) + texts.getLanStr("") + texts.getLanStr(null));
        // Placeholders without an argument stay visible and cause no error.
        Assert.Equal("{2}", texts.getLanStr("C", 1));

        Assert.Equal("مَلِك مَ", texts.getLanStr("B", "مَ"));
        GameLanguageManager.Instance.setLan(ELanguage.AR);
        // In Arabic, the vowel signs are removed from the table's text but not from the argument,
        // which keeps its own. getLanStrNoProcArabic leaves both alone.
        Assert.Equal("ملك مَ", texts.getLanStr("B", "مَ"));
        Assert.Equal("مَلِك مَ", texts.getLanStrNoProcArabic("B", "مَ"));
    }

    [Fact]
    public void Differences_in_the_toolkits_own_texts_are_reported_to_developers()
    {
        LoadTable(new localization(), """{ "A": { "word": "one" }, "B": { "word": "two" }, "C": { "word": "three" } }""");
        Assert.Empty(Localization.dictionary);
        // Each line holds a key, a number and the English text. A agrees with the table, B has no
        // text, C has a different one and D is missing from the table, so three reports are
        // expected.
        Localization.loadFunction = _ => "A,1,one\nB,1\nC,1,four\nD,1,five\n"u8.ToArray();
        Global.languageMgr.test();
        // Keeps only the message of each log line, from after "(): " up to " Index".
        var lines = WrittenLog.Of(DataFolder).Split('\n').Where(line => line.Contains("LanguageManager.test(): ")).Select(line => line.Split("(): ")[1].Split(" Index")[0]);
        Assert.Equal(["B en not find", "C not match txt:four table:three", "D not find in table"], lines);
    }

    [Fact]
    public void Labels_of_templates_get_their_text_by_key()
    {
        var library = GameTemplates.Read();
        library.ReadText("UI/A/A\n oneLb $DIALOG_RETURN_LOGIN\n twoBtn:button $DIALOG_RETURN_LOGIN\n threeLb $missing\n fourLb\n  +AutoSet(action=1 args=DIALOG_RETURN_LOGIN)", "a.ui");
        // Builds a new copy on each call, because labels get their text when they are created.
        // Tables loaded afterwards do not change an existing copy.
        string[] Texts() => [.. library.Create("UI/A/A").GetAll<UILabel>().Select(label => label.Text)];

        // Until the tables are loaded, a label shows its key without the dollar sign. An unknown
        // key such as "missing" stays that way even afterwards.
        Assert.Equal("DIALOG_RETURN_LOGIN", Texts()[0]);
        LoadGameTables();
        Assert.Equal(["Log in again", "Log in again", "missing", ""], Texts());
        // AutoSet fills in its label during a step of the world, so fourLb is still empty right
        // after creation.
        World.Step();
        Assert.Equal("Log in again", World.Find("A")!.Child("fourLb").Get<UILabel>()!.Text);
    }

    /// <summary>
    /// The locale, the Java handlers and the launcher's texts are static and would otherwise carry
    /// over into the next test.
    /// </summary>
    public override void Dispose()
    {
        DeviceLocale.Reset();
        JavaBridge.Reset();
        ConfigFileParser.Restore();
        base.Dispose();
    }
}
