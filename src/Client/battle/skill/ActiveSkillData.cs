namespace Client;

/// <summary>What an active skill is and shows, from the skill tables.</summary>
public sealed class ActiveSkillData
{
    public List<int> m_sing_fx { get; private set; } = [];
    public List<ActiveSkillFrameData> m_frames { get; } = [];
    public int m_buffid { get; private set; }
    public SkillBuffData m_skillbuffData { get; } = new();

    public void initDataByServer(int skillId, int skilllevel, int[]? skilladd)
    {
        m_frames.Clear();
        if (active_skill_proto.Instance.Find($"{skillId}") is not { } row)
        {
            LoggerHelper.Error($"there is no active skill {skillId}");
            return;
        }
        m_sing_fx = row.sing_fx;
        foreach (var frame in row.frameid_list)
        {
            if (active_skill_frame_proto.Instance.Find($"{skillId}_{frame}") is { } found) m_frames.Add(new ActiveSkillFrameData(found));
        }
        m_buffid = row.buffid;
        m_skillbuffData.m_displayid = buff_proto.Instance.Find($"{m_buffid}")?.displayid ?? 0;
    }
}

/// <summary>A moment of a skill at which something happens.</summary>
public sealed class ActiveSkillFrameData(active_skill_frame_protoItem row)
{
    /// <summary>The effect on whom it hits, or "0".</summary>
    public string m_hit_fx => row.hit_fx;
    public List<int> m_frame_fx => row.frame_fx;
    public int m_vitro_id => row.vitro_id;
}

public sealed class SkillBuffData
{
    /// <summary>The effect that shows the buff, or 0.</summary>
    public int m_displayid { get; set; }
}
