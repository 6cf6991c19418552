/*
 * Holds one timed step of an active skill, such as a hit, with its damage share, effects, sounds
 * and camera shake. The constructor loads the row through intProtoData, and the properties read
 * from that row on each access. ActiveSkillData creates these objects in BuildFrames and uses the
 * damage checks to sum the percentages and find the last damage frame.
 */
namespace Client;

public sealed class ActiveSkillFrameData
{
    const int DamageOfCaster = 2, DamageOfAssistant = 3;
    const string None = "0";

    /// <summary>
    /// Shared by all frames whose row is missing, so its lists must not be changed through m_proto
    /// or m_frame_fx.
    /// </summary>
    static readonly active_skill_frame_protoItem emptyRow = new() { frame_fx = [], cast_sound = None, hit_fx = None, hit_sound = None };

    public ActiveSkillFrameData(int skillid, int key, int frameindex, int frameTime) => intProtoData(skillid, key, frameindex, frameTime);

    public int skillid { get; private set; }
    public int frameindex { get; private set; }
    /// <summary>The time from the start of the cast until this part of the skill takes effect, in battle frames.</summary>
    public int frameTime { get; private set; }
    public active_skill_frame_protoItem m_proto { get; private set; } = emptyRow;

    public int m_damage_percent => m_proto.damage_percent;
    public int m_vitro_type => m_proto.vitro_type;
    public int m_vitro_id => m_proto.vitro_id;
    public int m_vitro_time => m_proto.vitro_time;
    public int m_vitro_starttime => m_proto.vitro_starttime;
    public int m_vitro_interval => m_proto.vitro_interval;
    public List<int> m_frame_fx => m_proto.frame_fx;
    public int m_frame_fx_scale => m_proto.frame_fx_scale;
    /// <summary>The visual effect on the target, or "0" for none.</summary>
    public string m_hit_fx => OrNone(m_proto.hit_fx);
    public int m_hit_fx_scale => m_proto.hit_fx_scale;
    public int m_hit_fx_rot => m_proto.hit_fx_rot;
    public string m_hit_sound => OrNone(m_proto.hit_sound);
    public string m_cast_sound => OrNone(m_proto.cast_sound);
    public int m_shake_type => m_proto.shake_type;
    public int m_shake_duration => m_proto.shake_duration;
    public int m_shake_interval => m_proto.shake_interval;
    public int m_shake_range => m_proto.shake_range;
    public int m_special_shake_range => m_proto.special_shake_range;
    public int m_pause_type => m_proto.pause_type;
    public int m_pause_time => m_proto.pause_time;

    /// <summary>
    /// Damage by the caster and by an assistant both count toward the skill's total.
    /// </summary>
    public bool IsShowDamageFrame => IsSelfShowDamageFrame || IsAssistantShowDamageFrame;
    public bool IsSelfShowDamageFrame => m_proto.damage_type == DamageOfCaster;
    /// <summary>Whether an assistant of the caster deals the damage.</summary>
    public bool IsAssistantShowDamageFrame => m_proto.damage_type == DamageOfAssistant;

    /// <summary>
    /// The key selects the row, while the frame index is only the position in the skill's list:
    /// skill 1200 with key 3 reads row "1200_3", whatever its index. A missing row is logged, and
    /// the frame keeps its index and time, so that the skill's lists stay aligned.
    /// </summary>
    public void intProtoData(int skillidT, int keyT, int frameindexT, int frametime)
    {
        skillid = skillidT;
        frameindex = frameindexT;
        frameTime = frametime;
        m_proto = active_skill_frame_proto.Instance.Find($"{skillidT}_{keyT}") ?? emptyRow;
        if (m_proto == emptyRow) LoggerHelper.Error($"active_skill_frame_proto has no row {skillidT}_{keyT}");
    }

    /// <summary>
    /// Shows the index, not the key, so this text does not identify the row.
    /// </summary>
    public override string ToString() => $"framekey:{skillid}_{frameindex}";

    /// <summary>
    /// Maps an empty name to "0", so that callers have a single value to test for none.
    /// </summary>
    static string OrNone(string name) => name.Length == 0 ? None : name;
}
