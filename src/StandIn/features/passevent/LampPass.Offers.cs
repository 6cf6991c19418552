namespace StandIn;

// The products of the pass: the pass itself, and stamps.
public sealed partial class LampPass : IProductSeller
{
    public bool Sells(recharge_protoItem product) => IsPass(product) || OfferOf(product) is not null;

    bool IsPass(recharge_protoItem product) => game.Table<linkage_advance_proto>().Find(Role.KeyOfProduct(product.chargeid)) is not null;

    linkage_score_mall_protoItem? OfferOf(recharge_protoItem product) => game.Table<linkage_score_mall_proto>().Find(Role.KeyOfProduct(product.chargeid));

    public void Check(Role role, recharge_protoItem product) =>
        Refusal.If(!CanUse(CurrentRecordOf(role), product), IsPass(product) ? Refusal.SoldOut : Refusal.MaxLevelReached);

    /// <summary>Whether the player can still use the product. A second pass is useless, and so are stamps after the last level.</summary>
    bool CanUse(PassRecord record, recharge_protoItem product) => IsPass(product) ? !record.HasPass : record.Level < LastLevel;

    /// <summary>
    /// Delivers a product. If the player can no longer use it when the payment arrives, for example because the event is over, refunds the price as
    /// gold.
    /// </summary>
    public void Deliver(Role role, recharge_protoItem product)
    {
        if (!SeasonalEvents.HasJoined(role, this) || !CanUse(Of(role), product)) role.Give(ResourceTypeDefine.GOLD, product.marlusegoldnum);
        else if (OfferOf(product) is { } offer) DeliverStamps(role, offer.score);
        else DeliverPass(role, Of(role));
    }

    void DeliverStamps(Role role, int score)
    {
        Change(role, ResourceTypeDefine.LINKAGE_SCORE, score);
        role.Send(new linkage_purchase_score_success_s2c(score));
    }

    void DeliverPass(Role role, PassRecord record)
    {
        record.HasPass = true;
        role.Send(new linkage_update_advanced_tag_s2c(1));
        foreach (var task in NewTasks(role, record.Tasks, Constant(LinkageCommonData.DayAdvanceNum)))
        {
            record.Tasks.Add(task);
            role.Send(new linkage_add_day_quest_s2c(ToWire(role, task, record.Tasks.Count - 1)));
        }
        role.Send(new linkage_purchase_advanced_success_s2c([]));
    }
}
