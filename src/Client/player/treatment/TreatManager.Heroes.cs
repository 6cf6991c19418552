namespace Client;

// Methods that find heroes who need treatment. Callers may change the returned lists, but not the heroes in them.
public sealed partial class TreatManager
{
    /// <summary>Whether the hero has lost health or has wounds.</summary>
    public bool GetNeedBeTreat(BaseData herodata) => herodata.getValueInt64(ATTR_HPMAX) != herodata.getCurHp() || IsWounded(herodata);

    /// <summary>Returns all heroes at home who need treatment, including those in the infirmary.</summary>
    public List<BaseData> getAllNeedTreatHero() =>
        HeroListManager.Instance.getAllHeroDataInBag().FindAll(hero => GetNeedBeTreat(hero) && !SallyManager.Instance.GetHeroIsInSally(hero.getValueInt64(ATTR_ID)));

    /// <summary>Returns all heroes at home who need treatment and are not in the infirmary.</summary>
    public List<BaseData> getAllHeroInBag() => getAllNeedTreatHero().FindAll(hero => !IsInRoom(hero));

    public bool HaveNeedtreatHero() => getAllNeedTreatHero().Count > 0;

    public bool HaveNeedtreatHeroInRoom() => getAllHeroInBag().Count > 0;

    public bool HaveTreatHero() => HeroNeedTreat(getAllHeroInBag());

    /// <summary>
    /// Whether any hero in the list has less than full health, or has wounds. <see cref="GetNeedBeTreat"/> differs in one case: it also returns true
    /// if a hero's health is above the maximum.
    /// </summary>
    public bool HeroNeedTreat(List<BaseData> list) => list.Exists(static hero => hero.GetIsNeedRecover());

    /// <summary>Whether any hero needs a room in the infirmary. Heroes on errands count, too.</summary>
    public bool HavetreatHero() => Waiting(HeroListManager.Instance.getAllHeroDataInBag()).Count > 0;

    public List<BaseData> getAllNeedTreatHeroInExplore() => ExploreManager.Instance.GetAllInExploreHeroDatas().FindAll(GetNeedBeTreat);

    /// <summary>Whether any of the heroes who are exploring needs treatment, which is possible at a camp.</summary>
    public bool GetIsHadCanTreatHeroInExplore() =>
        ExploreManager.Instance.GetAllInExploreHeroDatas().Exists(hero => hero.GetIsNeedRecover() && !IsInRoom(hero));

    /// <summary>Returns those heroes of a list who need treatment and are not in the infirmary.</summary>
    public List<BaseData> Waiting(List<BaseData> heroes) => heroes.FindAll(hero => GetNeedBeTreat(hero) && !IsInRoom(hero));

    /// <summary>
    /// All heroes who need treatment and are not in the infirmary. Heroes at home come before those who are away. In both groups, the heroes with the
    /// smallest share of health left come first.
    /// </summary>
    public List<BaseData> Patients => [.. Waiting(HeroListManager.Instance.getAllHeroData()).OrderByDescending(IsAtHome).ThenBy(HealthFractionOf)];

    /// <summary>From 0 to 1.</summary>
    internal static double HealthFractionOf(BaseData hero) => hero.getCurHp() / (double)Math.Max(1, hero.getValueInt64(ATTR_HPMAX));

    /// <summary>Whether the hero is neither exploring nor on an errand.</summary>
    public static bool IsAtHome(BaseData hero) =>
        hero.getValueInt64(ATTR_ID) is var id && !ExploreManager.Instance.GetHeroIsInExplore(id) && !SallyManager.Instance.GetHeroIsInSally(id);

    /// <summary>
    /// Shows a message that explains why no hero can be treated: either no hero needs it, or those who do are exploring or on errands. Heroes on
    /// errands can still join battles, so they can be healed in the window that opens before a battle.
    /// </summary>
    public void ShowNoPatients()
    {
        var hurt = Patients.FindAll(static hero => !IsAtHome(hero));
        var onErrands = hurt.FindAll(static hero => SallyManager.Instance.GetHeroIsInSally(hero.getValueInt64(ATTR_ID)));
        if (hurt.Count == 0) NotifyError("TREAT_NONNEDCURE_STR");
        else if (onErrands.Count > 0) Tell("TREAT_ON_ERRANDS_STR", onErrands);
        else Tell("TREAT_ALL_AWAY_STR", hurt);

        static void Tell(string key, List<BaseData> heroes) =>
            NotifyError(key, StringUtils.JoinNames(heroes.Select(static hero => Text(HeroUtil.Row(hero)?.namekey ?? ""))));
    }

    static bool IsWounded(BaseData hero) => hero.get(ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    bool IsInRoom(BaseData hero) => heroInCureRoom(hero.getValueInt64(ATTR_ID));
}
