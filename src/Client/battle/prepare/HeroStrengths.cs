using static Shared.SharedBuffs;
using static Client.SpellEffectDefine;

namespace Client;

public static class HeroStrengths
{
    /// <summary>
    /// An attack counts as heavy if its damage is at least this share of the hero's attack value, in thousandths. A skill of three beads against a
    /// single enemy reaches it.
    /// </summary>
    const int HeavyDamageRate = 2400;

    /// <summary>The types of effects that add a buff. The buff's ID is among their values.</summary>
    static readonly int[] buffEffectTypes = [SPELL_EFFECT_DEACTIVE_ADDBUFF_AFTERSKILL, SPELL_EFFECT_ADD_BUFF_RONDOM_ROUNDIN, SPELL_EFFECT_ADDBUFF_WHEN_CURE];

    /// <param name="strength">A keyword from monster_feature_proto.</param>
    public static bool Has(BaseData hero, string strength) => strength switch
    {
        "aim" => Effects(hero, SPELL_EFFECT_DEACTIVE_ATTR).Any(static values => values.Chunk(2).Any(static pair => pair[0] == AttrEffectDefine.ATTR_EFFECT_HIT)),
        "all" => AttackSkills(hero).Any(static blow => blow.target_effect_num == 0),
        "heavy" => HasAttributeType(hero, CreatureDefine.ATTRTYPE_POWER)
            && AttackSkills(hero).Any(static blow => blow is { target_effect_num: 1, frame_list.Count: 1, damage_rate: >= HeavyDamageRate }),
        "sturdy" => HasAttributeType(hero, CreatureDefine.ATTRTYPE_TECHNIQUE),
        "pierce" => CanGiveBuff(hero, Cracked, BrokenArmour) || Effects(hero, SPELL_EFFECT_ACTIVE_IGNORETARGETDEFEND).Any(),
        "shield" => CanGiveBuff(hero, Shield, LentLight),
        _ => throw new ArgumentException($"there is no hero strength \"{strength}\"", nameof(strength)),
    };

    static bool HasAttributeType(BaseData hero, int kind) => HeroUtil.Row(hero)?.attrtype == kind;

    static bool CanGiveBuff(BaseData hero, params int[] states) =>
        ActiveSkills(hero).Any(skill => states.Contains(skill.buffid)) || Effects(hero, buffEffectTypes).Any(values => values.Intersect(states).Any());

    static IEnumerable<int> Skills(BaseData hero) =>
        SkillManager.Instance.getSkillByHeroid(hero.getValueInt64(AttrKeyDefine.ATTR_ID))?.p_SkillIds.Select(static skill => skill.m_skillId) ?? [];

    static IEnumerable<active_skill_protoItem> ActiveSkills(BaseData hero) =>
        Skills(hero).Select(active_skill_proto.Instance.FindById).OfType<active_skill_protoItem>();

    static IEnumerable<active_skill_protoItem> AttackSkills(BaseData hero) =>
        ActiveSkills(hero).Where(static skill => skill is { effect_type: SkillDefine.SKILL_EFFECT_TYPE_DEBUFF, damage_rate: > 0 });

    static IEnumerable<List<int>> Effects(BaseData hero, params int[] types) =>
        from id in ActiveSkills(hero).SelectMany(static skill => skill.skilleffects)
            .Concat(Skills(hero).Select(passive_skill_proto.Instance.FindById).OfType<passive_skill_protoItem>().Select(static skill => skill.effectid))
        let effect = SkillEffectData.Of(id)
        from pair in Enumerable.Range(1, SkillEffectData.SUPPORT_EFFECT_TYPE_MAX_COUNT)
        where types.Contains(effect.type(pair))
        select effect.args(pair);
}
