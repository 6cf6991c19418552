using System.Numerics;
using System.Web;
using Client.Tests.Core;
using Engine;
using Pictures;

namespace Client.Tests.Data;

public class TranslationTests : GameFixture
{
    readonly List<string> requests = [];
    readonly List<string> results = [];
    Func<string, string> respond = text => $$"""{ "result": "ok", "content": "{{text.ToUpperInvariant()}}" }""";

    public TranslationTests()
    {
        LoadGameTables();
        Entry.Node.GetOrAdd<WebLoader>();
        Entry.RunScript(File.ReadAllText(SourceTree.Top + "/content/scripts/Logic.lua"));
        ConfigFileParser.Instance.addValue("SETTING", "CONFIG_OF_TRANSLATE_SERVER_URL", "http://game.example/translate/");
        ConfigFileParser.Instance.addValue("SETTING", "WEB_SIGN_SALT", "@salt");
        LoginData.Instance.setTmpAccount(new AccountData { account = "tom&ann" });
        LoginData.Instance.setCurAccount("tom&ann");
        WebCall.Transport = new FakeWebServer(request =>
        {
            var query = HttpUtility.ParseQueryString(request.RequestUri!.Query);
            lock (requests) requests.Add(request.RequestUri.AbsolutePath + " " + query["source_message"]);
            var isSigned = query["sign"] == UtilsGame.MD5Encrypt($"tom&ann@{query["time"]}@salt") && query["account"] == "tom&ann";
            return new HttpResponseMessage { Content = new StringContent(isSigned ? respond(query["source_message"]!) : "unsigned") };
        });
    }

    [Assets.Opens(WndNameDefine.TRANSLATE_TIPS)]
    static object?[] TipArguments() => [TranslatTipsType.CHAT_CELL, GameTemplates.Shared.Create("UI/Chat/NewChatCell").Add<NewChatCell>(), default(Vector3)];

    void Translate(string text) => Global.translatMgr.translat(text, 0, (isDone, answer) => results.Add(isDone ? answer : "failed"));

    void WaitForResults(int count)
    {
        for (var i = 0; i < 200 && results.Count < count; i++, WaitForWebCalls()) World.Run(4);
        Assert.Equal(count, results.Count);
    }

    [Fact]
    public void Text_is_translated_once_per_language()
    {
        Translate("grün & 勇者");
        WaitForResults(1);
        Translate("grün & 勇者");
        Assert.Equal(["GRÜN & 勇者", "GRÜN & 勇者"], results);
        Assert.Equal(["/translate/index grün & 勇者"], requests);
        Assert.True(Global.translatMgr.getInitTranslat("grün & 勇者", out _));
        GameLanguageManager.Instance.setLan(ELanguage.FR);
        Assert.False(Global.translatMgr.getInitTranslat("grün & 勇者", out _));
        Translate("grün & 勇者");
        WaitForResults(3);
        Assert.Equal(2, requests.Count);
    }

    [Fact]
    public void Two_lines_with_the_same_text_are_both_answered()
    {
        WebCall.Transport = new WebCallTests.Silence();
        Translate("hello");
        Translate("hello");
        RunSeconds(11);
        Assert.Equal(["failed", "failed"], results);
    }

    [Fact]
    public void At_most_six_translations_are_requested_at_a_time()
    {
        WebCall.Transport = new WebCallTests.Silence();
        for (var i = 0; i < 7; i++) Translate($"{i}");
        Assert.Equal(["failed"], results);
        RunSeconds(11);
        Assert.Equal(7, results.Count(answer => answer == "failed"));
    }

    [Fact]
    public void The_twenty_latest_translations_are_kept()
    {
        for (var i = 0; i < 22; i++)
        {
            Translate($"a{i}");
            WaitForResults(i + 1);
            RunSeconds(1);
        }
        Assert.Equal(["a0", "a1"], Enumerable.Range(0, 22).Select(i => $"a{i}").Where(text => !Global.translatMgr.getInitTranslat(text, out _)));
    }

    [Theory]
    [InlineData("""{ "result": "busy" }""")]
    [InlineData("""{ "result": "ok" }""")]
    [InlineData("<html>")]
    public void Invalid_responses_are_failures(string answer)
    {
        respond = _ => answer;
        Translate("hello");
        WaitForResults(1);
        Assert.Equal(["failed"], results);
    }

    [Fact]
    public void Chat_message_can_be_translated_restored_and_copied()
    {
        var line = new ChatVo { type = ChatChannelType.WORLD, content = "hello", p_transType = TranslatTipsType.CHAT_CELL };
        var cell = GameTemplates.Shared.Create("UI/Chat/NewChatCell").Add<NewChatCell>();
        string Shown() =>
            string.Concat(cell.Node.Child("RoleNode/msgbgsp/MsgContent").Children.Where(label => label.Active).Select(label => UILabel.StripTags(label.Get<UILabel>()!.Text)));
        cell.SetData(line);
        var hand = new Hand(World);

        void Choose(string button, string caption)
        {
            PopWindowManager.Instance.open(WndNameDefine.TRANSLATE_TIPS, [(int)TranslatTipsType.CHAT_CELL, cell, new Vector3(100, 50, 0)]);
            World.Step();
            var tip = World.Find("TranslateTip")!;
            Assert.Equal(new Vector3(100, 50, 0), tip.Child("OpText").Position);
            Assert.Equal(caption, tip.Child($"OpText/{button}/Label").Get<UILabel>()!.Text);
            hand.Click(tip.Child($"OpText/{button}"));
            World.Step();
            Assert.False(PopWindowManager.Instance.isOpen(WndNameDefine.TRANSLATE_TIPS));
            Assert.True(tip.IsDestroyed);
        }

        Choose("TransBtn", "Translate");
        for (var i = 0; i < 200 && line.p_transStatu == TranslatStatu.TRANSLATING; i++, WaitForWebCalls()) World.Run(4);
        Assert.Equal(("HELLO", true), (Shown(), line.p_isShowTranslated));
        Choose("CopyBtn", "Copy");
        Assert.Equal("HELLO", Clipboard.Text);
        Choose("TransBtn", "Original");
        Assert.Equal(("hello", false), (Shown(), line.p_isShowTranslated));
    }

    [Fact]
    public void Screenshot_of_the_translation_menu() => PictureTest.Draw("translate-tip", _ =>
    {
        var tip = GameTemplates.Shared.Create("UI/Chat/TranslateTip").Add<TranslatTips>();
        var cell = GameTemplates.Shared.Create("UI/Chat/NewChatCell").Add<NewChatCell>();
        cell.SetData(new ChatVo { type = ChatChannelType.WORLD, content = "hello" });
        tip.setData([1, cell, Vector3.Zero]);
    });

    public override void Dispose()
    {
        ConfigFileParser.Restore();
        base.Dispose();
    }
}
