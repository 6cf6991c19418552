/*
 * Words the log of the collect window: a boat still awaited gets its remaining time, and one that
 * has come gets a fixed text without a name.
 */
namespace Client;

/// <summary>The log of arriving boats.</summary>
[Template("Collect/CollectWnd", "lefttop/arrivalrecord")]
public sealed partial class CollectRecordUI : RecordUI
{
    protected override RecordCell MakeCell(Node node) => node.Add<CollectRecordCell>();
}

[Template("Collect/CollectWnd", "lefttop/arrivalrecord/recordcontent/RecordContentCell")]
public sealed partial class CollectRecordCell : RecordCell
{
    protected override string Awaited(Arrival arrival, int left) => Text("COLLECT_RECORD_WILL_ARRIVE_STR", left, ServerDataTimeManager.Instance.getDateTimeStr(left));

    /// <summary>
    /// Deliveries take the arrival text; only a first departure takes the other.
    /// </summary>
    protected override string Come(Arrival arrival) => Text(arrival.IsFirstGoOut ? "COLLECT_RECORD_HADSETOUT_STR" : "COLLECT_HAD_ARRIVED_STR");
}
