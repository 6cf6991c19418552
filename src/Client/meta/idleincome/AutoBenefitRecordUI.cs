/*
 * Words the log of the crew's boats: the record UI makes a cell for its node, and the cell picks a
 * text by whether the event is still ahead and whether it is a first departure or a return.
 */
namespace Client;

/// <summary>The log of heroes who come home or leave.</summary>
[Template("AutoBenefit/AutoBenefitWnd", "lefttop/arrivalrecord")]
public sealed partial class AutoBenefitRecordUI : RecordUI
{
    protected override RecordCell MakeCell(Node node) => node.Add<AutoBenefitRecordCell>();
}

[Template("AutoBenefit/AutoBenefitWnd", "lefttop/arrivalrecord/recordcontent/RecordContentCell")]
public sealed partial class AutoBenefitRecordCell : RecordCell
{
    protected override string Awaited(Arrival arrival, int left) =>
        Text(arrival.IsFirstGoOut ? "AUTO_BENEFIT_RECORD_WILL_SETOUT_STR" : "AUTO_BENEFIT_RECORD_WILL_ARRIVE_STR", NameOf(arrival), left, ServerDataTimeManager.Instance.getDateTimeStr(left));

    protected override string Come(Arrival arrival) => Text(arrival.IsFirstGoOut ? "AUTO_BENEFIT_RECORD_HADSETOUT_STR" : "AUTO_BENEFIT_RECORD_ARRIVED_STR", NameOf(arrival));

    /// <summary>
    /// The cast needs an AutoBenefitTimenodeVo, the kind that holds a name; another kind of Arrival
    /// would throw.
    /// </summary>
    static string NameOf(Arrival arrival) => ((AutoBenefitTimenodeVo)arrival).p_showname;
}
