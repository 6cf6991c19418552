namespace StandIn;

public sealed class Spending(Game game) : IFeature, ISeasonalEvent, IPlayerActionListener
{
    readonly Goals goals = new(game, "SPENDING");

    public sealed class Spent : Goals.Progress;

    public Season Season => EventCalendar.Spending;

    static Spent Of(Role role) => role.During<Spent>(EventCalendar.Spending);

    public void Register(Routes on) => on.Msg<acc_cost_recv_c2s>(Claim);

    public void OnLogin(Role role)
    {
        if (SeasonalEvents.HasJoined(role, this)) SendState(role, Season.Span(game));
    }

    internal void SendState(Role role, (int Start, int End) season)
    {
        var ((start, end), spent) = (season, Of(role));
        role.Send(new acc_cost_init_s2c(start, end, Tiers, spent.Amount, [.. spent.ClaimedGoals]));
    }

    public void Begin(Role role)
    {
        var (start, end) = Season.Span(game);
        role.Send(new acc_cost_act_start_s2c(start, end, Tiers, 0, []));
    }

    public UnclaimedRewards Unclaimed(Role role) => new("MAIL_SPENDING", goals.UnclaimedOf(Of(role)));

    public void End(Role role) => role.Send(new acc_cost_act_end_s2c(0, 0, [], 0, []));

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action != PlayerAction.SpentGold || !SeasonalEvents.HasJoined(role, this)) return;
        Of(role).Amount += count;
        role.Send(new acc_cost_update_acc_cost_s2c(Of(role).Amount));
    }

    void Claim(Role role, acc_cost_recv_c2s ask)
    {
        var prizes = goals.Claim(role, SeasonalEvents.Data<Spent>(role, this), ask.cost);
        role.Send(new acc_cost_add_recved_s2c(ask.cost));
        role.Send(new acc_cost_recv_success_s2c(ask.cost, prizes));
    }

    acc_cost_reward[] Tiers => goals.ToWire(static (cost, prizes) => new acc_cost_reward(cost, prizes));
}
