namespace StandIn;

/// <summary>The hero whom a player has chosen for the main screen. The first taps on this hero each day increase the hero's trust.</summary>
public sealed class Mascots : IFeature
{
    const int MaxTapsPerDay = 3, TrustPerTap = 2;

    /// <summary>Runs after the feature that sends the heroes, since the mascot is one of them.</summary>
    public int Order => 30;

    public void Register(Routes on)
    {
        on.Msg<board_girl_set_c2s>((role, ask) =>
        {
            role.Company.Mascot = role.Hero(ask.heroid).Id;
            role.Send(new board_girl_update_s2c(ask.heroid));
            role.Send(new board_girl_set_success_s2c(ask.heroid));
        });
        on.Msg<board_girl_touch_c2s>((role, _) =>
        {
            var hero = role.Hero(role.Company.Mascot);
            Refusal.If(role.Today<Touches>().Count++ >= MaxTapsPerDay, Refusal.DailyLimitReached);
            role.GainTrust(hero, TrustPerTap);
            role.Report(PlayerAction.GreetedMascot);
            role.Send(new board_girl_touch_success_s2c(TrustPerTap));
        });
    }

    public void OnLogin(Role role) => role.Send(new board_girl_init_s2c(role.Company.Mascot));

    internal static int LeftToday(Role role) => MaxTapsPerDay - role.Today<Touches>().Count;

    public sealed class Touches
    {
        public int Count;
    }
}
