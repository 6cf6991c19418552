using static Shared.SkillDefine;

namespace Client;

/// <summary>
/// Manages the fighter's own passive skills, and the effects that all passive skills, including those of other fighters, have on this fighter. Each
/// applied skill has a key, made of its owner and its ID, by which its effects can be removed later.
/// </summary>
public sealed class BattleDeActiveSkillManager(BattleBaseController creature, List<BattleDeActiveSkillData> skills)
{
    const int Trait = 1;

    /// <summary>The skills that affect this fighter, by key and with their visual effects.</summary>
    readonly OrderedDictionary<string, (BaseBattleSkill Skill, BattleDisPlayEffect? Shown)> appliedSkills = [];

    public void applyDeActiveSkills()
    {
        foreach (var skill in skills) Apply(skill);
        OnDeActiveSkillChange();
        creature.p_battleAttrsMgr.apply_changed(false);
    }

    /// <summary>Applies the hero's wounds, which weaken heroes in battles against monsters.</summary>
    public void AddUnUsualSkills()
    {
        if (!creature.p_core.getIsPVEBattle || creature.p_data.get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is not Pair<byte>[] wounds) return;
        foreach (var wound in wounds)
        {
            if (unusual_level_proto.Instance.Find($"{wound.first}_{wound.second}") is { } row && BaseSkillData.createSkillProtoData(row.skillId, 1) is BeActiveSkillData passive)
                skills.Add(new BattleDeActiveSkillData(passive, creature.p_id));
        }
    }

    public void ShareAuras(BattleBaseController newcomer)
    {
        foreach (var skill in skills)
        {
            if (skill.p_skillProto.p_deactiveType is DEACTIVE_SKILL_TYPE_BATTLE_AURA or DEACTIVE_SKILL_TYPE_BATTLE_AURA_WITHOUT_CLEAR)
                newcomer.p_battleDeActiveSkillManager.setEffectsWithoutAttrsCompute(creature, skill, true);
        }
    }

    /// <summary>Changes one of the fighter's passive skills, if the fighter has an effect that does so.</summary>
    void OnDeActiveSkillChange()
    {
        if (creature.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_ADDITION_SPECIAL_DESKILL) is not BattleEffectAdditionSpecialDeSkill change)
            return;
        if (skills.Find(skill => skill.p_skillProto.m_skillId == change.ChangeSkillId()) is not { } found) return;
        creature.p_core.teamMembersForeach(member => member.p_battleDeActiveSkillManager.removeEffects(found));
        skills.Remove(found);
        change.ChangeSkill(found);
        skills.Add(found);
        Apply(found);
    }

    /// <summary>Applies a passive skill of any fighter to this fighter. The caller must recalculate this fighter's attributes afterwards.</summary>
    public void setEffectsWithoutAttrsCompute(BaseCaster caster, BaseBattleSkill skill, bool isMainTarget)
    {
        var effects = BattleEffectManager.get_effects(skill, ((BeActiveSkillData)skill.p_baseProto).p_skilleffectData, caster, creature);
        if (creature.p_battleEffectMgr.add_effect_passtive_attrs(effects) is { } attrs)
            creature.p_battleAttrsMgr.add_deactive_skill_effects(skill.p_key, attrs);
        creature.p_battleEffectMgr.apply_effect(effects, isMainTarget);
        // If the skill was already applied to this fighter, removes all of its lasting effects: the earlier ones and those that were just added.
        // Changes that apply_effect has already made are not undone.
        if (appliedSkills.ContainsKey(skill.p_key)) removeEffects(skill);
        appliedSkills[skill.p_key] = (skill, null);
    }

    public void removeEffects(BaseBattleSkill skill)
    {
        if (!appliedSkills.Remove(skill.p_key, out var application)) return;
        application.Shown?.Release(false);
        creature.p_battleEffectMgr.remove_effects_by_carrier(skill);
        creature.p_battleAttrsMgr.remove_deactive_skill_effects(skill.p_key);
        creature.p_battleAttrsMgr.apply_changed(false);
    }

    /// <summary>Shows a passive skill's visual effect. Some skills only show it when they trigger, and others all the time.</summary>
    public BattleDisPlayEffect? applyDisplayEffect(BaseBattleSkill skill, bool isTrigger)
    {
        if (creature.p_creature is null || !appliedSkills.ContainsKey(skill.p_key)) return null;
        var passive = (BeActiveSkillData)skill.p_baseProto;
        if (passive.p_displayEffectId == 0 || passive.p_displayType == 1 != isTrigger) return null;
        var isAgreed = creature.p_battleEffectMgr.getAllEffect().All(effect => effect.p_carrier.getKey() != skill.p_key || effect.isShowFx());
        return isAgreed ? creature.p_displayEffectMgr.addDisPlayEffect(passive.p_displayEffectId, 0, null) : null;
    }

    public void showDeActiveEffects()
    {
        if (creature.p_creature is null) return;
        foreach (var (key, (skill, _)) in appliedSkills.ToArray()) appliedSkills[key] = (skill, applyDisplayEffect(skill, false));
    }

    /// <summary>Applies the skills that affect enemies to the enemies of the new wave.</summary>
    public void onReStartBattle()
    {
        foreach (var skill in skills)
        {
            if (skill.p_skillProto.p_deactiveType == DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA) Apply(skill);
        }
    }

    public void cancelDeActiveSkillsOnDead()
    {
        foreach (var skill in skills)
        {
            if (skill.p_skillProto.p_deactiveType != DEACTIVE_SKILL_TYPE_BATTLE_AURA) continue;
            foreach (var member in creature.p_teaminfo.Living) member.p_battleDeActiveSkillManager.removeEffects(skill);
        }
    }

    /// <summary>Returns the traits that windows show, with the highest ID first.</summary>
    public List<BeActiveSkillData> GetAllTeXingSkillDatas() =>
        [.. skills.Select(skill => skill.p_skillProto).Where(skill => skill.p_type == Trait).OrderByDescending(skill => skill.m_skillId)];

    public bool GetHaveTeXingSkillData(List<int> texingIds) =>
        skills.Exists(skill => skill.p_skillProto.p_type == Trait && texingIds.Contains(skill.p_skillProto.m_skillId));

    void Apply(BattleDeActiveSkillData skill)
    {
        switch (skill.p_skillProto.p_deactiveType)
        {
            case DEACTIVE_SKILL_TYPE_BATTLE:
                setEffectsWithoutAttrsCompute(creature, skill, true);
                break;
            case DEACTIVE_SKILL_TYPE_BATTLE_AURA or DEACTIVE_SKILL_TYPE_BATTLE_AURA_WITHOUT_CLEAR:
                ApplyTo(creature.p_teamIndex);
                break;
            case DEACTIVE_SKILL_TYPE_BATTLE_ENEMY_AURA:
                ApplyTo(creature.p_enemyTeamIndex);
                break;
        }

        void ApplyTo(int teamIndex)
        {
            foreach (var member in creature.p_core.getTeamInfo(teamIndex)?.getMembers() ?? [])
                member.p_battleDeActiveSkillManager.setEffectsWithoutAttrsCompute(creature, skill, true);
        }
    }
}
