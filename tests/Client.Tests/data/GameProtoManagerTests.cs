using System.Text;
using Engine;

namespace Client.Tests.Data;

public class GameProtoManagerTests : GameFixture
{
    readonly List<float> progress = [];
    int loaded;

    void Load() => Global.gameProtoMgr.initAllTables(() => loaded++, progress.Add);

    void AddTextAsset(string path, string text) => Assets.Add(path, new TextAsset(path, Encoding.UTF8.GetBytes(text)));

    [Theory]
    [InlineData(ELanguage.EN, "Leave the game?", 0)]
    [InlineData(ELanguage.PT, "Sair do jogo?", 11)]
    [InlineData(ELanguage.DE, "Spiel verlassen?", 11)]
    [InlineData(ELanguage.ZH_CN, "要离开游戏吗？", 10)]
    [InlineData(ELanguage.INA, "Keluar dari game?", 11)]
    public void Tables_load_before_their_translations(ELanguage language, string text, int overlays)
    {
        Assets.AddTables();
        // Sets the language even if players cannot choose it yet.
        GameLanguageInternal.Instance.forceSetLan(language);
        Load();

        Assert.Equal(1, loaded);
        Assert.True(Global.gameProtoMgr.isInitComplete());
        Assert.Equal(text, Global.languageMgr.getLanStr("Common_exit_game"));
        var tables = progress.Count / 2;
        Assert.InRange(tables, 278, int.MaxValue);
        Assert.Equal((0.5f, 1f), (progress[tables - 1], progress[^1]));
        Assert.Equal(progress.Order(), progress);
        // Every loaded asset has been released. Besides the tables, only their translations into this language were loaded.
        Assert.Equal(tables + overlays, Assets.Released.Count);
        Assert.Equal(overlays, Assets.Released.Cast<string>().Count(path => path.EndsWith($"_language_{GameLanguageManager.Instance.getLanShort(language, true)}.bytes")));
    }

    [Theory]
    [InlineData("GameData/item_proto.bytes", "no table", "item_proto.txt: \"{\" is expected at line 1, column 1")]
    [InlineData("GameData/item_proto.bytes", "[]", "item_proto.txt: ")]
    [InlineData("GameData/localization_language_de.bytes", "{\n\"A\": }", "localization.txt of the language: a value is expected at line 2, column 6")]
    public void Broken_table_stops_the_start_and_offers_a_restart_once(string path, string text, string fault)
    {
        Assets.AddTables();
        GameLanguageManager.Instance.setLan(ELanguage.DE);
        AddTextAsset(path, text);
        AddTextAsset("GameData/noteword_language_de.bytes", "also broken");
        ConfigFileParser.Instance.addValue("MESSAGE", "CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE", "Start anew");
        var restarts = 0;
        JavaBridge.SetHandler("RestartApp", _ => restarts++);
        Load();

        Assert.Equal(0, loaded);
        Assert.Equal("[AFC3FF]Start anew[-]", DialogManager.Instance.TopDialog!.Args.info);
        Assert.Contains(fault, WrittenLog.Of(DataFolder));
        new Hand(World).Click(DialogManager.Instance.TopDialog.Node.FindDescendant("BtnMid")!);
        Assert.Equal((1, true), (restarts, App.IsQuitting));
        JavaBridge.Reset();
    }

    [Fact]
    public void Store_reviewers_get_their_own_texts_if_there_are_any()
    {
        var flag = typeof(GameLauncher).GetProperty(nameof(GameLauncher.isIOSReview))!;
        flag.SetValue(null, true);
        ResourceManager.Instance.initMetaOfResourceJson("""{ "bundle": [{ "f": "a", "d": [] }], "resource": [{ "p": "GameData/localization_review_language_id.bytes", "b": "a" }] }""");
        Assert.Equal("GameData/localization_review_language_id.bytes", Global.gameProtoMgr.getDataPath("localization", "id"));
        Assert.Equal("GameData/localization.bytes", Global.gameProtoMgr.getDataPath("localization", ""));
        flag.SetValue(null, false);
        Assert.Equal("GameData/localization_language_id.bytes", Global.gameProtoMgr.getDataPath("localization", "id"));
    }

    [Fact]
    public void Restart_loads_the_tables_again()
    {
        LoadGameTables();
        var before = localization.Instance;
        Global.gameProtoMgr.doDestory();
        Global.gameProtoMgr.doClean();
        Global.gameProtoMgr = GameProtoManager.Instance;
        Assert.Throws<KeyNotFoundException>(() => localization.Instance);
        LoadGameTables();
        Assert.NotSame(before, localization.Instance);
    }

    [Theory]
    [InlineData("""{ "result": "ok", "lan": "7" }""", ELanguage.DE)]
    [InlineData("""{ "result": "ok", "lan": 99 }""", ELanguage.ZH_CN)]
    [InlineData("""{ "result": "ok" }""", ELanguage.ZH_CN)]
    [InlineData("""{ "result": "no", "lan": 7 }""", ELanguage.ZH_CN)]
    [InlineData("<html>", ELanguage.ZH_CN)]
    public void First_start_requests_a_language_if_the_device_has_none(string answer, ELanguage language)
    {
        var requests = new List<string>();
        WebCall.Transport = new FakeWebServer(request =>
        {
            requests.Add($"{request.RequestUri}");
            return new HttpResponseMessage { Content = new StringContent(answer) };
        });
        Entry.Node.GetOrAdd<WebLoader>();
        DeviceLocale.Name = "";
        ConfigFileParser.Instance.addValue("SETTING", "CONFIG_OF_CHECK_LAN_URL", "http://game.example/language");
        Assets.AddTables();
        for (var start = 0; start < 2; start++)
        {
            Load();
            for (var i = 0; i < 100 && loaded == start; i++, WaitForWebCalls()) World.Run(4);
            Assert.Equal(start + 1, loaded);
            Assert.Equal(language, GameLanguageManager.Instance.Lan);
        }
        Assert.Equal(["http://game.example/language?lan=11&syslan=Unknown"], requests);
    }

    public override void Dispose()
    {
        ConfigFileParser.Restore();
        DeviceLocale.Reset();
        base.Dispose();
    }
}
