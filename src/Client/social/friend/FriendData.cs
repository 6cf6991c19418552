namespace Client;

public sealed class FriendData
{
    public const int MIN_REQUEST = 1;

    /// <summary>The friends, contacts and ignored players. A player can be listed twice: as a friend and as a recent contact.</summary>
    readonly List<FriendVo> m_list = [];
    readonly List<FriendVo> m_receivelist = [];
    readonly List<FriendVo> m_requestlist = [];
    /// <summary>The IDs of players who have not answered the user's friend request yet.</summary>
    readonly List<long> m_appliedids = [];

    public void initData(f[] relation, long[] apply_roleids, f[] applylist)
    {
        Refill(m_list, relation, FriendVoType.FRIEND);
        Refill(m_receivelist, applylist, FriendVoType.RECEIVE);
        m_appliedids.Clear();
        m_appliedids.AddRange(apply_roleids);
    }

    public void UpdateValue(o[] f_attrs)
    {
        foreach (var record in f_attrs)
            foreach (var friend in m_list.FindAll(friend => friend.p_roleid == record.objectid))
            {
                friend.UpdateAttr(record.attrs);
                Event.FRIEND_UPDATE.Publish(friend.p_roleid);
            }
    }

    public void AddFriend(f relation) => m_list.Add(new FriendVo(relation, FriendVoType.FRIEND));

    public void DeleteFriend(long roleid, int type) => Remove(m_list, friend => friend.p_roleid == roleid && (int)friend.p_type == type);

    /// <summary>Sorts the list: first the players who are online, then the others, starting with the one who went offline most recently.</summary>
    public static void SortList(List<FriendVo> list) =>
        list.Sort(static (one, other) => (other.p_online, other.p_offline_time).CompareTo((one.p_online, one.p_offline_time)));

    public List<FriendVo> getFriendWithType(FriendType type)
    {
        var friends = m_list.FindAll(friend => friend.p_type == type);
        SortList(friends);
        return friends;
    }

    public FriendVo? getFriendDataById(FriendType type, long roleid) => m_list.Find(friend => friend.p_type == type && friend.p_roleid == roleid);

    public bool IsmyFriend(long roleid) => getFriendDataById(FriendType.FRIEND, roleid) is not null;

    /// <summary>Whether any player has sent a gift that can be claimed.</summary>
    public bool GiftNotReceive() => m_list.Exists(static friend => friend.p_rec_tag == FriendGiftType.CANRECEIVERED);

    public FriendVo AddApplyList(f relation)
    {
        var asking = new FriendVo(relation, FriendVoType.RECEIVE);
        m_receivelist.Add(asking);
        return asking;
    }

    public FriendVo? removeApplyRole(long roleid) => Remove(m_receivelist, asking => asking.p_roleid == roleid);

    public List<FriendVo> getReceiveList() => m_receivelist;

    public bool haveApplyList() => m_receivelist.Count > 0;

    public void AddApplied(long roleid) => m_appliedids.Add(roleid);

    public void DeleteApplied(long roleid) => m_appliedids.Remove(roleid);

    public bool FriendIsApplied(long roleid) => m_appliedids.Contains(roleid);

    public void InitRequest(f[] list) => Refill(m_requestlist, list, FriendVoType.REQUEST);

    /// <param name="havedata">Whether there are still enough suggested players whom the user has not seen yet.</param>
    public List<FriendVo> getRequestList(out bool havedata)
    {
        var left = m_requestlist.FindAll(static one => one.p_votype != FriendVoType.REQUESTBEDDATA);
        havedata = left.Count >= MIN_REQUEST;
        return left;
    }

    /// <summary>Marks the players on the current page of suggestions as seen, so that they are not offered again.</summary>
    public void UpdateRequestData()
    {
        foreach (var one in m_requestlist) one.Updatetype(FriendVoType.REQUESTBEDDATA);
    }

    public void DeleteApply(long roleid)
    {
        m_receivelist.RemoveAll(one => one.p_roleid == roleid);
        m_requestlist.RemoveAll(one => one.p_roleid == roleid);
    }

    static void Refill(List<FriendVo> list, f[] records, FriendVoType type)
    {
        list.Clear();
        list.AddRange(records.Select(record => new FriendVo(record, type)));
    }

    static FriendVo? Remove(List<FriendVo> list, Predicate<FriendVo> which)
    {
        var index = list.FindIndex(which);
        if (index < 0) return null;
        var removed = list[index];
        list.RemoveAt(index);
        return removed;
    }
}
