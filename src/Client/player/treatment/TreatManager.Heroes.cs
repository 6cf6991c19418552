using static Client.AttrKeyDefine;

namespace Client;

// Who needs a cure. The lists are new ones, with the records of the heroes themselves.
public sealed partial class TreatManager
{
    /// <summary>Hurt or wounded.</summary>
    public bool GetNeedBeTreat(BaseData herodata) => herodata.getValueInt64(ATTR_HPMAX) != herodata.getCurHp() || IsWounded(herodata);

    /// <summary>Everybody in the town, also those in bed.</summary>
    public List<BaseData> getAllNeedTreatHero() =>
        HeroListManager.Instance.getAllHeroDataInBag().FindAll(hero => GetNeedBeTreat(hero) && !SallyManager.Instance.GetHeroIsInSally(hero.getValueInt64(ATTR_ID)));

    /// <summary>The same without those in bed.</summary>
    public List<BaseData> getAllHeroInBag() => getAllNeedTreatHero().FindAll(hero => !IsInRoom(hero));

    public bool HaveNeedtreatHero() => getAllNeedTreatHero().Count > 0;

    public bool HaveNeedtreatHeroInRoom() => getAllHeroInBag().Count > 0;

    public bool HaveTreatHero() => HeroNeedTreat(getAllHeroInBag());

    /// <summary>More health than there can be is no harm here.</summary>
    public bool HeroNeedTreat(List<BaseData> list) => list.Exists(static hero => hero.GetIsNeedRecover());

    /// <summary>Somebody could be put to bed. Whoever is away on a mission counts.</summary>
    public bool HavetreatHero() => Waiting(HeroListManager.Instance.getAllHeroDataInBag()).Count > 0;

    public List<BaseData> getAllNeedTreatHeroInExplore() => ExploreManager.Instance.GetAllInExploreHeroDatas().FindAll(GetNeedBeTreat);

    /// <summary>One of the explorers could be cured on the way.</summary>
    public bool GetIsHadCanTreatHeroInExplore() => ExploreManager.Instance.GetAllInExploreHeroDatas().Exists(hero => hero.GetIsNeedRecover() && !IsInRoom(hero));

    /// <summary>Those of some heroes who need a cure and lie in no room.</summary>
    public List<BaseData> Waiting(List<BaseData> heroes) => heroes.FindAll(hero => GetNeedBeTreat(hero) && !IsInRoom(hero));

    /// <summary>Whoever is hurt and in no room, those at home first and the weakest of them before all others.</summary>
    public List<BaseData> Patients => [.. Waiting(HeroListManager.Instance.getAllHeroData()).OrderByDescending(IsAtHome).ThenBy(HealthOf)];

    /// <summary>How much of it he has left, up to 1.</summary>
    internal static double HealthOf(BaseData hero) => hero.getCurHp() / (double)Math.Max(1, hero.getValueInt64(ATTR_HPMAX));

    /// <summary>Neither on the road nor on an errand.</summary>
    public static bool IsAtHome(BaseData hero) => hero.getValueInt64(ATTR_ID) is var id && !ExploreManager.Instance.GetHeroIsInExplore(id) && !SallyManager.Instance.GetHeroIsInSally(id);

    /// <summary>Says why nobody can be healed: all are well, or whoever is hurt has not come home yet. Those on errands still come along to fights, and are healed before one.</summary>
    public void ShowNoPatients()
    {
        var hurt = Patients.FindAll(static hero => !IsAtHome(hero));
        var onErrands = hurt.FindAll(static hero => SallyManager.Instance.GetHeroIsInSally(hero.getValueInt64(ATTR_ID)));
        if (hurt.Count == 0) FlyWordManager.Instance.showSystemErrorTips("TREAT_NONNEDCURE_STR");
        else if (onErrands.Count > 0) Tell("TREAT_ON_ERRANDS_STR", onErrands);
        else Tell("TREAT_ALL_AWAY_STR", hurt);

        static void Tell(string key, List<BaseData> heroes) =>
            FlyWordManager.Instance.showSystemTipsErrorStr(Text(key, string.Join(", ", heroes.Select(static hero => Text(HeroUtil.Row(hero)?.namekey ?? "")))));
    }

    static bool IsWounded(BaseData hero) => hero.get(ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    bool IsInRoom(BaseData hero) => heroInCureRoom(hero.getValueInt64(ATTR_ID));
}
