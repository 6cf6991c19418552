using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Client.Tests.Social.Captains;

namespace Client.Tests.Social;

public sealed class SocialWindowTests : WindowFixture
{
    const string FriendsWnd = WndNameDefine.FRIEND_WND, CardWnd = WndNameDefine.ROLE_INFO_WND, TownWnd = WndNameDefine.SOCIAL_WND;

    public SocialWindowTests() => SetOwnPlayer();

    [Opens(FriendsWnd)]
    static object?[] Tab() => [0];

    [Opens(CardWnd)]
    static object?[] Captain() => [new RoleData(Role(5, "Quill"), 100, "", "", 5)];

    [Opens(WndNameDefine.NOTICEINFO_WND)]
    static object?[] News() => [new NoticeVo { title = "Soup", context = "At eight." }];

    [Opens(WndNameDefine.SHARE_WND)]
    static object?[] Hero() => ["50101"];

    Node Open(string name, params object?[] list)
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    static string Read(Node node, string path) => node.Child(path).Get<UILabel>()!.Text;

    static T[] Rows<T>(Node window) where T : QorBaseCell =>
        [.. window.GetAll<T>().Where(static cell => cell.Node.ActiveInHierarchy).OrderByDescending(static cell => cell.Node.Position.Y)];

    [Fact]
    public void World_chat_continues_after_a_private_chat()
    {
        for (var i = 1; i <= 25; i++) Hear(5, $"{i}");
        var town = Open(TownWnd);
        Assert.Equal(Enumerable.Range(6, 20).Select(static i => $"{i}"), Lines(town));
        // Opens and closes a private chat. Afterwards, the town's chat must still show new messages.
        SetFriends(Of(7, FriendType.STRANGER));
        Open(FriendsWnd, 0, 7L);
        Windows.hide(FriendsWnd, false);
        Settle();
        Hear(5, "26");
        Assert.Equal("26", Lines(town)[^1]);
        Assert.Equal(20, Lines(town).Length);

        static string[] Lines(Node window) => [.. Rows<NewChatCell>(window).Select(static cell => ((ChatVo)cell.GetData()!).content)];
    }

    [Fact]
    public void Gift_button_is_dark_once_both_gifts_are_done()
    {
        SetFriends(Of(7, gift: FriendGiftType.CANRECEIVERED));
        var window = Open(FriendsWnd, 0);
        Hand.Click(window.Child("CentreNode/FriendNode/Tab/1"));
        Settle();
        var button = Rows<FriendinfoCell>(window).Single().Node.Child("bg/GiftBtn").Get<UISprite>()!;
        Assert.Equal(Color.White, button.Color);
        FriendManager.Instance.recv_update_friend_s2c(new update_friend_s2c([Change(7, FriendDefance.FRIEND_UPDATE_KEY_REC_TAG, 2), Change(7, FriendDefance.FRIEND_UPDATE_KEY_SEND_TAG, 1)]));
        Settle();
        Assert.Equal(Color.Black, button.Color);
    }

    [Fact]
    public void New_message_of_another_player_has_a_badge_until_it_is_read()
    {
        SetFriends(Of(7, FriendType.STRANGER, isHere: true), Of(8, FriendType.STRANGER));
        var window = Open(FriendsWnd, 0);
        Hear(7, "Seen at once", ChatChannelType.PRIVATE, Me);
        Assert.False(ChatManager.Instance.HaveNewPrevateChat());
        Hear(8, "News", ChatChannelType.PRIVATE, Me);
        var other = Rows<FriendinfoCell>(window)[1].Node;
        Assert.True(other.Child("bg/tips").Active);
        // While a different tab is open, new messages in the selected chat stay unread.
        Hand.Click(window.GetAll<BaseIconTab>().Single().getAllCells()[1]);
        Settle();
        Hear(7, "Not seen", ChatChannelType.PRIVATE, Me);
        Assert.True(ChatManager.Instance.HaveNewChatWithId(7));
        Hand.Click(window.GetAll<BaseIconTab>().Single().getAllCells()[0]);
        Settle();
        Assert.False(ChatManager.Instance.HaveNewChatWithId(7));
        Hand.Click(other.Child("bg"));
        Settle();
        Assert.Equal((false, false), (ChatManager.Instance.HaveNewPrevateChat(), other.Child("bg/tips").Active));
    }

