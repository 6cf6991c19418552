using static Shared.SkillDefine;

namespace Client;

public abstract partial class BaseCaster
{
    /// <summary>Returns the targets of a cast, with the main target first.</summary>
    /// <param name="isbattleRandom">False for a preview, which must not use the battle's random numbers.</param>
    public List<BattleBaseController> getSkillTargetsList(ActiveSkillData skill, BattleBaseController? chosen, bool isbattleRandom)
    {
        var list = getSkillAllConditionsTargetsList(skill);
        List<BattleBaseController> result = [];
        if (chosen is { isDeadHp: false })
        {
            // Adds the chosen target, even if it does not meet the skill's conditions.
            result.Add(chosen);
            list.Remove(chosen);
        }
        if (skill.IsAllAttack) return [.. result, .. list];
        var count = CountOf(skill, isbattleRandom) - result.Count;
        if (isbattleRandom && (result.FirstOrDefault() ?? list.FirstOrDefault()) is { } main) count += ExtraTargetCount(main);
        count = Math.Max(0, count);
        if (count >= list.Count) return [.. result, .. list];
        var first = getSkillAllPriporityTargetsList(list, skill);
        if (count < first.Count) return [.. result, .. ChooseSkillByPriorityAndNum(first, skill, count, isbattleRandom)];
        if (count == first.Count) return [.. result, .. first];
        List<BattleBaseController> rest = [.. list.Where(target => !first.Contains(target))];
        return [.. result, .. first, .. ChooseSkillByPriorityAndNum(rest, skill, count - first.Count, isbattleRandom)];
    }

    static int CountOf(ActiveSkillData skill, bool isbattleRandom)
    {
        if (skill.m_target_effect_num < SKILL_TARGET_EFFECT_TYPE_RANDOMINDEX) return skill.m_target_effect_num;
        var max = skill.m_target_effect_num % SKILL_TARGET_EFFECT_TYPE_RANDOMINDEX;
        return isbattleRandom ? BattleRandom.uniform(max) : GameUtils.getRandomCompareBattle(max);
    }

    /// <summary>Returns all living fighters who meet the skill's conditions, with the caster's own side first.</summary>
    public List<BattleBaseController> getSkillAllConditionsTargetsList(ActiveSkillData skill) =>
        [.. p_teaminfo.Living.Concat(p_core.getTeamInfo(p_enemyTeamIndex)?.Living ?? []).Where(member => getIsCanbeTargetByCondition(member, skill))];

    // While the player chooses beads, each step checks every skill. The checks use loops, which allocate no memory.

    public bool HasTargets(ActiveSkillData skill)
    {
        foreach (var team in p_core.Teams)
        {
            foreach (var member in team.getMembers())
            {
                if (!member.isDeadHp && getIsCanbeTargetByCondition(member, skill)) return true;
            }
        }
        return false;
    }

    public bool getIsCanbeTargetByCondition(BattleBaseController target, ActiveSkillData skill)
    {
        foreach (var rule in skill.m_target_type_condition)
        {
            if (!GetIsMeetCondition(target, rule)) return false;
        }
        return true;
    }

    [ForScripts] public List<BattleBaseController> getSkillAllConditionsTargetsListWithOutSkillInSelfCommands(ActiveSkillData skill) =>
        getSkillAllConditionsTargetsList(skill);

    [ForScripts] public bool getIsPriporityTargetByCondition(BattleBaseController target, ActiveSkillData skill) =>
        skill.m_target_choose_priority.Count == 0 || skill.m_target_choose_priority.Exists(rule => GetIsMeetCondition(target, rule));

