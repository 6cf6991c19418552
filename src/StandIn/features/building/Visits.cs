using static Shared.BuildingInfoDefine;

namespace StandIn;

/// <summary>Visits to other towns, likes, and the visitors of the player's own town.</summary>
public sealed class Visits(Game game) : IFeature
{
    /// <summary>Further visits on the same day bring no coins. Otherwise, players could earn coins with any number of second accounts.</summary>
    const int MaxPaidVisits = 20;
    const int PageSize = 20, CoinsPerVisit = 2;
    const int VisitInterval = 3 * Season.Hour;
    /// <summary>At this interval, all simulated players visit a new player within an hour.</summary>
    const int FirstVisitInterval = Season.Hour / 12;
    /// <summary>
    /// The first visit by a simulated player brings the town's owner a heart. The next hearts only come after all simulated players have visited the
    /// town. From then on, one in VisitsPerHeart visits brings a heart.
    /// </summary>
    const int VisitsPerHeart = 5;

    public int Order => 40;

    public void Register(Routes on)
    {
        on.Msg<inspect_role_buildings_c2s>((role, ask) => Visit(role, OtherPlayer(role, ask.roleid)));
        on.Msg<building_info_like_c2s>((role, ask) => Like(role, OtherPlayer(role, ask.roleid)));
        on.Msg<building_info_modify_name_c2s>((role, ask) => Rename(role, ask.name.Trim()));
        on.Msg<building_query_visit_record_c2s>((role, _) =>
        {
            var profile = role.State<TownProfile>();
            profile.Visits.RemoveAll(visit => !game.Registry.Roles.ContainsValue(visit.Role));
            profile.OldestSentVisit = profile.Visits.Count;
            SendPage(role);
        });
        on.Msg<building_more_visit_record_c2s>((role, _) => SendPage(role));
        on.Msg<building_collect_coin_c2s>((role, _) => Collect(role));
    }

    public void OnLogin(Role role)
    {
        var (profile, guests) = (role.State<TownProfile>(), role.State<BotVisits>());
        // The countdown to the first visit only starts now, so that new players see their town before anybody visits it.
        if (guests.LastVisitTime == 0) guests.LastVisitTime = game.Now;
        role.Send(new building_info_init_s2c(profile.Name, [.. role.Today<LikedTowns>().Roles], profile.Likes));
        SendCoins(role);
    }

    public void NewDay(Role role) => role.Send(new building_info_clear_liked_s2c());

    /// <summary>Lets simulated players visit every few hours, even while the player is offline.</summary>
    public void CatchUp(Role role)
    {
        var guests = role.State<BotVisits>();
        if (guests.LastVisitTime == 0) return;
        // Limits the number of visits that are simulated after a long absence.
        guests.LastVisitTime = Math.Max(guests.LastVisitTime, game.Now - BotPlayers.Visitors * VisitInterval);
        while (game.Now - guests.LastVisitTime >= Pause(guests)) SimulateVisit(role, guests, guests.LastVisitTime + Pause(guests));
    }

    static int Pause(BotVisits guests) => guests.Count < BotPlayers.Visitors ? FirstVisitInterval : VisitInterval;

    void SimulateVisit(Role role, BotVisits guests, int time)
    {
        guests.LastVisitTime = time;
        var guest = BotPlayers.IdOf(guests.Count++ % BotPlayers.Visitors);
        if (!BotPlayers.ExistsIn(game, guest)) return;
        LeaveCoins(role);
        AddLike(role, guest, time);
        if (guests.Count == 1 || (guests.Count - BotPlayers.Visitors) % VisitsPerHeart == 1) Hearts.Add(game, role.Id);
    }

    /// <summary>Returns another player's role, and creates the town of a simulated player if necessary.</summary>
    internal Role OtherPlayer(Role role, long id)
    {
        var other = role.Other(id);
        BotPlayers.EnsureCreated(other);
        return other;
    }

