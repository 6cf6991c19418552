using static Shared.AutoBenefitDefine;

namespace StandIn;

/// <summary>The role's crew on the Barge, and the income in the boathouse.</summary>
public sealed class Boathouse
{
    /// <summary>The heroes of the crew, by position.</summary>
    public SortedDictionary<int, long> Crew = [];
    /// <summary>By resource.</summary>
    [JsonPropertyName("Store")] public SortedDictionary<int, int> UncollectedIncome = [];
    [JsonPropertyName("Latest")] public List<collect_time_node> IncomeThisHour = [];
    public HashSet<int> KnownBands = [];
    /// <summary>The hour for which <see cref="Boats"/> lists the arriving boats.</summary>
    public int Hour;
    [JsonPropertyName("Landed")] public int LandedBoats;
    public List<auto_benefit_time_node> Boats = [];
    /// <summary>By resource, in thousandths of a unit.</summary>
    [JsonPropertyName("Worth")] public SortedDictionary<int, long> IncomePerBoat = [];
    /// <summary>The fractions of units that are carried over to the next boat, by resource, in thousandths.</summary>
    [JsonPropertyName("Rest")] public SortedDictionary<int, long> IncomeRemainder = [];
    [JsonPropertyName("Emptied")] public int LastCollectionTime;
    /// <summary>The time when the client's animation of the departing crew ends.</summary>
    [JsonPropertyName("AllOut")] public int DepartureEndTime;
}

public sealed class ExtraHour
{
    public bool IsTaken;
}

/// <summary>The Barge's crew. Four boats an hour bring the heroes' income. If the player collects nothing for some hours, the boats stop.</summary>
public sealed class BargeCrew(Game game) : IFeature, IHeroDependent
{
    /// <summary>Boats may land this many seconds early. Clients send a request when a boat lands, and their clocks may be slightly ahead.</summary>
    const int ClockToleranceSeconds = 2;

    const int MaxStoredHours = 4;

    /// <summary>
    /// The stamina and the items that the crew brings in a normal hour are divided by this number. Once a day, the player can claim an extra hour,
    /// which brings the full amount.
    /// </summary>
    const int NormalHourDivisor = 10;

    /// <summary>The landing times of the boats, in seconds after the full hour.</summary>
    static readonly int[] landings = [300, 1200, 2100, 3000];

    int FindsResource => Setting(AUTOBENEFIT_COMMAN_DROP_KEY);

    public void Register(Routes on)
    {
        on.Msg<auto_benefit_change_members_c2s>(ChooseCrew);
        on.Msg<auto_benefit_recv_c2s>((role, _) => role.Send(new auto_benefit_recv_success_s2c(FetchAll(role))));
        on.Msg<auto_benefit_recv_fast_c2s>((role, _) => ClaimExtraHour(role));
        on.Msg<auto_benefit_check_band_c2s>((role, ask) =>
        {
            Refusal.If(game.Table<auto_benefit_band_proto>().FindById(ask.bandid) is null, Refusal.Failed);
            role.State<Boathouse>().KnownBands.Add(ask.bandid);
        });
    }

    public void OnLogin(Role role)
    {
        var house = role.State<Boathouse>();
        role.Send(new auto_benefit_init_s2c(CrewToWire(house), ExtraHourTagOf(role), Store(house), [.. house.KnownBands], [.. house.Boats]));
    }

    public void NewDay(Role role) => role.Send(new auto_benefit_fast_tag_update_s2c(ExtraHourTagOf(role)));

    public void CatchUp(Role role)
    {
        var (house, hour) = (role.State<Boathouse>(), game.Hour);
        if (house.Crew.Count == 0) return;
        var landed = 0;
        var latest = 0;
        var isNewHour = house.Hour < hour;
        while (true)
        {
            for (; house.LandedBoats < house.Boats.Count && LandingTimeOf(house, house.LandedBoats) <= game.Now + ClockToleranceSeconds; house.LandedBoats++, landed++)
            {
                latest = LandingTimeOf(house, house.LandedBoats);
                Unload(house, house.Boats[house.LandedBoats]);
            }
            if (house.Hour >= hour) break;
            ScheduleBoats(role, house, house.Hour + 1);
            if (house.Boats.Count == 0) house.Hour = hour;
        }
        if (isNewHour) SendBoats(role, house);
        // If exactly one boat has landed, and only just now, the client animates the landing. Other income is added without an animation.
        var isSeen = landed == 1 && latest >= game.Now - ClockToleranceSeconds && game.Now >= house.DepartureEndTime;
        if (landed > 0) SendStore(role, house, isSeen ? AUTO_BENEFIT_COLLECT_UPDATE_TYPE.REFRESH_TIME : AUTO_BENEFIT_COLLECT_UPDATE_TYPE.REFRESH_SELF);
        if (landed > 0 || isNewHour) BoathouseShelf.SendShelf(role, house, CollectDefine.COLLECT_RECENT_REWARD_UPDATE_TYPE.REFRESH_TIME);
    }

