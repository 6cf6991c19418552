namespace Client;

public sealed class SkillBuffData
{
    const string ValueTag = "<bfrl>";

    static readonly buff_protoItem emptyRow = new() { name = "", desc = "", interval_sound = "", showicon = "", caster_fly_name = "", fly_name = "" };

    buff_protoItem row = emptyRow;
    int describedValue;

    public int m_buffId { get; private set; }
    public int m_buffLevel { get; private set; }
    /// <summary>The buff's description, with its values filled in.</summary>
    public string m_skillDesc => GetBuffDesWithLeftDuration(describedValue);
    public SkillEffectData m_skilleffectData { get; } = new();

    // Rows of skilladd_proto (upgrades of a skill) can change these values.
    public int m_duration_time { get; private set; }
    public int m_duration_value { get; private set; }
    public int m_interval { get; private set; }

    // Values from the buff's row in buff_proto
    public string m_name => row.name;
    public string m_desProto => row.desc;
    public int m_type => row.type;
    public int m_forceclear => row.forceclear;
    public int m_canbesteal => row.canbesteal;
    public int m_changeaction => row.changeaction;
    public int m_combintype => row.combintype;
    public int m_duration_type => row.duration_type;
    public int m_effectid => row.effectid;
    /// <summary>The ID of the buff's visual effect, or 0.</summary>
    public int m_displayid => row.displayid;
    public int m_interdisplayid => row.interval_displayid;
    public string m_intersound => row.interval_sound;
    public int m_displaytype => row.displaytype;
    public int m_maxLevel => row.max_level;

    public void initSkillBuffData(int buffId, int buffLevel)
    {
        (m_buffId, m_buffLevel) = (buffId, buffLevel);
        if (buffId == 0) return;
        if (buff_proto.Instance.FindById(buffId) is not { } found)
        {
            LoggerHelper.Error($"there is no buff {buffId}");
            return;
        }
        row = found;
        m_duration_time = row.duration_time;
        m_duration_value = row.duration_value;
        m_interval = row.interval;
        if (m_effectid != 0) m_skilleffectData.initEffectData(m_effectid);
        resetBuffDesc();
    }

    public void resetBuffDesc() => describedValue = m_duration_value;

    public string GetBuffDesWithLeftDuration(long durationvalue) =>
        SkillTexts.Expand(Text(m_desProto), tag => tag == ValueTag ? $"{durationvalue}" : getDescStr(tag));

    public string getDescStr(string tag) => SkillTexts.Read(tag).Name == "bfrl" ? $"{m_duration_value}" : "";

    /// <summary>
    /// Applies a row of skilladd_proto, which can make the buff last longer, raise its value and let it act more often. The buff's description still
    /// shows the original value.
    /// </summary>
    internal void Add(skilladd_protoItem addition)
    {
        m_duration_time += addition.buffdurationtime_add;
        m_duration_value = m_duration_value * (addition.buffdurationvalue_add + Units.PerMille) / Units.PerMille;
        m_interval = Math.Max(0, m_interval - addition.buffinterval_dec);
        m_buffLevel += addition.bufflevel_add;
    }

    public override string ToString() => $"BuffId{m_buffId} m_duration_value{m_duration_value} {m_skilleffectData}";
}
