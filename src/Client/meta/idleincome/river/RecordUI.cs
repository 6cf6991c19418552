using System.Numerics;

namespace Client;

/// <summary>The log beside the river: a line for everybody who is awaited, which counts down and then tells that he has come. The latest four of them stand there.</summary>
public abstract partial class RecordUI : WoxComponent
{
    public const int MAX_SHOW_RECORD_NUMS = 4;

    /// <summary>For so many seconds the log says that somebody has come, before it tells when he comes again.</summary>
    const int NewsStands = 20;

    /// <summary>Of the plate, without any line.</summary>
    const int BarePlate = 72;

    [Node("groundSp")] UISprite m_ground;
    [Node("titleLb")] UILabel m_titleLb;
    [Node("recordcontent")] Node m_recordform;
    [Node("recordcontent/RecordContentCell")] Node m_recordTemplateGo;

    readonly List<Arrival> m_recordDatas = [];
    readonly List<RecordCell> m_recordCells = [], m_recyclerecordCells = [];

    protected abstract RecordCell MakeCell(Node node);

    /// <summary>Whom a line is about: nobody stands in the log twice.</summary>
    protected virtual object Subject(Arrival arrival) => arrival;

    public void Init()
    {
        m_titleLb.Text = Text("AUTO_BENEFIT_RECORD_TITLE_STR");
        m_recordTemplateGo.Active = false;
        HideEmpty();
    }

    /// <summary>An empty log is nothing to look at.</summary>
    void HideEmpty() => (Node.Active, m_ground.Height) = (m_recordCells.Count > 0, BarePlate + RecordCell.Height * m_recordCells.Count);

    public void AddNewRecord(Arrival arrival)
    {
        m_recordDatas.Add(arrival);
        arrival.RecordCreateCellTime();
        Write(arrival);
    }

    /// <summary>Once a second.</summary>
    public void UpdateLeftTime()
    {
        var now = ServerDataTimeManager.Instance.getCurrentSecond();
        m_recordDatas.RemoveAll(static arrival => arrival.SecondsLeft < 0);
        foreach (var arrival in m_recordDatas.Where(arrival => arrival.p_cursecond != now)) Write(arrival);
    }

    public void onRefreshCollectTime()
    {
        foreach (var cell in m_recordCells) Hide(cell);
        m_recordCells.Clear();
        m_recordDatas.Clear();
        HideEmpty();
    }

    void Write(Arrival arrival)
    {
        var line = m_recordCells.Find(cell => Subject(cell.GetData()!).Equals(Subject(arrival)));
        if (line?.GetData() is { } told && told != arrival)
        {
            if (told.SecondsLeft > -NewsStands) return;
            Remove(line);
            line = null;
        }
        (line ?? AddRecordCell()).SetData(arrival);
    }

    RecordCell AddRecordCell()
    {
        if (m_recordCells.Count >= MAX_SHOW_RECORD_NUMS) Remove(m_recordCells[0]);
        var cell = TakeCell();
        cell.Node.Active = true;
        m_recordCells.Add(cell);
        foreach (var (i, line) in m_recordCells.Index()) line.Node.LocalPosition = new Vector3(0, -RecordCell.Height * i, 0);
        HideEmpty();
        return cell;
    }

    void Remove(RecordCell cell)
    {
        Hide(cell);
        m_recordCells.Remove(cell);
    }

    RecordCell TakeCell()
    {
        if (m_recyclerecordCells.Count == 0) return MakeCell(m_recordTemplateGo.Clone(m_recordform));
        var cell = m_recyclerecordCells[0];
        m_recyclerecordCells.RemoveAt(0);
        return cell;
    }

    void Hide(RecordCell cell)
    {
        cell.Node.Active = false;
        m_recyclerecordCells.Add(cell);
    }
}

/// <summary>A line of the log.</summary>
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
        (m_recordLb.Text, m_recordLb.Color) = left > 0 ? (Awaited(arrival, left), ColorDefine.NORMALWHITE) : (Come(arrival), ColorDefine.NORMALORANGE);
    }

    protected abstract string Awaited(Arrival arrival, int left);

    protected abstract string Come(Arrival arrival);
}
