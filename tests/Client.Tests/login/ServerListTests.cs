using Engine;

namespace Client.Tests.Login;

public class ServerListTests : GameFixture
{
    string response = "";
    string requestedAddress = "";

    static ServerListManager Servers => ServerListManager.Instance;

    public ServerListTests()
    {
        Entry.Node.GetOrAdd<WebLoader>();
        WebCall.Transport = new FakeWebServer(request =>
        {
            requestedAddress = request.RequestUri!.AbsoluteUri;
            return new HttpResponseMessage { Content = new StringContent(response) };
        });
        ConfigFileParser.Instance.addValue("SETTING", "CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR", "http://one.example/servers?v=1");
        ConfigFileParser.Instance.addValue("SETTING", "CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL", "http://one.example/roles?v=1");
    }

    static string Server(int id, int state = 1, string more = "") =>
        $$"""{"platform":"p","domain":"s{{id}}.example","server":"s{{id}}","servername":"Server {{id}}","uniqueserverid":"{{id}}","state":{{state}},"maintained_str":"","game_port":81{{more}}}""";

    static string List(params string[] servers) =>
        $$"""{"server":[{"groupname":"Old","index":"1","serverlist":[{{string.Join(',', servers)}}]},{"groupname":"New","index":2,"serverlist":[]}]}""";

    string Load(string text)
    {
        (response, var end) = (text, "");
        Servers.startLoadServer(() => end += "ok", () => end += "error");
        for (var frame = 0; frame < 300 && end.Length == 0; frame++) World.Step();
        return end;
    }

    [Fact]
    public void Servers_are_ordered_by_number_and_newcomers_get_a_recommended_one()
    {
        Assert.Null(Servers.getDefaultServer());
        Assert.Equal("ok", Load(List(Server(9), Server(12, more: ""","domain2":"s12.example","domain3":"x.example" """), Server(3, state: 4))));
        Assert.Equal(["12", "9", "3"], Servers.getAllServerList()[0].getZoneVoArr().Select(zone => zone.uniqueServerid));
        Assert.Equal(("12", "3"), (Servers.getNewServer()!.uniqueServerid, Servers.getDefaultServer()!.uniqueServerid));
        Assert.Equal(("9", "12", "12"), (Servers.getZoneVoByName("Server 9")!.uniqueServerid, Servers.getZoneVoByName(null)!.uniqueServerid, Servers.getZoneVoByUniqueServerId("77")!.uniqueServerid));
        Assert.Equal(["s12.example", "x.example"], Servers.getNewServer()!.getDomainList());
        Assert.Equal("ok", Load(List(Server(9), Server(3))));
        Assert.Equal("9", Servers.getDefaultServer()!.uniqueServerid);
    }

    [Theory]
    [InlineData("no list")]
    [InlineData("{}")]
    [InlineData("[]")]
    [InlineData("""{"server":[null]}""")]
    [InlineData("""{"server":[{"groupname":"Old","index":1,"serverlist":[]}]}""")]
    [InlineData("""{"server":[{"groupname":"Old","index":1,"serverlist":[{"servername":"no port"}]}]}""")]
    public void Unreadable_server_list_is_an_error_and_keeps_the_old_one(string text)
    {
        Load(List(Server(9)));
        Assert.Equal("error", Load(text));
        Assert.Equal("9", Servers.getNewServer()!.uniqueServerid);
    }

    [Theory]
    [InlineData("s9.example", "good.example/../evil")]
    [InlineData("81", "81@evil.example")]
    public void Addresses_that_hide_another_host_are_refused(string good, string bad) =>
        Assert.Equal("error", Load(List(Server(9)).Replace(good, bad).Replace(":81@evil.example", ":\"81@evil.example\"")));

    [Fact]
    public void Servers_with_roles_are_remembered()
    {
        List<string>? found = null;
        response = """[{"server_id":"s9"},{"server_id":3}]""";
        Servers.loadServerListWithRole("a&b", ids => found = ids);
        for (var frame = 0; frame < 300 && found is null; frame++) World.Step();
        Assert.Equal("http://one.example/roles?v=1&account=a%26b", requestedAddress);
        Assert.Equal((true, true, false), (Servers.getIshaveAccout("s9"), Servers.getIshaveAccout("3"), Servers.getIshaveAccout("12")));
        var failed = false;
        response = "[]";
        Servers.loadServerListWithRole("a", null, () => failed = true);
        for (var frame = 0; frame < 300 && !failed; frame++) World.Step();
        Assert.Equal((true, true), (failed, Servers.getIshaveAccout("s9")));
    }
}
