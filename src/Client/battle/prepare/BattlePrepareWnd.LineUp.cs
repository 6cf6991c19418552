namespace Client;

// The chosen heroes and their positions. Heroes fill the first positions without gaps.
public partial class BattlePrepareWnd
{
    [Node("rightbottom/challengeBtn/effectnode")] Node m_challengeeffectnode;

    /// <summary>The chosen heroes, in the order in which they were chosen.</summary>
    readonly List<BattleheroStatusVo> m_hadchoosedheros = [];
    BaseHeroSelectShowCellData[] slots = [];

    public int GetHadChooseHeroNums() => m_hadchoosedheros.Count;
    public bool GetIsHadChoosedHeroId(long heroId) => m_hadchoosedheros.Exists(hero => hero.p_heroid == heroId);
    public bool GetIsChooseHero(BattleheroStatusVo hero) => GetIsHadChoosedHeroId(hero.p_heroid);
    public bool GetIsHadChoosedSameProto(BattleheroStatusVo hero) => m_hadchoosedheros.Exists(other => ProtoOf(other) == ProtoOf(hero));
    public bool OnGetIsLocked(int index) => index > MaxHeroes;

    public static BattleheroStatusVo? GetBattleheroStatusVo(List<BattleheroStatusVo> list, long heroId) => list.Find(hero => hero.p_heroid == heroId);

    /// <summary>Compares heroes by their default order in battle.</summary>
    public static int SortByGoBattleOrder(BattleheroStatusVo a, BattleheroStatusVo b) => ReferenceEquals(a, b) ? 0 : OrderOf(a).CompareTo(OrderOf(b));

    static int ProtoOf(BattleheroStatusVo hero) => hero.p_herodata?.getValueInt32(ATTR_PROTOID) ?? 0;
    static int TrendOf(BattleheroStatusVo hero) => HeroUtil.Row(ProtoOf(hero))?.trend ?? 0;
    static int OrderOf(BattleheroStatusVo hero) => HeroUtil.Row(ProtoOf(hero))?.order ?? 0;

    void ClearLineUp()
    {
        m_hadchoosedheros.Clear();
        slots = [.. Enumerable.Range(1, Math.Max(DefaultSlotCount, MaxHeroes)).Select(static number => new BaseHeroSelectShowCellData(number))];
        m_herogrid.SetData([.. slots]);
        OnLineUpChanged();
    }

    void OnLineUpChanged()
    {
        m_challengeeffectnode.Active = m_hadchoosedheros.Count == MaxHeroes;
        OnChoosedHeroChange();
        _updateTreatmentVisible();
    }

    public void OnChoosedHeroChange() => _initFightValue();

    public void OnChooseCell(BaseHeroWithStateChooseCell cell) =>
        OnChooseCellData((BattleheroStatusVo)cell.GetData()!, fromclickUI: true, auto: false, needorder: true);

    /// <summary>Adds a hero to the line-up, or removes a hero who is in it.</summary>
    /// <param name="fromclickUI">Whether to show a dialog if the hero is not available. In this dialog, the player can call back or revive the hero.</param>
    /// <param name="auto">Whether to fail without a message.</param>
    /// <param name="needorder">Whether the hero gets a position by the default order. Otherwise, the hero comes after all others.</param>
    /// <returns>Whether the line-up has changed.</returns>
    public bool OnChooseCellData(BattleheroStatusVo hero, bool fromclickUI, bool auto, bool needorder) =>
        m_data.Mode.CanGo(hero, fromclickUI) && OnChooseHeroData(hero, auto, needorder);

    public bool OnChooseHeroData(BattleheroStatusVo hero, bool auto, bool needorder)
    {
        if (GetIsChooseHero(hero)) OnRemoveChooseHero(hero);
        else if (ReasonAgainst(hero) is { } reason)
        {
            if (!auto) Notify(reason);
            return false;
        }
        else
        {
            OnAddChooseHero(hero, auto, needorder);
            if (!auto) ShowHealingTip(hero);
        }
        OnLineUpChanged();
        return true;
    }

    protected virtual string? ReasonAgainst(BattleheroStatusVo hero) =>
        GetIsHadChoosedSameProto(hero) ? "BATTLE_HAD_CHOOSE_SAMEPROTO"
        : !m_data.GetIsCantreateBattle() && hero.GetIsDead() ? "BATTLE_DEAD_CHOOSE_TIP"
        : m_hadchoosedheros.Count >= MaxHeroes ? "BATTLE_HAD_CHOOSE_NUM_OVER"
        : null;

    public void OnAddChooseHero(BattleheroStatusVo hero, bool auto, bool needorder)
    {
        m_hadchoosedheros.Add(hero);
        MarkInList(hero);
        var index = Array.FindIndex(slots, slot => slot.p_herodata is not { } other || (needorder && SortByGoBattleOrder(other, hero) > 0));
        if (slots[index].GetIsHadHeroData())
            for (var i = slots.Length - 1; i > index; i--) Fill(i, slots[i - 1].p_herodata, needsound: false);
        Fill(index, hero, needsound: !auto);
    }

