namespace Client;

/// <summary>An invitation to a group for Undertown, which expires after a while.</summary>
public sealed class GCInviteVo
{
    const byte FloatingWindowTag = 1;

    public GCInviteVo(gc_invite msg) => UpdateData(msg);

    public int p_timestamp { get; private set; }
    public display_role p_role { get; private set; } = null!;
    public int p_entracne { get; private set; }
    public byte p_float_window_tag { get; private set; }

    public void UpdateData(gc_invite msg)
    {
        p_timestamp = msg.timestamp;
        p_role = msg.role;
        p_entracne = msg.entracne;
        p_float_window_tag = msg.float_window_tag;
    }

    public int GetLeftTime() => Math.Max(0, (group_challenge_common_proto.Instance.Find(GroupChallengeDefine.GROUP_CHALLENGE_COMMON_INVITE_TIME_KEY)?.value
        ?? 0) + p_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());

    public string getLeftTime(out bool timeout)
    {
        var left = GetLeftTime();
        timeout = left < 1;
        return timeout ? "00:00" : ServerDataTimeManager.Instance.getDateTimeMinShowStr(left);
    }

    /// <summary>Whether to show the invitation as a notice in the corner of the screen.</summary>
    public bool GetIsNeedShowWindowTag() => p_float_window_tag == FloatingWindowTag;
}
