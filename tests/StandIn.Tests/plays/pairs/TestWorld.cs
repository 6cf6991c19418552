namespace StandIn.Tests;

/// <summary>A rich player, the friend who leads their guild, and a server of their own.</summary>
sealed class TestWorld : IAsyncDisposable
{
    public const int ResourceAmount = 20_000, Level = 30, Tower = 402, Amulet = 12001, Robot = 14001, Seeds = 5001, Sigrun = 40301;

    /// <summary>The heroes who fight, and the heroes who do not. The player has one hero twice, for tests that need a copy.</summary>
    public static readonly int[] Team = [50101, 30401, 30101, 40101], Idle = [Sigrun, 30501, 20501, Sigrun];

    public Servers Servers { get; private init; } = null!;
    public Player Captain { get; private set; } = null!;
    public Player Friend { get; private init; } = null!;

    /// <summary>Requests that the server refused, although players can make them in a window.</summary>
    public List<string> RefusedRequests { get; } = [];

    public battle_data_init_s2c? Battle { get; set; }

    public static async Task<TestWorld> Create()
    {
        var servers = await Servers.Start();
        servers.Clock.Stop();
        var household = new TestWorld { Servers = servers, Friend = await CreatePlayer(servers, "Friend"), Captain = await CreatePlayer(servers, "Captain") };
        household.WithRole(role =>
        {
            var friend = role.Game.Role(household.Friend.RoleId);
            TownGuilds.Open(role.Game);
            var guild = Guild.Create(role.Game, friend.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1);
            (guild[GuildDefine.GUILD_LEVEL], guild[GuildDefine.GUILD_MATERIALS]) = (5, ResourceAmount);
            guild.Enter(role.Id, 2);
            role.AddRelationship(friend.Id, FriendType.FRIEND);
            friend.AddRelationship(role.Id, FriendType.FRIEND);
        });
        await household.Captain.Ask(null);
        return household;
    }

    static async Task<Player> CreatePlayer(Servers servers, string name)
    {
        var player = await Player.CreateRegistered(servers, name);
        player.SkipsNetwork = true;
        await player.LogIn();
        var made = (create_role_succese_s2c)(await player.Ask(new create_role_request_c2s(name, 1)))[0];
        servers.Host.Server.Run(game =>
        {
            game.ShareTables();
            PrepareRole(game.Role(made.roleid));
        });
        await player.Enter(made.roleid);
        await player.Ask(null);
        return player;
    }

    static void PrepareRole(Role role)
    {
        Lessons.SkipAll(role);
        role.State<RoleRecord>().HasFinishedPrologue = true;
        role[RoleKey.Level] = Level;
        // Disables duties. A duty pays only once, even if two activities count for it. With duties, two activities together would therefore bring
        // less than the sum of their separate rewards.
        (role.Today<Duties>().HasBegun, role.Week<Duties>().HasBegun) = (true, true);
        role.Place(role.Town, Tower, 1);
        role.UpgradeTown(8);
        role.Company.SlotPurchases += 4;
        foreach (var level in role.Game.Table<explore_section_proto>()._table) role.Journey.PassCounts[level.Number] = 1;
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, ResourceAmount);
        foreach (var hero in (int[])[.. Team, .. Idle]) role.Join(hero).Level = 40;
        foreach (var (thing, count) in new[] { (Amulet, 1), (Robot, 2), (Seeds, 8), (Things.Bandage, 20) }) role.Give(thing, count);
    }

    public T WithRole<T>(Func<Role, T> read) => Servers.Host.Server.Run(game => read(game.Role(Captain.RoleId)));
    public void WithRole(Action<Role> act) => Servers.Host.Server.Run(game => act(game.Role(Captain.RoleId)));

    /// <summary>If set, requests go through this running client instead of directly to the server.</summary>
    public Action<base_message?>? SendThroughClient { get; set; }

    /// <summary>Sends a request that players can make in a window. The server should accept the request.</summary>
    public async Task<base_message[]> Ask(base_message request)
    {
        if (SendThroughClient is not null)
        {
            SendThroughClient(request);
            return [];
        }
        var answer = await Captain.Ask(request);
        foreach (var refusal in answer.Where(static one => one.GetType().Name.EndsWith("_error_s2c", StringComparison.Ordinal)))
            RefusedRequests.Add($"{RandomRequests.Describe(request)}: {RandomRequests.Describe(refusal)}");
        return answer;
    }

    /// <summary>Sends a request that the server may refuse.</summary>
    public async Task TryAsk(base_message? request)
    {
        if (SendThroughClient is not null) SendThroughClient(request);
        else await Captain.Ask(request);
    }

    public async Task AdvanceHours(double hours)
    {
        Servers.Clock.Ahead += TimeSpan.FromHours(hours);
        await TryAsk(null);
    }

    public long HeroOf(int kind) => WithRole(role => role.Company.Heroes.Find(hero => hero.Proto == kind)?.Id ?? 0);
    public int Slot(int thing) => WithRole(role => role.Bag.Items.Find(item => item.Proto == thing)?.Slot ?? 0);

    /// <summary>Logs in again, as a newly started client does.</summary>
    public async Task LogInAgain()
    {
        Servers.Host.Server.Run(static game => game.ShareTables());
        await Captain.LogIn();
        await Captain.Enter(Captain.RoleId);
        await Captain.Ask(null);
    }

    /// <summary>The amounts of everything valuable that the player owns, including items in mails.</summary>
    public SortedDictionary<string, long> Valuables() => WithRole(static role =>
    {
        var all = role.CountValuables();
        // Leaves out experience points, which are not something that a player owns.
        foreach (var thing in role.State<Mailbox>().Letters.SelectMany(static letter => letter.Items).Where(static thing => thing.protoid != ResourceTypeDefine.EXPRES))
            Add($"{(thing.protoid <= RoleKey.LastResource ? "resource" : "item")} {thing.protoid}", thing.count);
        Add("levels of buildings", role.Town.Buildings.Sum(static building => building.Level));
        Add("buildings", role.Town.Buildings.Count);
        all.Remove("letters with things");
        return all;

        void Add(string what, long count) => all[what] = all.GetValueOrDefault(what) + count;
    });

    public ValueTask DisposeAsync() => Servers.DisposeAsync();
}
