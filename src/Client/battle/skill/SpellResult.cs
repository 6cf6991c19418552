using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// The result of a cast for one target. It is calculated when the cast begins, and then applied in parts, at certain frames of the cast.
/// </summary>
public sealed class SpellResult
{
    public SpellResult(BaseCaster caster, BaseSkillTarget skilltarget, BattleActiveSkillData skill, bool isMain, DAMAGE_FROM_TYPE damagefromType, List<BaseSkillTarget> allskilltargets)
    {
        p_caster = caster;
        p_skilltarget = skilltarget;
        p_skillData = skill;
        p_isMainTarget = isMain;
        p_damagefromType = damagefromType;
        p_allskilltargets = allskilltargets;
        (p_target, p_origiontarget) = (skilltarget.RealTarget, skilltarget.OrigionTarget);
        setNoEffect(HP_EFFECT_TYPE_NULL);
    }

    public BaseCaster p_caster { get; }
    public BaseSkillTarget p_skilltarget { get; }
    /// <summary>The fighter whom the skill affects: the original target, or the teammate who guards that target.</summary>
    public BattleBaseController p_target { get; }
    public BattleBaseController p_origiontarget { get; }
    public List<BaseSkillTarget> p_allskilltargets { get; }
    public BattleActiveSkillData p_skillData { get; }
    public DAMAGE_FROM_TYPE p_damagefromType { get; }
    /// <summary>The type of the health change, as an HP_EFFECT_TYPE constant.</summary>
    public int p_damageType { get; set; }
    /// <summary>The damage before the target's defence reduces it.</summary>
    public long p_baseDamge { get; set; }
    public long p_damage { get; private set; }
    /// <summary>The total damage. Unlike <see cref="p_damage"/>, it includes changes that effects such as shields make when a hit lands.</summary>
    public long p_causetotaldamage { get; private set; }
    public BattleBuff? p_buffAdd { get; set; }
    public SpellBuffedType p_buffType { get; set; }
    /// <summary>The effects of the skill itself on this target.</summary>
    public List<BattleBaseEffect> p_effects { get; set; } = [];
    public bool p_isMainTarget { get; }
    /// <summary>The number of strikes in this cast that did not miss.</summary>
    public int p_hitNums { get; set; }
    public bool IsDamageResult { get; private set; } = true;
    /// <summary>Whether the result belongs to only one frame of the cast.</summary>
    public bool p_isSpecialFrameEffect { get; private set; }
    public int p_SpecialEffectFrameTime { get; private set; }
    public bool p_isAssistantDisPatch { get; private set; }
    public int p_isAssistantIndex { get; private set; }
    public bool IsResultKill { get; private set; }
    public long p_applyedHpChange { get; private set; }

    public bool p_isAllMiss => p_hitNums == 0;
    public bool getIsMiss => p_damageType == HP_EFFECT_TYPE_MISS;
    public bool getIsAddToSelf => p_target == p_caster;
    public bool IsResultCritical => p_damageType == HP_EFFECT_TYPE_CRITICAL;
    public bool IsCritical => p_damageType is HP_EFFECT_TYPE_CRITICAL or HP_EFFECT_TYPE_CURE_CRITICAL;
    public bool IsSingleAttack => p_skillData.p_skillProto.IsSingleAttack;
    public bool IsAOEAttack => p_skillData.p_skillProto.IsAOEAttack;

    public void setNoEffect(int damageType)
    {
        p_damageType = damageType;
        initDamage(0);
        p_buffAdd = null;
        p_buffType = SpellBuffedType.NULL;
        p_effects = [];
    }

    public void initDamage(long value) => p_damage = p_causetotaldamage = value;

    public void ChangeDamage(long value)
    {
        p_damage += value;
        p_causetotaldamage += value;
    }

    public void setDamageChange(long value) => p_causetotaldamage += value;
    public void setUsed(long value) => p_applyedHpChange += value;
    public void setKilled() => IsResultKill = true;
    public void SetIsDamageResult(bool isDamageResult) => IsDamageResult = isDamageResult;

    public void setSpecialFrameEffect(int frametime, bool isassiatantdis, int assistantindex)
    {
        p_isSpecialFrameEffect = true;
        p_SpecialEffectFrameTime = frametime;
        p_isAssistantDisPatch = isassiatantdis;
        p_isAssistantIndex = assistantindex;
    }

    public bool getIsNeedShowAction(ActiveSkillFrameData frame) => !p_isSpecialFrameEffect || frame.frameTime == p_SpecialEffectFrameTime;

    public bool getIsNeedDoSpecialFrameEffect(ActiveSkillFrameData frame) =>
        p_isSpecialFrameEffect ? frame.frameTime == p_SpecialEffectFrameTime : p_isMainTarget;
}