    void Visit(Role role, Role host)
    {
        var town = host.Town;
        var profile = host.State<TownProfile>();
        var seen = role.Today<VisitedTowns>().Roles;
        if (!seen.Contains(host.Id))
        {
            seen.Add(host.Id);
            role.Report(PlayerAction.VisitedTown);
            if (BotPlayers.Is(host.Id) || host.Today<VisitorCount>().Count++ < MaxPaidVisits) LeaveCoins(host);
        }
        Snacks.RememberHost(role, host);
        var (fields, trees) = game.Get<Farming>().ViewOf(host);
        role.Send(new inspect_role_buildings_s2c(host.Id, profile.Name.Length > 0 ? profile.Name : host.Name, profile.Likes, [.. town.Buildings.Select(host.ToWire)],
            [.. town.Paving.Select(floor => new ground_floor(floor.Key, floor.Value))], fields, trees, Snacks.GuestPurchasesOf(host)));
    }

    static void LeaveCoins(Role host)
    {
        host.State<TownProfile>().UncollectedCoins += CoinsPerVisit;
        SendCoins(host);
    }

    internal static void SendCoins(Role role) => role.Send(new building_update_to_be_collected_coin_s2c(role.State<TownProfile>().UncollectedCoins));

    void Like(Role role, Role host)
    {
        var liked = role.Today<LikedTowns>().Roles;
        Refusal.If(liked.Contains(host.Id), Refusal.DailyLimitReached);
        liked.Add(host.Id);
        AddLike(host, role.Id, game.Now);
        role.Send(new building_info_add_liked_s2c(host.Id));
        role.Send(new building_info_like_success_s2c(host.Id));
    }

    static void AddLike(Role host, long guest, int time)
    {
        var profile = host.State<TownProfile>();
        profile.Likes++;
        profile.Note(new TownProfile.Visit(time, guest, (byte)BuildingVisitType.LIKE));
        host.Send(new building_add_be_liked_times_s2c());
    }

    static void Rename(Role role, string name)
    {
        name = PlayerNames.Normalize(name);
        PlayerNames.Check(name);
        role.State<TownProfile>().Name = name;
        role.Send(new building_info_update_name_s2c(name));
        role.Send(new building_info_modify_name_success_s2c(name));
    }

    /// <summary>Sends the next page of visits, the latest first. An empty page marks the end.</summary>
    void SendPage(Role role)
    {
        var profile = role.State<TownProfile>();
        var from = Math.Max(0, profile.OldestSentVisit - PageSize);
        building_visit[] page = [.. profile.Visits[from..profile.OldestSentVisit]
            .Select(visit => new building_visit(visit.Time, game.Role(visit.Role).Display(), visit.Type, visit.TakenItems, visit.PaidCoins))];
        profile.OldestSentVisit = from;
        role.Send(new building_visit_record_s2c(page, profile.UncollectedCoins));
    }

    static void Collect(Role role)
    {
        var profile = role.State<TownProfile>();
        Refusal.If(profile.UncollectedCoins == 0, Refusal.Failed);
        rw coins = new(Shared.ResourceTypeDefine.DROP_TYPE_COIN, profile.UncollectedCoins, 0);
        profile.UncollectedCoins = 0;
        role.Give(coins);
        SendCoins(role);
        role.Send(new building_collect_coin_success_s2c([coins]));
    }

    [SavedAs("Guests")]
    public sealed class BotVisits
    {
        public int Count;
        [JsonPropertyName("Last")] public int LastVisitTime;
    }

    /// <summary>The number of players who have visited the town today.</summary>
    [SavedAs("Callers")]
    public sealed class VisitorCount
    {
        public int Count;
    }

    [SavedAs("Liked")]
    public sealed class LikedTowns
    {
        public List<long> Roles = [];
    }

    [SavedAs("Seen")]
    public sealed class VisitedTowns
    {
        public List<long> Roles = [];
    }
}
