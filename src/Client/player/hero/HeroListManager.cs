using static Client.AttrKeyDefine;

namespace Client;

/// <summary>The player's heroes: who they are, what keeps them busy, and what can be done with them.</summary>
public sealed partial class HeroListManager : BaseManager<HeroListManager>
{
    readonly HeroListPacket m_packet;
    readonly HeroListData m_data = new();

    public HeroListManager()
    {
        m_packet = new HeroListPacket(this);
        regist<HeroListWnd>(WndNameDefine.HEROLIST_WND);
        regist<HeroBatchDecWnd>(WndNameDefine.HEROBATCH_WND);
    }

    static HeroListWnd? Window => PopWindowManager.Instance.getWndByname(WndNameDefine.HEROLIST_WND) as HeroListWnd;

    public List<BaseData> getAllHeroData() => [.. m_data.All];

    /// <summary>None when the player does not own the hero.</summary>
    public BaseData? getHeroDataById(long id) => m_data.getHeroDataById(id);

    public List<BaseData> getHeroDataByProto(int protoid) => Where(hero => hero.getValueInt32(ATTR_PROTOID) == protoid);

    /// <summary>The heroes whom the player has trained or locked.</summary>
    public List<BaseData> getHeroDataLock() =>
        Where(hero => !HeroWorth.IsUntouched(hero) || hero.getValueInt32(ATTR_IS_LOCKED) != 0);

    /// <summary>The heroes who have broken through or awakened.</summary>
    public List<BaseData> getAllHeroUpdateSpecial() =>
        Where(hero => hero.getValueInt32(ATTR_BREAK_TIMES) != 0 || hero.getValueInt32(ATTR_WEAK_TIMES) != 0);

    /// <summary>The heroes who are not out exploring.</summary>
    public List<BaseData> getAllHeroDataInBag()
    {
        var away = ExploreManager.Instance.GetAllInExploreHeroDatas().Select(hero => hero.getValueInt64(ATTR_ID)).ToHashSet();
        return Where(hero => !away.Contains(hero.getValueInt64(ATTR_ID)));
    }

    public List<BaseData> getAllDeathHeroData() => m_data.getAllDeathHeroData();

    /// <summary>For scripts to fill: whether the player has had a hero of this kind.</summary>
    public bool GetIsHadHeroProto(int protoId) => false;

    public List<ChangedAttrs>? getLastChangedAttr(long id) => m_data.getLastChangedAttr(id);

    /// <summary>Lets what the latest update of a hero has changed rise beside its place in a window.</summary>
    /// <param name="onlyAttrKey">0 for all.</param>
    public void flyLastChangedAttrs(long id, int offsetx, int offsety, int onlyAttrKey)
    {
        foreach (var change in getLastChangedAttr(id) ?? [])
        {
            if (onlyAttrKey == 0 || onlyAttrKey == change.key) FlyWordManager.Instance.showAttrTips(change.key, change.changeValue, offsetx, offsety, FlyAttr.ATTR_TYPE.ATTR_KEY);
        }
    }

    public void clearCachedChangeAttrs(long id) => m_data.clearCachedChangeAttrs(id);

    /// <summary>The first thing that keeps a hero busy, apart from those that the caller ignores.</summary>
    /// <param name="ignoreList">Values of <see cref="HeroDefine.HeroStatu"/>.</param>
    public HeroDefine.HeroStatu GetHeroStatu(long heroId, List<int>? ignoreList)
    {
        if (Counts(HeroDefine.HeroStatu.Cure) && TreatManager.Instance.heroInCureRoom(heroId)) return HeroDefine.HeroStatu.Cure;
        if (Counts(HeroDefine.HeroStatu.Explore) && ExploreManager.Instance.GetHeroIsInExplore(heroId)) return HeroDefine.HeroStatu.Explore;
        if (Counts(HeroDefine.HeroStatu.Sally) && SallyManager.Instance.GetHeroIsInSally(heroId)) return HeroDefine.HeroStatu.Sally;
        if (Counts(HeroDefine.HeroStatu.SeriousInjury) && getHeroDataById(heroId)?.getCurHp() == 0) return HeroDefine.HeroStatu.SeriousInjury;
        if (Counts(HeroDefine.HeroStatu.Room) && BuildingManager.Instance.GetHeroIsGarrison(heroId)) return HeroDefine.HeroStatu.Room;
        return HeroDefine.HeroStatu.Normal;

        bool Counts(HeroDefine.HeroStatu state) => IgnoreList(state, ignoreList);
    }

    /// <summary>Whether a state counts.</summary>
    public bool IgnoreList(HeroDefine.HeroStatu state, List<int>? list) => list?.Contains((int)state) != true;

    List<BaseData> Where(Func<BaseData, bool> isWanted) => [.. m_data.All.Where(isWanted)];
}