    [Fact]
    public void Scripts_are_called_when_a_message_arrives()
    {
        SetFriends(Of(7, FriendType.STRANGER, isHere: true), Of(8, FriendType.STRANGER));
        Open(FriendsWnd, 0);
        Entry.luaenv!.DoString("""
            calls = ''
            patch(FriendWnd, 'UpdateChatTips', function() calls = calls .. 'window ' end)
            patch(FriendinfoCell, 'UpdateChatTips', function(cell) calls = calls .. cell:GetDataId() .. ' ' end)
            """, "test");
        Hear(8, "News", ChatChannelType.PRIVATE, Me);
        Assert.Equal("window 7 8 ", Entry.luaenv.DoString("return calls", "test")[0]);
    }

    [Fact]
    public void Chat_button_on_a_player_card_selects_that_player()
    {
        SetFriends(Of(7, FriendType.STRANGER, isHere: true), Of(8, FriendType.STRANGER));
        var window = Open(FriendsWnd, 0, 7L);
        Hand.Click(Open(CardWnd, new RoleData(Role(8), 0, "", "", 0)).Child("TalkBtn"));
        Settle();
        Assert.Equal("Captain 8", Read(window, "CentreNode/FriendNode/RightNode/FrinedNode/FriendInfo/bg/nameLb"));
    }

    [Fact]
    public void Like_counts_once()
    {
        SetFriends(Of(7, FriendType.STRANGER, likes: 5));
        var window = Open(FriendsWnd, 0);
        LikeManager.Instance.recv_like_do_success_s2c(new like_do_success_s2c(7));
        FriendManager.Instance.recv_update_friend_s2c(new update_friend_s2c([Change(7, FriendDefance.FRIEND_UPDATE_KEY_BE_LIKED_TIMES, 6)]));
        Assert.Equal("6", Read(window, "CentreNode/FriendNode/RightNode/FrinedNode/FriendInfo/bg/LikeNum"));

        var card = Open(CardWnd, Captain());
        LikeManager.Instance.recv_like_do_success_s2c(new like_do_success_s2c(5));
        LikeManager.Instance.recv_like_do_success_s2c(new like_do_success_s2c(77));
        Assert.Equal("6", Read(card, "LikeNode/Label"));
    }

    [Fact]
    public void Player_can_like_the_same_captain_again_the_next_day()
    {
        Assert.Equal(LikeCon.m_likeStr, Icon());
        LikeManager.Instance.recv_like_add_liked_role_s2c(new(5));
        Assert.Equal(LikeCon.m_hadlikeStr, Icon());
        LikeManager.Instance.recv_like_clear_liked_role_s2c(new());
        Assert.Equal(LikeCon.m_likeStr, Icon());

        string Icon() => Open(CardWnd, Captain()).Child("LikeNode/LikeBtn/Sprite").Get<UISprite>()!.SpriteName;
    }

    [Fact]
    public void Answered_request_leaves_the_open_list()
    {
        FriendManager.Instance.recv_init_friend_s2c(new init_friend_s2c([], [], [Of(7), Of(8)]));
        var window = Open(FriendsWnd, 1);
        Hand.Click(window.Child("CentreNode/AdditionNode/Tab/1"));
        Settle();
        using var outbox = new Outbox();
        Hand.Click(Rows<FriendAddCell>(window)[0].Node.Child("bg/ReceiveNode/AcceptBtn"));
        Assert.Equal("friend_agree 7", outbox.Read());
        FriendManager.Instance.recv_friend_delete_be_apply_s2c(new friend_delete_be_apply_s2c(7));
        Assert.Equal([8], Rows<FriendAddCell>(window).Select(static cell => ((FriendVo)cell.GetData()!).p_roleid));
        FriendManager.Instance.recv_friend_delete_be_apply_s2c(new friend_delete_be_apply_s2c(8));
        Assert.True(window.Child("CentreNode/AdditionNode/NodeNode").Active);
    }

    [Fact]
    public void Player_with_a_pending_request_becomes_a_friend_at_once()
    {
        var window = Open(FriendsWnd, 1);
        FriendManager.Instance.recv_friend_search_player_result_s2c(new friend_search_player_result_s2c([Of(7)]));
        Settle();
        var button = Rows<FriendAddCell>(window).Single().Node.Child("bg/RequestNode/ApplyBtn");
        Assert.True(button.Active);
        FriendManager.Instance.recv_add_friend_s2c(new add_friend_s2c(Of(7)));
        Assert.False(button.Active);
    }

