using Client.Tests.Exploration;
using static Client.Tests.Social.Captains;

namespace Client.Tests.Social;

public sealed class FriendManagerTests : GameFixture
{
    static FriendManager Friends => FriendManager.Instance;

    [Fact]
    public void Friends_are_sorted_by_presence_and_last_visit()
    {
        LoadGameTables();
        SetFriends(Of(1, seen: 100), Of(2, seen: 200), Of(3, isHere: true), Of(2, FriendType.STRANGER, seen: 200), Of(4, FriendType.BLACKLIST));
        Assert.Equal([3, 2, 1], Friends.getFriendWithType(FriendType.FRIEND).Select(static friend => friend.p_roleid));
        Assert.Equal([(1, true, 3), (3, false, 1)], Friends.getFriendList().Select(static group => (group.p_index, group.p_isOpen, group.p_list.Count)));

        var eventCount = 0;
        EventCenterManager.Instance.register(EventCenterType.FRIEND_UPDATE, _ => eventCount++);
        Friends.recv_update_friend_s2c(new update_friend_s2c([Change(2, FriendDefance.FRIEND_UPDATE_KEY_NAME, "Quill"), Change(77, FriendDefance.FRIEND_UPDATE_KEY_NAME, "Nobody")]));
        Assert.Equal(2, eventCount);
        Assert.All([FriendType.FRIEND, FriendType.STRANGER], static type => Assert.Equal("Quill", Friends.getFriendDataById(type, 2)!.p_role.rolename));

        Friends.recv_delete_friend_s2c(new delete_friend_s2c(2, (byte)FriendType.FRIEND));
        Assert.Equal((false, true), (Friends.IsmyFriend(2), Friends.FriendIsExc(2, FriendType.STRANGER)));
    }

    [Fact]
    public void Latest_profile_is_stored_for_scripts()
    {
        CheckOtherManager.Instance.getLordName();
        MessagePump.Instance.add(new inspect_role_base_s2c(new(0, "Quill", 9, 16_001, 0, 0), 0, "", "", 0));
        MessagePump.Instance.proMsg();
        Assert.Equal(("Quill", 16_001), (CheckOtherManager.Instance.getLordName(), CheckOtherManager.Instance.getOtherIconId()));
    }

    [Fact]
    public void Strangers_are_recommended_only_once()
    {
        Friends.recv_friend_recommend_s2c(new friend_recommend_s2c([Of(1), Of(2), Of(3)]));
        var offered = Friends.getRequestList(out var hasMore);
        Assert.Equal((3, true), (offered.Count, hasMore));
        offered[0].p_votype = offered[2].p_votype = FriendVoType.REQUESTUSE;
        Friends.UpdateRequestData();
        Assert.Equal([2], Friends.getRequestList(out hasMore).Select(static one => one.p_roleid));
        Friends.recv_friend_agree_success_s2c(new friend_agree_success_s2c(2));
        Assert.Empty(Friends.getRequestList(out hasMore));
        Assert.False(hasMore);
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    [InlineData(10, 2)]
    [InlineData(200, 0)]
    public void Invitation_reward_is_claimable_from_its_number_of_friends(int count, int state)
    {
        Friends.recv_friend_invite_init_s2c(new friend_invite_init_s2c("LAMP4EV", count == 2 ? 1 : 12, [10, 200], 2));
        Assert.Equal((state, false), (Friends.GetInvitationType(count), Friends.getCodeData().p_submit_tag));
    }

    [Fact]
    public void Latest_chat_request_waits_for_the_contact_to_load()
    {
        LoadGameTables();
        SetFriends(Of(8, FriendType.STRANGER));
        var shown = new List<long>();
        foreach (var slot in MethodSlots.Of(typeof(PopWindowManager), nameof(PopWindowManager.open)))
            slot.Fill((_, arguments) =>
            {
                shown.Add((long)((object[])arguments[1]!)[1]);
                return true;
            });
        try
        {
            using var outbox = new Outbox();
            Friends.OpenTalkWnd(6);
            Friends.OpenTalkWnd(7);
            Assert.Equal([6, 7], outbox.Sent.Cast<add_friend_c2s>().Where(static ask => ask.type == (byte)FriendType.STRANGER).Select(static ask => ask.roleid));
            Friends.recv_add_friend_s2c(new add_friend_s2c(Of(6, FriendType.STRANGER)));
            Assert.Empty(shown);
            Friends.recv_add_friend_s2c(new add_friend_s2c(Of(7, FriendType.STRANGER)));
            Friends.OpenTalkWnd(8);
            Assert.Equal([7, 8], shown);
            Assert.Equal(2, outbox.Sent.Count);

            Friends.OpenTalkWnd(9);
            Friends.recv_friend_error_s2c(new friend_error_s2c(64));
            Friends.recv_add_friend_s2c(new add_friend_s2c(Of(9, FriendType.STRANGER)));
            Assert.Equal([7, 8], shown);
        }
        finally
        {
            foreach (var slot in MethodSlots.Of(typeof(PopWindowManager), nameof(PopWindowManager.open))) slot.Fill(null);
        }
    }
}
