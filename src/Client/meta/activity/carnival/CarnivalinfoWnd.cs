/*
 * Shows the carnival one day at a time: CarnivalinfoWnd owns the tabs, texts and buttons, and two
 * CarnivalPrize components show the normal and the advance reward. A chosen tab sets m_currentday
 * and leads to ShowDay, which finds the day's row, gives each prize its task id and then refreshes
 * locks, badges and buttons through UpdateState. Three events run ShowDay again, so the window
 * redraws from CarnivalManager's data and keeps no copy of the progress. A prize only reports its
 * click, and the window decides what follows.
 */
using static Client.Event;

namespace Client;

/// <summary>The carnival's main window: a tab for each day, with its two rewards and a button to its tasks.</summary>
public sealed partial class CarnivalinfoWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemTemplateGo;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("ChargeTitleGo")] Node payTitle;
    [Node("LeftTabNode")] Node m_tabNode;
    [Node("InfoNode")] Node m_infoNode;
    [Node("InfoNode/TitledesLb")] UILabel m_titledesLb;
    [Node("InfoNode/TimeLb")] UILabel m_timeLb;
    [Node("InfoNode/NormalReward")] Node m_normalNode;
    [Node("InfoNode/NormalReward/NormalTitleLb")] UILabel m_normalTitleLb;
    [Node("InfoNode/NormalReward/NormalItemPos")] Node m_normalItemPos;
    [Node("InfoNode/AdvanceReward")] Node m_advanceNode;
    [Node("InfoNode/AdvanceReward/AdvanceTitleLb")] UILabel m_advanceTitleLb;
    [Node("InfoNode/AdvanceReward/AdvanceItemPos")] Node m_advanceItemPos;
    [Node("InfoNode/mailSp")] UISprite m_mailSp;
    [Node("InfoNode/TaskBtn")] UISprite m_taskBtn;
    [Node("InfoNode/TaskBtn/BtnLb")] UILabel m_taskBtnLb;
    [Node("InfoNode/TaskBtn/timeLb")] UILabel m_rateLb;
    [Node("InfoNode/TaskBtn/tips")] Node m_taskTips;
    [Node("InfoNode/claimAllBtn")] Node claimAllBtn;

    /// <summary>The number of the day to show (counted from 1). If it is 0, <see cref="CarnivalManager.DayToShow"/> chooses the day.</summary>
    [Argument] int m_currentday;

    CarnivalPrize m_normal = null!;
    CarnivalPrize m_advance = null!;
    BaseIconTab m_iconTab = null!;
    PayTopTitle m_paytitle = null!;
    QorPlayAnimtion m_animation = null!;
    /// <summary>
    /// The lock sprite of each tab, in tab order: index i belongs to day i + 1.
    /// </summary>
    Node[] m_lockGos = [];
    /// <summary>
    /// The table row of the selected day. ShowDay sets it, and UpdateState reads it, so it is null
    /// until the first ShowDay.
    /// </summary>
    novice_protoItem m_proto = null!;

    static CarnivalManager Carnival => CarnivalManager.Instance;

    /// <summary>
    /// Replaces only 0. Any other day is kept, such as the one that ChooseDay writes to Arguments.
    /// </summary>
    protected override void OnArguments() => m_currentday = m_currentday == 0 ? Carnival.DayToShow : m_currentday;

    protected override void init()
    {
        m_claimAllBtn = claimAllBtn;
        var bar = AddTitleBar(titlePlace, "MainUI_CARNIVAL_STR");
        m_paytitle = payTitle.Add<PayTopTitle>();
        // The title keeps its local pose, so its position now counts from the right node of the
        // bar.
        payTitle.SetParent(bar.getRightNodeTrans(), keepWorldPose: false);
        m_animation = m_infoNode.Add<QorPlayAnimtion>();
        initTab();
    }

    /// <summary>
    /// Builds one tab for each row of novice_proto, in table order. ChooseDay, initWnd and
    /// UpdateState rely on this order, because they convert between tab index and day number by
    /// adding or subtracting 1.
    /// </summary>
    void initTab()
    {
        m_iconTab = m_tabNode.Add<BaseIconTab>();
        m_iconTab.titlestr = [.. novice_proto.Instance._table.Select(static row => row.taskdes)];
        m_iconTab.choosestr = m_iconTab.unchoosestr = [.. m_iconTab.titlestr.Select(static _ => "")];
        m_iconTab.ClickAction = ChooseDay;
        m_iconTab.init();
        m_lockGos = [.. m_iconTab.getAllCells().Select(static tab => tab.Child("locksp"))];
    }

    protected override void onInitLoadCompleted()
    {
        (m_normal, m_advance) = (m_normalNode.Add<CarnivalPrize>(), m_advanceNode.Add<CarnivalPrize>());
        m_normal.init(m_normalTitleLb, m_normalItemPos, m_itemTemplateGo, Claim);
        // The advance reward must be bought first. Without the purchase, a click opens the offer
        // and does not reach Claim, even if the day is locked.
        m_advance.init(m_advanceTitleLb, m_advanceItemPos, m_itemTemplateGo, prize =>
        {
            if (Carnival.getAdvanceIsBuy()) Claim(prize);
            else OpenOffer();
        });
    }

    protected override void registEvent()
    {
        EverySecond(() => m_timeLb.Text = Carnival.getActiveLeftTime());
        // The day is read at the time of the click, so this one handler serves whichever tab is
        // selected.
        m_taskBtn.Node.OnClick(() => Carnival.OpenTaskInfo(m_currentday));
        m_mailSp.Node.OnClick(static () =>
        {
            if (Carnival.getAdvanceIsBuy()) Notify("NOVICE_BUY_SUC_STR");
            else OpenOffer();
        });
        Subscribe(ShowDay, CARNIVAL_TASK_UPDATE, NOVICE_BUYSUC, UPDATE_DAYAFTER_CREATE);
    }

    protected override void initWnd()
    {
        payTitle.Active = MallManager.Instance.isMarlPlatForm();
        if (payTitle.Active) m_paytitle.SetCellData(m_currentday);
        // The bar shows GOLD only while the pay title is hidden. Otherwise its resource type is 0.
        m_baseWndTitle!.setResType(payTitle.Active ? 0 : ResourceTypeDefine.GOLD);
        // Tabs count from 0 and days from 1, so day 3 selects tab 2.
        m_iconTab.UpdateTab(m_currentday - 1);
    }

    void ChooseDay(int index)
    {
        // Stores the day in the field and in the window's arguments together, so that both name
        // the same day. Index 2 gives day 3.
        Arguments = [m_currentday = index + 1];
        m_animation.PlayAndReset("InfoNode");
        ShowDay();
    }

    /// <summary>
    /// The order matters: UpdateState reads m_proto and the Task of both prizes, so the row lookup
    /// and both Show calls come first.
    /// </summary>
    void ShowDay()
    {
        // The day needs a row in the table, since the code below reads it without a null check.
        m_proto = novice_proto.Instance.FindById(m_currentday)!;
        m_titledesLb.Text = Text("CARNIVAL_CONTENTTITLE_STR", m_currentday, Text(m_proto.taskdes));
        m_normal.Show(m_proto.normaltask);
        m_advance.Show(m_proto.advancetask);
        UpdateState();
    }

    void UpdateState()
    {
        var (isLocked, hasCard) = (!CarnivalManager.IsUnlocked(m_currentday), Carnival.getAdvanceIsBuy());
        // The normal reward needs no purchase, so only the lock of the day can block it.
        m_normal.UpdateState(isLocked, false);
        m_advance.UpdateState(isLocked, !hasCard);
        m_mailSp.SpriteName = hasCard ? "kaifuyqh1" : "kaifuyqh";
        // Goes through all days and not just the selected one, because an update can also change
        // the lock or badge of another tab.
        foreach (var (i, row) in novice_proto.Instance._table.Index())
        {
            var isOpen = CarnivalManager.IsUnlocked(i + 1);
            m_lockGos[i].Active = !isOpen;
            m_iconTab.UpdateTips(i, isOpen && Carnival.GetHaveTaskReceive(row));
        }
        (m_taskBtn.SpriteName, m_taskBtnLb.Text) = isLocked ? ("anniu_1", Text("CARNIVAL_FINDDAYTASKLOCK_STR")) : ("anniu_2", Text("CARNIVAL_FINDDAYTASK_STR"));
        (m_rateLb.Node.Active, m_taskTips.Active) = (!isLocked, Carnival.GetHaveDetailTaskReceive(m_currentday));
        // Passes the finished and the total number of the day's detail tasks, such as 3 and 5.
        m_rateLb.Text = Text("CARNIVAL_TASKDAYRATE_STR", Carnival.getDayComplete(m_proto.detailtask), m_proto.detailtask.Count);
        ShowClaimAllButton(static () => Carnival.Claims);
    }

    /// <summary>
    /// Checks the day first, since the task's state does not include the lock. Only an UNRECEIVED
    /// task sends a request. Nothing changes on screen here: the buttons are redrawn when one of
    /// the subscribed events arrives.
    /// </summary>
    void Claim(CarnivalPrize prize)
    {
        if (!CarnivalManager.IsUnlocked(m_currentday)) Notify("CARNIVAL_LOCK_TIPS_STR");
        else if (prize.Task.p_state == TASK_STATE.UNRECEIVED) Carnival.send_novice_recv_c2s(prize.Task.p_protoid);
        else if (prize.Task.p_state == TASK_STATE.UNFINISH) Notify("CARNIVAL_UNFINISH_TIPS_STR");
        else if (prize.Task.p_state == TASK_STATE.HISTORY) Notify("CARNIVAL_HISTORY_TIPS_STR");
    }

    static void OpenOffer() => PopWindowManager.Instance.open(WndNameDefine.CARNIVAL_BUY_WND);
}

