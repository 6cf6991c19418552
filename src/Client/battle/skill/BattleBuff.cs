namespace Client;

/// <summary>What came of putting a state on a fighter.</summary>
public enum SpellBuffedType { NULL = 0, ADDED = 1, MISS = 2, RESIST = 3, IMMU = 4, PARALYSIS_RESIST = 5 }

public enum BattleBuffType { TYPE_CREATURE = 1, TYPE_SUMMONER = 2 }

/// <summary>A state that a fighter or a whole team carries: effects with levels, for some rounds or until its value is used up.</summary>
public abstract partial class BattleBuff : EffectCarrier
{
    /// <summary>Levels that came together and end together, when the state has reached an age.</summary>
    sealed class BattleBuffLevel(int round, int level)
    {
        public int p_durationRound = round;
        public int p_level = level;
    }

    readonly SkillBuffData m_buffdata;
    readonly BattleBuffType m_bufftype;
    readonly List<BattleBuffLevel> m_buffLevels;
    int m_accInterval;
    int m_accDurationRound;
    long m_decDurationValue;
    int m_lastUpdateRound = -1;

    protected BattleBuff(BattleBuffType type, BaseCaster carrier, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult) : base(CarrierType.TYPE_BUFF)
    {
        (m_bufftype, p_carrier, p_caster, m_buffdata, m_isMain, p_ownSpellResult) = (type, carrier, caster, data, isMain, ownSpellResult);
        if (p_buffid == 0) LoggerHelper.Error($"p_buffid  {p_buffid}");
        p_key = makeBuffKey(caster.p_Key, p_buffid);
        p_buffproto = buff_proto.Instance.FindById(p_buffid);
        m_decDurationValue = p_durationValue;
        m_buffLevels = [new(data.m_duration_time, data.m_buffLevel)];
    }

    public BaseCaster p_caster { get; }
    public BaseCaster p_carrier { get; }
    /// <summary>One kind of state from one caster.</summary>
    public string p_key { get; }
    public buff_protoItem? p_buffproto { get; }
    /// <summary>The cast that brought it; none when a reaction did.</summary>
    public SpellResult? p_ownSpellResult { get; }
    /// <summary>It came to the main target of its skill.</summary>
    protected bool m_isMain { get; }
    /// <summary>It goes when its carrier's states are next gone through.</summary>
    public bool IsRubbish { get; set; }
    public bool IsCanDeleteBatch { get; set; } = true;

    public int p_buffid => m_buffdata.m_buffId;
    public int p_type => m_buffdata.m_type;
    public int p_combintype => m_buffdata.m_combintype;
    public int p_durationType => m_buffdata.m_duration_type;
    public int p_durationValue => m_buffdata.m_duration_value;
    public int p_interval => m_buffdata.m_interval;
    public int p_changeaction => m_buffdata.m_changeaction;

    public bool IsTeamBuff => m_bufftype == BattleBuffType.TYPE_SUMMONER;
    public bool IsNeedShowIcon => p_buffproto?.needshowicon == 1;
    /// <summary>What it does, with what is left of its value.</summary>
    public string GetBuffDes() => m_buffdata.GetBuffDesWithLeftDuration(getDecDurationValue());
    public bool IsHadLeftDuration => p_durationType is BuffDefine.BUFF_DURATION_TYPE_TIME or BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT;
    public bool IsHadLeftContent => p_durationType is BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT or BuffDefine.BUFF_DURATION_TYPE_CONTENT;

    public static string makeBuffKey(string key, int buffid) => $"{key}b{buffid}";

    public override string getKey() => p_key;

    public bool GetIsDeBuff() => p_type == BuffDefine.BUFF_TYPE_DEBUFF;
    public bool GetIsCanbeSteal() => m_buffdata.m_canbesteal == 1;
    public bool GetIsCanbeForceClear() => m_buffdata.m_forceclear == BuffDefine.BUFF_TYPE_CANFORCECLEAR;
    public bool isOnce() => p_durationType == BuffDefine.BUFF_DURATION_TYPE_ONCE;

    // What a state on a fighter and one on a team do in their own ways

    public virtual List<BattleBaseEffect> GetTargetEffects(BattleBaseController target) => [];
    public virtual bool GethasEffect(int EffectType) => false;
    public virtual void removeOnlyEffect(int EffectType) { }
    public virtual int p_Maxlevel => m_buffdata.m_maxLevel;
    /// <summary>It did not arrive itself, but makes another last longer.</summary>
    public virtual void initApplyWhenDurationAdd() { }
    public virtual void DoBuffApply() { }
    /// <summary>By how much attributes are multiplied.</summary>
    public virtual int GetIgnoreDeAttrLevel() => p_reallevel;
    /// <summary>The same for its other effects.</summary>
    public virtual int GetIgnoreEffectLevel() => p_reallevel;

    protected int LevelFor(IEnumerable<BattleBaseEffect> effects) => effects.OfType<BattleEffectDeactiveAttrIgnoreLevel>().Any(effect => effect.GetIsIgnoreEffect()) ? 1 : p_reallevel;
    protected virtual void OnBuffDurationChange() { }
    public virtual void OnBuffRoundChange() { }
    public virtual void remove_without_compute(bool isreUseDisplay, BattleBaseController? disperser, bool immediatelyendshow) { }
    public virtual void add_without_compute() { }
    public virtual void add_effects_no_compute() { }
    /// <summary>Its carriers have its effects once, as strong as it is now.</summary>
    public virtual void RenewEffects() { }
    public virtual void onLevelUpdate(int changelevel) { }

    /// <summary>Gives its effects to somebody, and their attributes once for each level.</summary>
    protected void Register(BattleBaseController member, List<BattleBaseEffect> effects)
    {
        if (member.p_battleEffectMgr.add_effect_passtive_attrs(effects) is not { } attrs) return;
        var level = GetIgnoreDeAttrLevel();
        member.p_battleAttrsMgr.add_buff_effects(p_key, level == 1 ? attrs : [.. attrs.Select(attr => attr with { value = attr.value * level })]);
    }

    /// <summary>Everybody's effects hear that it has acted.</summary>
    protected void NotifyAll() => p_carrier.p_core.teamMembersForeach(member =>
    {
        if (!member.isDeadHp) member.p_battleEffectMgr.apply_when_anyone_buff_effect(this);
    });
}
