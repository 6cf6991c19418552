namespace Client;

public enum MonthCardType { NONE = 0, CANREWARD = 1, HADREWARD = 2 }

/// <summary>What can be bought for money.</summary>
public sealed class ChargeManager : BaseManager<ChargeManager>
{
    /// <summary>What the player's card gives today. Nobody sells any yet.</summary>
    public MonthCardType MonthCard { get; set; }

    public MonthCardType getMonthCardType() => MonthCard;

    /// <summary>The row of a pack in this edition; none for an unknown one.</summary>
    public recharge_protoItem? getChargeProto(int chargeid) =>
        recharge_proto.Instance.Find($"{(int)PlatformManager.Instance.CurPlatform.ChannelType}_{chargeid}");

    /// <summary>Editions that keep gold that was given apart from gold that was bought.</summary>
    public bool GetIsHadFreeGold() => PlatformManager.Instance.CurPlatform?.ChannelType is PlatformChannelType.Marl or PlatformChannelType.Test;

    /// <summary>What a pack costs in the store of this edition.</summary>
    public string getDefaultPrice(recharge_protoItem? pack) => pack is null ? "" : PlatformManager.Instance.CurPlatform?.getItemLocalPriceStr(pack) ?? "";

    /// <summary>Nothing is sold for money yet.</summary>
    public void doCharge(int chargeid, Action<bool>? result, Action<int>? gold) => FlyWordManager.Instance.showNotOpen();
}