    static void Unload(Boathouse house, auto_benefit_time_node boat)
    {
        foreach (var (resource, worth) in house.IncomePerBoat) house.IncomeRemainder[resource] = house.IncomeRemainder.GetValueOrDefault(resource) + worth;
        foreach (var reward in boat.rewards)
        {
            house.UncollectedIncome[reward.protoid] = house.UncollectedIncome.GetValueOrDefault(reward.protoid) + reward.count;
            if (house.IncomePerBoat.ContainsKey(reward.protoid)) house.IncomeRemainder[reward.protoid] -= Units.PerMille * reward.count;
        }
        if (boat.rewards.Length > 0) house.IncomeThisHour.Add(new collect_time_node(boat.second, boat.rewards));
    }

    /// <summary>Removes the given heroes from the crew, since the player no longer has them. The remaining heroes continue.</summary>
    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        var house = role.State<Boathouse>();
        if (house.Crew.Values.Any(heroes.Contains)) ChangeCrew(role, house, house.Crew.Where(member => !heroes.Contains(member.Value)));
    }

    void ChooseCrew(Role role, auto_benefit_change_members_c2s ask)
    {
        Refusal.If(role.WorkingBuilding(BuildingDefine.BuildingType.BARGE) is null, Refusal.TooEarly);
        Refusal.If(ask.members.DistinctBy(static member => member.location).Count() < ask.members.Length
            || ask.members.DistinctBy(static member => member.heroid).Count() < ask.members.Length, Refusal.Failed);
        foreach (var member in ask.members)
        {
            Refusal.If(!IsOpen(role, member.location), Refusal.TooEarly);
            role.Hero(member.heroid);
        }
        ChangeCrew(role, role.State<Boathouse>(), ask.members.Select(static member => KeyValuePair.Create((int)member.location, member.heroid)));
        role.Send(new auto_benefit_change_members_success_s2c());
    }

    /// <summary>Changes the crew. Boats that have yet to arrive in the current hour already bring the new crew's income.</summary>
    internal void ChangeCrew(Role role, Boathouse house, IEnumerable<KeyValuePair<int, long>> crew)
    {
        var before = house.Crew;
        house.Crew = new(crew.ToDictionary());
        if (before.Count == 0 && house.UncollectedIncome.Count == 0) house.LastCollectionTime = game.Now;
        if (house.Crew.Values.Except(before.Values).Any() || house.Crew.Count != before.Count)
            house.DepartureEndTime = game.Now + house.Crew.Count * Setting(AUTOBENEFIT_COMMAN_FLYSTAYTIME_KEY) + Setting(AUTOBENEFIT_COMMAN_FLYINTIME_KEY);
        RescheduleBoats(role, house);
        role.Send(new auto_benefit_members_update_s2c(CrewToWire(house)));
    }

    bool IsOpen(Role role, int position) =>
        game.Table<auto_benefit_pos_proto>().FindById(position) is { } row && (row.pre_section == 0 || role.Journey.PassCounts.ContainsKey(row.pre_section));

    int LandingTimeOf(Boathouse house, int boat) => game.StartOfHour(house.Hour) + house.Boats[boat].second;

    /// <summary>
    /// Recalculates which boats land in the current hour and what they bring, and sends this list to the client. The list includes boats that have
    /// already landed, but their income is not added again.
    /// </summary>
    void RescheduleBoats(Role role, Boathouse house)
    {
        ScheduleBoats(role, house, game.Hour, landings.Count(second => game.StartOfHour(game.Hour) + second <= game.Now + ClockToleranceSeconds));
        SendBoats(role, house);
    }

    static void SendBoats(Role role, Boathouse house)
    {
        role.Send(new auto_benefit_collect_time_nodes_update_s2c([.. house.Boats]));
        role.Send(new collect_update_time_nodes_s2c(BoathouseShelf.BoatsToWire(house)));
    }

    /// <summary>Calculates which boats land during the given hour, and what these boats bring.</summary>
    /// <param name="landed">The number of the hour's boats that have already landed.</param>
    void ScheduleBoats(Role role, Boathouse house, int hour, int landed = 0)
    {
        if (house.Hour != hour) house.IncomeThisHour.Clear();
        house.Hour = hour;
        var isFull = game.StartOfHour(hour) >= house.LastCollectionTime + MaxStoredHours * Season.Hour;
        house.Boats = house.Crew.Count == 0 || isFull ? [] : Load(role, house, landed);
        house.LandedBoats = Math.Min(landed, house.Boats.Count);
    }

    List<auto_benefit_time_node> Load(Role role, Boathouse house, int landed)
    {
        var (income, crew) = (IncomeOf(role, house), house.Crew.Values.Select(role.Hero).ToArray());
        house.IncomePerBoat = new(income.ToDictionary(static each => each.Key, each => IncomePerBoat(each.Key, each.Value)));
        return [.. landings.Select((second, i) => new auto_benefit_time_node(second, crew[i % crew.Length].Proto,
            [.. income.Keys.Select(resource => new rw(resource, IncomeOfBoat(house, resource, i < landed ? i : i - landed), 0)).Where(static reward => reward.count > 0)]))];
    }

    long IncomePerBoat(int resource, int income)
    {
        // Converts the hourly income to thousandths of a unit. The income of finds is already in thousandths. Finds and stamina are also divided by
        // NormalHourDivisor, since only the daily extra hour brings their full amount.
        var ofHour = resource == FindsResource ? income / NormalHourDivisor : (long)income * Units.PerMille / (resource == ResourceTypeDefine.PHYSICAL ? NormalHourDivisor : 1);
        return ofHour / landings.Length;
    }

    /// <summary>Returns a boat's income in whole units. Fractions are carried over, so that all boats together bring the exact income.</summary>
    /// <param name="boat">The boat's index, from 0 for the next one to land.</param>
    static int IncomeOfBoat(Boathouse house, int resource, int boat)
    {
        var (worth, rest) = (house.IncomePerBoat[resource], house.IncomeRemainder.GetValueOrDefault(resource));
        return (int)((rest + worth * (boat + 1)) / Units.PerMille - (rest + worth * boat) / Units.PerMille);
    }

    OrderedDictionary<int, int> IncomeOf(Role role, Boathouse house) => CrewIncome.Of(
        [.. house.Crew.Values.Select(role.Hero).Select(hero => (hero.Proto, HeroAttributes.ForceOf(role, hero)))],
        game.Table<auto_benefit_band_proto>()._table.Where(band => IsOpen(role, band.openindex)),
        resource => game.Table<auto_benefit_resource_ratio_proto>().FindById(resource)!.rate_value, Setting);

    int Setting(string key) => game.Table<auto_benefit_common_proto>().Find(key)!.value;

    internal rw[] FetchAll(Role role)
    {
        var house = role.State<Boathouse>();
        var rewards = Fetch(role, Store(house));
        BoathouseShelf.SendShelf(role, house, CollectDefine.COLLECT_RECENT_REWARD_UPDATE_TYPE.REFRESH_GETALL);
        return rewards;
    }

    /// <summary>Moves income from the boathouse to the player, which makes space for more income.</summary>
    /// <returns>The player's rewards. The boathouse only stores how many items the crew has found, so this method chooses these items at random.</returns>
    internal rw[] Fetch(Role role, rw[] income)
    {
        Refusal.If(income.Length == 0, Refusal.Failed);
        var house = role.State<Boathouse>();
        foreach (var reward in income)
            if ((house.UncollectedIncome[reward.protoid] -= reward.count) == 0) house.UncollectedIncome.Remove(reward.protoid);
        if (house.UncollectedIncome.Count == 0) house.IncomeThisHour.Clear();
        house.LastCollectionTime = game.Now;
        var rewards = Unpack(income);
        role.Receive(Mail.NoRoom, rewards);
        if (house.Boats.Count == 0) RescheduleBoats(role, house);
        SendStore(role, house, AUTO_BENEFIT_COLLECT_UPDATE_TYPE.REFRESH_SELF);
        role.Report(PlayerAction.EmptiedBoathouse);
        return rewards;
    }

    void ClaimExtraHour(Role role)
    {
        var (extra, house) = (role.Today<ExtraHour>(), role.State<Boathouse>());
        Refusal.If(extra.IsTaken, Refusal.DailyLimitReached);
        Refusal.If(house.Crew.Count == 0, Refusal.Failed);
        extra.IsTaken = true;
        var rewards = Unpack([.. IncomeOf(role, house)
            .Select(each => new rw(each.Key, each.Key == FindsResource ? (each.Value + GameRandom.Next(Units.PerMille)) / Units.PerMille : each.Value, 0)).Where(static reward => reward.count > 0)]);
        role.Receive(Mail.NoRoom, rewards);
        role.Send(new auto_benefit_fast_tag_update_s2c(ExtraHourTagOf(role)));
        // Sends the rewards in a separate message, since the response to this request has no field for them.
        role.Send(new collect_recv_all_rewards_s2c(rewards));
        role.Send(new auto_benefit_recv_fast_success_s2c());
    }

    rw[] Unpack(rw[] income)
    {
        var found = income.Where(reward => reward.protoid == FindsResource).Sum(static reward => reward.count);
        var finds = game.Prizes("BARGE_FINDS");
        return
        [
            .. income.Where(reward => reward.protoid != FindsResource),
            .. RewardLists.Together(Enumerable.Range(0, found).Select(_ => Game.Any(finds))),
        ];
    }

    static void SendStore(Role role, Boathouse house, AUTO_BENEFIT_COLLECT_UPDATE_TYPE reason) =>
        role.Send(new auto_benefit_collect_update_s2c(Store(house), (byte)reason));

    static battle_location[] CrewToWire(Boathouse house) => [.. house.Crew.Select(static member => new battle_location((byte)member.Key, member.Value))];

    static rw[] Store(Boathouse house) => [.. house.UncollectedIncome.Select(static each => new rw(each.Key, each.Value, 0))];

    static byte ExtraHourTagOf(Role role) => (byte)(role.Today<ExtraHour>().IsTaken ? 0 : 1);
}
