/*
 * Stacks one row per plunder time slot, plus a last row with index 0, and keeps the selected index
 * in m_chooseIndex. Each row gets the window itself through SetData and is told to redraw by
 * UpdateChoosed or UpdateTimeShow. Selecting a row changes only local state; the button sends the
 * index, and an update event later replaces the two arguments.
 */
namespace Client;

/// <summary>Selects the time slot of the guild's next plunder war.</summary>
public sealed partial class GuildTerritoryRobTimeSettingWnd : BaseWnd
{
    const int LineHeight = 72;

    [Argument] int m_last_free_war_timestamp;
    [Argument] int m_next_free_war_index;
    [Node("infonode/tagpos")] Node m_tagpos;
    [Node("infonode/tagpos/RobTimeCell")] Node m_tagCellTemplate;
    [Node("infonode/sureBtn")] Node m_sureBtn;

    readonly List<GuildTerritoryRobTimeCell> m_timetagCells = [];
    byte m_chooseIndex;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_SET_TIME_STR").SiblingIndex = 0;

    public byte GetCurChooseIndex() => m_chooseIndex;
    public int GetLastTime() => m_last_free_war_timestamp;
    public int GetNextIndex() => m_next_free_war_index;

    /// <summary>Returns the number of the time slot that the guild has selected. If there is none, returns the slot of the last war.</summary>
    public byte GetRealChooseIndex() => (byte)(m_next_free_war_index != 0 ? m_next_free_war_index : PlunderTimes.IndexOf(m_last_free_war_timestamp));

    public void OnChooseIndex(byte index)
    {
        m_chooseIndex = index;
        m_timetagCells.ForEach(static cell => cell.UpdateChoosed());
    }

    protected override void registEvent()
    {
        m_sureBtn.OnClick(() => GuildTerritoryManager.Instance.send_guild_territory_set_free_war_c2s(m_chooseIndex));
        // Refreshes only the time texts. The selection in m_chooseIndex stays as it is, even if
        // the new data names another slot.
        Subscribe(Event.GUILD_TERRITORY_UPDATE_FREEWAR, msg =>
        {
            (m_last_free_war_timestamp, m_next_free_war_index) = (msg.last_free_war_timestamp, msg.next_free_war_index);
            m_timetagCells.ForEach(static cell => cell.UpdateTimeShow());
        });
    }

    protected override void initWnd()
    {
        // Old rows must go first, since AddRow derives each position from the number of cells in
        // the list.
        m_timetagCells.ForEach(static cell => cell.Node.Destroy());
        m_timetagCells.Clear();
        foreach (var (i, slot) in PlunderTimes.All.Index()) AddRow((byte)(i + 1), slot);
        AddRow(0, null);
        // Comes after the rows exist, because it makes each cell update its mark.
        OnChooseIndex(GetRealChooseIndex());
    }

    void AddRow(byte index, IntegerList? slot)
    {
        // Rows run downwards: with three cells in the list, the new one is placed at y = -72 * 3 =
        // -216.
        var cell = m_tagCellTemplate.Clone(m_tagpos).Add<GuildTerritoryRobTimeCell>();
        (cell.Node.Active, cell.Node.LocalPosition) = (true, new Vector3(0, -LineHeight * m_timetagCells.Count, 0));
        cell.SetData(this, index, slot);
        m_timetagCells.Add(cell);
    }
}