    [Fact]
    public void Recommendations_that_arrive_under_another_window_are_shown_afterwards()
    {
        var window = Open(FriendsWnd, 1);
        Meet(7);
        World.Run(60);
        Hand.Click(window.Child("CentreNode/AdditionNode/BottomNode/RequestNode/UpdateBtn"));
        Meet(11);
        RunSeconds(0.35);
        Assert.InRange(Seen().Count(), 1, 3);
        Windows.open(WndNameDefine.MALL_WND);
        Settle();
        Windows.hide(WndNameDefine.MALL_WND, false);
        Settle();
        Assert.Equal([11, 12, 13, 14], Seen());

        IEnumerable<long> Seen() =>
            Rows<FriendAddCell>(window).Where(static cell => cell.Node.Child("bg").Active).Select(static cell => ((FriendVo)cell.GetData()!).p_roleid);

        static void Meet(int first) =>
            FriendManager.Instance.recv_friend_recommend_s2c(new friend_recommend_s2c([Of(first), Of(first + 1), Of(first + 2), Of(first + 3)]));
    }

    [Fact]
    public void Group_of_ignored_players_can_be_opened_and_closed()
    {
        SetFriends(Of(7), Of(8), Of(9, FriendType.BLACKLIST), Of(10, FriendType.BLACKLIST));
        var window = Open(FriendsWnd, 0);
        Hand.Click(window.Child("CentreNode/FriendNode/Tab/1"));
        Settle();
        Assert.Equal(2, Rows<FriendinfoCell>(window).Length);
        Hand.Click(Rows<FriendTitleCell>(window)[1].Node.Child("bg"));
        Settle();
        Hand.Click(Rows<FriendinfoCell>(window)[2].Node.Child("bg"));
        Settle();
        using var outbox = new Outbox();
        Hand.Click(window.Child("CentreNode/FriendNode/RightNode/BlackNode/relieveBtn"));
        Assert.Equal("delete_friend 9", outbox.Read());
        FriendManager.Instance.recv_delete_friend_s2c(new delete_friend_s2c(9, (byte)FriendType.BLACKLIST));
        Settle();
        // After a player has been removed from the list, the open group must stay expanded.
        Assert.Equal([7, 8, 10], Rows<FriendinfoCell>(window).Select(static cell => ((FriendVo)cell.GetData()!).p_roleid));
        Assert.False(window.Child("CentreNode/FriendNode/RightNode/BlackNode/relieveBtn").Active);
    }

    [Theory]
    [InlineData("[ff0000]Hello[-]", "Hello")]
    [InlineData("😀", null)]
    public void Chat_message_is_sent_as_plain_text_or_not_at_all(string typed, string? sent)
    {
        var row = Open(TownWnd).GetAll<ChatInputRow>().Single().Node;
        var field = row.Child("ChatInput").Get<UIInput>()!;
        field.Value = typed;
        using var outbox = new Outbox();
        Hand.Click(row.Child("SendButton"));
        Assert.Equal(sent, outbox.Sent.Cast<chat_c2s>().SingleOrDefault()?.msginfo);
        Assert.Equal(sent is null ? typed : "", field.Value);

        field.Value = "ab";
        Hand.Click(row.Child("FaceBtn"));
        Settle();
        Hand.Click(Rows<faceCell>(row)[0].Node);
        Assert.False(row.Child("FaceNode").Active);
        // In the text field, an emoticon is an image and counts as a single character.
        Assert.Equal(3, field.Value.Length);
        Assert.Single(field.Node.GetAll<UISprite>(), static sprite => sprite.SpriteName.StartsWith('#'));
        Hand.Click(row.Child("SendButton"));
        Assert.Matches(@"^ab\{#\d+\}$", ((chat_c2s)outbox.Sent[^1]).msginfo);

        // An emoticon must not make a message longer than the server allows.
        Hand.Click(row.Child("FaceBtn"));
        Settle();
        Hand.Click(Rows<faceCell>(row)[0].Node);
        field.Insert(new string('m', 2 * ChatDefine.MAX_ENGINPUT_NUM));
        Hand.Click(row.Child("SendButton"));
        Assert.Equal(ChatDefine.MAX_ENGINPUT_NUM, UIInput.WeightOf(((chat_c2s)outbox.Sent[^1]).msginfo));
    }

    [Fact]
    public void Markup_in_player_names_is_shown_as_text()
    {
        const string name = "[ff0000]x[-]";
        SetFriends(new f(7, Role(7, name), (byte)FriendType.STRANGER, 0, 1, 0, 0, 0, 0, 0));
        UILabel[] labels = [.. new[] { Open(FriendsWnd, 0), Open(CardWnd, new RoleData(Role(7, name), 0, name, name, 0)) }.SelectMany(static node => node.GetAll<UILabel>())
            .Where(static label => label.Text == name)];
        Assert.True(labels.Length >= 5);
        Assert.All(labels, static label => Assert.False(label.Marks));
    }
}
