using static Shared.SallyDefine;

namespace Client;

/// <summary>An errand, as last sent by the server.</summary>
public sealed class SallyLevelData
{
    Countdown left;

    public SallyLevelData(sally_data msg)
    {
        p_id = msg.id;
        InitSallyData(msg);
    }

    /// <summary>The errand's position on the board: the ID of a row in sally_proto.</summary>
    public int p_id { get; }

    /// <summary>The ID of a row in sally_data_proto.</summary>
    public int p_protoid { get; private set; }

    /// <summary>The errand's conditions, the most important first.</summary>
    public List<SallyInfoVo> p_infos { get; private set; } = [];
    public List<rw> p_base_rewards { get; private set; } = [];
    public List<rw> p_extra_rewards { get; private set; } = [];
    public byte p_status { get; private set; }
    public byte p_help_tag { get; private set; }
    public ushort p_help_times { get; private set; }

    /// <summary>The IDs of the heroes who are on the errand, or who have been chosen for it.</summary>
    public List<long> p_heroids { get; private set; } = [];

    public bool IsOffered => p_status is (byte)SallyStatus.Idle or (byte)SallyStatus.Predestine;

    /// <summary>
    /// Counts the errands that have been at this position of the board. If the number has changed, the errand that the player saw has been replaced.
    /// </summary>
    public int Offer { get; private set; }

    /// <summary>Whether the offer has expired and the server has not sent the next one yet.</summary>
    public bool HasExpired => IsOffered && GetLeftTime() == 0;

    public void UpdateSallyData(sally_data msg) => InitSallyData(msg);

    public void InitSallyData(sally_data msg)
    {
        Offer++;
        p_protoid = msg.protoid;
        p_infos = [.. msg.infos.Select(static info => new SallyInfoVo(info)).OrderBy(static info => info.p_grade)];
        (p_base_rewards, p_extra_rewards) = ([.. msg.base_rewards], [.. msg.extra_rewards]);
        p_status = msg.status;
        p_help_tag = msg.help_tag;
        p_help_times = msg.help_times;
        p_heroids = [.. msg.heroids];
        left = new Countdown(msg.left_sec);
    }

    public void UpdateSallyStatus(byte status, int lefttime, long[] heros)
    {
        p_status = status;
        left = new Countdown(lefttime);
        p_heroids.Clear();
        p_heroids.AddRange(heros);
    }

    public void UpdateSallyHelpTag(byte help_tag) => p_help_tag = help_tag;

    /// <param name="send_timestamp">The time at which the server calculated lefttime, in Unix seconds.</param>
    public void UpdateSallyTime(ushort help_times, int lefttime, int send_timestamp)
    {
        p_help_times = help_times;
        left = new Countdown(lefttime + send_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
    }

    /// <summary>Whether the errand that the player has seen is still on offer. If not, shows a message and requests the new errand.</summary>
    public bool CheckStillOffered(int offer)
    {
        if (offer == Offer && !HasExpired) return true;
        Notify("Error_36");
        Global.httpClietnMgr.ForceHeartBeat();
        return false;
    }

    /// <summary>Remembers the chosen heroes until they are sent.</summary>
    public void DopreDestine(List<long> heroids)
    {
        if (IsOffered) (p_status, p_heroids) = ((byte)SallyStatus.Predestine, heroids);
    }

    public void RemoveHeroId(long heroId) => p_heroids.Remove(heroId);

    /// <summary>The seconds until the heroes are back, or until the offer is replaced.</summary>
    public int GetLeftTime() => left.Value;

    /// <summary>The current price of replacing the errand, in gold.</summary>
    public int GetRefreshCost() => SallyPlan.CostOfSkipping(GetLeftTime(), SallyManager.Instance.GetCommonValue(COMMON_SALLY_COST_GOLD));

    public bool GetIsHadSend() => p_help_tag == (byte)SallyHelptag.HadSended;

    public bool GetIsMeetCondition(SallyInfoVo data) => data.IsMetBy(p_heroids.Select(HeroListManager.Instance.getHeroDataById).OfType<BaseData>());
}

public sealed class SallyData
{
    public List<SallyLevelData> p_leveldatas { get; } = [];

    public void InitData(sally_init_s2c msg) => _initData(msg.list);

    public void ReInitData(sally_reinit_s2c msg) => InitData(msg);

    public void AddSallyData(sally_data msg) => p_leveldatas.Add(new SallyLevelData(msg));

    public void UpdateSallyDatas(sally_data[] datas)
    {
        foreach (var data in datas) Find(data.id)?.UpdateSallyData(data);
    }

    public void UpdateSallyStatus(sally_status_update_s2c msg) => Find(msg.id)?.UpdateSallyStatus(msg.status, msg.left_sec, msg.heroids);

    public void UpdateSallyHelpTag(sally_help_tag_update_s2c msg) => Find(msg.id)?.UpdateSallyHelpTag(msg.help_tag);

    public void UpdateSallyHelpTime(sally_help_times_update_s2c msg) => Find(msg.id)?.UpdateSallyTime(msg.help_times, msg.left_sec, msg.send_timestamp);

    public SallyLevelData? Find(int id) => p_leveldatas.Find(errand => errand.p_id == id);

    void _initData(sally_data[] list)
    {
        p_leveldatas.Clear();
        p_leveldatas.AddRange(list.Select(static data => new SallyLevelData(data)));
    }
}
