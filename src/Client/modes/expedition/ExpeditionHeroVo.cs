namespace Client;

/// <summary>A hero on the expedition. The expedition uses a copy, so its health and wounds do not affect the hero at home.</summary>
public sealed class ExpeditionHeroVo(expedition_hero msg)
{
    public BaseData p_herodata { get; } = new(msg.hero, msg.attrs);

    public long Id => p_herodata.getValueInt64(ATTR_ID);

    public void UpdateHero(expedition_hero msg) => p_herodata.UpdateDisplayHero(msg.hero, msg.attrs);

    public bool GetIsDead() => p_herodata.getCurHp() == 0;

    /// <summary>
    /// Returns the data for the hero's card. The hero's mood shows whether this is one of the lucky heroes, who are stronger on expeditions.
    /// </summary>
    public BattleheroStatusVo Status()
    {
        var entry = new BattleheroStatusVo();
        entry.InitWithHeroData(p_herodata);
        entry.p_mood = ExpeditionManager.Instance.GetMoodFunc(entry);
        return entry;
    }
}
