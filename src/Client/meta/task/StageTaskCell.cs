using System.Text.RegularExpressions;

namespace Client;

[Template("Task/StageTaskCell")]
public sealed partial class StageTaskCell : TaskRowCell
{
    [Node("bg/DesLb")] UILabel m_desLb;
    [Node("bg/iconbg/icon")] UISprite m_icon;
    [Node("bg/CompleteLb")] UILabel m_completeLb;
    [Node("bg/WaitLb")] UILabel m_waitLb;
    [Node("bg/CompleteSp")] Node m_completeSp;
    [Node("bg/RewardNode/{0,1,2}")] Node[] m_rewards;

    /// <summary>The distance, in pixels, by which the button moves down to make room for the text with the required level.</summary>
    const float Room = 11;

    float m_buttonY;
    QorPlayAnimtion m_rowAnimation = null!;
    bool m_canplayanimator = true;

    protected override Node[] Rewards => m_rewards;
    protected override float RowDelay => 0.2f;

    /// <summary>Lets the row play its entry animation the next time the list places it.</summary>
    public void OpenPlayStage()
    {
        m_canplayanimator = true;
        m_rowAnimation.Play("reset");
    }

    public void CloseAnimation() => m_rowAnimation.Play("StageTaskCell_chu");

    public override void OnCellPosFinish(int showindex)
    {
        if (m_canplayanimator) Appear(showindex, GuideManager.ShowIfPlaying);
        else GuideManager.ShowIfPlaying();
        m_canplayanimator = false;
    }

    public override void init()
    {
        m_stamp = m_completeSp.GetOrAdd<TaskStamp>();
        m_rowAnimation = bg.GetOrAdd<QorPlayAnimtion>();
        m_buttonY = m_btn.Node.LocalPosition.Y;
    }

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.STAGE_TASK_REWARDCELL, (id, rewards) =>
        {
            if (id == m_data.p_protoid) m_stamp!.Fall(() => ShowRewards(rewards));
        });
        Subscribe(Event.STAGE_TASK_UPDATE, changed =>
        {
            if (!Array.Exists(changed, record => record.protoid == m_data.p_protoid)) return;
            m_data = TaskManager.Instance.GetStageTaskDataByProtoId(m_data.p_protoid) ?? m_data;
            initCell();
        });
    }

    protected override void initCell()
    {
        base.initCell();
        var isOpen = m_data.p_state is TASK_STATE.UNRECEIVED or TASK_STATE.UNFINISH;
        (m_desLb.Text, m_icon.SpriteName) = (SpaceBeforeLastNumber().Replace(m_data.p_taskdes, "\u00A0"), m_data.p_IconSp);
        m_completeSp.Active = !isOpen;
        m_completeLb.Node.Active = isOpen;
        m_btn.Node.Active = isOpen;
        m_completeLb.Text = Text("COMMON_FENHAO_STR", m_data.p_state == TASK_STATE.UNRECEIVED ? m_data.p_maxval : m_data.p_value, m_data.p_maxval);
        m_completeLb.Color = m_data.p_state == TASK_STATE.UNRECEIVED ? ColorDefine.NORMAL_ORANGE : ColorDefine.NORMAL_WHITE;
        ShowUnlockLevel(m_data.p_state == TASK_STATE.UNFINISH ? TaskManager.Instance.UnlockLevelOf(m_data.p_jumpid) : 0);
    }

    /// <summary>If the task's destination is still locked, shows the player level that unlocks it.</summary>
    void ShowUnlockLevel(int level)
    {
        m_waitLb.Node.Active = level > 0;
        m_btn.Node.LocalPosition = m_btn.Node.LocalPosition with { Y = level > 0 ? m_buttonY - Room : m_buttonY };
        if (level <= 0) return;
        m_completeLb.Node.Active = false;
        m_waitLb.Text = Text("ACTIVELEVEL_STR", level);
    }

    /// <summary>The space is replaced with a non-breaking one, so that the number is never alone on a line.</summary>
    [GeneratedRegex(@" (?=\d+$)")]
    private static partial Regex SpaceBeforeLastNumber();

    protected override void Claim() => TaskManager.Instance.send_step_quest_recv_c2s(m_data.p_protoid);

    void ShowRewards(rw[] rewards)
    {
        ItemManager.Instance.OpenRewards(rewards);
        // Waits a moment before notifying the tutorial. The tutorial's current step must end first, which only happens shortly after the popup has
        // closed.
        PopWindowManager.Instance.RunWhenClosed(WndNameDefine.BOX_REWARD_SUCCESS_WND, () =>
        {
            if (!IsDestory) DelayCall(StageTaskWnd.NotifyDelay, StageTaskWnd.NotifyTutorial);
        });
    }
}
