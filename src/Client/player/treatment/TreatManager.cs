namespace Client;

/// <summary>The infirmary. The player has no rooms yet.</summary>
public sealed partial class TreatManager : BaseManager<TreatManager>
{
    readonly List<TreatVo> m_data = [];

    /// <summary>All rooms, those of one building together.</summary>
    public List<TreatVo> getAllData() => m_data;

    /// <summary>The room in which a hero lies.</summary>
    public TreatVo? getTreatVobyHeroID(long heroid) => m_data.Find(room => room.p_heroid == heroid);

    public bool heroInCureRoom(long heroid) => getTreatVobyHeroID(heroid) is not null;

    /// <summary>Somebody is being cured in a building.</summary>
    public bool GetIsTreatIngByBuilingId(int buildingId) => m_data.Exists(room => room.p_buildingid == buildingId && room.p_heroid != 0);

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
}
