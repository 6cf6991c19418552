using static Shared.FriendDefance;

namespace Client;

/// <summary>Another player: a friend, a contact, a suggestion, or the sender of a friend request.</summary>
public sealed class FriendVo(f data, FriendVoType votype)
{
    public long p_roleid = data.roleid;
    /// <summary>The player's data. This is the object from the server's message, and updates change it in place.</summary>
    public display_role p_role = data.role;
    public FriendType p_type = (FriendType)data.type;
    public int p_sub_type = data.sub_type;
    public bool p_online = data.online == 1;
    /// <summary>Whether the user has already sent this player a gift: 0 for no, any other value for yes.</summary>
    public int p_send_tag = data.send_tag;
    public FriendGiftType p_rec_tag = (FriendGiftType)data.rec_tag;
    public int p_offline_time = data.offline_time;
    public int p_make_rel_timestamp = data.make_rel_timestamp;
    public FriendVoType p_votype = votype;
    public int p_likenum = data.be_liked_times;

    public void UpdateAttr(IEnumerable<kvobject> attrs)
    {
        foreach (var attr in attrs) UpdateKeyValue(attr.key, attr.value);
    }

    public void UpdateKeyValue(uint key, object? value)
    {
        if (key == FRIEND_UPDATE_KEY_NAME) p_role.rolename = TextRules.StripTags($"{value}");
        if (key is < FRIEND_UPDATE_KEY_ONLINE or > FRIEND_UPDATE_KEY_BE_LIKED_TIMES) return;
        var number = Convert.ToInt32(value, CultureInfo.InvariantCulture);
        switch (key)
        {
            case FRIEND_UPDATE_KEY_ONLINE: p_online = number == 1; break;
            case FRIEND_UPDATE_KEY_LEVEL: p_role.rolelevel = number; break;
            case FRIEND_UPDATE_KEY_ICON: p_role.icon = number; break;
            case FRIEND_UPDATE_KEY_REC_TAG: p_rec_tag = (FriendGiftType)number; break;
            case FRIEND_UPDATE_KEY_SEND_TAG: p_send_tag = number; break;
            case FRIEND_UPDATE_KEY_OFFLINETIME: p_offline_time = number; break;
            case FRIEND_UPDATE_KEY_FRAME: p_role.frame = number; break;
            case FRIEND_UPDATE_KEY_BE_LIKED_TIMES: p_likenum = number; break;
        }
    }

    /// <summary>Changes the state of a suggested player on the current page. Does nothing for all other players.</summary>
    public void Updatetype(FriendVoType votype)
    {
        if (p_votype == FriendVoType.REQUESTUSE) p_votype = votype;
    }
}

/// <summary>A group in the list of friends, with its heading.</summary>
public sealed class FriendInfoData(int index, string title, bool isOpen, List<FriendVo> list)
{
    /// <summary>The type of players in the group, a <see cref="FriendType"/>.</summary>
    public int p_index = index;
    public string p_TitleStr = title;
    public bool p_isOpen = isOpen;
    public List<FriendVo> p_list = list;
}