    /// <summary>Removes a hero from the line-up. Does nothing for a loan hero (a hero whom the player has borrowed), who always takes part.</summary>
    public void OnRemoveChooseHero(BattleheroStatusVo hero)
    {
        if (!hero.GetIsSelfHero()) return;
        RemoveChoosedHero(hero.p_heroid);
        MarkInList(hero);
        var index = Array.FindIndex(slots, slot => slot.p_herodata?.p_heroid == hero.p_heroid);
        for (var i = index; i < slots.Length; i++) Fill(i, slots.ElementAtOrDefault(i + 1)?.p_herodata, needsound: false);
    }

    public void RemoveChoosedHero(long heroId) => m_hadchoosedheros.RemoveAt(m_hadchoosedheros.FindIndex(hero => hero.p_heroid == heroId));

    void Fill(int index, BattleheroStatusVo? hero, bool needsound)
    {
        if (slots[index].p_herodata == hero) return;
        slots[index].p_herodata = hero;
        if (hero is null) CellOf(slots[index])?.RemoveHeroData();
        else CellOf(slots[index])?.AddHeroData(needsound, null);
    }

    protected virtual void MarkInList(BattleheroStatusVo hero) => ListCellOf(hero.p_heroid)?.UpdateChooseState();

    protected BattleheroStatusVo? FindHero(long heroId) => GetBattleheroStatusVo(m_data.GetAllHeroDatas(), heroId);

    BaseHeroWithStateChooseCell? ListCellOf(long heroId) => m_pregrid.GetCellById(heroId) as BaseHeroWithStateChooseCell;

    BattlePrepareCell? CellOf(BaseHeroSelectShowCellData slot) => m_herogrid.GetCellById(slot.p_index) as BattlePrepareCell;

    public void OnChooseHeroCell(BaseHeroSelectShowCellData slot)
    {
        if (slot.p_herodata is { } hero) OnChooseHeroData(hero, auto: false, needorder: true);
        else Notify("EXPLORE_CHOOSE_NO_HERO_TIP");
    }

    public void OnDragAndDropCall(BaseHeroSelectShowCellData dragged, BaseHeroSelectShowCellData target)
    {
        if (CellOf(dragged) is { } from && CellOf(target) is { } to) from.ChangeWithCell(to);
    }

    // Chooses the initial line-up: the player's last team in this game mode or, if there is none, the strongest heroes who can fight.

    long?[] suggestion = [];

    long?[] LineUp => [.. slots.Select(static slot => slot.p_herodata?.p_heroid)];

    void _AddAutoChooseHero()
    {
        var (heroes, mode) = (pool.Sort(m_data.GetAllHeroDatas()), m_data.Mode);
        Choose(mode.Guests, needorder: false);
        BattleheroStatusVo?[] last = [.. mode.LastTeam.Where(static id => id != 0).Select(id => GetBattleheroStatusVo(heroes, id))];
        Choose(last.OfType<BattleheroStatusVo>(), needorder: false);
        // If heroes of the last team are away, others take their positions, so that the remaining heroes need not fight alone. Heroes who have died
        // are not replaced, and their positions stay empty.
        var teamSize = last.Count(hero => hero?.GetIsDead() != true || GetIsChooseHero(hero));
        if (m_hadchoosedheros.Count < Math.Max(1, teamSize) && mode.FillsTeam)
            Choose(Recommend(heroes), needorder: true, m_hadchoosedheros.Count == 0 ? 0 : teamSize);
        suggestion = LineUp;
    }

    /// <summary>Suggests a line-up again after heroes have come home, unless the player has changed the last suggestion.</summary>
    void OnHeroesReturned()
    {
        if (LineUp.SequenceEqual(suggestion)) initWnd();
        m_data.Mode.OnHeroesReturned();
    }

    /// <summary>
    /// Returns the heroes who can fight, the strongest first. The first ones fill the combat roles that the line-up lacks, so that a team has no second
    /// healer in place of an attacker.
    /// </summary>
    IEnumerable<BattleheroStatusVo> Recommend(List<BattleheroStatusVo> heroes)
    {
        BattleheroStatusVo[] ready = [.. heroes.Where(hero => !hero.GetIsDead() && !GetIsHadChoosedSameProto(hero) && m_data.Mode.CanGo(hero, isTapped: false))
            .OrderByDescending(StrengthOf).DistinctBy(ProtoOf)];
        var missing = DefaultTeam.Priorities.ToList();
        foreach (var hero in m_hadchoosedheros) missing.Remove(TrendOf(hero));
        return DefaultTeam.Of(ready, missing, TrendOf).Union(ready);
    }

    /// <summary>Returns the hero's strength. Wounds only reduce it if they matter in this battle.</summary>
    long StrengthOf(BattleheroStatusVo hero)
    {
        if (hero.p_herodata is not { } data) return 0;
        var strength = data.getValueInt64(ATTR_FIGHTFORCE);
        return m_data.GetIsNeedConsiderState() ? DefaultTeam.StrengthOf(strength, data.getCurHp(), data.getValueInt64(ATTR_HPMAX)) : strength;
    }

    /// <param name="max">The maximum number of heroes in the line-up. 0 for as many as the battle allows.</param>
    void Choose(IEnumerable<BattleheroStatusVo> heroes, bool needorder, int max = 0)
    {
        foreach (var hero in heroes)
        {
            if (m_hadchoosedheros.Count >= (max > 0 ? Math.Min(max, MaxHeroes) : MaxHeroes)) break;
            if (!GetIsChooseHero(hero)) OnChooseCellData(hero, fromclickUI: false, auto: true, needorder);
        }
    }
}
