using static Client.ZombieTideDefine;

namespace Client;

/// <summary>The zombie attacks on the town: the progress towards the next one, and the groups that the last one has left.</summary>
public sealed partial class ZombieTideManager : BaseManager<ZombieTideManager>
{
    readonly ZombieTidePacket m_packet;
    readonly ZombieTideData m_data = new();
    zombie_tide_danger? m_lastdanger;

    public ZombieTideManager()
    {
        m_packet = new ZombieTidePacket(this);
        regist<ZombieTideWnd>(WndNameDefine.ZOMBIE_TIDE_WND);
        regist<ZombieTideInfoWnd>(WndNameDefine.ZOMBIE_TIDE_INFO_WND);
        regist<ZombieComingWnd>(WndNameDefine.ZOMBIE_TIDE_COMING_WND);
    }

    public int GetCurDegree() => m_data.p_degree;
    public zombie_tide_danger? GetCurDanger() => m_data.p_danger;
    public int GetCurStage() => m_data.p_danger?.stage ?? 0;
    public int GetZombieCount() => m_data.p_zombie_count;
    public int GetZombieLeftCount() => m_data.p_remains.Count;
    public List<ZombieTideRemainsPointVo> GetAllRemainsPoints() => m_data.p_remains;
    public int GetResistTimes() => m_data.p_resist_times;
    public int GetPerfectResistTimes() => m_data.p_perfect_times;

    /// <summary>Returns the last progress that the main screen has shown.</summary>
    public zombie_tide_danger? GetLastDanger() => m_lastdanger;
    public void RecoredLastDanget(zombie_tide_danger? danger) => m_lastdanger = danger;

    /// <summary>Returns the progress of a stage, and its maximum.</summary>
    public (int Value, int Limit) GetDangerProgressShow(zombie_tide_danger danger)
    {
        var degree = zombie_tide_degree_proto.Instance.FindById(GetCurDegree());
        return (ZombieStage)danger.stage switch
        {
            ZombieStage.RED => (danger.danger_value, degree?.red_limit ?? 0),
            ZombieStage.YELLOW => (danger.danger_value, degree?.yellow_limit ?? 0),
            _ => (GetZombieCount() - GetZombieLeftCount(), GetZombieCount()),
        };
    }

    public (int Value, int Limit) GetCurProgressShow() => GetCurDanger() is { } danger ? GetDangerProgressShow(danger) : (0, 0);

    /// <summary>Returns the sprite that fills the progress bar of a stage.</summary>
    public static string GetProGrogressColor(int stage) => (ZombieStage)stage switch
    {
        ZombieStage.YELLOW => "fill_ember",
        ZombieStage.RED => "fill_tomato",
        _ => "fill_leaf",
    };

    /// <summary>Removes the remains of a beaten group, or opens the window of a living one.</summary>
    internal void GoTo(ZombieTideRemainsPointVo group)
    {
        if (group.GetIsDeaded()) send_zombie_tide_clean_corpse_c2s(group.p_id);
        else PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_TIDE_INFO_WND, [group]);
    }

    /// <summary>For scripts to override. Nothing can be built while it returns true.</summary>
    public bool GetIsInZombieClean() => false;
}
