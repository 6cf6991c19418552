namespace Client;

/// <summary>The achievement chests that the player has opened.</summary>
public sealed class AchieveData
{
    readonly List<int> rewardlist = [];

    public void initReward(int[] recved_list)
    {
        rewardlist.Clear();
        rewardlist.AddRange(recved_list);
    }

    public void addReward(int id) => rewardlist.Add(id);

    [ForScripts] public List<int> GetAllRewards() => rewardlist;

    public bool haveDate(int m_protoid) => rewardlist.Contains(m_protoid);

    /// <summary>The closed chests for which the player has enough achievement points.</summary>
    internal IEnumerable<int> Ready =>
        achieve_box_proto.Instance._table.Where(static row => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_ACHIEVE_POINT) >= row.needpoint)
            .Select(static row => row.Number).Where(chest => !haveDate(chest));

    public bool haverewardList() => Ready.Any();
}
