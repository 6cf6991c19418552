using static Shared.ExploreDefine;

namespace Client;

/// <summary>The number of times that a level was won.</summary>
public sealed class ExploreSectionPassVo(explore_section_pass_data data)
{
    public int p_section { get; } = data.section;
    public int p_pass_count { get; private set; } = data.pass_count;

    public void UpdatePassCount(int count) => p_pass_count = count;
}

/// <summary>The heroes of the player's latest team of a certain size. The game remembers one team for each size.</summary>
public sealed class ExploreRecordHeroVo
{
    public byte p_member_count { get; private set; }
    public List<long> p_heroIds { get; private set; } = [];

    public ExploreRecordHeroVo(explore_member_count_heroids record) => UpdateRecordHero(record);

    public void UpdateRecordHero(explore_member_count_heroids record) => (p_member_count, p_heroIds) = (record.member_count, [.. record.heroids]);
}

/// <summary>An item that the team has won in this level.</summary>
public sealed class ExploreTrophyVo
{
    public ushort p_index { get; private set; }
    public int p_item_protoid { get; private set; }
    public int p_item_count { get; private set; }
    public int p_timestamp { get; private set; }

    public ExploreTrophyVo(explore_trophy trophy) => UpdateTrophy(trophy);

    public void UpdateTrophy(explore_trophy trophy)
    {
        p_index = trophy.index;
        p_item_protoid = trophy.item_protoid;
        p_item_count = trophy.item_count;
        p_timestamp = trophy.timestamp;
    }
}

/// <summary>An item that the travelling shop sells, and its price today. The ID is that of a row in rand_mall_proto.</summary>
public sealed class ExploreStarMallGoodsVo(explore_star_mall_goods goods)
{
    const byte BoughtTag = 1;

    public int p_id { get; } = goods.id;
    public int p_price { get; } = goods.price;
    public byte p_bought_tag { get; private set; } = goods.bought_tag;

    public void SetHadBought() => p_bought_tag = BoughtTag;
    public bool GetHadBought() => p_bought_tag == BoughtTag;
}

/// <summary>The event at the team's site, as received from the server.</summary>
public sealed record ExploreEnterSiteData(EnterSiteActionType p_type, base_message p_sitedata);

/// <summary>A move of the team that the map has not shown yet.</summary>
public sealed record ExploreUpdateCurSuitData(int p_cur_suitId, int p_cur_suittype, int p_update_type);

/// <summary>The data of the window in which the player chooses the team for a level.</summary>
public sealed class ExplorePrepareWndData(explore_section_prepare_s2c msg)
{
    public int p_section { get; } = msg.section;
    public List<BattleheroStatusVo> p_allheros { get; } = [.. msg.all_hero_moods.Select(static hero => new BattleheroStatusVo(hero))];
    public List<int> p_lucky_protoids { get; } = [.. msg.lucky_protoids];

    public BattleheroStatusVo? GetHeroData(long heroId) => p_allheros.Find(hero => hero.p_heroid == heroId);
}

/// <summary>Found items, of which the player can take one.</summary>
/// <param name="p_onlynewTip">Whether the window only shows the items. If so, the player's choice is not sent to the server.</param>
public sealed record ExploreStuffActionWndData(EXPLORE_STUFF_ACTION_TYPE p_actiontype, List<int> p_stuff_ids, bool p_onlynewTip)
{
    public ExploreStuffActionWndData(explore_new_stuff_s2c msg) : this(EXPLORE_STUFF_ACTION_TYPE.SINGLE, [msg.stuff_id], false) { }

    public ExploreStuffActionWndData(explore_stuff_options_s2c msg) : this(EXPLORE_STUFF_ACTION_TYPE.CHOOSE, [.. msg.stuff_protoids], false) { }
}
