namespace Client;

/// <summary>The player who guards a plot of the guild's territory.</summary>
public sealed class GTGuardVo
{
    public GTGuardVo(int pos, g_t_guard guard)
    {
        p_pos = pos;
        UpdateGuard(guard);
    }

    public GTGuardVo(GTGuardVo other)
    {
        p_pos = other.p_pos;
        p_roleid = other.p_roleid;
        p_role = other.p_role;
        p_start_timestamp = other.p_start_timestamp;
        p_heros = [.. other.p_heros];
        p_drive_tag = other.p_drive_tag;
        p_position = other.p_position;
    }

    public int p_pos { get; }
    /// <summary>The ID of the player who guards the plot. 0 if the plot has no guard.</summary>
    public long p_roleid { get; private set; }
    public display_role p_role { get; private set; } = null!;
    public int p_start_timestamp { get; private set; }
    public List<display_hero> p_heros { get; private set; } = [];
    /// <summary>1 if the guarding player has rung the bell, which calls the guild's members to the plot.</summary>
    public byte p_drive_tag { get; private set; }
    /// <summary>The guarding player's position in the guild.</summary>
    public byte p_position { get; private set; }

    public void UpdateGuard(g_t_guard guard)
    {
        p_roleid = guard.roleid;
        p_role = guard.role;
        p_start_timestamp = guard.start_timestamp;
        p_heros = [.. guard.heros];
        p_drive_tag = guard.drive_tag;
        p_position = guard.position;
    }

    public void UpdateGuardHero(long roleId, IEnumerable<display_hero> heros) => (p_roleid, p_heros) = (roleId, [.. heros]);
    public void UpdateDriveTag(byte tag) => p_drive_tag = tag;

    public bool GetIsHadGuardRole() => p_roleid != 0;
    public display_role GetGuardRole() => p_role;
    public bool GetIsHadDrive() => p_drive_tag == 1;
    public bool GetHadGuardHeros() => p_heros.Count > 0;
    public List<display_hero> GetGuardHeros() => p_heros;

    public int GetLeftTime() =>
        Math.Max(0, GuildTerritoryManager.Instance.GetCommonValue(GuildTerritoryDefine.COMMON_ROLE_GUARD_TOTAL_TIME) + p_start_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
}
