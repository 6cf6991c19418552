using static Shared.BarDefine;

namespace StandIn;

public sealed class Tavern
{
    [JsonPropertyName("Guests")] public int GuestCount;
    /// <summary>The number of guests recruited since the last one with five stars.</summary>
    [JsonPropertyName("SinceRarest")] public int GuestsSinceFiveStars;
    /// <summary>The number of guests recruited since the last one with four or more stars.</summary>
    [JsonPropertyName("SinceRare")] public int GuestsSinceFourStars;
    /// <summary>Whether every five-star hero is one of the featured heroes. The player can turn this on or off.</summary>
    [JsonPropertyName("IsEnhanced")] public bool PrefersFeaturedHeroes;
    /// <summary>Whether special guests are available, as last sent to the client.</summary>
    [JsonPropertyName("ToldWeek")] public byte SentSpecialGuestState;
    /// <summary>Whether the tavern's shop counter is open, as last sent to the client.</summary>
    [JsonPropertyName("ToldCounter")] public byte SentCounterState;
    /// <summary>The ID of the pool from which players recruit regular heroes, as last sent to the client.</summary>
    [JsonPropertyName("ToldPool")] public int SentPool;
    /// <summary>Whether the pool of guests has changed so recently that the client's current request still refers to the old pool.</summary>
    [JsonPropertyName("IsUnseen")] public bool HasPoolJustChanged;
}

/// <summary>The goods that a role has bought at the tavern's shop counter since the counter last opened.</summary>
public sealed class CounterPurchases
{
    [JsonPropertyName("Time")] public int OpeningNumber;
    [JsonPropertyName("Sold")] public PurchaseCounts Purchases = new();
}

/// <summary>
/// The tavern, where players recruit heroes for tickets or gold. While the tavern's shop counter is open, players also get tokens for each hero, and
/// can buy goods with them.
/// </summary>
public sealed class Recruiting(Game game) : IFeature
{
    const int RegularPoolType = 1;
    const int TokensPerGuest = 10;

    /// <summary>
    /// The possible first guests. The first guest is Juniper, since every team needs a doctor. Players who already have Juniper get the witch
    /// instead.
    /// </summary>
    static readonly int[] firstGuests = [40101, 40201];

    Season Counter => EventCalendar.Counter(game);

    /// <summary>Whether the special guests are available, and when that changes.</summary>
    Season.Occurrence Stage =>
        EventCalendar.SpecialGuests.At(game) is { State: Season.Running } week ? week : new(Season.Ended, EventCalendar.SpecialGuests.UntilNext(game), EventCalendar.SpecialGuests.Latest(game));

    /// <summary>The pools alternate, so that players can get each five-star hero sooner or later.</summary>
    int RegularPoolId
    {
        get
        {
            int[] pools = [.. game.Table<bar_card_pool_proto>()._table.Where(static pool => pool.type == RegularPoolType).Select(static pool => pool.Number).DefaultIfEmpty(1)];
            return pools[EventCalendar.SpecialGuests.Latest(game) % pools.Length];
        }
    }

    public void Register(Routes on)
    {
        on.Msg<bar_draw_c2s>(Recruit);
        on.Msg<bar_enhance_tag_change_c2s>(SetEnhanced);
        on.Msg<bar_score_mall_buy_c2s>(Buy);
    }

    public void OnLogin(Role role)
    {
        var tavern = role.State<Tavern>();
        var week = Stage;
        var counter = Counter.At(game);
        tavern.SentSpecialGuestState = week.State;
        tavern.SentCounterState = counter.State;
        tavern.SentPool = RegularPoolId;
        role.Send(new bar_init_s2c(RegularPoolId, week.State, week.Left, EnhancedTagOf(tavern), tavern.GuestCount, counter.State, counter.Left, Bought(role, counter)));
        SendDrawsLeft(role, tavern);
    }

    static void SendDrawsLeft(Role role, Tavern tavern) => role.Send(new bar_wait_update_s2c(HeroDraw.MaxDrawsToFiveStars - tavern.GuestsSinceFiveStars));

