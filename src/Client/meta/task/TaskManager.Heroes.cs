using static Client.Event;

namespace Client;

// The heroes' requests. The server creates them, counts their progress and ends them.
public sealed partial class TaskManager
{
    readonly HeroTaskData m_herotaskdata = new();

    public List<HeroTaskVo> getHeroTaskData() => m_herotaskdata.getHeroTaskData();

    public void SortheroTask(List<HeroTaskVo> list) =>
        list.Sort(static (a, b) => (!a.IsOver, a.p_start_timestamp, a.p_heroid).CompareTo((!b.IsOver, b.p_start_timestamp, b.p_heroid)));

    /// <summary>
    /// Whether a hero's request is still waiting for the player to accept or refuse it. Despite the method's name, completed requests do not matter.
    /// </summary>
    public bool haveHeroTaskComplete() => getHeroTaskData().Exists(static task => !task.p_accepttag);

    /// <summary>Whether the player can claim a reward for a hero's request. Requests that were not fulfilled in time have no reward.</summary>
    internal bool HasHeroReward => getHeroTaskData().Exists(static task => task is { IsOver: true, IsInTime: true });

    /// <summary>Whether windows of the given type show a mark on the hero, because the player can fulfil the hero's request there.</summary>
    public bool testFavorTask(BaseData hero, HeroCellOpenType type) =>
        m_herotaskdata.getHeroTaskDataById(hero.getValueInt64(AttrKeyDefine.ATTR_ID)) is { IsRunning: true } task
        && (type == HeroCellOpenType.FAVOR_TASK_WND || task.p_protodate?.desType == (int)type);

    public void recv_hero_time_quest_init_s2c(hero_time_quest_init_s2c msg) => m_herotaskdata.initData(msg.list, msg.has_new != 0);

    public void recv_hero_time_quest_reinit_s2c(hero_time_quest_reinit_s2c msg)
    {
        recv_hero_time_quest_init_s2c(msg);
        RefreshWindow();
    }

    public void recv_hero_time_quest_add_s2c(hero_time_quest_add_s2c msg)
    {
        m_herotaskdata.updateData(msg.data);
        HEROTASK_ADD.Publish();
    }

    public void recv_hero_time_quest_update_s2c(hero_time_quest_update_s2c msg)
    {
        m_herotaskdata.updateData(msg.data);
        HEROTASK_UPDATE.Publish();
    }

    internal double LastHeroTaskRemoval { get; private set; } = double.MinValue;

    public void recv_hero_time_quest_delete_s2c(hero_time_quest_delete_s2c msg)
    {
        LastHeroTaskRemoval = World.Current.Clock.Time;
        m_herotaskdata.Remove(msg.heroid);
        HEROTASK_DELETE.Publish(msg.heroid);
    }

    /// <summary>Lists the rewards as text, including the gained trust. Flying icons would be too small, and there is no icon for trust.</summary>
    public void recv_hero_time_quest_close_s2c(hero_time_quest_close_s2c msg)
    {
        HEROTASK_FAVOR.Publish(msg.heroid, msg.rewards);
        if (msg.add_intimacy <= 0) return;
        string[] won = [$"{Text("FAVOR_TITLE_STR")} +{msg.add_intimacy}", .. msg.rewards.Select(static reward => $"{ItemUtil.getItemName(reward.protoid)} ×{reward.count}")];
        FlyWordManager.Instance.showSystemTips(StringUtils.JoinNames(won));
    }

    // These methods do nothing, and only exist so that scripts can replace them.
    public void recv_hero_time_quest_accept_success_s2c(hero_time_quest_accept_success_s2c msg) { }
    public void recv_hero_time_quest_refuse_success_s2c(hero_time_quest_refuse_success_s2c msg) { }
    public void recv_hero_time_quest_update_has_new_s2c(hero_time_quest_update_has_new_s2c msg) { }
}
