namespace StandIn;

/// <summary>Packs that players can buy with gold. Each becomes available at a certain level, and can only be bought once.</summary>
public sealed class LevelParcels(Game game) : IFeature
{
    [SavedAs("Bought")]
    public sealed class BoughtParcels
    {
        public List<int> Levels = [];
    }

    public void Register(Routes on) => on.Msg<level_pack_receive_c2s>(Sell);

    public void OnLogin(Role role) => role.Send(new level_pack_init_s2c([.. role.State<BoughtParcels>().Levels]));

    void Sell(Role role, level_pack_receive_c2s ask)
    {
        var (row, bought) = (game.Table<level_pack_proto>().GetOrRefuse(ask.level), role.State<BoughtParcels>().Levels);
        Refusal.If(role[RoleKey.Level] < ask.level, Refusal.TooEarly);
        Refusal.If(bought.Contains(ask.level), Refusal.SoldOut);
        role.Pay(ResourceTypeDefine.GOLD, row.price);
        bought.Add(ask.level);
        var goods = RewardLists.All(row.rewards);
        role.Receive(Mail.NoRoom, goods);
        role.Send(new level_pack_add_recved_s2c(ask.level));
        role.Send(new level_pack_rewards_s2c(ask.level, goods));
        role.CountPurchase(row.price);
    }
}
