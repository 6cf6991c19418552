namespace StandIn;

/// <summary>A card that gives a reward every day for thirty days. Each further card adds thirty days.</summary>
public sealed class NightCard(Game game) : IFeature, IItemHandler
{
    const int Days = 30, CardItem = 7061;
    const byte Claimable = 1, AlreadyClaimed = 2;

    public sealed class Nights : DailyCard;

    List<IntegerList> Gift => game.Table<exclusive_mc_proto>()._table[0].rewards;

    public bool HandlesItem(int item) => item == CardItem;

    public void Register(Routes on) => on.Msg<exclusive_mc_recv_c2s>((role, _) => Claim(role));

    public void OnLogin(Role role) => role.Send(new exclusive_mc_init_s2c(StateOf(role), Left(role)));

    public void NewDay(Role role)
    {
        role.State<Nights>().SendMissed(role, game.Today, () => Gift);
        SendState(role);
    }

    public void Use(Role role, int item, int count)
    {
        role.State<Nights>().Lengthen(checked(Days * count), game.Today);
        SendState(role);
        role.Send(new exclusive_mc_use_maker_suc_s2c());
    }

    void Claim(Role role)
    {
        Refusal.If(StateOf(role) != Claimable, Refusal.DailyLimitReached);
        role.State<Nights>().LastClaimedDay = game.Today;
        var rewards = role.Award(Gift);
        SendState(role);
        role.Send(new exclusive_mc_recv_suc_s2c(rewards));
    }

    void SendState(Role role) => role.Send(new exclusive_mc_update_s2c(StateOf(role), Left(role)));

    int Left(Role role) => role.State<Nights>().DaysLeft(game.Today);

    byte StateOf(Role role) => Left(role) == 0 ? (byte)0 : Game.IsOver(role.State<Nights>().LastClaimedDay, game.Today) ? Claimable : AlreadyClaimed;
}
