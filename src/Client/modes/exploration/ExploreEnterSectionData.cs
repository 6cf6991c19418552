using static Shared.ExploreDefine;

namespace Client;

/// <summary>The state of the level in progress.</summary>
public sealed partial class ExploreEnterSectionData
{
    public int p_section { get; }
    public ExploreFloorData p_floor_data { get; }
    public int p_cur_site { get; private set; }
    public List<BattleheroStatusVo> p_hero_status_list { get; }
    public List<ExploreTrophyVo> p_trophies { get; } = [];
    public ExploreStuffVo p_explore_stuff { get; }
    /// <summary>The items that the team has found in this level. They help the team until the level ends.</summary>
    public List<ExploreStuffVo> p_additions { get; } = [];
    public int p_hero_relived_times { get; private set; }
    /// <summary>Whether the level has ended, won or lost.</summary>
    public bool p_ispassed { get; private set; }
    public byte p_is_success { get; private set; }

    public ExploreEnterSectionData(explore_enter_section_s2c msg)
    {
        p_section = msg.section;
        p_floor_data = new ExploreFloorData(msg.floor_data);
        p_cur_site = msg.cur_site;
        p_hero_relived_times = msg.hero_relived_times;
        p_hero_status_list = [.. msg.hero_status_list.Select(static hero => new BattleheroStatusVo(hero))];
        AddTrophyList(msg.trophies);
        p_explore_stuff = new ExploreStuffVo(msg.stuff);
        foreach (var addition in msg.additions) AddAddition(addition);
    }

    public void UpdateCurSite(int site) => p_cur_site = site;
    public void AddVisitedSite(int site) => p_floor_data.AddVisitedSite(site);
    public void UpdateHeroRelivedTimes(int times) => p_hero_relived_times = times;
    public void SetHadPassed(byte isSuccess) => (p_ispassed, p_is_success) = (true, isSuccess);

    public void UpdateEnterNewfloor(explore_enter_new_floor_s2c msg)
    {
        p_floor_data.UpdateFloorData(msg.floor_data);
        UpdateCurSite(msg.cur_site);
    }

    public ExploreStuffVo AddAddition(explore_stuff stuff)
    {
        var added = new ExploreStuffVo(stuff);
        p_additions.Add(added);
        return added;
    }

    public void UpdateAddition(explore_stuff stuff) => p_additions.Find(held => held.p_id == stuff.id)?.UpdateExploreStuff(stuff);

    public void DelAddition(byte id)
    {
        var index = p_additions.FindIndex(held => held.p_id == id);
        if (index >= 0) p_additions.RemoveAt(index);
    }

    public void AddTrophyList(IEnumerable<explore_trophy> trophies) => p_trophies.AddRange(trophies.Select(static trophy => new ExploreTrophyVo(trophy)));

    public void UpdateTrophyList(IEnumerable<explore_trophy> trophies)
    {
        foreach (var trophy in trophies) p_trophies.Find(held => held.p_index == trophy.index)?.UpdateTrophy(trophy);
    }

    public bool GetHadPassed() => p_ispassed;
    public bool GetIsPassedSuc() => p_is_success == 1;

    /// <summary>Whether the team won with hardly any health left.</summary>
    public bool GetIsJustPass() => GetTotalCurHp() * 1000 <= GetTotalMaxHp() * ExploreManager.Instance.GetCommnoValue(EXPLORE_COMMON_JUST_PASS_KEY);

    public List<BattleheroStatusVo> GetAllHeroStatusData() => p_hero_status_list;
    public bool GetHeroIsInExplore(long heroId) => p_hero_status_list.Exists(hero => hero.p_heroid == heroId);
    public long GetTotalMaxHp() => p_hero_status_list.Sum(static hero => hero.p_herodata?.getValueInt64(AttrKeyDefine.ATTR_HPMAX) ?? 0);
    public long GetTotalCurHp() => p_hero_status_list.Sum(static hero => hero.p_herodata?.getCurHp() ?? 0);
    public bool GetIsHadCanCure() => p_hero_status_list.Exists(static hero => hero.p_herodata is { } data && data.getCurHp() != 0 && hero.GetNeedBeTreat());
    [ForScripts] public int GetHeroRelivedTimes() => p_hero_relived_times;
    public bool GetIsHadEquipedStuff(int stuffId) => p_additions.Exists(held => held.p_stuff_id == stuffId);
    public int GetEquipedStuffCount(int stuffId) => p_additions.Find(held => held.p_stuff_id == stuffId)?.p_points ?? 0;

    public bool GetIsPassSite(int site) => p_floor_data.GetIsVisitedSite(site);
    public bool GetIsCurrentSite(int site) => site == p_cur_site;
    bool IsReached(int site) => GetIsCurrentSite(site) || GetIsPassSite(site);

    /// <summary>Whether the team can move to the site now.</summary>
    public bool GetConnectCurSitAndUnVisite(int site)
    {
        if (IsReached(site) || ExploreFloorData.ColumnOf(site) < ExploreFloorData.ColumnOf(p_cur_site)) return false;
        return p_floor_data.Routes.Exists(route => ExploreFloorData.SitesOf(route) is var (a, b) && (a == p_cur_site && b == site || a == site && b == p_cur_site));
    }

    public bool GetIsPassRoute(int route)
    {
        var (first, second) = ExploreFloorData.SitesOf(route);
        int[] visited = [.. p_floor_data.p_visited_sites.Append(p_cur_site).Distinct().OrderBy(ExploreFloorData.ColumnOf)];
        return visited.Zip(visited.Skip(1)).Any(step => step == (first, second) || step == (second, first));
    }

    /// <summary>Whether the team can take this route now.</summary>
    public bool GetIsWillGoPassRoute(int route) =>
        ExploreFloorData.SitesOf(route) is var (a, b) && (GetIsCurrentSite(a) && GetConnectCurSitAndUnVisite(b) || GetIsCurrentSite(b) && GetConnectCurSitAndUnVisite(a));

    /// <summary>The type of a site, or 0 if the site is not on this floor.</summary>
    public byte GetSiteType(int site) => p_floor_data.p_sites.Find(each => each.p_site == site)?.p_type ?? 0;

    public bool GetCurrentIsStart() => GetSiteType(p_cur_site) == EXPLORE_SITE_START;
    public bool GetCurrentIsBoss() => GetSiteType(p_cur_site) == EXPLORE_SITE_BOSS;
    public bool GetCurrentIsEndSite() => GetSiteType(p_cur_site) is EXPLORE_SITE_BOSS or EXPLORE_SITE_TRANSPORT;

    /// <summary>Whether the team has made its first move in this level.</summary>
    public bool HasMoved => GetCurrentFloorIndex() > 1 || p_floor_data.p_visited_sites.Count > 1;

    List<int> Floors => explore_section_proto.Instance.FindById(p_section)?.floors ?? [];

    /// <summary>The number of the current floor (counted from 1). 0 if the floor is not part of the level.</summary>
    public int GetCurrentFloorIndex() => Floors.IndexOf(p_floor_data.p_floor) + 1;
    public string GetCurFloorShowStr() => Text("COMMON_FENHAO_STR", GetCurrentFloorIndex(), Floors.Count);
}
