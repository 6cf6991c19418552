namespace Client;

/// <summary>The tasks of one carnival day.</summary>
public sealed partial class CarnivalTaskWnd : BaseWnd
{
    [Argument] List<TaskVo> m_allrewards;
    [Argument] string m_titlestr;
    [Argument] int m_taskday;
    [Node("Content/Node")] QorGridList m_grid;

    UILabel m_TitleLb = null!;
    /// <summary>Whether tasks have changed. They are sorted again once all stamp animations have ended.</summary>
    bool isUnsorted;

    /// <summary>Creates the frame with the title label, which must exist before the window is filled.</summary>
    public override void SetFrame(Template frame) => m_TitleLb = AddNamedFrame(frame, "").Child("shownode/titlenode/titleLb").Get<UILabel>()!;

    IEnumerable<CarnivalTaskCell> Rows => m_grid.GetAllCells().OfType<CarnivalTaskCell>();

    protected override void init()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<CarnivalTaskCell>().setTaskIsOpen(m_taskday);
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(Event.CARNIVAL_TASK_UPDATE, Refresh);
        Subscribe(Event.UPDATE_DAYAFTER_CREATE, () =>
        {
            Refresh();
            CarnivalManager.Instance.TestAvticeIsOpen();
        });
    }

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

    void OfferTasks() => OfferAll(() => CarnivalManager.IsUnlocked(m_taskday) ? TaskManager.ClaimsOf(m_allrewards, CarnivalManager.Instance.send_novice_recv_c2s) : []);

    void ShowTasks()
    {
        isUnsorted = false;
        // Looks up the tasks again, since their objects are replaced after a reconnect.
        m_allrewards = m_allrewards.ConvertAll(static task => CarnivalManager.Instance.getCarnivalTaskById(task.p_protoid) ?? task);
        TaskManager.Instance.SortTask(m_allrewards);
        m_grid.SetData([.. m_allrewards]);
        OfferTasks();
    }
}
