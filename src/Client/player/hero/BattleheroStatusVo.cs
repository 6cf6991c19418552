namespace Client;

/// <summary>
/// A hero in a line-up: one of the player's own heroes, a hero described by a server message, or a helper that the game lends to the player.
/// </summary>
public sealed class BattleheroStatusVo
{
    const byte NormalMood = 2;

    BaseData? m_herodata;

    public BattleheroStatusVo() { }

    public BattleheroStatusVo(battle_hero_status msg)
    {
        (p_heroid, p_mood) = (msg.heroid, msg.mood);
        if (msg.attrs.Length > 0) m_herodata = new BaseData(msg.hero, msg.attrs);
    }

    /// <summary>
    /// Creates an entry for one of the player's own heroes. Stores only the hero's ID, and looks up the hero's data each time, so that the entry
    /// never shows a hero that the player no longer has.
    /// </summary>
    public BattleheroStatusVo(BaseData herodata) => (p_heroid, p_mood) = (herodata.getValueInt64(AttrKeyDefine.ATTR_ID), NormalMood);

    public BattleheroStatusVo(AdventureAssistVo assist)
    {
        m_herodata = assist.ToHero();
        if (m_herodata is null) LoggerHelper.Error($"there is no helper {assist.p_assist_id}");
        (p_heroid, p_mood) = (assist.p_assist_id, NormalMood);
    }

    public long p_heroid { get; private set; }

    public byte p_mood { get; set; }

    /// <summary>The hero's data. Null once the player no longer has the hero.</summary>
    public BaseData? p_herodata => m_herodata ?? HeroListManager.Instance.getHeroDataById(p_heroid);

    public void InitWithHeroData(BaseData herodata)
    {
        p_heroid = herodata.getValueInt64(AttrKeyDefine.ATTR_ID);
        p_mood = NormalMood;
        m_herodata = herodata;
    }

    public bool GetIsDead() => p_herodata?.getCurHp() == 0;

    public bool GetIsFullHp() => p_herodata is { } hero && hero.getCurHp() == hero.getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    /// <summary>Whether the hero belongs to the player. False for helpers.</summary>
    public bool GetIsSelfHero() => p_herodata?.getValueInt32(AttrKeyDefine.ATTR_HERO_TYPE) != CreatureDefine.HEROTYPE_ASSIST;

    public bool GetNeedBeTreat() => GetIsSelfHero() && p_herodata is { } hero && TreatManager.Instance.GetNeedBeTreat(hero);
}
