namespace Client;

/// <summary>A boss outside the wall of another player's town, with its health and the remaining time.</summary>
[Template("NewZombie/FriendBossCell")]
public sealed partial class FriendBossCell : NewQorBaseCell<zombie_friend_boss>
{
    [Node("bg")] Node bg;
    [Node("bg/ContentNode/typeLb")] UILabel typeLb;
    [Node("bg/ContentNode/nameLb")] UILabel nameLb;
    [Node("bg/ContentNode/levelLb")] UILabel levelLb;
    [Node("bg/ContentNode/IconNode/Icon")] UISprite icon;
    [Node("bg/TimeNode/showTime")] Node showTime;
    [Node("bg/TimeNode/showTime/desLb")] UILabel timeLb;
    [Node("bg/TimeNode/showtimedesLb")] UILabel stateLb;
    [Node("bg/ExpBgBtn")] UIProgressBar hpBar;
    [Node("bg/ExpBgBtn/ExpLb")] UILabel hpLb;
    [Node("bg/detailBtn")] Node detailBtn;
    [Node("bg/tips")] Node tips;

    int MAXTIME;
    readonly IntervalTimer second = new();

    public override void init()
    {
        bg.GetOrAdd<QorDragScrollView>();
        detailBtn.OnClick(() => ZombieBossManager.Instance.send_zombie_boss_query_friend_boss_c2s(m_data.id));
        Subscribe(Event.ZOMBIE_BOSS_BOSS_REWARD_SUC, id =>
        {
            if (id == m_data.id) tips.Active = false;
        });
    }

    protected override void initCell()
    {
        MAXTIME = ZombieManager.GetCommonValue(ZombieDefine.COMMON_BOSS_DURATION_TIME);
        var row = zombie_boss_proto.Instance.FindById(m_data.protoid);
        typeLb.Text = m_data.friend_tag switch
        {
            1 => Text("Common_GUILDER_STR"),
            2 => Text("FRIENDBOSS_STR_2"),
            3 => Text("FRIENDBOSS_STR_3"),
            _ => "",
        };
        (nameLb.Text, levelLb.Text) = (m_data.rolename, $"{row?.level}");
        icon.SpriteName = ZombieBossManager.Instance.HeadIconOf(row);
        var max = row?.max_hp ?? 0;
        (hpBar.Value, hpLb.Text) = (max > 0 ? (float)m_data.hp / max : 0, Text("COMMON_FENHAO_STR", m_data.hp, max));
        tips.Active = m_data.rewards_tag == 1;
        ShowTime();
    }

    protected override void OnUpdate()
    {
        if (is_havedata && second.Tick(World.Clock.Delta)) ShowTime();
    }

    void ShowTime()
    {
        var (isKilled, left) = (m_data.hp < 1, MAXTIME + m_data.appear_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
        showTime.Active = !isKilled && left > 0;
        stateLb.Node.Active = !showTime.Active;
        if (showTime.Active) timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
        else stateLb.Text = Text(isKilled ? "ZOMBIETIDE_BOSS_KILL_STR" : "ZOMBIETIDE_BOSS_OVERTIME_STR");
    }
}
