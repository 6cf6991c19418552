namespace Client;

/// <summary>A fund that is bought once and pays a reward at certain levels. Only scripts can sell it.</summary>
public sealed class GrowthFundData
{
    public bool hasBuyFund;
    /// <summary>The levels whose reward has been claimed.</summary>
    public List<int> receivedArr = [];

    /// <summary>Whether the reward for a level can be claimed.</summary>
    public bool GetBalloonByID(int id) => hasBuyFund && !receivedArr.Contains(id) && MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= id;

    [ForScripts] public bool HasBalloon() => growth_fund_proto.Instance._table.Any(row => int.TryParse(row.id, CultureInfo.InvariantCulture, out var level) && GetBalloonByID(level));
}
