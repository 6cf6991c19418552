namespace Client;

/// <summary>The data of the crew from the server. The list objects never change, only their contents.</summary>
public sealed class AutoBenefitData
{
    readonly List<battle_location> m_members = [];
    byte m_fast_tag;
    readonly List<rw> m_collect = [];
    readonly List<int> m_checked_bandids = [];
    readonly List<AutoBenefitTimenodeVo> m_collect_time_nodes = [];

    public void InitData(auto_benefit_init_s2c msg)
    {
        Refill(m_members, msg.members);
        m_fast_tag = msg.fast_tag;
        Refill(m_collect, msg.collect);
        Refill(m_checked_bandids, msg.checked_bandids);
        UpdateCollectTimeNodes(msg.collect_time_nodes);
    }

    public void ReInitData(auto_benefit_reinit_s2c msg) => InitData(msg);

    public void UpdateFastTag(byte tag) => m_fast_tag = tag;

    public void UpdateCollect(IEnumerable<rw> income) => Refill(m_collect, income);

    /// <summary>Replaces the crew. Returns whether it has other members than before. New positions alone do not count.</summary>
    public bool UpdateMembers(IReadOnlyCollection<battle_location> members)
    {
        var isOther = members.Count != m_members.Count || members.Any(member => !m_members.Exists(old => old.heroid == member.heroid));
        Refill(m_members, members);
        return isOther;
    }

    public void UpdateCollectTimeNodes(IEnumerable<auto_benefit_time_node> nodes) => Refill(m_collect_time_nodes, nodes.Select(static node => new AutoBenefitTimenodeVo(node)));

    public bool GetIsCanAutoBenefit() => m_fast_tag == 1;

    public List<rw> GetCollectReward() => m_collect;

    public List<battle_location> GetAllMembers() => m_members;

    public List<AutoBenefitTimenodeVo> GetAllCollectTimeNodes() => m_collect_time_nodes;

    public battle_location? GetMemberByLocation(int index) => m_members.Find(member => member.location == index);

    public bool GetBandIsHadChecked(int bandId) => m_checked_bandids.Contains(bandId);

    public void AddHadCheckBandId(int bandId) => m_checked_bandids.Add(bandId);

    public AutoBenefitTimenodeVo? GetNextCollectTimeNode() => Arrival.Next(m_collect_time_nodes);

    static void Refill<T>(List<T> list, IEnumerable<T> items)
    {
        T[] next = [.. items];
        list.Clear();
        list.AddRange(next);
    }
}
