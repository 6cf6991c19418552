namespace Client;

/// <summary>The chests that glory has opened.</summary>
public sealed class AchieveData
{
    readonly List<int> rewardlist = [];

    public void initReward(int[] recved_list)
    {
        rewardlist.Clear();
        rewardlist.AddRange(recved_list);
    }

    public void addReward(int id) => rewardlist.Add(id);

    public List<int> GetAllRewards() => rewardlist;

    public bool haveDate(int m_protoid) => rewardlist.Contains(m_protoid);

    /// <summary>Whether there is glory enough for a chest that is still closed.</summary>
    public bool haverewardList()
    {
        var points = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT);
        return achieve_box_proto.Instance._table.Any(row => points >= row.needpoint && !haveDate(row.Number));
    }
}
