namespace StandIn;

/// <summary>
/// Logs this process's client in as a player with plenty of items and resources, without showing the login windows. For previews and tests.
/// </summary>
public sealed class SampleLogin
{
    const string Uid = "sample", PlayerName = "Ida";
    const int Level = 30, ResourceAmount = 100_000, ItemCount = 40, TownLevel = 8, Tower = 402;

    SampleLogin(long role) => RoleId = role;

    public long RoleId { get; }

    /// <summary>Whether the client has received all data of its player.</summary>
    public static bool IsDone => Global.gameState == GameState.GAMING;

    /// <summary>Starts the login. The client completes it during the following frames.</summary>
    /// <param name="prepare">Changes the player's state before the login.</param>
    public static SampleLogin Begin(StandInHost host, Action<Role>? prepare = null) => Begin(host, PlayerOf, prepare);

    /// <summary>Logs in as a new player who has only seen the prologue.</summary>
    public static SampleLogin Restart(StandInHost host, Action<Role>? prepare = null) => Begin(host, NewPlayerOf, prepare);

    static SampleLogin Begin(StandInHost host, Func<Game, long> playerOf, Action<Role>? prepare)
    {
        var role = host.Server.Run(playerOf);
        if (prepare is not null) host.Server.Run(game => prepare(game.Role(role)));
        return Enter(Uid, role, host.Ports.Web, host.Server.Secrets.LoginPassword);
    }

    /// <summary>Logs in as an existing player, on servers that may run in another process.</summary>
    public static SampleLogin Enter(string uid, long role, int port, string password)
    {
        LoginData.Instance.uid = uid;
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, "1");
        var network = NetWorkManager.Instance;
        network.SetHttpServer("127.0.0.1", $"{port}");
        Global.gameState = GameState.LOGIN;
        network.SendMsg(CreateLoginRequest(uid, password), isLock: true, needKey: false);
        return new SampleLogin(role);
    }

    static long NewPlayerOf(Game game) => NewPlayerOf(game, Uid, PlayerName);

    static long NewPlayerOf(Game game, string uid, string name)
    {
        var account = game.Store.Get<Account>(Account.DocumentOf(uid));
        if (account.Roles.Count > 0) return account.Roles[0];
        (account.Uid, account.Name) = (uid, uid);
        var role = game.NewRole(account, name, 1);
        role.State<RoleRecord>().HasFinishedPrologue = true;
        return role.Id;
    }

    static long PlayerOf(Game game) => PlayerOf(game, Uid, PlayerName);

    /// <summary>Returns the ID of a player with plenty of items and resources. Creates the player on the first call.</summary>
    public static long PlayerOf(Game game, string uid, string name)
    {
        var isKnown = game.Store.Get<Account>(Account.DocumentOf(uid)).Roles.Count > 0;
        var role = game.Role(NewPlayerOf(game, uid, name));
        if (isKnown) return role.Id;
        Lessons.SkipAll(role);
        role[RoleKey.Level] = Level;
        var next = game.Table<level_proto>().FindById(Level)!.lord_exp;
        (role[RoleKey.NextLevelExperience], role[RoleKey.Experience]) = (next, next / 3);
        role.Place(role.Town, Tower, 1);
        role.UpgradeTown(TownLevel);
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, ResourceAmount);
        FillBag(role);
        // Removes the notice about new titles, since it would cover the window to be shown.
        role.Wardrobe.NewTitles.Clear();
        return role.Id;
    }

    static void FillBag(Role role)
    {
        foreach (var item in role.Game.Table<item_proto>()._table)
        {
            // Skips hero cards. Each would immediately add a hero, so that no space would be left for the heroes of the player's first team.
            if (item.type == (int)ItemDefine.ItemType.HERO) continue;
            if (!TryGive(role, item.Number, item.maxpile > 1 ? ItemCount : 1)) return;
        }
    }

    static bool TryGive(Role role, int proto, int count)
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

    static user_auth_c2s CreateLoginRequest(string uid, string password)
    {
        const string time = "1700000000";
        return new user_auth_c2s([Text(5001, uid), Text(5012, "0"), Text(5023, time), Text(5024, Secrets.Digest(uid + time + password))]);
    }

    static kvobject Text(uint key, string value) => new() { key = key, value = value };
}
