namespace Client;

/// <summary>The server's data about the Barge's crew. Updates change the contents of the lists, but never replace the list objects.</summary>
public sealed class AutoBenefitData
{
    readonly List<battle_location> m_members = [];
    byte m_fast_tag;
    readonly List<rw> m_collect = [];
    readonly List<int> m_checked_bandids = [];
    readonly List<AutoBenefitTimenodeVo> m_collect_time_nodes = [];

    public void InitData(auto_benefit_init_s2c msg)
    {
        m_members.Refill(msg.members);
        m_fast_tag = msg.fast_tag;
        m_collect.Refill(msg.collect);
        m_checked_bandids.Refill(msg.checked_bandids);
        UpdateCollectTimeNodes(msg.collect_time_nodes);
    }

    public void ReInitData(auto_benefit_reinit_s2c msg) => InitData(msg);

    public void UpdateFastTag(byte tag) => m_fast_tag = tag;

    public void UpdateCollect(IEnumerable<rw> income) => m_collect.Refill(income);

    /// <summary>Replaces the crew. Returns whether its heroes have changed, and not just their positions.</summary>
    public bool UpdateMembers(IReadOnlyCollection<battle_location> members)
    {
        var isOther = members.Count != m_members.Count || members.Any(member => !m_members.Exists(old => old.heroid == member.heroid));
        m_members.Refill(members);
        return isOther;
    }

    public void UpdateCollectTimeNodes(IEnumerable<auto_benefit_time_node> nodes) =>
        m_collect_time_nodes.Refill(nodes.Select(static node => new AutoBenefitTimenodeVo(node)));

    public bool GetIsCanAutoBenefit() => m_fast_tag == 1;

    public List<rw> GetCollectReward() => m_collect;

    public List<battle_location> GetAllMembers() => m_members;

    public List<AutoBenefitTimenodeVo> GetAllCollectTimeNodes() => m_collect_time_nodes;

    public battle_location? GetMemberByLocation(int index) => m_members.Find(member => member.location == index);

    public bool GetBandIsHadChecked(int bandId) => m_checked_bandids.Contains(bandId);

    public void AddHadCheckBandId(int bandId) => m_checked_bandids.Add(bandId);

    public AutoBenefitTimenodeVo? GetNextCollectTimeNode() => Arrival.Next(m_collect_time_nodes);
}

/// <summary>A boat with one of the crew's heroes. It either returns with goods or leaves for the first time.</summary>
public sealed class AutoBenefitTimenodeVo : Arrival
{
    /// <summary>The ID of the hero's row. 0 if the hero is unknown.</summary>
    public int p_hero_protoid;
    public string p_showname;

    public AutoBenefitTimenodeVo(auto_benefit_time_node node)
    {
        p_second = node.second;
        p_hero_protoid = node.hero_protoid;
        p_rewards = [.. node.rewards];
        p_showname = NameOf(p_hero_protoid);
    }

    public AutoBenefitTimenodeVo(int heroProto, int time)
    {
        p_isfirstgoout = true;
        p_hero_protoid = heroProto;
        p_second = time;
        p_showname = NameOf(heroProto);
    }

    [ForScripts] public int GetLeftFlyTime() => Math.Max(0, SecondsLeft);

    static string NameOf(int hero) => LanguageManager.Instance.getLanStr(HeroUtil.Row(hero)?.namekey ?? "AUTO_BENEFIT_MYSTIC_STR");
}
