namespace Client;

// Invitation codes. Each player has a code to share with others, and can enter the code of one other player.
public sealed partial class FriendManager
{
    readonly FriendCodeData m_codedata = new();

    public FriendCodeData getCodeData() => m_codedata;

    /// <summary>Returns 0 if the player has invited too few friends for a reward, 1 if it can be claimed, and 2 if it was claimed.</summary>
    /// <param name="count">The number of invited friends that the reward requires.</param>
    public int GetInvitationType(int count)
    {
        const int unreached = 0, waits = 1, taken = 2;
        if (m_codedata.p_invited_count < count) return unreached;
        return m_codedata.p_recvedlist.Exists(prize => prize == count) ? taken : waits;
    }

    public void send_friend_invite_recv_c2s(int id) => FriendPacket.send_friend_invite_recv_c2s((byte)id);

    public void recv_friend_invite_init_s2c(friend_invite_init_s2c msg) => m_codedata.init(msg.self_code, msg.invited_count, msg.recved_invited_list, msg.code_submit_tag);

    public void recv_friend_invite_reinit_s2c(friend_invite_reinit_s2c msg)
    {
        recv_friend_invite_init_s2c(msg);
        Event.FRIEND_INIITATION_UDAPTE.Publish();
        Event.FRIEND_INIITATION_UDAPTETAG.Publish();
    }

    public void recv_friend_invite_update_invited_count_s2c(friend_invite_update_invited_count_s2c msg)
    {
        m_codedata.p_invited_count = msg.invited_count;
        Event.FRIEND_INIITATION_UDAPTE.Publish();
    }

    public void recv_friend_invite_add_recved_invited_s2c(friend_invite_add_recved_invited_s2c msg)
    {
        m_codedata.addInvited(msg.invited_id);
        Event.FRIEND_INIITATION_UDAPTE.Publish();
    }

    public void recv_friend_invite_recv_success_s2c(friend_invite_recv_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_friend_invite_submit_code_success_s2c(friend_invite_submit_code_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_friend_invite_update_code_submit_tag_s2c(friend_invite_update_code_submit_tag_s2c msg)
    {
        m_codedata.updateTag(msg.code_submit_tag);
        Event.FRIEND_INIITATION_UDAPTETAG.Publish();
    }

    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);
}
