namespace Client;

public sealed partial class SevenCheckInWnd : BaseWnd
{
    const int Step = 138;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("contentnode/content")] Node m_cellpos;
    [Node("contentnode/content/SevenCheckInCell")] Node m_cell;

    readonly List<SevenCheckInCell> m_checkInCells = [];

    protected override void registEvent()
    {
        Subscribe(Event.SEVEN_CHECKIN_ADD_RECVE, msg => m_checkInCells.Find(cell => cell.Day == msg.recved_day)?.OnAddRecve());
        Subscribe(() => m_checkInCells.ForEach(static cell => cell.UpdateRewardState()), Event.LOGIN_DAY_CHANGE);
    }

    protected override void initWnd()
    {
        foreach (var cell in m_checkInCells) cell.Node.Destroy();
        m_checkInCells.Clear();
        foreach (var (place, row) in seven_checkin_proto.Instance._table.OrderBy(static row => row.Number).Index())
        {
            var node = m_cell.Clone();
            node.LocalPosition = new(place * Step, 0, 0);
            node.Active = true;
            var cell = node.Add<SevenCheckInCell>();
            cell.SetItemTemplateCell(itemCell);
            cell.SetData(row);
            m_checkInCells.Add(cell);
        }
    }
}
