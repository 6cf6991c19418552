using System.IO.Compression;
using System.Net;
using System.Reflection;
using Engine;

namespace Client.Tests.Net;

public class SessionTests : GameFixture
{
    public SessionTests() => LoadTable(new localization(), """{ "USER_EXIT_ERRNO_3": { "word": "Logged in elsewhere" } }""");

    static void Receive(base_message message)
    {
        MessagePump.Instance.add(message);
        MessagePump.Instance.proMsg();
    }

    static readonly string[] unfinishedPackets = ["ActivityPacket", "TaskPacket"];

    /// <summary>Only checks the packet classes that a manager uses.</summary>
    [Fact]
    public void Every_message_of_a_feature_has_a_handler()
    {
        var packets = typeof(WorldManager).Assembly.GetTypes().Where(type => type.GetField("Received")?.GetValue(null) is uint[]).ToList();
        var alive = packets.Where(packet => packet.GetConstructors()[0].GetParameters()[0].ParameterType
            .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Any(field => field.FieldType == packet)).ToList();
        Assert.Contains(typeof(WorldPacket), alive);
        var deaf = from packet in alive
                   where !unfinishedPackets.Contains(packet.Name)
                   from id in (uint[])packet.GetField("Received")!.GetValue(null)!
                   where NetMsgDispatch.Instance.Events.GetValueOrDefault(id) is null
                   select $"{packet.Name} {MessageTable.GetDecoder(id)!.Method.DeclaringType!.Name}";
        Assert.Empty(deaf);
    }

    [Fact]
    public void Player_enters_the_game_once_the_role_data_has_arrived()
    {
        LoadTable(new funcopen_proto(), "{}");
        Receive(new init_role_info_s2c(new o(5, [new kvobject { key = 2002, value = (short)30 }])));
        Receive(new object_update_s2c([new kvobject { key = 2002, value = (short)31 }]));
        Receive(new init_role_finish_s2c(0, 0, 1));
        Assert.Equal((5L, (short)31), (MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_ID), MainCharManager.Instance.getAttrValue(2002)));
        Assert.Equal((GameState.GAMING, true), (Global.gameState, WorldManager.Instance.BoolIsInGuide));
    }

    [Fact]
    public void Session_ended_by_the_server_returns_to_the_login()
    {
        Entry.Enabled = false;
        LoadTable(new funcopen_proto(), "{}");
        foreach (var end in new base_message[] { new user_exit_s2c(3), new request_proc_error_s2c(3, 1) })
        {
            LoadingManager.Instance.ShowLoading(LoadingType.MSG);
            DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Another question" });
            Receive(end);
            Assert.Equal(end is not user_exit_s2c, LoadingManager.Instance.ActiveTypes.Any());
            Assert.True(Global.schedulerMgr.GetIsPause());
            LoadingManager.Instance.clearAllLoading();
            var box = DialogManager.Instance.TopDialog!;
            Assert.Equal("Logged in elsewhere", box.Args.info);
            new Hand(World).Click(box.Node.Child("actionnode/shownode/Bottom/BtnMid"));
            Assert.Equal(GameState.RESTART, Global.gameState);
            Assert.False(Global.schedulerMgr.GetIsPause());
            Global.gameState = GameState.GAMING;
            World.Step();
        }
    }

    [Theory]
    [InlineData("log/extra.txt", true)]
    [InlineData("preferences.json", false)]
    [InlineData("log/../preferences.json", false)]
    [InlineData("/etc/hostname", false)]
    [InlineData("log/none.txt", false)]
    public void Only_log_files_are_uploaded_to_the_server(string name, bool isSent)
    {
        byte[]? sent = null;
        WebCall.Transport = new FakeWebServer(request =>
        {
            sent = request.Content!.ReadAsByteArrayAsync().Result;
            return new HttpResponseMessage(HttpStatusCode.OK);
        });
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_LOG_FILE_UPLOAD_URL, "http://logs.example/");
        File.WriteAllText(Path.Combine(DataFolder, "log", "extra.txt"), "what happened");
        File.WriteAllText(Path.Combine(DataFolder, "preferences.json"), "{}");
        Receive(new client_log_fetch_s2c(name));
        Assert.Equal(isSent, sent is not null);
        if (sent is null) return;
        var start = sent.AsSpan().IndexOf("PK\u0003\u0004"u8);
        using var archive = new ZipArchive(new MemoryStream(sent[start..sent.AsSpan().LastIndexOf("\r\n--"u8)]));
        using var entry = new StreamReader(archive.GetEntry("log.txt")!.Open());
        Assert.Equal("what happened", entry.ReadToEnd());
    }
}
