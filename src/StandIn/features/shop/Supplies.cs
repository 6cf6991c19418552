namespace StandIn;

/// <summary>Sells resources for gold. The price of stamina and steps depends on the number of purchases today.</summary>
public sealed class Supplies(Game game) : IFeature
{
    public sealed class SuppliesToday
    {
        public int Stamina, Steps;
    }

    public void Register(Routes on)
    {
        on.Msg<res_supply_buy_physical_c2s>((role, _) => BuyStamina(role));
        on.Msg<move_point_buy_c2s>((role, _) => BuySteps(role));
        on.Msg<res_supply_buy_c2s>(Buy);
    }

    public void OnLogin(Role role)
    {
        var bought = role.Today<SuppliesToday>();
        role.Send(new res_supply_init_s2c(bought.Stamina));
        role.Send(new move_point_init_s2c(bought.Steps));
    }

    public void NewDay(Role role)
    {
        role.Send(new res_supply_physical_bought_times_update_s2c(0));
        role.Send(new move_point_update_bought_times_s2c(0));
    }

    void BuyStamina(Role role)
    {
        var (bought, rows) = (role.Today<SuppliesToday>(), game.Table<physical_supply_proto>());
        Refusal.If(++bought.Stamina >= rows.Count, Refusal.DailyLimitReached);
        var row = rows.GetOrRefuse(bought.Stamina);
        Sell(role, row.price, ResourceTypeDefine.PHYSICAL, row.physical);
        role.Send(new res_supply_physical_bought_times_update_s2c(bought.Stamina));
        role.Send(new res_supply_buy_physical_success_s2c(row.physical));
    }

    void BuySteps(Role role)
    {
        var bought = role.Today<SuppliesToday>();
        var rows = game.Table<move_point_mall_proto>();
        var steps = game.Table<common_data_proto>().Find(CommonValueDefine.COMMON_BUYMOVEPOINT)!.value[0];
        Refusal.If(++bought.Steps >= rows.Count, Refusal.DailyLimitReached);
        var row = rows.GetOrRefuse(bought.Steps);
        Sell(role, row.price, ResourceTypeDefine.MOVE_POINT, steps);
        role.Send(new move_point_update_bought_times_s2c(bought.Steps));
        role.Send(new move_point_buy_success_s2c(steps));
    }

    void Buy(Role role, res_supply_buy_c2s ask)
    {
        var row = game.Table<resource_supply_proto>().GetOrRefuse(ask.id);
        Sell(role, row.price, row.type, row.count);
        role.Send(new res_supply_buy_s2c(row.type, row.count));
    }

    static void Sell(Role role, int price, int resource, int count)
    {
        role.Pay(ResourceTypeDefine.GOLD, price);
        role.Give(resource, count);
    }
}
