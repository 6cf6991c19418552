using static Shared.BattleDefine;

namespace Client;

/// <summary>The part of a <see cref="SpellResult"/> that is applied in one frame of the cast.</summary>
public sealed class SpellFrameResult(SpellResult own, ActiveSkillFrameData frame)
{
    public SpellResult p_ownSpellResult { get; } = own;
    public ActiveSkillFrameData p_skillFrameData { get; } = frame;
    public BaseCaster p_caster => p_ownSpellResult.p_caster;
    public BattleBaseController p_target => p_ownSpellResult.p_target;
    public BattleBaseController p_origiontarget => p_ownSpellResult.p_origiontarget;
    public DAMAGE_FROM_TYPE p_damagefromType => p_ownSpellResult.p_damagefromType;
    public ActiveSkillData p_skillData => p_ownSpellResult.p_skillData.p_skillProto;
    public bool p_isMainTarget => p_ownSpellResult.p_isMainTarget;

    public int p_damageType { get; set; }
    public long p_damage { get; private set; }
    public BattleBuff? p_buffAdd { get; set; }
    public SpellBuffedType p_buffType { get; set; }
    /// <summary>Whether this is the last part of the result. Only false for a projectile that will hit again.</summary>
    public bool p_vitroLastDispatch { get; set; } = true;
    public bool p_isApplyed { get; private set; }
    public bool IsResultKill { get; private set; }
    public long p_applyedHpChange { get; private set; }

    public bool IsDirectResult => p_damagefromType == DAMAGE_FROM_TYPE.DIRECT_SELF;
    public bool IsShowDamageFrame => p_skillFrameData.IsShowDamageFrame;
    public bool IsCalDamage => IsShowDamageFrame;
    public bool IsShowDamage => p_ownSpellResult.p_damage != 0 && IsShowDamageFrame;
    public bool IsFrameShowDamage => p_damage != 0 && IsShowDamageFrame;
    public bool IsShowHurtAction => IsShowDamageFrame && p_skillData.IsDeBuffSkill;
    public bool IsResultMiss => p_damageType == HP_EFFECT_TYPE_MISS;
    public bool IsResultCritical => p_damageType == HP_EFFECT_TYPE_CRITICAL;
    public bool IsSingleAttack => p_skillData.IsSingleAttack;
    public bool IsAOEAttack => p_skillData.IsAOEAttack;
    public bool IsLastCalDamage => p_skillFrameData.frameTime == p_skillData.LastCalFrameTime && p_vitroLastDispatch;
    public bool IsFirstCalDamage => p_skillFrameData.frameindex == p_skillData.getFirstDmgFrameIndex();
    public bool IsFirstShowHurt => p_skillFrameData.frameindex == 0;
    public bool IsBuffRoundResult => p_skillData.IsBuffSkill;

    public void setNoEffect(int damageType)
    {
        p_damageType = damageType;
        p_buffType = SpellBuffedType.NULL;
        p_damage = 0;
        p_buffAdd = null;
    }

    public void initDamage(long value) => p_damage = value;

    /// <summary>Changes the damage after it has been calculated, for effects such as shields.</summary>
    public void updateDamage(long value)
    {
        p_ownSpellResult.setDamageChange(value - p_damage);
        p_damage = value;
    }

    public void setUsed(long hpChange, bool isKill)
    {
        p_isApplyed = true;
        IsResultKill = isKill;
        p_applyedHpChange = hpChange;
        p_ownSpellResult.setUsed(hpChange);
        if (isKill) p_ownSpellResult.setKilled();
    }
}
