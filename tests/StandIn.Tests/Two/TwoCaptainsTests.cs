/*
 * Lets two captains become friends, write to each other and give presents through the same
 * servers. Ida plays in the test's own process, so the managers named directly in the test are
 * hers; Ottokar's steps are handed over as deeds through He and use the managers of his process.
 * The steps alternate: one side acts, the other waits until the news has arrived, and each wait
 * names what is missing if it fails.
 */
using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Two whole clients, each in a process of its own, with the same servers.</summary>
public sealed class TwoCaptainsTests : IDisposable
{
    const string Ida = "Ida", Ottokar = "Ottokar";

    /// <summary>
    /// Field initialisers cannot await, hence Result. The servers must run before the constructor
    /// asks them for roles and ports.
    /// </summary>
    readonly Servers servers = Servers.Start().Result;
    readonly OtherCaptain ottokar;
    readonly Captain ida;
    readonly long idasRole, ottokarsRole;

    public TwoCaptainsTests()
    {
        servers.GoToNoon();
        (idasRole, ottokarsRole) = servers.Host.Server.Run(static game => (SampleLogin.PlayerOf(game, "first", Ida), SampleLogin.PlayerOf(game, "second", Ottokar)));
        var (port, password) = (servers.Host.Ports.Web, servers.Host.Server.Secrets.LoginPassword);
        // The two seats mirror each other: each holds its own role first and then the other's,
        // which the deeds read as me.Other.
        ottokar = new OtherCaptain(new Seat("second", ottokarsRole, idasRole, port, password));
        ida = new Captain(new Seat("first", idasRole, ottokarsRole, port, password));
        // Comes last because it needs Ida: her Live is handed over for the time of waiting.
        ottokar.Arrive(ida.Live);
    }

    /// <summary>
    /// Hands over Ida's Live with each deed, so that her client can go on while the test waits for
    /// him. The string is the deed's answer, empty where there is nothing to tell.
    /// </summary>
    string He(Func<Captain, string> deed) => ottokar.Do(deed, ida.Live);

    void Change(long role, Action<Role> change) => servers.Host.Server.Run(game => change(game.Role(role)));

    [Fact(Explicit = true)]
    public void Two_captains_befriend_write_and_give()
    {
        // He reads who has asked him while she asks.
        He(static me =>
        {
            // The deeds are static and take no variables of the test along, since they are carried
            // out in the other process. What they need comes through me or from constants such as
            // Ida.
            me.Open(FRIEND_WND, 1);
            me.Tap(FRIEND_WND, "CentreNode/AdditionNode/Tab/1");
            return "";
        });
        // Sent while his list of requests is open, so that list has to take up the newcomer by
        // itself.
        FriendManager.Instance.send_add_friend_c2s(ottokarsRole, (int)FriendType.FRIEND);
        He(static me =>
        {
            me.Read(FRIEND_WND, Ida);
            Assert.True(FriendManager.Instance.GetFriendTipShow());
            me.Tap(() => me.Cell<FriendAddCell>(FRIEND_WND, cell => ((FriendVo)cell.GetData()).p_roleid == me.Other)?.Find("bg/ReceiveNode/AcceptBtn"), "place to agree");
            me.Await(() => FriendManager.Instance.IsmyFriend(me.Other), "they are no friends");
            // Friendship alone does not suffice: her name must also leave the list of those who
            // ask.
            me.Await(() => !Captain.Reads(FRIEND_WND, Ida), "who has been answered still asks");
            me.GoHome();
            return "";
        });
        ida.Await(() => FriendManager.Instance.IsmyFriend(ottokarsRole), "she does not hear that he has agreed");
        Assert.True(FriendManager.Instance.getFriendDataById(FriendType.FRIEND, ottokarsRole)!.p_online);

        ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.PRIVATE, content = "Soup at eight", roleid = ottokarsRole });
        He(static me =>
        {
            // The dot is checked before the talk is opened, because opening it is what has to put
            // the dot out.
            me.Await(static () => ChatManager.Instance.HaveNewPrevateChat(), "no dot lights up");
            FriendManager.Instance.OpenTalkWnd(me.Other);
            me.Read(FRIEND_WND, "Soup at eight");
            me.Await(static () => !ChatManager.Instance.HaveNewPrevateChat(), "the dot stays");
            ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.PRIVATE, content = "I bring a spoon", roleid = me.Other });
            return "";
        });
        FriendManager.Instance.OpenTalkWnd(ottokarsRole);
        ida.Read(FRIEND_WND, "I bring a spoon");
        LikeManager.Instance.send_like_do_c2s(ottokarsRole);
        FriendManager.Instance.send_friend_send_gift_c2s(ottokarsRole);
        He(static me =>
        {
            // Heart and present are sent one after the other and waited for separately, so a
            // failure tells which of them got lost.
            me.Await(static () => LikeManager.Instance.getLikeCount() == 1, "no heart comes");
            me.Await(() => FriendManager.Instance.HaveNewGiftWithId(me.Other), "no present comes");
            FriendManager.Instance.send_friend_recv_gift_c2s(me.Other);
            me.Await(() => !FriendManager.Instance.HaveNewGiftWithId(me.Other), "the present stays");
            me.GoHome();
            return "";
        });
        ida.GoHome();
        NobodyComplains();
    }

    void NobodyComplains()
    {
        // Both clients are asked, as errors in his process would not show up in hers.
        Assert.Equal("", ida.Complaints);
        Assert.Equal("", He(static me => me.Complaints));
    }

    public void Dispose()
    {
        // Both clients leave before the servers stop, so that they do not lose their connection
        // while still playing.
        ottokar.Dispose();
        ida.Dispose();
        servers.DisposeAsync().AsTask().Wait();
    }
}
