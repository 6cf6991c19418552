/*
 * Fills one row of a task list and handles its buttons. SetCellType has to come before initCell,
 * which uses the type to decide on the button for replacing the task and on the bonus. initCell
 * shows either the locked slot or the task, and leaves the parts that depend on the status to
 * ShowState. Clicks read the status again and send requests through LinkageManager; the cell
 * doesn't change the task itself.
 */
namespace Client;

/// <summary>A daily task, a task from a chapter of the story, or a locked slot that only the pass unlocks.</summary>
[Template("Linkage/LinkageTaskCell")]
public sealed partial class LinkageTaskCell : NewQorBaseCell<linkage_q>
{
    const string m_normalStr = "anniu_1", m_gotoStr = "anniu_2", m_completeStr = "anniu_3";
    static readonly Color special = new(255, 241, 163);

    [Node] Node bg;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/AdvanceNode")] Node m_advanceNode;
    [Node("bg/NormalNode")] Node m_normalNode;
    [Node("bg/NormalNode/readySp")] Node m_readySp;
    [Node("bg/NormalNode/Rewardnode/normal/icon")] UISprite m_rewardSp;
    [Node("bg/NormalNode/Rewardnode/normal/Label")] UILabel m_rewardLb;
    [Node("bg/NormalNode/Rewardnode/add")] Node m_addNode;
    [Node("bg/NormalNode/Rewardnode/add/icon")] UISprite m_addSp;
    [Node("bg/NormalNode/Rewardnode/add/Label")] UILabel m_addLb;
    [Node("bg/NormalNode/ChangeBtn")] Node m_changeBtn;
    [Node("bg/NormalNode/CompleteLb")] UILabel m_completeLb;
    [Node("bg/NormalNode/CompleteSp")] Node m_completeSp;
    [Node("bg/NormalNode/BtnNode")] UISprite m_btn;
    [Node("bg/NormalNode/BtnNode/Label")] UILabel m_btnLb;

    /// <summary>
    /// Stays DayTask, the enum's first value, until SetCellType is called. A chapter's task would
    /// then be claimed as a daily one.
    /// </summary>
    LinkageTaskType m_Type;
    int m_stage;

    /// <summary>
    /// Null for a locked slot and also for an ID without a row, so users of this property need a
    /// fallback. It is looked up on each access and thus follows m_data.
    /// </summary>
    quest_protoItem? m_protodata => m_data.protoid == LinkageCommonData.NONE_PROTO_ID ? null : quest_proto.Instance.FindById(m_data.protoid);

    static LinkageManager Pass => LinkageManager.Instance;
    TASK_STATE State => (TASK_STATE)m_data.status;

    /// <param name="stage">The chapter of the task. Not used for daily tasks.</param>
    public void SetCellType(LinkageTaskType type, int stage) => (m_Type, m_stage) = (type, stage);

    protected override void registEvent()
    {
        bg.GetOrAdd<QorDragScrollView>();
        m_btn.Node.OnClick(ClickBtn);
        m_changeBtn.OnClick(ClickChange);
    }

    protected override void initCell()
    {
        var isLocked = m_data.protoid == LinkageCommonData.NONE_PROTO_ID;
        (m_normalNode.Active, m_advanceNode.Active) = (!isLocked, isLocked);
        // Sets null for a normal task, so that a cell that showed a locked slot before doesn't
        // keep opening the window about the pass.
        bg.Touched.Click = isLocked ? static _ => PopWindowManager.Instance.open(WndNameDefine.LINKAGE_ADVANCE_WND, [Pass.getAdvanceTag()]) : null;
        m_nameLb.Color = isLocked ? special : ColorDefine.NORMAL_WHITE;
        (m_nameLb.Text, m_desLb.Text) = isLocked ? (Text("LINKAGE_SPECIALTASK_STR"), Text("LINAGE_BUYADVANCE_STR"))
            : (Text(m_protodata?.collect_name), Text(m_protodata?.word_description, m_protodata?.maxval));
        if (isLocked) return;
        m_rewardSp.SpriteName = m_addSp.SpriteName = ItemUtil.getIconPath(ResourceTypeDefine.LINKAGE_SCORE);
        m_rewardLb.Text = Score.ToString(CultureInfo.InvariantCulture);
        ShowState();
        m_changeBtn.Active = m_Type == LinkageTaskType.DayTask && State == TASK_STATE.UNFINISH;
        SetAddRewardValue();
    }

