namespace StandIn;

/// <summary>The month card, with a reward on each of thirty days.</summary>
public sealed class MonthCards(Game game) : IFeature, IProductSeller
{
    const int Days = 30;

    public sealed class Card : DailyCard;

    List<IntegerList> DailyReward => game.Table<privilege_card_proto>().First()!.rewards;

    public void Register(Routes on) => on.Msg<card_receive_mcard_c2s>((role, _) => Claim(role));

    public void OnLogin(Role role) => role.Send(new card_init_s2c((byte)StateOf(role), DaysLeftOf(role)));

    public void NewDay(Role role)
    {
        role.State<Card>().SendMissed(role, game.Today, () => DailyReward);
        SendState(role);
    }

    public bool Sells(recharge_protoItem product) => product.type == (int)ChargeDefine.ChargeType.MONTH;

    public void Check(Role role, recharge_protoItem product) => Refusal.If(DaysLeftOf(role) > 0, Refusal.SoldOut);

    /// <summary>Starts a month card. If the player already has one, extends it by a month.</summary>
    public void Deliver(Role role, recharge_protoItem product)
    {
        // Sends the unclaimed rewards of an expired card before the new card starts. They have not been sent yet if the payment arrives while the
        // player is offline.
        role.State<Card>().SendMissed(role, game.Today, () => DailyReward);
        role.State<Card>().Lengthen(Days, game.Today);
        role.Give(ResourceTypeDefine.GOLD, product.getgoldnum + product.givegoldnum);
        SendState(role);
    }

    void Claim(Role role)
    {
        Refusal.If(StateOf(role) != MonthCardType.CANREWARD, Refusal.TooEarly);
        role.State<Card>().LastClaimedDay = game.Today;
        var goods = role.Award(DailyReward);
        SendState(role);
        role.Send(new card_mcard_rewards_s2c(goods));
    }

    void SendState(Role role) => role.Send(new card_update_s2c((byte)StateOf(role), DaysLeftOf(role)));

    int DaysLeftOf(Role role) => role.State<Card>().DaysLeft(game.Today);

    MonthCardType StateOf(Role role) =>
        DaysLeftOf(role) == 0 ? MonthCardType.NONE : !Game.IsOver(role.State<Card>().LastClaimedDay, game.Today) ? MonthCardType.HADREWARD : MonthCardType.CANREWARD;
}
