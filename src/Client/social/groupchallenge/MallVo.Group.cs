namespace Client;

// An item in Undertown's shop, which is sold for Team Marks. Players can only buy it after the story has unlocked the entrance to which the item
// belongs.
public sealed partial class MallVo
{
    public MallVo(group_challenge_mall_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricecount, row.pricetype, GroupChallengeManager.Instance.GetHadBoughtTimes, GroupChallengeManager.Instance.send_group_challenge_mall_buy_c2s)
    {
        (p_limittype, p_limitcount) = (MallLimitType.DAY, row.pricetimes);
        p_isLock = GroupChallengeManager.Instance.GetIsLocked(row.area);
        if (p_isLock) p_LockStr = Text("GROUP_MALLUNLOCK_STR", GroupChallengeManager.Instance.getEntracneStr(row.area));
    }
}
