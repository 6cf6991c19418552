using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Social;

public sealed class NoticeTests : WindowFixture
{
    readonly List<string> requests = [];
    string response = "";

    public NoticeTests()
    {
        Entry.Node.GetOrAdd<WebLoader>();
        ConfigFileParser.Instance.addValue("SETTING", AppConfig.CONFIG_OF_ANNOUNCEMENT_REQUEST_URL, "http://game.example/notices?serverid=");
        WebCall.Transport = new FakeWebServer(request =>
        {
            lock (requests) requests.Add(request.RequestUri!.PathAndQuery);
            return new HttpResponseMessage { Content = new StringContent(response) };
        });
    }

    static string NoticesJson(params string[] titles) =>
        $$"""{ "result": "ok", "contents": [{{string.Join(',', titles.Select(static (title, id) => $$"""{ "id": {{id}}, "caption": "{{title}}", "contents": "{{title}}!", "date": "today", "banner": "file:///etc/passwd" }"""))}}] }""";

    void WaitUntil(Func<bool> isDone)
    {
        for (var i = 0; i < 200 && !isDone(); i++, WaitForWebCalls()) World.Run(4);
        Assert.True(isDone());
    }

    [Fact]
    public void Notices_are_listed_latest_first_and_open_one_by_one()
    {
        response = NoticesJson("A", "B", "C");
        NoticeManager.Instance.openNoticeWnd(false);
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.NOTICE));
        Settle();
        Assert.Equal(["/notices?serverid=0&language=en"], requests);
        var board = Windows.getWndByname(WndNameDefine.NOTICE)!.Node;
        Assert.Equal(["C", "B", "A"], board.GetAll<NoticeCell>().OrderByDescending(static cell => cell.Node.Position.Y).Select(static cell => ((NoticeVo)cell.GetData()!).title));
        // The banner's URL is a local file. Images are only loaded from the web, so the banner stays hidden.
        Assert.False(board.Child("banner").Active);
        Hand.Click(board.GetAll<NoticeCell>().First().Node.Child("bgsp"));
        Settle();
        Assert.True(Windows.IsFullyOpen(WndNameDefine.NOTICEINFO_WND));
        Assert.True(NoticeManager.Instance.hasNewNotice());
        NoticeManager.Instance.setNoticeRead();
        Assert.Equal((false, UtilsGame.MD5Encrypt("A!B!C!")), (NoticeManager.Instance.hasNewNotice(), Preferences.GetString(NoticeManager.noticeKey)));
    }

    [Theory]
    [InlineData("""{ "result": "busy" }""", 3)]
    [InlineData("<html>", 3)]
    [InlineData("""{ "result": "ok", "contents": [{ "id": 1 }] }""", 3)]
    [InlineData("""{ "result": "ok", "contents": [{ "id": 99999999999, "caption": "A", "contents": "A", "date": "today", "banner": "" }] }""", 3)]
    [InlineData("""{ "result": "ok", "contents": [] }""", 1)]
    public void Player_is_told_that_there_are_no_notices(string reply, int tries)
    {
        response = reply;
        NoticeManager.Instance.openNoticeWnd(false);
        WaitUntil(() => requests.Count == tries);
        Settle();
        Assert.Equal((tries, false, false), (requests.Count, Windows.isOpen(WndNameDefine.NOTICE), Windows.isOpen(WndNameDefine.NOTICEINFO_WND)));
    }

    [Fact]
    public void Notices_can_be_hidden_for_the_day()
    {
        response = NoticesJson("A", "B");
        SettingManager.Instance.SetNoticeShowChoose(true);
        NoticeManager.Instance.autoOpenNoticeWnd();
        Assert.Empty(requests);
        SettingManager.Instance.SetNoticeShowChoose(false);
        NoticeManager.Instance.autoOpenNoticeWnd();
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.NOTICE));
        Windows.hide(WndNameDefine.NOTICE, false);
        NoticeManager.Instance.autoOpenNoticeWnd();
        Settle();
        Assert.Single(requests);
    }

    public override void Dispose()
    {
        ConfigFileParser.Restore();
        base.Dispose();
    }
}
