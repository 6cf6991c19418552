namespace StandIn;

/// <summary>Talking to heroes in the town increases their trust in the player. The number of talks is limited per period and per day.</summary>
public sealed class Greetings(Game game) : IFeature
{
    const int TrustGain = 2;
    const byte PlayerRefresh = (byte)CampInteractiveDefine.RefreshType.ACTIVE, TimedRefresh = (byte)CampInteractiveDefine.RefreshType.BEACTIVE;

    public void Register(Routes on) => on.Msg<camp_interactive_do_c2s>(Speak);

    public void OnLogin(Role role)
    {
        var spoken = role.State<RecentGreetings>();
        role.Send(new camp_interactive_init_s2c(role.Today<GreetingsToday>().Count, (byte)spoken.Heroes.Count, [.. spoken.Heroes]));
    }

    public void NewDay(Role role)
    {
        role.Send(new camp_interactive_update_today_times_s2c(0));
        BeginPeriod(role);
    }

    public void CatchUp(Role role)
    {
        var spoken = role.State<RecentGreetings>();
        if (spoken.Heroes.Count > 0 && game.Now - spoken.PeriodStart >= Number(CampInteractiveDefine.TRIGGER_INTERVAL_TIME, 0)) BeginPeriod(role);
    }

    void Speak(Role role, camp_interactive_do_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        var spoken = role.State<RecentGreetings>();
        var today = role.Today<GreetingsToday>();
        Refusal.If(spoken.Heroes.Contains(hero.Id) || spoken.Heroes.Count >= Number(CampInteractiveDefine.TRIGGER_ONEC_RANDOM_TIMES, 1), Refusal.TooEarly);
        Refusal.If(today.Count >= Number(CampInteractiveDefine.TRIGGER_MAX_TIMES_ONEDAY, 0), Refusal.DailyLimitReached);
        if (spoken.Heroes.Count == 0) spoken.PeriodStart = game.Now;
        spoken.Heroes.Add(hero.Id);
        today.Count++;
        role.Send(new camp_interactive_update_today_times_s2c(today.Count));
        SendState(role, PlayerRefresh);
        role.GainTrust(hero, TrustGain);
        role.Report(PlayerAction.TalkedToHero);
        role.Send(new camp_interactive_do_success_s2c(hero.Id, TrustGain));
    }

    static void BeginPeriod(Role role)
    {
        role.State<RecentGreetings>().Heroes.Clear();
        SendState(role, TimedRefresh);
    }

    static void SendState(Role role, byte why)
    {
        var heroes = role.State<RecentGreetings>().Heroes;
        role.Send(new camp_interactive_update_times_in_period_s2c((byte)heroes.Count, why));
        role.Send(new camp_interactive_update_heroids_in_period_s2c([.. heroes], why));
    }

    internal int TalksLeftToday(Role role) => Number(CampInteractiveDefine.TRIGGER_MAX_TIMES_ONEDAY, 0) - role.Today<GreetingsToday>().Count;

    int Number(string row, int index) => game.Table<hero_interaction_common_proto>().Find(row)!.value[index];

    /// <summary>The heroes whom the player has spoken to in the current period.</summary>
    [SavedAs("Spoken")]
    public sealed class RecentGreetings
    {
        [JsonPropertyName("Since")] public int PeriodStart;
        public List<long> Heroes = [];
    }

    [SavedAs("SpokenToday")]
    public sealed class GreetingsToday
    {
        public int Count;
    }
}
