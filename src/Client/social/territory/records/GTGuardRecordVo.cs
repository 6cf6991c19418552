using static Shared.GuildTerritoryDefine;

namespace Client;

/// <summary>One of the player's guard duties: still running, finished with a reward to claim, or ended early by a raid.</summary>
public sealed class GTGuardRecordVo
{
    public GTGuardRecordVo(g_t_guard_record record) => UpdateRecord(record);

    public long p_id { get; private set; }
    public int p_pos { get; private set; }
    /// <summary>The time at which the guard duty began.</summary>
    public int p_timestamp { get; private set; }
    public byte p_state { get; private set; }

    public GuildTerritoryRecordState State => (GuildTerritoryRecordState)p_state;

    public void UpdateRecord(g_t_guard_record record)
    {
        p_id = record.id;
        p_pos = record.pos;
        p_timestamp = record.timestamp;
        p_state = record.state;
    }

    /// <summary>Returns the time in seconds until the guard duty ends or, if it has ended, until its reward expires.</summary>
    public int GetLeftTime()
    {
        var end = State switch
        {
            GuildTerritoryRecordState.GOING => GuardDuration,
            GuildTerritoryRecordState.FINISH => GuardDuration + ClaimDuration,
            _ => (int?)null,
        };
        return end is { } length ? Math.Max(0, length + p_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp()) : 0;
    }

    public int GetTotalTime() => State == GuildTerritoryRecordState.GOING ? GuardDuration : ClaimDuration;

    static int GuardDuration => GuildTerritoryManager.Instance.GetCommonValue(COMMON_ROLE_GUARD_TOTAL_TIME);
    static int ClaimDuration => GuildTerritoryManager.Instance.GetCommonValue(COMMON_ROLE_GUARD_REWARD_TIME);
}
