using System.Text.Json.Nodes;
using static Shared.BroadCastDefine;
using static Client.Tests.Social.Captains;

namespace Client.Tests.Social;

public sealed class ChatTests : GameFixture
{
    static ChatManager Chat => ChatManager.Instance;

    public ChatTests()
    {
        LoadGameTables();
        SetOwnPlayer();
    }

    [Fact]
    public void Each_chat_channel_keeps_its_own_latest_messages()
    {
        Hear(5, "First", ChatChannelType.GUILD);
        for (var i = 1; i <= 25; i++) Hear(5, $"{i}");
        Assert.Equal(Enumerable.Range(5, 21).Select(static i => $"{i}"), Chat.data.getChatData(ChatChannelType.WORLD).Select(static line => line.content));
        Assert.Single(Chat.data.getChatData(ChatChannelType.GUILD));
        Assert.Empty(Chat.getLastMainUIData(ChatChannelType.SYSTEM, 3));
    }

    [Fact]
    public void Both_directions_of_a_private_chat_share_a_list_and_only_received_lines_are_unread()
    {
        Hear(Me, "Hello", ChatChannelType.PRIVATE, 7);
        Assert.False(Chat.HaveNewPrevateChat());
        Hear(7, "Hello yourself", ChatChannelType.PRIVATE, Me);
        Assert.Equal(2, Chat.data.getPrivateData(7).Count);
        Assert.Equal((true, true, false), (Chat.HaveNewPrevateChat(), Chat.HaveNewChatWithId(7), Chat.HaveNewChatWithId(8)));
        Assert.True(FriendManager.Instance.GetFriendTipShow());
        Chat.data.MarkPrivateAsRead(7);
        Assert.False(FriendManager.Instance.GetFriendTipShow());
    }

    [Fact]
    public void Only_unanswered_chats_are_unread_after_the_login()
    {
        chat_info[] lines = [MessageFrom(7, "Old", ChatChannelType.PRIVATE, Me), MessageFrom(8, "New", ChatChannelType.PRIVATE, Me)];
        Chat.recv_chat_info_init_s2c(new chat_info_init_s2c(lines, [new(Me, Role(7), 5, 1), new(Me, Role(8), 3, 0)]));
        Assert.Equal((false, true), (Chat.HaveNewChatWithId(7), Chat.HaveNewChatWithId(8)));
        Assert.Equal([8, 7], Chat.data.getPrivateList().Select(static role => role.from_role.roleid));
    }

    [Theory]
    [InlineData("""{"TYPE":4,"HEROPROTOID":30101}""", "HeroInfoWnd")]
    [InlineData("""{"TYPE":"99"}""", "GuildHelpWnd")]
    [InlineData("""{"TYPE":4}""", null)]
    [InlineData("""{"TYPE":1,"ROLEID":"no number"}""", null)]
    [InlineData("""{"TYPE":55}""", null)]
    [InlineData("{}", null)]
    public void Links_open_windows(string data, string? window)
    {
        var scripts = Entry.luaenv!;
        scripts.DoString("asked = nil; patch(PopWindowManager, 'open', function(manager, name) asked = name; return true end)", "test");
        ChatLinks.Open((JsonObject)JsonNode.Parse(data)!);
        Assert.Equal(window, scripts.DoString("unpatch_all(); return asked", "test").FirstOrDefault());
    }

    [Theory]
    [InlineData("[ff0000]Free gold[-]", "Free gold")]
    [InlineData("[[ff0000]ff0000]Free gold", "Free gold")]
    [InlineData("One\nTwo\u0007", "OneTwo")]
    [InlineData("<a href={}>x</a>", "<a href={}>x</a>")]
    public void Chat_text_of_players_is_plain(string written, string shown)
    {
        Hear(5, written);
        var line = Chat.data.getChatData(ChatChannelType.WORLD)[0];
        Assert.Equal((shown, false), (line.content, line.issystem));
    }

    [Theory]
    [InlineData("   ")]
    [InlineData("\u2764\uFE0F\uD83C\uDF83")]
    public void Message_without_anything_visible_is_not_sent(string typed) => Assert.Null(ChatManager.Instance.Prepare(typed));

    [Theory]
    [InlineData("{N|ff0000}!", "[ff0000]5[-]!")]
    [InlineData("{N|ff0000| pts}", "[ff0000]5 pts[-]")]
    [InlineData("{X|ff0000}{N|ff0000}", "[ff0000]5[-]")]
    [InlineData("a{b}c d}e", "ac de")]
    [InlineData("{N|1}{L|2}", """[1]5[-]<a href={"TYPE":99}>[2][u][/u][-]</a>""")]
    public void Broadcast_fills_in_the_placeholders_of_its_template(string template, string shown)
    {
        LoadTemplate(4, template);
        BroadCastManager.Instance.recv_system_broadcast_s2c(new system_broadcast_s2c(1, [Param(BroadCastType.NUM, SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT, 5)], Role(0)));
        var line = Assert.Single(Chat.data.getChatData(ChatChannelType.GUILD));
        Assert.Equal((shown, true, "The town"), (line.content, line.issystem, line.rolename));
    }

    [Fact]
    public void Player_name_cannot_break_out_of_its_link()
    {
        LoadTemplate(2, "{L|ff0000} is here");
        var evil = Param(BroadCastType.ROLE, SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64, 7L);
        evil.detail = [.. evil.detail, new kvobject { key = SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING, value = """x"></a><a href={"TYPE":4}>y""" }];
        BroadCastManager.Instance.recv_system_broadcast_s2c(new system_broadcast_s2c(1, [evil], Role(7)));
        var rich = new RichLine();
        HtmlUtils.getRichlineContent(Chat.data.getChatData(ChatChannelType.WORLD)[0].content, rich, "");
        var link = Assert.Single(rich.lineItem, static piece => piece.type == ChatInfoType.LINK_TEXT);
        Assert.Equal("7", ((JsonObject)link.data!)["ROLEID"]!.ToString());
    }

    void LoadTemplate(int channel, string template) =>
        LoadTable(broadcast_proto.Instance, $$"""{ "1": { "evaluate_type": 0, "position": {{channel}}, "count": 0, "font_size": 0, "message": "{{template}}" } }""");

    static rkv Param(BroadCastType type, int key, object value) => new((int)type, [new kvobject { key = (uint)key, value = value }]);
}
