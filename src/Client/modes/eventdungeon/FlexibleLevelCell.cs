/*
 * Supplies LampTowerCell with what is specific to a site of the event dungeon, looking up the row
 * of m_levelId at each use.
 */
namespace Client;

/// <summary>A site on the map of the event dungeon.</summary>
public sealed partial class FlexibleLevelCell : LampTowerCell
{
    flexible_ins_site_protoItem? Row => flexible_ins_site_proto.Instance.FindById(m_levelId);

    protected override bool IsOpen => FlexibleManager.Instance.GetData().GetLevelIsOpen(m_levelId);
    protected override Color UnlockedTrailColor => new(255, 110, 77);
    protected override string PageWnd => WndNameDefine.FLEXIBLE_LEVELINFO_WND;
    protected override string LockReason => Text("FLEXIBLE_LEVEL_UN_OPEN_STR");

    /// <summary>
    /// Searches backwards along nex_id within the same difficulty and own_Id: if site 12 has nex_id
    /// 13, site 13 gets 12. The first site, or one without a row, gets 0.
    /// </summary>
    protected override int Before =>
        Row is { } own && flexible_ins_site_proto.Instance._table.Find(row => row.difficulty == own.difficulty && row.own_Id == own.own_Id && row.nex_id == m_levelId) is { } before
            ? before.Number : 0;

    protected override void ShowName() => levelLb.Text = Text(Row?.name);

    protected override void registEvent()
    {
        base.registEvent();
        Node.Child("bgsp").GetOrAdd<QorDragScrollView>();
    }
}
