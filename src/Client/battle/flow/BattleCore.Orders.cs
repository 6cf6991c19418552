namespace Client;

// Sorts a skill's possible targets and chooses among them. The methods change the list that they receive. Equal fighters keep their order.
public sealed partial class BattleCore
{
    readonly Dictionary<int, active_skill_choose_protoItem?> rules = [];

    /// <summary>Returns the rule for a skill's targets. Cached, since rules are needed very often.</summary>
    public active_skill_choose_protoItem? RuleOf(int id)
    {
        if (!rules.TryGetValue(id, out var rule)) rules[id] = rule = active_skill_choose_proto.Instance.FindById(id);
        return rule;
    }

    /// <param name="wholeKey">The attribute that contains the maximum (such as the maximum health) if the fighters are compared by percentages of
    /// this maximum. 0 if the fighters are compared by the plain values of <c>attrkey</c>.</param>
    public static void SortOrderCreatureByAttr(List<BattleBaseController> list, int attrkey, bool maxTag, int wholeKey = 0)
    {
        List<BattleBaseController> sorted = [.. maxTag ? list.OrderByDescending(ValueOf) : list.OrderBy(ValueOf)];
        list.Clear();
        list.AddRange(sorted);

        long ValueOf(BattleBaseController each)
        {
            var value = each.p_data.getValueInt64(attrkey);
            if (wholeKey == 0) return value;
            var whole = each.p_data.getValueInt64(wholeKey);
            return whole == 0 ? 0 : value * 100 / whole;
        }
    }

    /// <summary>Returns the fighters with the least health. Despite its name, <c>randomnum</c> is the number of fighters to return.</summary>
    public static List<BattleBaseController> NormalChooseOrderCreature(List<BattleBaseController> list, int randomnum)
    {
        if (randomnum >= list.Count) return list;
        SortOrderCreatureByAttr(list, AttrKeyDefine.ATTR_HP, false);
        return list.GetRange(0, randomnum);
    }

    /// <param name="weights">Whether to use the algorithm for weighted choices. Since all weights are equal, the chances are the same in both cases,
    /// but the same random numbers lead to different choices.</param>
    public List<BattleBaseController> RondomOrderCreature(List<BattleBaseController> list, int randomnum, bool weights, bool isbattleRandom) =>
        Pick(list, randomnum, _ => weights ? PickWeighted(list.Count, 1000, isbattleRandom) : Draw(list.Count, isbattleRandom) - 1);

    /// <summary>
    /// Chooses fighters at random. Despite the method's name, all fighters have the same chance. Health only sets the range of the random numbers,
    /// and each fighter gets an equal part of this range.
    /// </summary>
    public List<BattleBaseController> RondomOrderCreatureByHpPercent(List<BattleBaseController> list, int randomnum, bool isbattleRandom) =>
        Pick(list, randomnum, turn => PickWeighted(list.Count, list[Math.Min(turn, list.Count - 1)].p_data.getCurHpPrecnet(), isbattleRandom));

    static List<BattleBaseController> Pick(List<BattleBaseController> list, int count, Func<int, int> next)
    {
        if (count >= list.Count) return list;
        List<BattleBaseController> picked = [];
        for (var turn = 0; turn < count; turn++)
        {
            var index = next(turn);
            picked.Add(list[index]);
            list.RemoveAt(index);
        }
        return picked;
    }

    /// <summary>
    /// Returns a random index below <c>count</c>. Despite the method's name, all indexes have the same chance. The weight only multiplies the range
    /// from which the random number is drawn.
    /// </summary>
    static int PickWeighted(int count, int weight, bool isbattleRandom)
    {
        var drawn = Draw(count * weight, isbattleRandom);
        var index = weight == 0 ? 0 : Math.Max(0, (drawn + weight - 1) / weight - 1);
        return index < count ? index : 0;
    }

    static int Draw(int highest, bool isbattleRandom) => isbattleRandom ? BattleRandom.uniform(highest) : GameUtils.getRandomCompareBattle(highest);

    /// <summary>Returns a random number from 0 to the maximum.</summary>
    public static int getBattleRandom(int randommax, bool isBattle) => isBattle ? BattleRandom.uniform(0, randommax) : GameUtils.getRandom(randommax);

    // The enemy that the player has chosen as the target

    BattleBaseController? p_chooseTarget;

    public BattleBaseController? GetChooseTarget() => p_chooseTarget;

    /// <summary>Sets the player's target. Ignored in replays.</summary>
    public void SetTargetChooseController(BattleBaseController? target)
    {
        if (GetIsHadActionCommandBattle) return;
        p_chooseTarget = target;
        UpdateChosenMark(true);
    }

    public void DoAotuChooseTarget() =>
        SetTargetChooseController(getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).MinBy(static enemy => enemy.p_locationIndex));

    /// <summary>Returns a random fighter who guards the target, or null if there is none.</summary>
    public BattleBaseController? getGuardControllerByEffect(BattleBaseController target, BaseCaster attacker, List<BaseSkillTarget> targets)
    {
        List<BattleBaseController> guards = [];
        foreach (var member in target.p_teaminfo.getMembers())
        {
            if (member.isDeadHp || member == target || member == attacker || member.GetCanDoAttackStatu(0) != 0 || targets.Exists(slot => slot.ContainsTarget(member)))
                continue;
            if (member.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_GUARD) is BattleEffectGuard guard && guard.getGuarder(target))
                guards.Add(member);
        }
        return guards.Count == 0 ? null : guards[BattleRandom.uniform(guards.Count) - 1];
    }

    public void UpdateChooseTargetWhenSomeOneDead(BattleBaseController dead)
    {
        if (p_chooseTarget is null or { isDeadHp: true }) DoAotuChooseTarget();
    }
}
