namespace StandIn;

/// <summary>Free meals that restore stamina, served at noon, six in the evening and midnight. Players can save up to three.</summary>
public sealed class Meals(Game game) : IFeature
{
    const int Kept = 3;
    const byte Plain = 1, Double = 2;

    static readonly int[] hours = [12, 18, 24];

    public sealed class Table
    {
        public List<byte> Ready = [];
        /// <summary>
        /// The local time up to which meals were counted, or 0 before the first meal. Players who travel west can have the same hour twice, but must
        /// not get its meal twice.
        /// </summary>
        public int Seen;
        /// <summary>The start of the period in which meals restore twice as much stamina, as last sent to the client.</summary>
        public int Told;
    }

    public void Register(Routes on) => on.Msg<gas_recv_c2s>(Eat);

    public void OnLogin(Role role)
    {
        var (start, end) = Feast;
        role.State<Table>().Told = start;
        role.Send(new gas_init_s2c([.. role.State<Table>().Ready], start, end));
    }

    public void CatchUp(Role role)
    {
        var (table, (start, end)) = (role.State<Table>(), Feast);
        if (table.Told != 0 && table.Told != start)
        {
            table.Told = start;
            role.Send(new gas_update_act_start_end_timestamp_s2c(start, end));
        }
        if (!role.Has(FunctionOpenDefine.FUNC_GAINPHYSICAL)) return;
        if (table.Seen == 0)
        {
            // Gives players a first meal as soon as they unlock meals.
            (table.Seen, table.Ready) = (game.Shown, [Plain]);
            Tell(role);
        }
        byte[] served = [.. ServedSince(table.Seen).Select(time => IsFeast(time) ? Double : Plain)];
        if (served.Length == 0) return;
        table.Seen = game.Shown;
        if (table.Ready.Count >= Kept) return;
        table.Ready.AddRange(served.Take(Kept - table.Ready.Count));
        Tell(role);
    }

    void Eat(Role role, gas_recv_c2s ask)
    {
        role.Needs(FunctionOpenDefine.FUNC_GAINPHYSICAL);
        var ready = role.State<Table>().Ready;
        Refusal.If(ask.recv_index < 1 || ask.recv_index > ready.Count, Refusal.TooEarly);
        var helpings = ready[ask.recv_index - 1];
        ready.RemoveAt(ask.recv_index - 1);
        var stamina = new rw(ResourceTypeDefine.PHYSICAL, game.Table<common_data_proto>().Find(CommonValueDefine.COMMON_GAINPHYSICALCOUNT)!.value[0] * helpings, 0);
        role.Give(stamina);
        Tell(role);
        role.Send(new gas_recv_success_s2c([stamina]));
    }

    internal static void Tell(Role role) => role.Send(new gas_update_pending_list_s2c([.. role.State<Table>().Ready]));

    /// <summary>Returns the times of the meals since the given time. Only goes back a few days, since players can save at most three meals.</summary>
    IEnumerable<int> ServedSince(int shown) =>
        from day in Enumerable.Range(game.Today - Kept, Kept + 1) from hour in hours let meal = day * Season.Day + hour * Season.Day / 24 where meal > shown && meal <= game.Shown select meal;

    /// <summary>
    /// The start and end of the current period in which meals restore twice as much stamina. If there is none now, the start and end of the next such
    /// period.
    /// </summary>
    (int Start, int End) Feast
    {
        get
        {
            var days = EventCalendar.Feast;
            var start = days.At(game).State == Season.Runs ? days.Span(game).Start : game.Now + days.UntilNext(game);
            return (start, start + days.Length - 1);
        }
    }

    static bool IsFeast(int shown) => EventCalendar.Feast.AtLocalTime(shown).State == Season.Runs;
}
