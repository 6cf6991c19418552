namespace Client;

public sealed partial class CarnivalTaskWnd : BaseWnd
{
    [Argument] List<TaskVo> m_allrewards;
    [Argument] string m_titlestr;
    [Argument] int m_taskday;
    [Node("Content/Node")] QorGridList m_grid;

    UILabel m_TitleLb = null!;
    /// <summary>Whether tasks have changed since the list was last sorted. The list is sorted again once all stamp animations have ended.</summary>
    bool isUnsorted;

    /// <summary>Creates the frame with the title label, which must exist before the window is filled.</summary>
    public override void SetFrame(Template frame) => m_TitleLb = AddNamedFrame(frame, "").Child("shownode/titlenode/titleLb").Get<UILabel>()!;

    IEnumerable<CarnivalTaskCell> Rows => m_grid.GetAllCells().OfType<CarnivalTaskCell>();

    protected override void init() => m_grid.InitWith<CarnivalTaskCell>(cell => cell.setTaskIsOpen(m_taskday));

    protected override void registEvent() => Subscribe(Refresh, Event.CARNIVAL_TASK_UPDATE, Event.UPDATE_DAYAFTER_CREATE);

    protected override void initWnd()
    {
        m_TitleLb.Text = m_titlestr;
        ShowTasks();
    }

    protected override void OnUpdate()
    {
        if (isUnsorted && !Rows.Any(static row => row.IsStamping)) ShowTasks();
    }

    public override void Refresh()
    {
        foreach (var row in Rows) row.Refresh();
        isUnsorted = true;
        OfferTasks();
    }

    void OfferTasks() =>
        ShowClaimAllButton(() => CarnivalManager.IsUnlocked(m_taskday) ? TaskManager.ClaimsOf(m_allrewards, CarnivalManager.Instance.send_novice_recv_c2s) : []);

    void ShowTasks()
    {
        isUnsorted = false;
        // Looks up the tasks again. After a reconnect, the window would otherwise keep showing the old task objects.
        m_allrewards = m_allrewards.ConvertAll(static task => CarnivalManager.Instance.getCarnivalTaskById(task.p_protoid) ?? task);
        TaskManager.Instance.SortTask(m_allrewards);
        m_grid.SetData([.. m_allrewards]);
        OfferTasks();
    }
}

/// <summary>A task of a carnival day. The task stays in the list after it has been claimed.</summary>
[Template("Carnival/CarnivalTaskCell")]
public sealed partial class CarnivalTaskCell : NamedTaskCell
{
    [Node("bg/Comlete")] Node m_rate;
    [Node("bg/Comlete/Label")] UILabel m_rateLb;
    [Node("bg/CompleteSp")] Node m_completeSp;

    int m_currentday;

    /// <summary>Called with the task's ID when the player claims the reward. If null, the cell sends the usual claim request.</summary>
    public Action<int>? p_taskFunc;

    public bool IsStamping => m_stamp is { IsFalling: true };

    bool IsLocked => !CarnivalManager.IsUnlocked(m_currentday);

    protected override (string Sprite, string Caption, Color Edge) Look => IsLocked ? ("anniu_1", "EXPLORE_DIFFICULTY_LOCK_STR", going) : base.Look;

    public void setTaskIsOpen(int day) => m_currentday = day;

    public void Refresh()
    {
        if (is_havedata) initCell();
    }

    public override void init() => m_stamp = m_completeSp.GetOrAdd<TaskStamp>();

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.NOVICE_TASKSUC, (id, _) =>
        {
            if (id == m_data.p_protoid && Node.ActiveInHierarchy) Stamp();
        });
    }

    protected override void initCell()
    {
        base.initCell();
        var isClaimed = m_data.p_state == TASK_STATE.HISTORY;
        m_completeSp.Active = isClaimed;
        m_btn.Node.Active = !isClaimed;
        m_rate.Active = !isClaimed && !IsLocked;
        m_rateLb.Text = Text("COMMON_FENHAO_STR", Math.Min(m_data.p_value, m_data.p_maxval), m_data.p_maxval);
    }

    protected override void onClickItem()
    {
        if (IsLocked) Notify("CARNIVAL_LOCK_TIPS_STR");
        else base.onClickItem();
    }

    protected override void Claim()
    {
        if (p_taskFunc is { } claim) claim(m_data.p_protoid);
        else CarnivalManager.Instance.send_novice_recv_c2s(m_data.p_protoid);
    }

    protected override void MakeRoom()
    {
        base.MakeRoom();
        PopWindowManager.Instance.SuspendWindows(WndNameDefine.CARNIVAL_INFO_WND, WndNameDefine.ACTIVITY_ENTRY_WND);
    }

    void Stamp()
    {
        var paid = CarnivalManager.Instance.Reward.Take();
        m_stamp!.Fall(() => ItemManager.Instance.ShowRewards(paid));
    }
}