/// <summary>A daily reward of the carnival: its title, up to three items and the claim button. Each day has two.</summary>
[Template("Carnival/FairPrize")]
public sealed partial class CarnivalPrize : WoxComponent
{
    /// <summary>
    /// The number of item cells in a prize, and the width that each takes up in the layout.
    /// </summary>
    const int SlotCount = 3, SlotWidth = 140;
    const string ClaimableSprite = "anniu_3", InactiveSprite = "anniu_1";

    [Node("RewarBtn")] UISprite m_btn;
    [Node("RewarBtn/Label")] UILabel m_btnLb;

    UILabel m_titleLb = null!;
    BaseItemCell[] m_rewards = [];

    /// <summary>
    /// Set by Show and null before it. UpdateState and the window's Claim read it, so Show has to
    /// run first.
    /// </summary>
    public TaskVo Task { get; private set; } = null!;

    /// <summary>
    /// Creates the item cells once, and Show reuses them for every day. The handler passes the
    /// prize itself, so the receiver reads the Task that is current at the click.
    /// </summary>
    public void init(UILabel titleLb, Node parent, Template itemCell, Action<CarnivalPrize> click)
    {
        m_titleLb = titleLb;
        m_rewards = [.. Enumerable.Range(0, SlotCount).Select(_ => itemCell.Create(parent).Add<BaseItemCell>())];
        m_btn.Node.OnClick(() => click(this));
    }