    /// <param name="id">The ID of a row in active_skill_choose_proto.</param>
    public bool GetIsMeetCondition(BattleBaseController target, int id)
    {
        if (p_core.RuleOf(id) is not { } rule) return true;
        return rule.type switch
        {
            SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_TYPE => IsOnSide(target, rule.args[0]),
            SKILL_TARGET_EFFECT_EFFECTIVE_POSITION_TYPE => rule.args[0] != SKILL_TARGET_EFFECT_EFFECTIVE_POSITION_SAMESELF || IsInSamePosition(target),
            SKILL_TARGET_EFFECT_EFFECTIVE_EXCEPT_BUFF_TYPE => !target.p_buffMgr.getHadBuff(rule.args[0]),
            SKILL_TARGET_EFFECT_EFFECTIVE_HP_PERCENT_TYPE => rule.args[1] != SKILL_TARGET_EFFECT_EFFECTIVE_HP_PERCENT_UNMORE || target.p_data.getCurHpPrecnet() <= rule.args[0],
            SKILL_TARGET_EFFECT_EFFECTIVE_BUFFLEVEL_TYPE => rule.args[2] != SKILL_TARGET_EFFECT_EFFECTIVE_BUFFLEVEL_UNMORE
                || target.p_buffMgr.getBuffLevelByBuffId(rule.args[0]) is >= 1 and var level && level <= rule.args[1],
            _ => true,
        };
    }

    protected virtual bool IsOnSide(BattleBaseController target, int side) => side switch
    {
        SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_SELF => target.p_teamIndex == p_teamIndex,
        SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_ENEMY => target.p_teamIndex == p_enemyTeamIndex,
        // Both compare the target with a fighter. A team's commander is not a fighter, so no target matches.
        SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_MYSELF or SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_SELF_EXCEPT_MYSELF => false,
        _ => true,
    };

    /// <summary>Returns the fighters who meet one of the skill's preferred conditions, in the order of these conditions.</summary>
    List<BattleBaseController> getSkillAllPriporityTargetsList(List<BattleBaseController> list, ActiveSkillData skill)
    {
        List<BattleBaseController> first = [];
        foreach (var rule in skill.m_target_choose_priority)
        {
            foreach (var target in list)
            {
                if (!first.Contains(target) && GetIsMeetCondition(target, rule)) first.Add(target);
            }
        }
        return first;
    }

    /// <summary>
    /// Sorts fighters from front to back. This is usually the order of their position numbers. In a team with a large leader it is not, because the
    /// leader's position is further back.
    /// </summary>
    static IEnumerable<BattleBaseController> SortFrontToBack(List<BattleBaseController> list) =>
        list.OrderBy(static target => Math.Abs(target.FormationPosition.x)).ThenBy(static target => target.p_locationIndex);

    List<BattleBaseController> ChooseSkillByPriorityAndNum(List<BattleBaseController> list, ActiveSkillData skill, int count, bool isbattleRandom)
    {
        switch (skill.m_target_priority)
        {
            case SKILL_TARGET_TYPE_RANDOM: return p_core.RondomOrderCreature(list, count, skill.IsAttackSkill, isbattleRandom);
            case SKILL_TARGET_TYPE_NORMAL: return BattleCore.NormalChooseOrderCreature(list, count);
            case SKILL_TARGET_TYPE_HPPERCENT_RANDOM: return p_core.RondomOrderCreatureByHpPercent(list, count, isbattleRandom);
            case SKILL_TARGET_TYPE_HPMAX: Sort(ATTR_HP, true); break;
            case SKILL_TARGET_TYPE_HPMIN: Sort(ATTR_HP, false); break;
            case SKILL_TARGET_TYPE_LOCATION or SKILL_TARGET_TYPE_LOCATIONMIN: return [.. SortFrontToBack(list).Take(count)];
            case SKILL_TARGET_TYPE_LOCATIONMAX: return [.. SortFrontToBack(list).Reverse().Take(count)];
            case SKILL_TARGET_TYPE_DEFENCEMAX: Sort(ATTR_DEFENSE, true); break;
            case SKILL_TARGET_TYPE_DEFENCEMIN: Sort(ATTR_DEFENSE, false); break;
            case SKILL_TARGET_TYPE_ATTACKMAX: Sort(ATTR_ATTACK, true); break;
            case SKILL_TARGET_TYPE_ATTACKMIN: Sort(ATTR_ATTACK, false); break;
            case SKILL_TARGET_TYPE_HP_PERCENT_MIN: Sort(ATTR_HP, false, ATTR_HPMAX); break;
            case SKILL_TARGET_TYPE_HP_PERCENT_MAX: Sort(ATTR_HP, true, ATTR_HPMAX); break;
        }
        return list.GetRange(0, count);

        void Sort(int key, bool isDescending, int wholeKey = 0) => BattleCore.SortOrderCreatureByAttr(list, key, isDescending, wholeKey);
    }
}
