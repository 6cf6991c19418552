namespace Client;

/// <summary>The infirmary. The player has no rooms yet.</summary>
public sealed partial class TreatManager : BaseManager<TreatManager>
{
    readonly List<TreatVo> m_data = [];

    /// <summary>All rooms, those of one building together.</summary>
    public List<TreatVo> getAllData() => m_data;

    /// <summary>The room in which a hero lies.</summary>
    public TreatVo? getTreatVobyHeroID(long heroid)
    {
        // Lists ask for every hero that comes into view, so a loop in place of a lambda.
        foreach (var room in m_data)
        {
            if (room.p_heroid == heroid) return room;
        }
        return null;
    }

    public bool heroInCureRoom(long heroid) => getTreatVobyHeroID(heroid) is not null;

    /// <summary>Somebody is being cured in a building.</summary>
    public bool GetIsTreatIngByBuilingId(int buildingId) => m_data.Exists(room => room.p_buildingid == buildingId && room.p_heroid != 0);

    public bool GetIsTreatingHeroId(long heroId) => heroInCureRoom(heroId);

    /// <summary>Tells that somebody lies in the infirmary, and offers the way there.</summary>
    public void ShowCureTip() => OfferInfirmary("HEROSTATTU_CURE_STR", "EXPLORE_PREPARE_TREATING_TIP");

    /// <summary>Offers the way to the infirmary.</summary>
    /// <param name="question">The key of the text that asks.</param>
    /// <param name="missing">The key of what is told while there is none.</param>
    public void OfferInfirmary(string question, string missing)
    {
        if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.TREATMENT) is not { } infirmary)
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey(missing);
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = LanguageManager.Instance.getLanStr(question),
            btnLeftFunc = _ => PopWindowManager.Instance.OpenOrTell(WndNameDefine.CUREROOM_WND, infirmary.p_id),
        });
    }

    /// <summary>An ailment as the skill that it works like.</summary>
    public BaseSkillData? getUnusualSkill(int type, int level) =>
        unusual_level_proto.Instance.Find($"{type}_{level}") is { } row ? SkillManager.Instance.createSkillData(row.skillId, level, null) : null;

    /// <summary>Hurt or wounded.</summary>
    public bool GetNeedBeTreat(BaseData hero) =>
        hero.getValueInt64(AttrKeyDefine.ATTR_HPMAX) != hero.getCurHp() || hero.get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    /// <summary>Somebody at home needs it.</summary>
    public bool HaveTreatHero() => HeroListManager.Instance.getAllHeroDataInBag().Exists(GetNeedBeTreat);

    /// <summary>Opens the first room that is free, else the first.</summary>
    public void OpenTreatWnd()
    {
        const int treat = 0;
        if ((m_data.Find(room => room.p_heroid == 0) ?? m_data.FirstOrDefault()) is { } room) PopWindowManager.Instance.open(WndNameDefine.TREAT_WND, [treat, room.p_buildingid, room.p_buildindex]);
        else FlyWordManager.Instance.showNotOpen();
    }

    /// <summary>One of the explorers could be cured on the way. Nobody carries remedies yet.</summary>
    public bool GetIsHadCanTreatHeroInExplore() => false;

    /// <summary>Cures explorers with the remedies of a camp.</summary>
    public void OpenTreatMent(int left) => FlyWordManager.Instance.showNotOpen();
}
