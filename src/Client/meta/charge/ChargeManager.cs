namespace Client;

/// <summary>What can be bought for money.</summary>
public sealed class ChargeManager : BaseManager<ChargeManager>
{
    /// <summary>The row of a pack in this edition; none for an unknown one.</summary>
    public recharge_protoItem? getChargeProto(int chargeid) =>
        recharge_proto.Instance.Find($"{(int)PlatformManager.Instance.CurPlatform.ChannelType}_{chargeid}");
}
