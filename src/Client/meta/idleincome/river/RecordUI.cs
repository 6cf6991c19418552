using System.Numerics;

namespace Client;

/// <summary>The log beside the river: a line each second for everybody who is awaited, the latest four of them. A line, once written, stays as it is.</summary>
public abstract partial class RecordUI : WoxComponent
{
    public const int MAX_SHOW_RECORD_NUMS = 4;

    [Node("titleLb")] UILabel m_titleLb;
    [Node("recordcontent")] Node m_recordform;
    [Node("recordcontent/RecordContentCell")] Node m_recordTemplateGo;

    readonly List<Arrival> m_recordDatas = [];
    readonly List<RecordCell> m_recordCells = [], m_recyclerecordCells = [];

    protected abstract RecordCell MakeCell(Node node);

    public void Init()
    {
        m_titleLb.Text = Text("AUTO_BENEFIT_RECORD_TITLE_STR");
        m_recordTemplateGo.Active = false;
        HideEmpty();
    }

    /// <summary>An empty log is nothing to look at.</summary>
    void HideEmpty() => Node.Active = m_recordCells.Count > 0;

    public void AddNewRecord(Arrival arrival)
    {
        m_recordDatas.Add(arrival);
        arrival.RecordCreateCellTime();
        AddRecordCell(arrival);
    }

    /// <summary>Once a second.</summary>
    public void UpdateLeftTime()
    {
        var now = ServerDataTimeManager.Instance.getCurrentSecond();
        m_recordDatas.RemoveAll(static arrival => arrival.SecondsLeft < 0);
        foreach (var arrival in m_recordDatas.Where(arrival => arrival.p_cursecond != now)) AddRecordCell(arrival);
    }

    public void onRefreshCollectTime()
    {
        foreach (var cell in m_recordCells) Hide(cell);
        m_recordCells.Clear();
        m_recordDatas.Clear();
        HideEmpty();
    }

    void AddRecordCell(Arrival arrival)
    {
        if (m_recordCells.Count >= MAX_SHOW_RECORD_NUMS)
        {
            Hide(m_recordCells[0]);
            m_recordCells.RemoveAt(0);
        }
        var cell = TakeCell();
        cell.Node.Active = true;
        cell.SetData(arrival);
        m_recordCells.Add(cell);
        foreach (var (i, line) in m_recordCells.Index())
        {
            line.Node.LocalPosition = new Vector3(0, -RecordCell.Height * i, 0);
            // Of a countdown only the last line is news.
            line.SetFaded(m_recordCells.FindLastIndex(other => other.GetData() == line.GetData()) > i);
        }
        HideEmpty();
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
    const float Faded = 0.25f;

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

    public void SetFaded(bool isFaded) => m_recordLb.Alpha = isFaded ? Faded : 1;

    protected abstract string Awaited(Arrival arrival, int left);

    protected abstract string Come(Arrival arrival);
}
