namespace Client;

/// <summary>
/// A fund that the player buys once. Afterwards, the fund pays rewards when the player reaches certain levels. Only scripts use this class.
/// </summary>
public sealed class GrowthFundData
{
    public bool hasBuyFund;
    public List<int> receivedArr = [];

    public bool GetBalloonByID(int id) => hasBuyFund && !receivedArr.Contains(id) && MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= id;

    [ForScripts] public bool HasBalloon() =>
        growth_fund_proto.Instance._table.Any(row => int.TryParse(row.id, CultureInfo.InvariantCulture, out var level) && GetBalloonByID(level));
}
