namespace Client;

// An item in the arena's shop. Players pay with Honour, and need a certain arena grade to buy the best items.
public sealed partial class MallVo
{
    public MallVo(mirror_mall_protoItem row)
        : this(row.id, row.goodId, row.good_count, row.cost_num, ResourceTypeDefine.HONOR, MirrorManager.Instance.GetHadBoughtTimes, MirrorManager.Instance.send_mirror_mall_buy_c2s)
    {
        (p_limittype, p_limitcount) = (MallLimitType.WEAK, row.limit_times);
        p_isLock = MirrorManager.Instance.GetGrade() < row.need_grade;
        if (p_isLock) p_LockStr = Text("MIRROR_SHOP_NEED_GRADE_STR", Text(mirror_grade_proto.Instance.FindById(row.need_grade)?.name));
    }
}
