using Client;

namespace StandIn;

/// <summary>
/// Leads the client of this process into the game without its login windows, as a player who owns a lot: for trying
/// windows, and for tests.
/// </summary>
public sealed class SampleLogin
{
    const string Uid = "sample", PlayerName = "Ida";
    const int Level = 30, Plenty = 100_000, SomeItems = 40, TownLevel = 8, Tower = 402;

    readonly StandInHost host;
    readonly long role;

    SampleLogin(StandInHost host, long role) => (this.host, this.role) = (host, role);

    public long RoleId => role;

    /// <summary>The client has all data of its player.</summary>
    public static bool IsDone => Global.gameState == GameState.GAMING;

    /// <summary>Sends the login. What follows happens while the world goes on.</summary>
    /// <param name="prepare">What else the player has behind him.</param>
    public static SampleLogin Begin(StandInHost host, Action<Role>? prepare = null) => Begin(host, PlayerOf, prepare);

    /// <summary>The same for a player who has only just come, and knows no more than how it all began.</summary>
    public static SampleLogin BeginAnew(StandInHost host, Action<Role>? prepare = null) => Begin(host, NewPlayerOf, prepare);

    static SampleLogin Begin(StandInHost host, Func<Game, long> playerOf, Action<Role>? prepare)
    {
        var login = new SampleLogin(host, host.Server.Run(playerOf));
        if (prepare is not null) host.Server.Run(game => prepare(game.Role(login.role)));
        login.Start();
        return login;
    }

    static long NewPlayerOf(Game game)
    {
        var account = game.Store.Get<Account>(Account.DocumentOf(Uid));
        if (account.Roles.Count > 0) return account.Roles[0];
        (account.Uid, account.Name) = (Uid, Uid);
        var role = game.NewRole(account, PlayerName, 1);
        role.State<RoleRecord>().KnowsBeginning = true;
        return role.Id;
    }

    static long PlayerOf(Game game)
    {
        var isKnown = game.Store.Get<Account>(Account.DocumentOf(Uid)).Roles.Count > 0;
        var role = game.Role(NewPlayerOf(game));
        if (isKnown) return role.Id;
        Lessons.SkipAll(role);
        role[RoleKey.Level] = Level;
        var next = game.Table<level_proto>().FindById(Level)!.lord_exp;
        (role[RoleKey.NextLevelExperience], role[RoleKey.OfResource(ResourceTypeDefine.EXPRES)]) = (next, next / 3);
        role.Place(role.Town, Tower, 1);
        role.GrowTown(TownLevel);
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, Plenty);
        FillBag(role);
        // Their notice would stand over what is tried.
        role.Wardrobe.NewTitles.Clear();
        return role.Id;
    }

    /// <summary>As much as there is room for.</summary>
    static void FillBag(Role role)
    {
        foreach (var item in role.Game.Table<item_proto>()._table)
        {
            // A hero's card would call the hero at once and leave no room for the first team.
            if (item.type == (int)ItemDefine.ItemType.HERO) continue;
            if (!Fits(role, int.Parse(item.id), item.maxpile > 1 ? SomeItems : 1)) return;
        }
    }

    /// <summary>Gives an item, unless the bag is full.</summary>
    static bool Fits(Role role, int proto, int count)
    {
        try
        {
            role.Give(proto, count);
            return true;
        }
        catch (Refusal refusal) when (refusal.Number == Refusal.BagIsFull)
        {
            return false;
        }
    }

    void Start()
    {
        LoginData.Instance.uid = Uid;
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, "1");
        var network = NetWorkManager.Instance;
        network.SetHttpServer("127.0.0.1", $"{host.Ports.Web}");
        Global.gameState = GameState.LOGIN;
        network.SendMsg(Request(), isLock: true, needKey: false);
    }

    user_auth_c2s Request()
    {
        const string time = "1700000000";
        return new user_auth_c2s([Text(5001, Uid), Text(5012, "0"), Text(5023, time), Text(5024, Secrets.Digest(Uid + time + host.Server.Secrets.LoginPassword))]);
    }

    static kvobject Text(uint key, string value) => new() { key = key, value = value };
}
