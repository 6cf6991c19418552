using static Shared.ChargeDefine.FirstChargeState;

namespace StandIn;

/// <summary>A reward for the player's first purchase, regardless of the product.</summary>
public sealed class FirstPurchase(Game game) : IFeature, IPurchaseListener
{
    public sealed class FirstPresent
    {
        public ChargeDefine.FirstChargeState State;
    }

    public void Register(Routes on) => on.Msg<charge_first_rewards_c2s>((role, _) => Claim(role));

    public void OnLogin(Role role) => role.Send(new charge_first_state_s2c((byte)role.State<FirstPresent>().State));

    public void Count(Role role, int gold, recharge_protoItem? product)
    {
        if (role.State<FirstPresent>().State == NOFIRSTCHARGE) Change(role, HAVEFIRSTCHARGE);
    }

    void Claim(Role role)
    {
        Refusal.If(role.State<FirstPresent>().State != HAVEFIRSTCHARGE, Refusal.TooEarly);
        var goods = role.Award(game.Table<first_charge_proto>().FindById((int)PlatformChannelType.Test)!.rewards);
        Change(role, HADGETFIRSTCHARGE);
        role.Send(new charge_first_rewards_s2c(goods));
    }

    static void Change(Role role, ChargeDefine.FirstChargeState state)
    {
        role.State<FirstPresent>().State = state;
        role.Send(new charge_first_state_update_s2c((byte)state));
    }
}
