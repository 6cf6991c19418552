using static Client.Event;

namespace Client;

/// <summary>
/// Manages how much each hero trusts the player. Windows must request a hero's record each time they need it, because an update can replace the
/// record with a new one.
/// </summary>
public sealed partial class FavorManager : BaseManager<FavorManager>
{
    readonly FavorData m_data = new();

    public FavorManager()
    {
        regist<FavorWnd>(WndNameDefine.FAVOR_WND);
    }

    /// <summary>Returns a hero's trust. Null if the player does not have the hero.</summary>
    public hero_intimacy? getDataById(long heroid) => m_data.getDataById(heroid);

    /// <summary>Returns the benefits of all trust levels for a kind of hero. Levels above the given one are marked as locked.</summary>
    public List<FavorInfoData> getinfoList(int level, int protoid) =>
    [
        .. from row in intimacy_effect_proto.Instance._table
           let id = row.id.Split('_')
           where id.Length == 2 && int.TryParse(id[0], out var hero) && hero == protoid && int.TryParse(id[1], out _)
           let needed = int.Parse(id[1], System.Globalization.CultureInfo.InvariantCulture)
           select new FavorInfoData(protoid, needed, level < needed, row.skilldes),
    ];

    public void recv_intimacy_init_s2c(intimacy_init_s2c msg) => m_data.initData(msg.list);

    public void recv_intimacy_reinit_s2c(intimacy_reinit_s2c msg)
    {
        m_data.initData(msg.list);
        PopWindowManager.Instance.getWndByname(WndNameDefine.FAVOR_WND)?.Refresh();
    }

    public void recv_intimacy_add_list_s2c(intimacy_add_list_s2c msg) => m_data.addData(msg.list);

    public void recv_intimacy_update_intimacy_s2c(intimacy_update_intimacy_s2c msg)
    {
        var before = m_data.UpdateFavor(msg.heroid, msg.intimacy);
        FAVOR_UPDAT.Publish(msg.heroid, msg.intimacy - before);
    }

    public void recv_intimacy_unlock_success_s2c(intimacy_unlock_success_s2c msg) { }

    public void recv_intimacy_update_state_s2c(intimacy_update_state_s2c msg)
    {
        m_data.UpdateState(msg.heroid, msg.state, msg.arg, msg.value);
        FAVOR_UPDATESTATE.Publish(msg.heroid, msg.state, msg.value);
    }

    public void recv_intimacy_update_quest_progress_s2c(intimacy_update_quest_progress_s2c msg)
    {
        m_data.UpdatePrograss(msg.heroid, msg.value);
        FAVOR_TASK.Publish(msg.heroid, msg.value);
    }

    public void recv_intimacy_break_success_s2c(intimacy_break_success_s2c msg) { }

    public void recv_intimacy_update_level_s2c(intimacy_update_level_s2c msg)
    {
        m_data.UpdateLevel(msg.heroid, msg.level, msg.state, msg.value, msg.intimacy, msg.arg);
        FAVOR_UPDATLEVEL.Publish(msg.heroid, msg.level);
    }

    public void recv_intimacy_send_gift_success_s2c(intimacy_send_gift_success_s2c msg) => FAVOR_GIFT_SUC.Publish(msg.heroid);

    public void recv_intimacy_update_day_gift_times_s2c(intimacy_update_day_gift_times_s2c msg)
    {
        m_data.UpdateGiftTime(msg.heroid, msg.day_gift_times);
        FAVOR_GIFT_TIME.Publish(msg.heroid, msg.day_gift_times);
    }
}

/// <summary>The benefits of a trust level.</summary>
/// <param name="des">The key of the text.</param>
public sealed class FavorInfoData(int protoid, int level, bool islock, string des)
{
    public int p_protoid = protoid;
    public int p_level = level;
    public bool p_islock = islock;
    public string p_skilldes = des;
}
