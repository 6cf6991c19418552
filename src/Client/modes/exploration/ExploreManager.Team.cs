namespace Client;

// The team and the level in progress.
public sealed partial class ExploreManager
{
    /// <summary>Whether the player is in an exploration level at the moment. False while the level is paused.</summary>
    public bool GetIsExploreScene() => m_sectiondata is not null;
    [ForScripts] public int GetCurenv() => m_sectiondata?.p_floor_data.p_env ?? 0;
    [ForScripts] public bool GetCurSectionIsPass() => m_sectiondata is { } section && GetLevelIsPass(section.p_section);

    public bool GetIsPassRoute(int route) => m_sectiondata?.GetIsPassRoute(route) == true;
    public bool GetIsWillGoPassRoute(int route) => m_sectiondata?.GetIsWillGoPassRoute(route) == true;
    public bool GetIsPassSite(int site) => m_sectiondata?.GetIsPassSite(site) == true;
    public bool GetIsCurrentSite(int site) => m_sectiondata?.GetIsCurrentSite(site) == true;
    [ForScripts] public List<int> GetRouteTwoSites(int route) => ExploreFloorData.SitesOf(route) is var (first, second) ? [first, second] : [];

    public bool GetIsHadCanCure() => m_sectiondata?.GetIsHadCanCure() == true;
    public long GetTotalMaxHp() => m_sectiondata?.GetTotalMaxHp() ?? 0;
    public bool IsTeamRested => ExploreDefine.IsRested(GetTotalCurHp(), GetTotalMaxHp());
    public long GetTotalCurHp() => m_sectiondata?.GetTotalCurHp() ?? 0;
    public bool GetIsHadEquipedStuff(int stuff) => m_sectiondata?.GetIsHadEquipedStuff(stuff) == true;

    public int GetEquipedStuffCount(int stuff) => m_sectiondata?.GetEquipedStuffCount(stuff) ?? 0;
    public List<ExploreTrophyVo> GetAllTrophyDatas() => m_sectiondata?.p_trophies ?? [];

    /// <summary>The heroes of the exploring team. Each entry contains a hero's data and mood.</summary>
    public List<BattleheroStatusVo> GetAllHeroStatusData() => m_sectiondata?.GetAllHeroStatusData() ?? m_data.GetAllHeroStatusData();
    public bool GetHeroIsInExplore(long heroId) => m_sectiondata?.GetHeroIsInExplore(heroId) ?? m_data.GetHeroIsInExplore(heroId);

    public List<BaseData> GetAllInExploreHeroDatas() =>
        [.. GetAllHeroStatusData().Select(static hero => HeroListManager.Instance.getHeroDataById(hero.p_heroid)).OfType<BaseData>()];

    /// <summary>The name of the chapter that unlocks a team slot. Empty if the team already has this slot in the current level.</summary>
    public string SlotUnlockText(int position) =>
        m_sectiondata is { } section && SectionRow(section.p_section) is { } level ? SlotUnlockText(position, level) : "";

    /// <summary>
    /// Returns the name of the chapter that unlocks this team slot at the given level's difficulty. Empty if the slot is already available in this
    /// level. The difficulty matters, since higher difficulties start with more slots.
    /// </summary>
    public static string SlotUnlockText(int position, explore_section_protoItem level) =>
        level.maxjoin_num < position && explore_section_proto.Instance._table.Find(row => row.difficulty == level.difficulty && row.maxjoin_num >= position) is { } first
            ? Text("EXPLORE_CHAPTER_INDEX_STR", first.own_chapter) : "";

    /// <summary>The price, in gold, of reviving the next fallen hero. It rises with each hero revived in this level.</summary>
    public int GetHeroRelivedCost()
    {
        if (m_sectiondata is not { } section) return 0;
        var costs = explore_hero_relive_cost_proto.Instance;
        return (costs.FindById(section.p_hero_relived_times + 1) ?? costs.Find("0"))?.cost_value ?? 0;
    }
}
