using System.Globalization;

namespace Client;

/// <summary>A plan that is bought once and pays at each of its levels. Nothing sells it; scripts may.</summary>
public sealed class GrowthFundData
{
    public bool hasBuyFund;
    /// <summary>The levels that have paid.</summary>
    public List<int> receivedArr = [];

    /// <summary>A level has been reached and can be claimed.</summary>
    public bool GetBalloonByID(int id) => hasBuyFund && !receivedArr.Contains(id) && MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= id;

    [ForScripts] public bool HasBalloon() => growth_fund_proto.Instance._table.Any(row => int.TryParse(row.id, CultureInfo.InvariantCulture, out var level) && GetBalloonByID(level));
}
