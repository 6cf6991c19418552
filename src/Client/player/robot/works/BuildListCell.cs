using static Client.Event;

namespace Client;

/// <summary>
/// A workbench for robots, which can be free, busy, finished or locked. While it is busy, the cell shows the remaining time and the price for
/// skipping it.
/// </summary>
[Template("Build/BuildListCell")]
public sealed partial class BuildListCell : NewQorBaseCell<RobotMaker>
{
    /// <summary>The particle effects play for this many seconds before the finished robots appear.</summary>
    const float RevealDelay = 0.4f;

    /// <summary>The icons of workbenches by <see cref="MakerType"/>.</summary>
    static readonly string[] icons = ["icon_tianjia", "icon_zhizuozhong", "icon_wancheng", "icon_suoding"];

    [Node("bg")] UISprite m_bg;
    [Node("bg/LeftIcon")] UISprite m_leftIcon;
    [Node("bg/RightIcon")] UISprite m_rightIcon;
    [Node("bg/{IdleState,WorkState,CompleteState,LockState}")] Node[] m_states;
    [Node("bg/WorkState/LeftLb")] UILabel m_timeLb;
    [Node("bg/WorkState/RightLb")] PriceLabel m_priceLb;
    [Node("bg/LockState/RightLabel")] UILabel m_needLb;
    [Node("bg/LockState/needGold")] Node m_needGold;

    readonly IntervalTimer m_secondTimer = new();
    int m_buildId;
    bool m_isCounting;

    public UIWidget GetGuideArea() => m_bg;

    /// <summary>Sets the ID of the robot factory that contains the workbench.</summary>
    public void setBuildId(int buildId) => m_buildId = buildId;

    protected override void initFixLb() => m_needGold.Active = false;

    protected override void registEvent()
    {
        m_bg.Node.OnClick(OnClick);
        Subscribe(BUILD_UPDATE, maker =>
        {
            if (maker.m_index == m_data.m_index) SetData(maker);
        });
        Subscribe(ROBOT_CHOSEROBOT, (robots, index) =>
        {
            if (index != m_data.m_index) return;
            if (PopWindowManager.Instance.isOpen(WndNameDefine.BUILDLEVELUP_WND)) BuildingManager.Instance.CloseBuildUpLevel(() => Reveal(robots));
            else Reveal(robots);
        });
    }

    protected override void initCell()
    {
        m_isCounting = m_data.Status == MakerType.Work;
        m_leftIcon.SpriteName = m_rightIcon.SpriteName = icons[m_data.m_status];
        for (var i = 0; i < m_states.Length; i++) m_states[i].Active = i == m_data.m_status;
        if (m_isCounting) ShowTime();
        if (m_data.Status == MakerType.Lock) m_needLb.Text = RequiredLevelText("BUILD_LEVELNEED_STR");
    }

    protected override void OnUpdate()
    {
        if (!m_isCounting || !m_secondTimer.Tick(World.Clock.Delta)) return;
        ShowTime();
        if (m_data.getNeedtime() >= 1) return;
        m_isCounting = false;
        // Asks the servers for new messages. The servers only report a finished robot in response to a request.
        Global.httpClietnMgr?.ForceHeartBeat();
    }

    void ShowTime()
    {
        var left = m_data.getNeedtime();
        m_timeLb.Text = TimeUtils.formatTime(left);
        m_priceLb.Show(ResourceTypeDefine.GOLD, BuildManager.Instance.getquickGold(left));
    }

    string RequiredLevelText(string key)
    {
        var works = BuildingManager.Instance.GetBuildingVo(m_buildId);
        return Text(key, works is null ? 1 : BuildManager.Instance.GetLevelOfNextMaker(works) ?? works.p_level + 1);
    }

    void OnClick()
    {
        switch (m_data.Status)
        {
            case MakerType.Idle:
                PopWindowManager.Instance.open(WndNameDefine.BUILDCONTRAL_WND, [m_buildId, m_data.m_index]);
                break;
            case MakerType.Work:
                PopWindowManager.Instance.open(WndNameDefine.BUILDLEVELUP_WND, [BuildUpType.Robot, m_data]);
                break;
            case MakerType.Complete:
                SoundManager.Instance.playUIEffectSound("ui_zhuangbeishengji.mp3");
                BuildManager.Instance.send_robot_check_product_options_c2s((byte)m_data.m_index);
                break;
            case MakerType.Lock:
                FlyWordManager.Instance.showSystemTips(RequiredLevelText("BUILD_LEVELMAKER_STR"));
                break;
        }
    }

    void Reveal(List<ItemVo> robots)
    {
        SoundManager.Instance.playUIEffectSound("ui_zhizaojiesuo.mp3");
        m_bg.Node.Get<UIEffect>()?.play();
        LoadingManager.Instance.ShowLoading(LoadingDefine.LoadingType.WIAIACTION);
        // Runs the delay on GameStart and not on this cell, so that the screen is unblocked even if the window has been closed.
        GameStart.Instance.DelayCall(RevealDelay, () =>
        {
            if (!Global.isSessionOpen) return;
            PopWindowManager.Instance.open(WndNameDefine.BUILDCOMPLETE_WND, [robots, false]);
            LoadingManager.Instance.HideLoading(LoadingDefine.LoadingType.WIAIACTION);
        });
    }
}
