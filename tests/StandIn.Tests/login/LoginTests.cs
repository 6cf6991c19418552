using System.Text.Json.Nodes;

namespace StandIn.Tests;

public sealed class LoginTests
{
    [Fact]
    public async Task New_player_enters_the_game_and_keeps_everything_after_a_restart()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "first_player");
        var login = await player.LogIn();
        Assert.Empty(Assert.IsType<player_role_list_s2c>(login[1]).roles);
        var suggested = Assert.IsType<random_create_role_s2c>((await player.Ask(new random_create_role_c2s(1)))[0]).name;
        var role = Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s(suggested, 1)))[0]).roleid;
        var greeting = await player.Enter(role);

        // The order matters: the clock and the player come first, heroes come before the messages that refer to them, and the end of the login comes
        // last.
        Assert.IsType<server_day_init_s2c>(greeting[0]);
        var record = Assert.IsType<init_role_info_s2c>(greeting[1]).role_attr;
        Assert.Equal(role, record.objectid);
        Assert.Contains(record.attrs, attribute => attribute.key == RoleKey.Name && (string)attribute.value! == suggested);
        Assert.True(Array.FindIndex(greeting, each => each is hero_init_s2c) < Array.FindIndex(greeting, each => each is board_girl_init_s2c));
        Assert.Equal(1, Assert.IsType<init_role_finish_s2c>(greeting[^1]).is_new_role);

        await servers.Restart();
        var roles = Assert.IsType<player_role_list_s2c>((await player.LogIn())[1]).roles;
        Assert.Equal((role, suggested), (roles[0].roleid, roles[0].name));
        Assert.Equal(0, Assert.IsType<init_role_finish_s2c>((await player.Enter(role))[^1]).is_new_role);
    }

    [Fact]
    public async Task Messages_from_before_the_login_are_not_repeated()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "player");
        await player.LogIn();
        var role = Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s("Wren", 1)))[0]).roleid;
        await player.Enter(role);
        await player.LogIn();
        servers.Host.Server.Run(game => game.Role(role).Send(new guild_clear_applied_s2c()));
        Assert.IsType<role_join_game_success_s2c>(Assert.Single(await player.Ask(new role_join_game_c2s(role, "device"))));
    }

    [Fact]
    public async Task Login_with_duplicate_fields_is_answered()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "player");
        var login = player.LoginRequest();
        Assert.IsType<user_auth_succese_s2c>((await player.Ask(new user_auth_c2s([.. login.elems, .. login.elems]), needsKey: false))[0]);
    }

    /// <summary>Players can leave during the prologue as often as they like.</summary>
    [Fact]
    public async Task Prologue_is_repeated_until_it_is_completed()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "first_player");
        await player.LogIn();
        var role = Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s("Wren", 1)))[0]).roleid;
        Assert.Equal((true, 1), Beginning(await player.Enter(role)));
        await player.LogIn();
        Assert.Equal((true, 1), Beginning(await player.Enter(role)));
        var power = Power();
        for (var times = 0; times < 2; times++) await player.Ask(new role_plot_battle_end_c2s());
        Assert.Equal(power + 100, Power());
        await player.LogIn();
        Assert.Equal((false, 0), Beginning(await player.Enter(role)));

        long Power() => servers.Host.Server.Run(game => game.Role(role).Count(Shared.ResourceTypeDefine.ELECTOR));

        static (bool HasBattle, int IsTold) Beginning(base_message[] greeting) =>
            (greeting.Any(static each => each is plot_script_battle_data_s2c), Assert.IsType<init_role_finish_s2c>(greeting[^1]).is_plot_script);
    }

    [Fact]
    public async Task Wrong_logins_and_requests_are_refused_with_their_reason()
    {
        await using var servers = await Servers.Start(("class_proto", """{ "1": { "isopen": 1 }, "2": { "isopen": 0 } }"""));
        var player = await Player.CreateRegistered(servers, "player_one");
        Assert.Equal(Refusal.InvalidLogin, Assert.IsType<user_auth_fail_s2c>((await player.LogIn(password: "guessed")).Single()).reasonid);
        Assert.Equal(Refusal.InvalidLogin, Assert.IsType<user_auth_fail_s2c>((await player.LogIn(server: "99")).Single()).reasonid);
        // Before the login, there is no session key. The server must not accept a request that is signed with an empty one.
        Assert.Equal(1, Assert.IsType<request_proc_error_s2c>((await player.Ask(new init_module_c2s())).Single()).errno);

        await player.LogIn();
        Assert.Equal(Refusal.ClassIsClosed, await Creation("Fine name", 2));
        Assert.Equal(Refusal.InvalidName, await Creation("[b]bold", 1));
        Assert.Equal(Refusal.InvalidName, await Creation("   ", 1));
        // The server refuses letters with thousands of accents, and characters that are invisible or very wide.
        Assert.Equal(Refusal.InvalidName, await Creation("a" + new string('\u0301', 20_000), 1));
        foreach (var name in new[] { "\u0301\u0301", "Ann\u200AB", "ก\u0E34\u0E48\u0E48", "\uFDFD" })
            Assert.Equal(Refusal.InvalidName, await Creation(name, 1));
        Assert.Equal(Refusal.MixesAlphabets, await Creation("Id\u0430", 1));
        foreach (var blank in new[] { '\u200B', '\u3164', '\uFE0F', '\u202E' }) Assert.Equal(Refusal.InvalidName, await Creation("Ann" + blank, 1));
        var other = await Player.CreateInGame(servers, "Rival");
        Assert.Equal(Refusal.NameIsTaken, await Creation("rival", 1));
        Assert.Equal(Refusal.Failed, Assert.IsType<role_join_game_failed_s2c>((await player.Ask(new role_join_game_c2s(other.RoleId, ""))).Single()).errno);

        async Task<int> Creation(string name, int type) =>
            Assert.IsType<create_role_failed_s2c>((await player.Ask(new create_role_request_c2s(name, type))).Single()).errno;
    }

    [Fact]
    public async Task Second_login_ends_the_first_with_a_message()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Wanderer");
        await player.OnAnotherDevice().LogIn();
        Assert.Equal(2, Assert.IsType<request_proc_error_s2c>((await player.Ask(null)).Single()).errno);
    }

    [Theory]
    [InlineData("/regist/regist", "taken_name", "x", -1)]
    [InlineData("/regist/regist", "TAKEN_name", "x", -1)]
    [InlineData("/regist/regist", "a#b@c", "x", -2)]
    [InlineData("/regist/regist", "free_name", "", -2)]
    [InlineData("/login/client", "no_such_name", "x", -1)]
    [InlineData("/login/client", "taken_name", "wrong", -3)]
    public async Task Account_service_returns_the_reason_of_a_refusal(string path, string account, string password, int reason)
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "taken_name");
        Assert.Equal(reason, (int)JsonNode.Parse(await player.PostForm(path, ("account", account), ("password", password)))!["info"]!);
    }

    [Fact]
    public async Task Registration_can_be_repeated_if_its_response_was_lost()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "Newcomer");
        Assert.Equal(player.Uid, await Register("secret"));
        Assert.Equal("-1", await Register("another"));
        await player.LogIn();
        await player.Ask(new create_role_request_c2s("Newcomer", 1));
        Assert.Equal("-1", await Register("secret"));

        async Task<string> Register(string password) =>
            $"{JsonNode.Parse(await player.PostForm("/regist/regist", ("account", "Newcomer"), ("password", password)))!["info"]}";
    }

    [Fact]
    public async Task Registration_without_the_servers_key_is_refused()
    {
        await using var servers = await Servers.Start();
        using var web = new HttpClient();
        foreach (var path in (string[])["regist", "visit"])
        {
            using var form = new FormUrlEncodedContent([KeyValuePair.Create("account", "stranger"), KeyValuePair.Create("password", "x")]);
            using var answer = await web.PostAsync($"{servers.Host.Ports.WebAddress}/regist/{path}", form);
            Assert.Equal(System.Net.HttpStatusCode.NotFound, answer.StatusCode);
        }
        Assert.DoesNotContain("stranger", servers.Host.Server.Run(static game => game.Registry.Accounts.Keys.ToArray()));
    }

    [Fact]
    public async Task Wrong_passwords_are_delayed_without_delaying_others()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Captain");
        var guesser = new Player(servers);
        var watch = System.Diagnostics.Stopwatch.StartNew();
        var guesses = Task.WhenAll(Enumerable.Range(0, 4).Select(i => guesser.PostForm("/login/client", ("account", "Captain"), ("password", $"{i}"))));
        for (var i = 0; i < 20; i++) await player.Ask(null);
        Assert.False(guesses.IsCompleted);
        await guesses;
        Assert.True(watch.Elapsed > TimeSpan.FromSeconds(3));
    }

    [Fact]
    public async Task Hundreds_of_wrong_passwords_do_not_block_other_logins()
    {
        await using var servers = await Servers.Start();
        await Player.CreateRegistered(servers, "Guesser");
        await Player.CreateRegistered(servers, "Captain");
        var guesses = Enumerable.Range(0, 200).Select(i => new Player(servers).PostForm("/login/client", ("account", "Guesser"), ("password", $"{i}"))).ToArray();
        await Task.WhenAny(guesses);
        var others = Task.WhenAll(new Player(servers).PostForm("/login/client", ("account", "Captain"), ("password", "secret")),
            new Player(servers).PostForm("/regist/regist", ("account", "Newcomer"), ("password", "x")));
        Assert.All(await others.WaitAsync(TimeSpan.FromSeconds(15)), static answer => Assert.Contains("\"ok\"", answer));
        Assert.Contains(guesses, static guess => !guess.IsCompleted);
    }

    [Theory]
    [InlineData("The town")]
    [InlineData("game Team.")]
    [InlineData("Die Stadt")]
    [InlineData("EL PUEBLO")]
    [InlineData("公告")]
    public async Task Reserved_names_are_refused(string name)
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "player_one");
        await player.LogIn();
        Assert.Equal(Refusal.NameIsTaken, Assert.IsType<create_role_failed_s2c>((await player.Ask(new create_role_request_c2s(name, 1))).Single()).errno);
        var other = await Player.CreateInGame(servers, "Townsman");
        Assert.Empty((await other.Ask(new modify_name_gender_c2s { name = name })).OfType<modify_name_gender_success_s2c>());
    }

    [Fact]
    public async Task Registered_guest_keeps_the_user_ID()
    {
        await using var servers = await Servers.Start();
        var player = new Player(servers);
        var uid = Info(await player.PostForm("/regist/visit", ("account", "guest_1"), ("password", "a")));
        Assert.Equal("-3", Info(await player.PostForm("/regist/bind", ("oldaccount", "guest_1"), ("oldpassword", "b"), ("account", "Привет_müller"), ("password", "c"))));
        Assert.Equal(uid, Info(await player.PostForm("/regist/bind", ("oldaccount", "guest_1"), ("oldpassword", "a"), ("account", "Привет_müller"), ("password", "c"))));
        var login = JsonNode.Parse(Info(await player.PostForm("/login/client", ("account", "Привет_müller"), ("password", "c"))))!;
        Assert.Equal(uid, (string)login["uid"]!);

        static string Info(string answer) => JsonNode.Parse(answer)!["info"]!.ToString();
    }
}
