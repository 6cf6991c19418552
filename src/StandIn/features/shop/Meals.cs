namespace StandIn;

/// <summary>Free meals that restore stamina, served at noon, six in the evening and midnight. Players can save up to three.</summary>
public sealed class Meals(Game game) : IFeature
{
    const int MaxSavedMeals = 3;
    const byte NormalMeal = 1, DoubleMeal = 2;

    static readonly int[] hours = [12, 18, 24];

    [SavedAs("Table")]
    public sealed class MealState
    {
        [JsonPropertyName("Ready")] public List<byte> ReadyMeals = [];
        /// <summary>
        /// The local time up to which meals were counted, or 0 before the first meal. Players who travel west can have the same hour twice, but must
        /// not get its meal twice.
        /// </summary>
        [JsonPropertyName("Seen")] public int LastCountedTime;
        /// <summary>The start of the period in which meals restore twice as much stamina, as last sent to the client.</summary>
        [JsonPropertyName("Told")] public int SentDoubleMealStart;
    }

    public void Register(Routes on) => on.Msg<gas_recv_c2s>(Eat);

    public void OnLogin(Role role)
    {
        var (start, end) = DoubleMealPeriod;
        role.State<MealState>().SentDoubleMealStart = start;
        role.Send(new gas_init_s2c([.. role.State<MealState>().ReadyMeals], start, end));
    }

    public void CatchUp(Role role)
    {
        var (table, (start, end)) = (role.State<MealState>(), DoubleMealPeriod);
        if (table.SentDoubleMealStart != 0 && table.SentDoubleMealStart != start)
        {
            table.SentDoubleMealStart = start;
            role.Send(new gas_update_act_start_end_timestamp_s2c(start, end));
        }
        if (!role.Has(FunctionOpenDefine.FUNC_GAINPHYSICAL)) return;
        if (table.LastCountedTime == 0)
        {
            // Gives players a first meal as soon as they unlock meals.
            (table.LastCountedTime, table.ReadyMeals) = (game.LocalTime, [NormalMeal]);
            SendMeals(role);
        }
        byte[] served = [.. ServedSince(table.LastCountedTime).Select(time => IsDoubleMeal(time) ? DoubleMeal : NormalMeal)];
        if (served.Length == 0) return;
        table.LastCountedTime = game.LocalTime;
        if (table.ReadyMeals.Count >= MaxSavedMeals) return;
        table.ReadyMeals.AddRange(served.Take(MaxSavedMeals - table.ReadyMeals.Count));
        SendMeals(role);
    }

    void Eat(Role role, gas_recv_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GAINPHYSICAL);
        var ready = role.State<MealState>().ReadyMeals;
        Refusal.If(ask.recv_index < 1 || ask.recv_index > ready.Count, Refusal.TooEarly);
        var helpings = ready[ask.recv_index - 1];
        ready.RemoveAt(ask.recv_index - 1);
        var stamina = new rw(ResourceTypeDefine.PHYSICAL, game.Table<common_data_proto>().Find(CommonValueDefine.COMMON_GAINPHYSICALCOUNT)!.value[0] * helpings, 0);
        role.Give(stamina);
        SendMeals(role);
        role.Send(new gas_recv_success_s2c([stamina]));
    }

    internal static void SendMeals(Role role) => role.Send(new gas_update_pending_list_s2c([.. role.State<MealState>().ReadyMeals]));

    /// <summary>Returns the times of the meals since the given time. Only goes back a few days, since players can save at most three meals.</summary>
    IEnumerable<int> ServedSince(int shown) =>
        from day in Enumerable.Range(game.Today - MaxSavedMeals, MaxSavedMeals + 1)
        from hour in hours
        let meal = day * Season.Day + hour * Season.Day / 24
        where meal > shown && meal <= game.LocalTime
        select meal;

    /// <summary>The current period, or the next one if there is none now.</summary>
    (int Start, int End) DoubleMealPeriod
    {
        get
        {
            var days = EventCalendar.DoubleMeals;
            var start = days.At(game).State == Season.Running ? days.Span(game).Start : game.Now + days.UntilNext(game);
            return (start, game.UnixTimeOf(game.LocalTimeAt(start) + days.Length) - 1);
        }
    }

    static bool IsDoubleMeal(int shown) => EventCalendar.DoubleMeals.AtLocalTime(shown).State == Season.Running;
}
