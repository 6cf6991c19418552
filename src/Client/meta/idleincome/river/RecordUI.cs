namespace Client;

/// <summary>
/// The list of arrivals next to the river. Each expected boat has a line that counts down to its arrival. Only the four latest lines are visible.
/// </summary>
public abstract partial class RecordUI : WoxComponent
{
    public const int MAX_SHOW_RECORD_NUMS = 4;
    const int FrameHeight = 72;

    [Node] UISprite groundSp;
    [Node("titleLb")] UILabel m_titleLb;
    [Node("recordcontent")] Node m_recordform;
    [Node("recordcontent/RecordContentCell")] Node m_recordTemplateGo;

    readonly List<Arrival> m_recordDatas = [];
    readonly List<RecordCell> m_recordCells = [];
    readonly Queue<RecordCell> m_recyclerecordCells = [];

    protected abstract RecordCell MakeCell(Node node);

    public void Init()
    {
        m_titleLb.Text = Text("AUTO_BENEFIT_RECORD_TITLE_STR");
        m_recordTemplateGo.Active = false;
        HideIfEmpty();
    }

    void HideIfEmpty() => Node.Active = m_recordCells.Count > 0;

    public void AddNewRecord(Arrival arrival)
    {
        m_recordDatas.Add(arrival);
        arrival.RecordCreateCellTime();
        AddRecordCell(arrival);
    }

    /// <summary>Updates the countdowns. Called once a second.</summary>
    public void UpdateLeftTime()
    {
        foreach (var arrival in m_recordDatas)
        {
            // Later boats may have pushed this boat's line out of the list. In this case, a new line is added when the boat arrives.
            if (m_recordCells.Find(cell => cell.GetData() == arrival) is { } line) line.SetData(arrival);
            else if (arrival.SecondsLeft <= 0) AddRecordCell(arrival);
        }
        m_recordDatas.RemoveAll(static arrival => arrival.SecondsLeft <= 0);
    }

    public void onRefreshCollectTime()
    {
        foreach (var cell in m_recordCells) Hide(cell);
        m_recordCells.Clear();
        m_recordDatas.Clear();
        HideIfEmpty();
    }

    void AddRecordCell(Arrival arrival)
    {
        if (m_recordCells.Count >= MAX_SHOW_RECORD_NUMS)
        {
            Hide(m_recordCells[0]);
            m_recordCells.RemoveAt(0);
        }
        var cell = m_recyclerecordCells.TryDequeue(out var used) ? used : MakeCell(m_recordTemplateGo.Clone(m_recordform));
        cell.Node.Active = true;
        cell.SetData(arrival);
        m_recordCells.Add(cell);
        foreach (var (i, line) in m_recordCells.Index()) line.Node.LocalPosition = new Vector3(0, -RecordCell.Height * i, 0);
        groundSp.Height = FrameHeight + RecordCell.Height * m_recordCells.Count;
        HideIfEmpty();
    }

    void Hide(RecordCell cell)
    {
        cell.Node.Active = false;
        m_recyclerecordCells.Enqueue(cell);
    }
}

public abstract partial class RecordCell : BaseComponent
{
    public const int Height = 30;

    [Node("recordLb")] UILabel m_recordLb;
    Arrival? m_collecttime;

    [ForScripts] public int GetHeight() => Height;

    public Arrival? GetData() => m_collecttime;

    public void SetData(Arrival arrival)
    {
        m_collecttime = arrival;
        var left = arrival.SecondsLeft;
        (m_recordLb.Text, m_recordLb.Color) = left > 0 ? (WaitingText(arrival, left), ColorDefine.NORMALWHITE) : (Come(arrival), ColorDefine.NORMALORANGE);
    }

    protected abstract string WaitingText(Arrival arrival, int left);

    protected abstract string Come(Arrival arrival);
}
