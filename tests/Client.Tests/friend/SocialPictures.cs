using Client.Tests.Windows;
using Engine;
using Pictures;
using static Client.Tests.Social.Captains;

namespace Client.Tests.Social;

/// <summary>Screenshots of pages that only appear after a click.</summary>
public sealed class SocialPictures : WindowFixture
{
    void Draw(string name, Func<Node> open, params string[] touches) => PictureTest.Run(() =>
    {
        Entry.Node.GetOrAdd<WebLoader>();
        World.Enter();
        using var screen = PictureTest.Open(World);
        var window = open();
        World.Run(30);
        foreach (var touch in touches)
        {
            Hand.Click(window.Child(touch));
            World.Run(20);
        }
        screen.Run(20, PictureTest.FileOf(name));
    });

    static Node Open(string name, params object?[] list)
    {
        Windows.open(name, list);
        World.Current.Run(5);
        return Windows.getWndByname(name)!.Node;
    }

    [Fact]
    public void Screenshot_of_friends() => Draw("social-friends", static () =>
    {
        SetFriends([.. Enumerable.Range(2, 7).Select(static id => Of(id, isHere: id < 5, gift: (FriendGiftType)(id % 2), seen: id)), Of(20, FriendType.BLACKLIST)]);
        return Open(WndNameDefine.FRIEND_WND, 0);
    }, "CentreNode/FriendNode/Tab/1");

    [Fact]
    public void Screenshot_of_friend_requests() => Draw("social-requests", static () =>
    {
        FriendManager.Instance.recv_init_friend_s2c(new init_friend_s2c([], [], [Of(7), Of(8, isHere: true)]));
        return Open(WndNameDefine.FRIEND_WND, 1);
    }, "CentreNode/AdditionNode/Tab/1");

    [Fact]
    public void Screenshot_of_the_invitation_code_field() => Draw("social-code", static () => Open(WndNameDefine.FRIEND_WND, 2), "CentreNode/InvitationPanel/Tab/1");

    [Fact]
    public void Screenshot_of_faces() => Draw("social-faces", static () => Open(WndNameDefine.SOCIAL_WND), "NewChatPanel/InputNode/FaceBtn");

    [Fact]
    public void Screenshot_of_broadcasts_about_players() => Draw("social-news", static () =>
    {
        rkv name = new(1, [kvobject.Of(4101, 7), new kvobject { key = 5101, value = "Quill" }]);
        foreach (var (id, what) in ((int, rkv)[])[(11, new(4, [kvobject.Of(3101, 50101)])), (12, new(5, [kvobject.Of(3101, 12001)])), (13, new(3, [kvobject.Of(3101, 20)]))])
            BroadCastManager.Instance.recv_system_broadcast_s2c(new system_broadcast_s2c(id, [name, what], Role(0)));
        return Open(WndNameDefine.SOCIAL_WND);
    }, "Tab/0");

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Screenshot_of_the_notice_board(int count) => Draw($"social-board-{count}", () =>
    {
        NoticeVo[] notices = [.. Enumerable.Range(1, count)
            .Select(id => new NoticeVo { id = id, title = LanguageManager.Instance.getLanStr($"NEWS_{id}_TITLE"), context = LanguageManager.Instance.getLanStr($"NEWS_{id}_TEXT"),
            showtime = "2026-12-24" })];
        if (count == 1) return Open(WndNameDefine.NOTICEINFO_WND, notices[0]);
        var board = Open(WndNameDefine.NOTICE);
        board.Child("contentview/content").Get<QorGridList>()!.SetData(notices);
        return board;
    });
}
