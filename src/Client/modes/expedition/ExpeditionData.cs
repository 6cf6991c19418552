namespace Client;

/// <summary>The state of the expedition, as sent by the server.</summary>
public sealed class ExpeditionData
{
    /// <summary>Used in place of the current site's ID after a new day has ended the expedition.</summary>
    const int NoSite = -1;

    public List<int> p_lucky_hero_protoids { get; } = [];
    public byte p_max_difficulty { get; private set; }
    /// <summary>The difficulty of today's expedition. 0 if none has started.</summary>
    public byte p_cur_difficulty { get; private set; }
    public int p_voted_hero_protoid { get; private set; }
    public List<ExpeditionSiteVo> p_site_list { get; } = [];
    public List<ExpeditionHeroVo> p_heros { get; } = [];
    /// <summary>The ID of the current site. 0 once all sites are passed.</summary>
    public int p_cur_site { get; private set; }
    public List<expedition_mall_bought> p_shoplist { get; private set; } = [];

    public void InitData(expedition_init_s2c msg) =>
        _initData(msg.lucky_hero_protoids, msg.max_difficulty, msg.cur_difficulty, msg.voted_hero_protoid, msg.site_list, msg.heros, msg.cur_site, msg.bought_list);

    public void ReInitData(expedition_reinit_s2c msg) => InitData(msg);

    public void UpdateApplyData(byte cur_difficulty, expedition_site[] site_list, expedition_hero[] heros)
    {
        p_cur_difficulty = cur_difficulty;
        Refill(p_site_list, site_list.Select(static site => new ExpeditionSiteVo(site)));
        Refill(p_heros, heros.Select(static hero => new ExpeditionHeroVo(hero)));
    }

    public void UpdateLuckHeros(int[] lucky_hero_protoids) => Refill(p_lucky_hero_protoids, lucky_hero_protoids);

    public void UpdateMaxDifficulty(byte difficulty) => p_max_difficulty = difficulty;

    public void UpdateCurSite(int cur_site) => p_cur_site = cur_site;

    public void UpdateSiteData(expedition_site sitedata) => SiteOf(sitedata.site)?.UpdateSiteData(sitedata);

    public void UpdateHeros(expedition_hero[] heros)
    {
        foreach (var hero in heros) p_heros.Find(each => each.Id == hero.hero.heroid)?.UpdateHero(hero);
    }

    public void OnDayChange()
    {
        UpdateApplyData(0, [], []);
        (p_cur_site, p_voted_hero_protoid) = (NoSite, 0);
    }

    public void UpdateVotedHeroProtoId(int protoId) => p_voted_hero_protoid = protoId;

    void _initData(int[] lucky, byte max, byte current, int voted, expedition_site[] sites, expedition_hero[] heroes, int site, expedition_mall_bought[] bought)
    {
        UpdateLuckHeros(lucky);
        p_max_difficulty = max;
        p_voted_hero_protoid = voted;
        p_cur_site = site;
        UpdateApplyData(current, sites, heroes);
        p_shoplist = [.. bought];
    }

    static void Refill<T>(List<T> list, IEnumerable<T> with)
    {
        list.Clear();
        list.AddRange(with);
    }

    public List<expedition_mall_bought> getShopData() => p_shoplist;

    public expedition_mall_bought? getShopDatabyId(int id) => p_shoplist.Find(goods => goods.id == id);

    public void AddShopData(expedition_mall_bought data) => p_shoplist.Add(data);

    public void UpdateShopData(expedition_mall_bought data) => getShopDatabyId(data.id)?.count = data.count;

    public void ClearShopData(int[] ids) => p_shoplist.RemoveAll(goods => ids.Contains(goods.id));

    public byte GetMaxDifficulty() => p_max_difficulty;
    public byte GetCurdifficulty() => p_cur_difficulty;
    public List<int> GetLuckHeroProtoIds() => p_lucky_hero_protoids;
    public int GetCurSite() => p_cur_site;
    public int GetCurDifficultyTotalSites() => p_site_list.Count;
    public bool GetSiteIsAllPass() => p_cur_site == 0;
    public ExpeditionSiteVo? SiteOf(int id) => p_site_list.Find(site => site.p_site == id);

    /// <summary>Returns the original list, not a copy, after sorting it.</summary>
    public List<ExpeditionSiteVo> GetAllSites()
    {
        p_site_list.Sort(CompareSite);
        return p_site_list;
    }

    public static int CompareSite(ExpeditionSiteVo one, ExpeditionSiteVo two) => IndexOf(one.p_site).CompareTo(IndexOf(two.p_site));

    /// <summary>The position of a site in the expedition (counted from 1). 0 if there is no such site.</summary>
    internal static int IndexOf(int site) => expedition_site_proto.Instance.FindById(site)?.index ?? 0;

    public int GetHadPassSiteIndex() => GetSiteIsAllPass() ? p_site_list.Count : Math.Max(0, IndexOf(p_cur_site) - 1);

    [ForScripts] public int GetCurrentSiteIndex() => GetSiteIsAllPass() ? p_site_list.Count : IndexOf(p_cur_site);

    public string GetHadPassSiteShowStr() => Text(expedition_difficulty_proto.Instance.FindById(p_cur_difficulty)?.name)
        + Text("COMMON_KUOHAN_STR", Text("COMMON_FENHAO_STR", GetHadPassSiteIndex(), GetCurDifficultyTotalSites()));

    public long GetTotalMaxHp() => p_heros.Sum(static hero => hero.p_herodata.getValueInt64(ATTR_HPMAX));
    public long GetTotalCurHp() => p_heros.Sum(static hero => hero.p_herodata.getCurHp());
    public ExpeditionHeroVo? GetRestShowHeroData() => p_heros.FirstOrDefault();
    public BaseData? GetHeroData(long heroId) => p_heros.Find(hero => hero.Id == heroId)?.p_herodata;
    public List<ExpeditionHeroVo> GetAllNeedRecoverHeros() => p_heros.FindAll(static hero => hero.p_herodata.GetIsNeedRecover());
    public List<ExpeditionHeroVo> GetAllHeroStatusData() => p_heros;
    public bool GetAllHeroIsDead() => p_heros.TrueForAll(static hero => hero.GetIsDead());
}
