using static Shared.BattleDefine;
using static Shared.CommonValueDefine;

namespace Client;

// The command board, and the pool from which new beads are taken. The random numbers are always generated in the same order, so that the same beads
// appear if the battle is repeated.
public sealed partial class BattleTeamInfo
{
    readonly List<BattleActionUnit> m_attackactionunits = [];
    readonly List<BattleActionUnit> m_attackactionunitpools = [];

    /// <summary>
    /// In tutorial battles, limits how many new beads a team with only one living hero gets: one the first time, then two, then three.
    /// </summary>
    bool m_fixunitlimit;
    /// <summary>In tutorial battles, deals the first beads in a fixed order.</summary>
    bool m_fixunitorder;
    int m_fixunitlimitIndex;

    UICenterManager? OwnScreen => GetIsSelfTeam() ? p_core.p_screen : null;

    public List<BattleActionUnit> GetAllActionUnits() => m_attackactionunits;
    [ForScripts] public bool GetIsCanNormalCast() => m_attackactionunits.Exists(unit => !unit.P_IsWanNeng);
    public bool GetIsHadSpecialUnit() => m_attackactionunits.Exists(unit => unit.P_IsSpecialUnit);
    [ForScripts] public bool GetIsHadControllerUnit(long heroId) => m_attackactionunits.Exists(unit => unit.P_IsControllerUnit(heroId));

    void InitSpecialGuideData()
    {
        var outpost = p_core.p_battledata.p_battle_outpostid;
        if (outpost == 0) return;
        m_fixunitlimit = common_data_proto.Instance.Find(COMMON_FIX_UNIT_LIMIT_VALUE)?.value.Contains(outpost) ?? false;
        m_fixunitorder = fixunit_proto.Instance.FindById(outpost) is not null;
    }

    void InitSelfActionUnit()
    {
        m_attackactionunits.Clear();
        OnAddUnits();
    }

    int HeroCountWithUnits => currentEvent?.Living.Length ?? GetAliveMemberNums();

    public int GetTeamMaxUnitNums() => HeroCountWithUnits switch
    {
        0 => 0,
        1 => BATTLE_ONLEONEHERO_UNIT,
        2 => GameUtils.getCommanValue(COMMON_TWO_UNITS_LIMIT_VALUE),
        3 => GameUtils.getCommanValue(COMMON_THREE_UNITS_LIMIT_VALUE),
        _ => GameUtils.getCommanValue(COMMON_FOUR_UNITS_LIMIT_VALUE),
    };

    int GetTeamMaxAddUnitNums()
    {
        var room = GetTeamMaxUnitNums() - m_attackactionunits.Count;
        if (HeroCountWithUnits != 1) return room;
        if (m_fixunitlimit && m_fixunitlimitIndex < BATTLE_TEAM_GUIDE_FIX_UNIT_NUM) return Math.Min(room, ++m_fixunitlimitIndex);
        return Math.Min(room, p_battlerandom.uniformunit(BATTLE_ONLEONEHERO_UNIT));
    }

    /// <summary>
    /// Adds new beads to the board. Monsters get no beads, since creating them would use random numbers and thereby change the player's beads.
    /// </summary>
    List<BattleActionUnit> OnAddUnits()
    {
        if (GetIsMonsterTeam()) return [];
        List<BattleActionUnit> added = [];
        for (var left = GetTeamMaxAddUnitNums(); left > 0; left--)
        {
            if (m_attackactionunitpools.Count == 0) ReCreateUnitPools();
            // Stops if the new pool is empty, too. This happens if the tables define that no hero gets any beads.
            if (m_attackactionunitpools.Count == 0) break;
            added.Add(CreateOneBattleActionUnit());
        }
        m_attackactionunits.AddRange(added);
        return added;
    }