    public void Show(int protoid)
    {
        // If the manager has no task for this id, a new TaskVo made from the id alone supplies the
        // title and rewards.
        Task = CarnivalManager.Instance.getCarnivalTaskById(protoid) ?? new TaskVo(protoid);
        m_titleLb.Text = Task.p_taskname;
        var things = ItemRow.Items(Task.p_rewards);
        foreach (var (i, cell) in m_rewards.Index())
        {
            cell.Node.Active = i < things.Count;
            if (!cell.Node.Active) continue;
            cell.SetData(things[i]);
            // The count is capped at the number of cells. Two items are laid out as a group of two
            // with the third cell hidden; of five items, the first three are laid out as a group
            // of three.
            cell.Node.LocalPosition = new(GameUtils.GetContentPosition(SlotWidth, Math.Min(things.Count, SlotCount), i), 0, 0);
        }
    }

    /// <param name="isLocked">Whether the day is still locked.</param>
    /// <param name="isBarred">Whether the player lacks the ticket for this reward.</param>
    public void UpdateState(bool isLocked, bool isBarred)
    {
        // The first matching arm wins: the lock hides the missing purchase, and both hide the
        // task's state. An UNRECEIVED task on a locked day therefore shows the lock text and not
        // the claim text.
        var (sprite, textKey) = Task.p_state switch
        {
            _ when isLocked => (InactiveSprite, "EXPLORE_DIFFICULTY_LOCK_STR"),
            _ when isBarred => (InactiveSprite, "TASK_NORMAL_STR"),
            TASK_STATE.UNRECEIVED => (ClaimableSprite, "TASK_COMPLETE_STR"),
            TASK_STATE.HISTORY => (InactiveSprite, "TASK_HISTORY_STR"),
            _ => (InactiveSprite, "TASK_NORMAL_STR"),
        };
        (m_btn.SpriteName, m_btnLb.Text) = (sprite, Text(textKey));
        m_btnLb.OutlineColor = sprite == ClaimableSprite ? TaskRowCell.paying : TaskRowCell.going;
    }
}
