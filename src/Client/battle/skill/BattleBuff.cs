namespace Client;

public enum SpellBuffedType { NULL = 0, ADDED = 1, MISS = 2, RESIST = 3, IMMU = 4, PARALYSIS_RESIST = 5 }

public enum BattleBuffType { TYPE_CREATURE = 1, TYPE_SUMMONER = 2 }

/// <summary>
/// A buff of a fighter or a whole team. It has levels and effects. It lasts for some rounds, or until its value, such as the strength of a shield, is
/// used up.
/// </summary>
public abstract partial class BattleBuff : EffectCarrier
{
    /// <summary>
    /// Levels that were added to the buff at the same time. They end together, once the buff has existed for p_durationRound rounds.
    /// </summary>
    sealed class BattleBuffLevel(int round, int level)
    {
        public int p_durationRound = round;
        public int p_level = level;
    }

    readonly SkillBuffData m_buffdata;
    readonly BattleBuffType m_bufftype;
    readonly List<BattleBuffLevel> m_buffLevels;
    /// <summary>The fighters whom the buff affects, each with its effects on that fighter.</summary>
    readonly List<(BattleBaseController Member, List<BattleBaseEffect> Effects)> p_effects;
    int m_accInterval;
    int m_accDurationRound;
    long m_decDurationValue;
    int m_lastUpdateRound = -1;

    protected BattleBuff(BattleBuffType type, BaseCaster carrier, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult,
        IEnumerable<BattleBaseController> members) : base(CarrierType.TYPE_BUFF)
    {
        m_bufftype = type;
        p_carrier = carrier;
        p_caster = caster;
        m_buffdata = data;
        m_isMain = isMain;
        p_ownSpellResult = ownSpellResult;
        if (p_buffid == 0) LoggerHelper.Error($"p_buffid  {p_buffid}");
        p_key = makeBuffKey(caster.p_Key, p_buffid);
        p_buffproto = buff_proto.Instance.FindById(p_buffid);
        m_decDurationValue = p_durationValue;
        m_buffLevels = [new(data.m_duration_time, data.m_buffLevel)];
        p_effects = [.. members.Select(member => (member, BattleEffectManager.get_effects(this, data.m_skilleffectData, caster, member)))];
    }

    public BaseCaster p_caster { get; }
    public BaseCaster p_carrier { get; }
    /// <summary>The buff's key, which is equal for all buffs with this ID from the same caster.</summary>
    public string p_key { get; }
    public buff_protoItem? p_buffproto { get; }
    /// <summary>The cast that gave the buff. Null if an effect gave it.</summary>
    public SpellResult? p_ownSpellResult { get; }
    protected bool m_isMain { get; }
    /// <summary>Whether the buff is removed at the next update.</summary>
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
    public string GetBuffDes() => m_buffdata.GetBuffDesWithLeftDuration(getDecDurationValue());
    public bool IsHadLeftDuration => p_durationType is BuffDefine.BUFF_DURATION_TYPE_TIME or BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT;
    public bool IsHadLeftContent => p_durationType is BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT or BuffDefine.BUFF_DURATION_TYPE_CONTENT;

    public static string makeBuffKey(string key, int buffid) => $"{key}b{buffid}";

    public override string getKey() => p_key;

    public bool GetIsDeBuff() => p_type == BuffDefine.BUFF_TYPE_DEBUFF;
    public bool GetIsCanbeSteal() => m_buffdata.m_canbesteal == 1;
    public bool GetIsCanbeForceClear() => m_buffdata.m_forceclear == BuffDefine.BUFF_TYPE_CANFORCECLEAR;
    public bool isOnce() => p_durationType == BuffDefine.BUFF_DURATION_TYPE_ONCE;
}

public sealed class BattleBaseControllerBuff(BattleBaseController creature, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult)
    : BattleBuff(BattleBuffType.TYPE_CREATURE, creature, caster, data, isMain, ownSpellResult, [creature])
{
    public BattleBaseController p_creature { get; } = creature;
}

/// <summary>A buff of a whole team. It affects the members who were alive when the buff was given, but not members who join later.</summary>
public sealed class BattleSummonerBuff(BattleSummoner summoner, BaseCaster caster, SkillBuffData data, bool isMain, SpellResult? ownSpellResult)
    : BattleBuff(BattleBuffType.TYPE_SUMMONER, summoner, caster, data, isMain, ownSpellResult, summoner.p_core.getTeamAllController(summoner.p_teamIndex));