    /// <summary>Notifies the client when a week with special heroes begins or ends, and when the tavern's shop counter opens or closes.</summary>
    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        var tavern = role.State<Tavern>();
        var week = Stage;
        var counter = Counter.At(game);
        var pool = RegularPoolId;
        tavern.HasPoolJustChanged = (week.State, pool) != (tavern.SentSpecialGuestState, tavern.SentPool);
        if (pool != tavern.SentPool) role.Send(new bar_special_card_pool_update_s2c(pool));
        if (week.State != tavern.SentSpecialGuestState) role.Send(new bar_time_limt_act_update_s2c(week.State, week.Left));
        if (counter.State != tavern.SentCounterState) SendCounter(role, tavern, week, counter);
        tavern.SentSpecialGuestState = week.State;
        tavern.SentCounterState = counter.State;
        tavern.SentPool = pool;
    }

    /// <summary>
    /// Sends whether the tavern's shop counter is open. When the counter opens, sends all data of the tavern, so that clients forget the purchases
    /// made when the counter was last open.
    /// </summary>
    void SendCounter(Role role, Tavern tavern, Season.Occurrence week, Season.Occurrence counter)
    {
        if (counter.State == Season.Ended) role.Send(new bar_score_act_update_s2c(counter.State, counter.Left));
        else role.Send(new bar_reinit_s2c(RegularPoolId, week.State, week.Left, EnhancedTagOf(tavern), tavern.GuestCount, counter.State, counter.Left, Bought(role, counter)));
    }

    void Recruit(Role role, bar_draw_c2s ask)
    {
        int count = ask.times_type;
        Refusal.If(count is not ((int)BarDrawTimesType.ONE or (int)BarDrawTimesType.TEN), Refusal.Failed);
        Refusal.If(role.Company.Heroes.Count + count > role.HeroCapacity, Refusal.NoRoomForHeroes);
        var tavern = role.State<Tavern>();
        var isFirst = tavern.GuestCount == 0 && count == 1;
        Refusal.If(tavern.HasPoolJustChanged && !isFirst, Refusal.IsOver);
        Charge(role, count);
        // The first guest always has four stars. It counts as a guest without five stars, which brings the next guaranteed five-star guest closer.
        if (isFirst) tavern.GuestsSinceFiveStars++;
        int[] guests = isFirst ? [FirstGuestOf(role)] : Draw(new HeroDraw(game, CurrentPool), tavern, count);
        int[] strangers = [.. guests.Distinct().Where(guest => !role.Handbook.Heroes.Contains(guest))];
        foreach (var guest in guests) role.Join(guest);
        var tokens = Counter.At(game).State == Season.Running ? TokensPerGuest * count : 0;
        role.Give(ResourceTypeDefine.DROP_TYPE_BAR_SCORE, tokens);
        tavern.GuestCount += count;
        role.Report(PlayerAction.RecruitedHero, count);
        role.Send(new bar_draw_times_update_s2c(tavern.GuestCount));
        SendDrawsLeft(role, tavern);
        role.Send(new bar_draw_success_s2c(0, ask.times_type, guests, strangers, tokens));
    }

    static int[] Draw(HeroDraw pool, Tavern tavern, int count)
    {
        var guests = new int[count];
        for (var i = 0; i < count; i++)
        {
            GameRandom.StartNextPart();
            guests[i] = pool.Draw(tavern);
        }
        return guests;
    }

    static int FirstGuestOf(Role role) => firstGuests.FirstOrDefault(guest => !role.Company.Heroes.Exists(hero => hero.Proto == guest), firstGuests[0]);

    internal int CurrentPoolId => EventCalendar.SpecialGuests.At(game).State == Season.Running ? Number(COMMON_DRAW_LIMIT_KEY) : RegularPoolId;

    bar_card_pool_protoItem CurrentPool => game.Table<bar_card_pool_proto>().GetOrRefuse(CurrentPoolId);

    /// <summary>Takes one ticket for each recruited hero. If the player has too few tickets, takes gold for all heroes instead.</summary>
    void Charge(Role role, int count)
    {
        var ticket = Number(COMMON_DRAW_PROPS_KEY);
        if (role.Count(ticket) >= count) role.Use(ticket, count);
        else role.Pay(ResourceTypeDefine.GOLD, Number(count == 1 ? COMMON_DRAW_ONE_COST_KEY : COMMON_DRAW_FIVE_COST_KEY));
    }

    static void SetEnhanced(Role role, bar_enhance_tag_change_c2s ask)
    {
        Refusal.If(ask.enhance_tag > (byte)BarEnhanceTag.ENHANCE, Refusal.Failed);
        var tavern = role.State<Tavern>();
        tavern.PrefersFeaturedHeroes = ask.enhance_tag == (byte)BarEnhanceTag.ENHANCE;
        role.Send(new bar_enhance_tag_update_s2c(EnhancedTagOf(tavern)));
    }

    void Buy(Role role, bar_score_mall_buy_c2s ask)
    {
        var counter = Counter.At(game);
        Refusal.If(counter.State != Season.Running, Refusal.TooEarly);
        var goods = game.Table<bar_score_mall_proto>().FindById(ask.id);
        Refusal.If(goods is null, Refusal.Failed);
        var bought = Purchases(role, counter).Take(ask.id, ask.count, goods!.pricetimes);
        role.Pay(ResourceTypeDefine.DROP_TYPE_BAR_SCORE, checked(goods.pricecount * ask.count));
        var reward = new rw(goods.mallid, checked(goods.mallnum * ask.count), 0);
        role.Give(reward);
        var record = new bar_score_mall_bought(ask.id, bought);
        if (bought == ask.count) role.Send(new bar_score_mall_add_bought_s2c(record));
        // Always sends the number of purchases, even for the first one. Without it, the window would not show how many more items the player can buy.
        role.Send(new bar_score_mall_update_bought_s2c(record));
        role.Send(new bar_score_mall_buy_success_s2c(ask.id, [reward]));
    }

    static PurchaseCounts Purchases(Role role, Season.Occurrence counter)
    {
        var purchases = role.State<CounterPurchases>();
        if (purchases.OpeningNumber != counter.Number) (purchases.OpeningNumber, purchases.Purchases) = (counter.Number, new PurchaseCounts());
        return purchases.Purchases;
    }

    static bar_score_mall_bought[] Bought(Role role, Season.Occurrence counter) =>
        [.. Purchases(role, counter).Counts.Select(static bought => new bar_score_mall_bought(bought.Key, bought.Value))];

    static byte EnhancedTagOf(Tavern tavern) => tavern.PrefersFeaturedHeroes ? (byte)1 : (byte)0;

    int Number(string row) => game.Table<bar_common_proto>().Find(row)?.value ?? 0;
}