    /// <summary>Takes the next bead from the pool. An effect may give the bead to a different hero.</summary>
    BattleActionUnit CreateOneBattleActionUnit()
    {
        var unit = m_attackactionunitpools[0];
        m_attackactionunitpools.RemoveAt(0);
        if (HeroOf(unit)?.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_CHANGE_CREATEUNITS) is BattleEffectChangeCreateUnits change && change.GetIsCanTrigger())
            unit.p_unit_param = change.GetChangeToController().p_id;
        return unit;
    }

    void ReCreateUnitPools()
    {
        var each = GetSingleHeroUnitNums();
        List<BattleActionUnit> pool = [];
        foreach (var member in currentEvent?.Living ?? Living)
        {
            for (var i = 0; i < each; i++) pool.Add(BattleActionUnit.Of(member));
        }
        m_attackactionunitpools.AddRange(ReorderAddUnits(pool));
        if (!m_fixunitorder) return;
        m_fixunitorder = false;
        ResetToFixOrder();
    }

    /// <summary>Returns a random number of beads. The table contains each possible number, followed by its weight.</summary>
    int GetSingleHeroUnitNums()
    {
        var pairs = common_data_proto.Instance.Find(COMMON_SINGLE_HERO_UNIT_LIMIT_VALUE)!.value.Chunk(2).ToArray();
        var drawn = p_battlerandom.uniformunit(pairs.Sum(pair => pair[1]));
        foreach (var pair in pairs)
        {
            drawn -= pair[1];
            if (drawn <= 0) return pair[0];
        }
        return pairs[^1][0];
    }

    List<BattleActionUnit> ReorderAddUnits(List<BattleActionUnit> units) => [.. p_battlerandom.getUnitRandomList(units.Count).Select(index => units[index])];

    /// <summary>Reorders the pool so that it starts with the beads that the tutorial battle needs first.</summary>
    void ResetToFixOrder()
    {
        List<BattleActionUnit> placed = [];
        foreach (var (j, order) in fixunit_proto.Instance.FindById(p_core.p_battledata.p_battle_outpostid)!.orders.Index())
        {
            var unit = m_attackactionunitpools.Find(each => HeroOf(each)?.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID) == order.list[0]);
            if (unit is null)
            {
                var position = PositionFor(order.list[1], j > 0 && j <= placed.Count ? HeroOf(placed[j - 1]) : null);
                unit = m_attackactionunitpools.Find(each => HeroOf(each)?.p_locationIndex == position);
            }
            if (unit is null) continue;
            placed.Add(unit);
            m_attackactionunitpools.Remove(unit);
        }
        m_attackactionunitpools.InsertRange(0, placed);
    }

    int PositionFor(int kind, BattleBaseController? last) => (BATTLE_FIX_UNIT_TYPE)kind switch
    {
        BATTLE_FIX_UNIT_TYPE.SAME_LAST when last is not null => last.p_locationIndex,
        BATTLE_FIX_UNIT_TYPE.NOTSAME_LAST when last is not null => p_battlerandom.getUnitRandomList(GetAliveMemberNums()).Find(index => index + 1 != last.p_locationIndex) + 1,
        BATTLE_FIX_UNIT_TYPE.SAME_LAST or BATTLE_FIX_UNIT_TYPE.NOTSAME_LAST or BATTLE_FIX_UNIT_TYPE.RANDOM => p_battlerandom.uniformunit(GetAliveMemberNums()),
        _ => kind,
    };

    BattleBaseController? HeroOf(BattleActionUnit unit) => unit.P_IsSpecialUnit || currentEvent is not null ? null : p_core.getCreatureById(unit.p_unit_param);

    public void UpdateWhenSomeOneDead(BattleBaseController dead)
    {
        if (GetIsMonsterTeam())
        {
            p_core.p_screen?.RemovePreSkillWhenSomeOneDead(dead);
            return;
        }
        OnSomeOneDeadRemoveCommands(dead);
        RecordDeath(dead);
        if (!p_core.GetIsCreatingController(p_index, dead.p_position)) ChangeBoard(() => RemoveAndCreateUnitsByCreature(dead));
        p_summoner.OnSomeMemberDead();
    }

    void RemoveAndCreateUnitsByCreature(BattleBaseController member)
    {
        m_attackactionunitpools.RemoveAll(unit => unit.P_IsControllerUnit(member.p_id));
        RemoveAndCreatepercentUnitsByCreature(member);
    }

    /// <summary>
    /// Removes the hero's beads from the board, but not from the pool of future beads. Then removes or adds beads until the board has the right size,
    /// which may have changed.
    /// </summary>
    public void RemoveAndCreatepercentUnitsByCreature(BattleBaseController member) => ChangeBoard(() =>
    {
        var removed = TakeUnits(unit => unit.P_IsControllerUnit(member.p_id), int.MaxValue);
        while (m_attackactionunits.Count > GetTeamMaxUnitNums())
        {
            removed.Add(m_attackactionunits[^1]);
            m_attackactionunits.RemoveAt(m_attackactionunits.Count - 1);
        }
        FillUp(removed);
    });

    public void UpdateWhenSomeOneRelive(BattleBaseController member)
    {
        if (!GetIsMonsterTeam()) ChangeBoard(() => FillUp([]));
    }

    public int RemoveAndCreateFixNumUnitsByCreature(BattleBaseController member, int removenums)
    {
        var removed = TakeUnits(unit => unit.P_IsControllerUnit(member.p_id), removenums);
        var added = OnAddUnits();
        if (removed.Count + added.Count > 0) OwnScreen?.onUseActionUnits(removed, added);
        return removed.Count;
    }

    public void RemoveAndCreateFixUnits(int removenums) => ChangeBoard(() => FillUp(TakeUnits(_ => true, removenums)));

    public void ReorderUnits() => ChangeBoard(() =>
    {
        var mixed = ReorderAddUnits(m_attackactionunits);
        m_attackactionunits.Clear();
        m_attackactionunits.AddRange(mixed);
        OwnScreen?.onUseActionUnits(m_attackactionunits, m_attackactionunits);
    });

    // Replacing a board on which no beads connect

    public bool GetIsCanRestUnits()
    {
        var units = m_attackactionunits;
        if (units.Count < BATTLE_RESET_MIN_ROLE_NUM) return false;
        for (var i = 1; i < units.Count; i++)
        {
            if (units[i].p_unit_param == units[i - 1].p_unit_param) return false;
        }
        return units.Where(unit => !unit.P_IsSpecialUnit).DistinctBy(unit => unit.p_unit_param).Count() >= BATTLE_RESET_MIN_ROLE_NUM;
    }

    public void OnResetUnits()
    {
        IReadOnlyList<BattleBaseController> living = currentEvent?.Living ?? [.. p_core.getTeamAllController(p_index)];
        for (var i = 0; i < m_attackactionunits.Count; i++) m_attackactionunits[i] = BattleActionUnit.Of(living[p_battlerandom.uniformunit(living.Count) - 1]);
        OwnScreen?.onReorderUnits(m_attackactionunits);
    }

    void FillUp(List<BattleActionUnit> removed)
    {
        var added = m_attackactionunits.Count < GetTeamMaxUnitNums() ? OnAddUnits() : [];
        OwnScreen?.onUseActionUnits(removed, added);
    }

    List<BattleActionUnit> TakeUnits(Func<BattleActionUnit, bool> isMeant, int max)
    {
        List<BattleActionUnit> taken = [.. m_attackactionunits.Where(isMeant).Take(max)];
        m_attackactionunits.RemoveAll(taken.Contains);
        return taken;
    }
}