    /// <summary>
    /// Takes the second number of the first reward and ignores further rewards. A list of [7, 40]
    /// gives 40, while [7], an empty reward or a missing row gives 0.
    /// </summary>
    int Score => m_protodata?.reward is [{ list: [_, var count, ..] }, ..] ? count : 0;

    void ShowState()
    {
        // Any status other than these two counts as completed and claimed, which hides the button
        // and the progress.
        var (isDone, isOpen) = (State == TASK_STATE.UNRECEIVED, State is TASK_STATE.UNRECEIVED or TASK_STATE.UNFINISH);
        m_readySp.Active = isDone;
        m_completeSp.Active = !isOpen;
        m_completeLb.Node.Active = isOpen;
        m_btn.Node.Active = isOpen;
        if (!isOpen) return;
        var max = m_protodata?.maxval ?? 0;
        // A finished task shows the full count whatever its value is: 10/10 for a value of 12 and
        // a maximum of 10. An unfinished one shows its value, such as 3/10.
        m_completeLb.Text = Text("COMMON_FENHAO_STR", NumberTexts.Of(isDone ? max : m_data.value), NumberTexts.Of(max));
        m_completeLb.Color = isDone ? ColorDefine.NORMAL_ORANGE : ColorDefine.NORMAL_WHITE;
        m_btnLb.OutlineColor = isDone ? TaskRowCell.paying : TaskRowCell.going;
        (m_btn.SpriteName, m_btnLb.Text) = isDone ? (m_completeStr, Text("TASK_COMPLETE_STR"))
            : m_protodata is { jump_id: > 0 } ? (m_gotoStr, Text("TASK_GOTO_STR")) : (m_normalStr, Text("TASK_NORMAL_STR"));
    }

    /// <summary>Shows the bonus that completed chapters add to the score of daily tasks.</summary>
    void SetAddRewardValue()
    {
        var extra = m_Type == LinkageTaskType.DayTask ? LinkageRules.Extra(Pass.getNowDayRewardRate(), Score) : 0;
        // Hides the bonus for chapter tasks, whose extra is 0, and for daily tasks whose bonus is
        // below 1.
        m_addNode.Active = extra >= 1;
        m_addLb.Text = $"+{extra}";
    }

    void ClickBtn()
    {
        // The order of the cases matters. The second one gets only chapter tasks, because the
        // first has taken the daily ones. The third also catches a missing row, so the fourth can
        // use m_protodata. The fourth opens the target window in its condition, and suspends the
        // event's windows only if that succeeded.
        switch (State)
        {
            case TASK_STATE.UNRECEIVED when m_Type == LinkageTaskType.DayTask: Pass.send_linkage_recv_day_quest_rewards_c2s(m_data.index); break;
            case TASK_STATE.UNRECEIVED: Pass.send_linkage_recv_step_quest_rewards_c2s((byte)m_stage, m_data.index); break;
            case TASK_STATE.UNFINISH when m_protodata is not { jump_id: > 0 }: NotifyError("TASK_NORMAL_TIPS_STR"); break;
            case TASK_STATE.UNFINISH when TaskManager.Instance.openOtherWnd(m_protodata.jump_id, []):
                PopWindowManager.Instance.SuspendWindows([WndNameDefine.STAGETASK_WND, .. LinkageManager.windows]);
                break;
        }
    }

    void ClickChange()
    {
        // Copies both values now, since the cell may show a different task by the time the player
        // answers.
        var (index, task) = (m_data.index, m_data.protoid);
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            title = Text("LINKAGE_TASKSPEEDTITLE_STR"), isShowDes = true, info = Text("LINKAGE_TASKSPEED_STR", LinkageCommonData.Value(LinkageCommonData.DayTaskSpeed)),
            btnLeftFunc = _ => ReplaceTask(index, task),
        });
    }

    /// <summary>
    /// Replaces a daily task after the player has confirmed this. If the task was completed or a new day began before the player answered, shows a
    /// message instead.
    /// </summary>
    static void ReplaceTask(byte index, int task)
    {
        // The index alone isn't enough, as a slot can get a new task. If slot 2 held task 101 when
        // the dialog opened and holds 205 now, nothing matches and no request is sent.
        if (Pass.getData().p_dayTask.Exists(now => now.index == index && now.protoid == task && now.status == (int)TASK_STATE.UNFINISH))
            Pass.send_linkage_refresh_day_quest_c2s(index);
        else Notify("LINKAGE_TASKGONE_STR");
    }
}
